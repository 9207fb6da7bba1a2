/*
 * Shows one slot of a city and offers the actions that its holder and state allow. The panel works
 * on its own copy of the slot record, which bindData(), broadcasts and the known slots of the
 * country war state update before refresh() draws it. Button handlers check their conditions in
 * order and stop at the first that fails; then they send a request, offer a march or open another
 * panel. Since closing the panel empties the record, handlers that close it copy city and slot
 * beforehand if they need them later. A timer redraws the cooldown and the tips each second.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Data/Columns.h"
#include "Game/Data/Features.h"
#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "Game/Ui/ContendPanel/LeaveContest.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityHeroItem.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotAllListPanel.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/World/RoadFounder.h"

static const RegisterUi<UiCountryWarCitySlotPanel> kRegistration(kUiCountryWarCitySlotPanel);

// Shared by watching and withdrawing, which are both refused with it while a slot is preparing.
static constexpr int kPreparingText = 1010;

void UiCountryWarCitySlotPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .hideWhenCovered = false });
}

void UiCountryWarCitySlotPanel::bindMembers()
{
    static constexpr int kAttackForage = 99; // a constant
    static constexpr int kQueueText = 1525;
    // Read once at binding; the attack button later tests this stored value and not the current
    // stage.
    stageType = user().getStageType();
    bind(fntTitle, "fnt_title");
    bind(fntCity, "fnt_city_name");
    bind(imgCamp, "img_city_camp");
    bindAll(txtRelations, { "txt_camp_relation_self", "txt_camp_relation_enemy", "txt_camp_relation_none" });
    bind(txtLevel, "txt_city_defense_level");
    bind(txtBonus, "txt_city_defense_addition");
    bind(txtGuards, "txt_guard_queue_count_progress");
    bind(txtStations, "txt_station_queue_count_progress");
    bindPart(barGuards, "node_guard_queue_progress_bar");
    bindPart(barStations, "node_station_queue_progress_bar");
    bindPart(badge, "node_current_guard_player");
    bindParts(heroes, "node_formation_hero_%d", 1);
    bind(nodeFighting, "node_fighting");
    bind(fntFighting, "fnt_fighting");
    std::array<engine::Node*, 5> stars {};
    bindAll(stars, "star_power_%d");
    // The stars and this text belong to the layout but are not used here: the city's name is
    // written to fntCity.
    setAllVisible(stars, false);
    getWidget("txt_city_name")->setVisible(false);

    bindClose();
    bind(nodeOwnButtons, "node_btns_self");
    bind(nodeEnemyButtons, "node_btns_enemy");
    bindClick(btnQueue, "btn_view_guard_queue", [this] { handleBtnViewGuardQueueClick(); });
    bindClick(btnWithdraw, "btn_withdraw_self", [this] { handleBtnWithdrawClick(); });
    bindClick(btnGuard, "btn_guard_self", [this] { handleBtnGuardClick(); });
    bindClick(btnAccept, "btn_accept_battle_self", &handleBtnAcceptBattleSelfClick);
    bindClick(btnWatchOwn, "btn_watch_self", [this] { handleBtnWatchClick(); });
    bindClick(btnWatchEnemy, "btn_watch_enemy", [this] { handleBtnWatchClick(); });
    bindClick(btnBattle, "btn_battle_enemy", [this] { handleBtnBattleEnemyClick(); });
    bindClick(btnBorrow, "btn_battle_borrow", [this] { handleBtnBorrowClick(); });
    // Has to be read before showEnemyButtons() first moves the button, or the place for a lone
    // button would be remembered instead of the one beside the hiring button.
    battleButtonX = btnBattle->getPositionX();
    bind(imgForage, "img_liang");
    bind(txtGuard, "txt_guard");
    bind(imgQuarterTip, "img_tips_slot_quarter");
    bind(imgGuardTip, "img_tips_slot_guard");
    // These two texts do not depend on the slot, so they are set once here and not in refresh().
    setText(getWidget<engine::Text>("txt_btn_view_guard_queue"), gameText(kQueueText));
    setText(getWidget<engine::Text>("tex_res"), Figure::getInstance()->getInitValue(kAttackForage));
}

void UiCountryWarCitySlotPanel::onShow()
{
    observe(kCityChanged, &UiCountryWarCitySlotPanel::onBroadCastCityInfo);
    observe(kSlotChanged, &UiCountryWarCitySlotPanel::onBroadCastSlotInfo);
    observe(kSlotWithdrawAnswered, &UiCountryWarCitySlotPanel::onReceiveWithdrawHeroFromSlot);
    observeAnswer(kDefenseDispatchAnswered, &UiCountryWarCitySlotPanel::onSlotHeroDispatch);
    // The answer is taken from the shared state and replaces the whole record. The requests that
    // this panel sends through requestSlot() end here.
    observeAnswer(kSlotInfoArrived, [this] { bindData(countryWar().slotInfo); });
    observeAnswer(kPreparationArrived, &UiCountryWarCitySlotPanel::onRecvCountryPreparationLayout);
    observe({ kPreparedToWatch, kPreparedToProtect }, &popPanel);
    // Brings the record up to date before the timer starts to read it.
    tryToRefreshWithCityIdAndSlotId();
    everySecond(&UiCountryWarCitySlotPanel::onRefreshTimer);
}

void UiCountryWarCitySlotPanel::onRecvCountryPreparationLayout() { openPanel(kUiWatchBattleWaitPanel); }

void UiCountryWarCitySlotPanel::onSlotHeroDispatch() const
{
    // A dispatch changes the slot's heroes and counts, so the record is fetched again instead of
    // being patched here.
    requestSlot();
    beginWait();
}

// --- The record

void UiCountryWarCitySlotPanel::bindData(const S2CCountrySlotInfo& shown)
{
    slot = shown;
    refresh();
}

void UiCountryWarCitySlotPanel::revertRunningData()
{
    // onClose() has emptied the record, so the saved copy comes first; the sync then corrects its
    // holder and asks the server for the rest. refresh() draws what is at hand without waiting for
    // that answer.
    slot = saved;
    tryToRefreshWithCityIdAndSlotId();
    refresh();
}

void UiCountryWarCitySlotPanel::requestSlot() const { countryWar().requestSlotInfo(slot.cityId, slot.slotId); }

void UiCountryWarCitySlotPanel::syncSlotInfoWithCountryHandler()
{
    // Only what copyHolder() takes is renewed. A slot that the state does not know leaves the
    // record as it is.
    if (const CountrySlot* known = war::findSlot(slot.cityId, slot.slotId))
        war::copyHolder(slot, *known);
}

/// The slot may have changed hands under another panel.
void UiCountryWarCitySlotPanel::tryToRefreshWithCityIdAndSlotId()
{
    syncSlotInfoWithCountryHandler();
    // Tested after the sync, so that a slot which has been emptied meanwhile is recognised. Only
    // its identity is kept and every other field returns to its default, which drops the former
    // holder's heroes and counts; no request is needed.
    if (slot.slotState == kSlotEmpty) {
        slot = { .cityId = slot.cityId, .slotId = slot.slotId, .isVice = slot.isVice };
    } else if (isBound()) {
        // An occupied slot needs the full record, which arrives later through bindData(). A record
        // without city and slot asks for nothing.
        beginWait();
        requestSlot();
    }
}

void UiCountryWarCitySlotPanel::onBroadCastCityInfo(const S2CCountryBroadCityInfo& news)
{
    if (news.cityId != slot.cityId)
        return;
    syncSlotInfoWithCountryHandler();
    refresh();
}

void UiCountryWarCitySlotPanel::onBroadCastSlotInfo(const S2CCountryBroadSlotInfo& news)
{
    if (news.cityId != slot.cityId || news.slotId != slot.slotId)
        return;
    // Must be compared before copyHolder() below makes both sides equal. The news is still drawn
    // at once, and the requested record replaces it when it arrives.
    if (news.holderId != slot.holderId || news.slotState != slot.slotState)
        requestSlot(); // for the holder's power and guards
    war::copyHolder(slot, news);
    war::copyHeroes(slot, news);
    // Without heroes there is no power to show; zero makes refreshSlotInfo() hide its node until a
    // new record comes.
    if (news.heroCount == 0)
        slot.fighting = 0;
    refresh();
}

bool UiCountryWarCitySlotPanel::canSlotDefend() const
{
    const CityLevelConfig* level = war::findCityLevel(slot.cityId);
    // The limit itself is already full: with a limit of 10, a count of 9 has room and 10 has not.
    // An unknown level counts as no room.
    return level && slot.garrisonCount < level->garrisonLimit;
}

// --- Drawing

void UiCountryWarCitySlotPanel::refresh()
{
    // Data can arrive before the layout exists; the record is then kept and nothing is drawn.
    if (!getRootNode())
        return;
    // An unbound record or an unknown city skips the details, yet the buttons and tips below are
    // still refreshed.
    if (const S2CCountryCityInfo* city = isBound() ? countryWar().getCountryCityInfoByCityId(slot.cityId) : nullptr) {
        refreshCityBaseInfo(*city);
        refreshSlotInfo();
    }
    refreshActionBtns();
    // Called directly so that cooldown and tips match the new record now and not up to a second
    // later.
    onRefreshTimer();
}

void UiCountryWarCitySlotPanel::refreshCityBaseInfo(const S2CCountryCityInfo& city)
{
    setText(fntCity, war::cityName(slot.cityId));
    setText(txtLevel, war::levelText(city));
    // Flag and relation follow the holder of the slot, while the level text comes from the city.
    // For a player of side 2, camp 2 shows the first relation text, camp 3 the second and camp 0
    // the third.
    war::showCampFlag(imgCamp, slot.holderCamp);
    showOneOf(txtRelations, slot.holderCamp == player().getCountryWarSide() ? 0 : slot.holderCamp != 0 ? 1 : 2);
}

void UiCountryWarCitySlotPanel::refreshSlotInfo()
{
    setText(fntTitle, war::slotName(slot.cityId, slot.slotId));
    if (const CityLevelConfig* level = war::findCityLevel(slot.cityId)) {
        setText(txtBonus, formatted("%d%%", level->defensePlus));
        war::showGauge(txtGuards, barGuards, slot.garrisonCount, level->garrisonLimit);
        war::showGauge(txtStations, barStations, slot.quarterCount, level->quarterLimit);
        // The list opens only if it has something to show; one guard or one station is enough.
        btnQueue->setVisible(slot.garrisonCount + slot.quarterCount > 0);
    }
    const bool isHeld = slot.holderKind != 0;
    // The badge is bound first and then cleared for a slot without a holder; in the other order
    // the binding would undo the clearing.
    badge->bindWithCitySlotData(slot.cityId, slot.slotId, false);
    if (!isHeld)
        badge->clear();
    // A count of 0 for an unheld slot keeps heroes that may remain in the record from being drawn.
    war::showHeroes(heroes, slot.heroes, isHeld ? slot.heroCount : 0, war::kKeepSpareCells);
    setText(fntFighting, slot.fighting);
    nodeFighting->setVisible(slot.fighting > 0);
}

void UiCountryWarCitySlotPanel::refreshActionBtns()
{
    // Hidden first because only the enemy's branch decides on it; otherwise it would stay on after
    // the slot passes to the own side.
    imgForage->setVisible(false);
    if (isBound()) {
        // A negative camp is treated as camp 0.
        const bool isOwnSide = war::world().isMyCountryCamp(std::max(slot.holderCamp, 0));
        nodeOwnButtons->setVisible(isOwnSide);
        nodeEnemyButtons->setVisible(!isOwnSide);
        isOwnSide ? showOwnButtons() : showEnemyButtons();
    }
    // Names the base class on purpose: the override in this class is empty, and the guide may look
    // for buttons only after they have been shown and placed.
    UiTemplate::onTriggerTaskGuide();
}

void UiCountryWarCitySlotPanel::showOwnButtons()
{
    static constexpr float kSpacing = 240;
    // The holder's id alone is not enough: the kind must also say that the troop is a player's.
    const bool isMine = war::isPlayer(slot.holderId) && slot.holderKind == war::kPlayersTroop;
    const bool isAttacked = isMine && isBattling();
    btnWithdraw->setVisible(isMine && slot.slotState != kSlotPreparing);
    btnGuard->setVisible(true);
    btnAccept->setVisible(isAttacked);
    // During an attack on the player's own troop the accept button takes the place of watching; in
    // all other fights and preparations watching is offered.
    btnWatchOwn->setVisible(isFoughtOver() && !isAttacked);

    std::vector<engine::Widget*> row { btnWithdraw, btnGuard, btnAccept, btnWatchOwn };
    std::erase_if(row, [](const engine::Widget* button) { return !button->isVisible(); });
    // Centres the visible buttons around 0. Three stand at -240, 0 and 240, two at -120 and 120,
    // one at 0. The guard button is always visible, so the row is never empty and size() - 1
    // cannot wrap around.
    float x = -kSpacing * static_cast<float>(row.size() - 1) / 2;
    for (engine::Widget* button : row)
        button->setPositionX(std::exchange(x, x + kSpacing));
}

void UiCountryWarCitySlotPanel::showEnemyButtons()
{
    static constexpr float kAloneX = 7;
    // Watching excludes attacking: a slot that is fighting or preparing can only be watched, any
    // other can be attacked. Hiring is offered beside the attack in vice slots alone, so elsewhere
    // the attack button moves to the place for a lone button.
    btnWatchEnemy->setVisible(isFoughtOver());
    setAllVisible({ btnBattle, imgForage }, !isFoughtOver());
    btnBorrow->setVisible(!isFoughtOver() && slot.isVice != 0);
    btnBattle->setPositionX(slot.isVice != 0 ? battleButtonX : kAloneX);
}

void UiCountryWarCitySlotPanel::onRefreshTimer()
{
    static constexpr int kCooldownFormat = 542, kGuardText = 1375;
    const RedDotManager& dots = *RedDotManager::getInstance();
    // Nonzero values serve as an index into g_DotTipsStatus, so each status needs an entry there.
    const int quarter = dots.getCitySlotQuarterStatus(slot.cityId, slot.slotId);
    showFrame(imgQuarterTip, quarter != 0 ? g_DotTipsStatus[quarter] : "");
    imgGuardTip->setVisible(dots.hasGuardHerosInSlot(slot.cityId, slot.slotId));
    // With 5 left the button's text is the cooldown format filled with 5; from 0 on it is the
    // plain guard text.
    const int left = war::guardCooldown(slot);
    setText(txtGuard, left > 0 ? formatText(kCooldownFormat, left) : gameText(kGuardText));
}

// --- Against an enemy's slot

static bool requireNoTruce(int cityId)
{
    static constexpr int kTruceText = 1423;
    // A truce blocks the action except in a practice city of the capital.
    return require(!war::world().isInTruceBanlanceState() || war::world().isCaptitalPracticeCity(cityId), kTruceText);
}

void UiCountryWarCitySlotPanel::handleBtnBattleEnemyClick() const
{
    // Copied because popPanel() empties the record before the formation opens, and because the
    // condition given to offerMove() should not depend on this panel.
    const int cityId = slot.cityId, slotId = slot.slotId;
    if ((stageType != kWorldMap && stageType != kVersusMap) || !requireFeature(kAttackFeature)
        || !requireNoTruce(cityId) || !war::world().isCountryWarStateCityAttackable(cityId)
        || !countryWar().canAttackCurrentCitySlot())
        return;
    // Set before the branch, so the shared state names the chosen slot whether heroes must march
    // first or the formation opens at once.
    countryWar().currentSlot = slotId;
    if (!war::hasEncampedHeroes(cityId))
        return war::offerMove(cityId, 1, [cityId] {
            // Feature and city are tested again when the move is made, as both may have changed
            // since the click.
            return requireFeature(kCountryWarFeature) && war::world().isCountryWarStateHeroMoveable(cityId);
        });
    popPanel();
    war::openFormation(kAttackMission, cityId, slotId);
}

void UiCountryWarCitySlotPanel::handleBtnHegemonyBattleClick() const
{
    static constexpr int kMostHeroes = 299, kTooManyText = 1496, kHegemonyCamp = 14;
    // 299 heroes pass and 300 are refused. Unlike the ordinary attack, this one tests neither the
    // stage nor a truce.
    if (!requireFeature(kHegemonyFeature) || !require(heroBag().getHeroCount() <= kMostHeroes, kTooManyText)
        || !countryWar().canAttackCurrentCitySlot())
        return;
    countryWar().currentSlot = slot.slotId;
    if (war::hasEncampedHeroes(slot.cityId))
        popPanel();
    else
        war::offerMove(slot.cityId, 1, [] { return true; }, kHegemonyCamp);
}

static bool requireHiringTime(int cityId)
{
    static constexpr int kPracticeOnlyText = 1422, kNoWarText = 425;
    // The cases go from the loosest to the strictest: the versus map or an operable city passes at
    // once, the first battle allows only the player's practice city, and everything else needs a
    // running war.
    if (isOnVersusMap() || countryWar().isCountryStateCityOperable(cityId))
        return true;
    if (player().getCountryWarState() == kWarFirstBattle)
        return require(cityId == war::world().getMyPracticeCityID(), kPracticeOnlyText);
    return require(player().isInCountryWar(), kNoWarText);
}

/// Hired heroes come from the capital.
static bool requireRoadToCapital(int cityId)
{
    const int capital = war::world().getMyCapitalCityID();
    // The capital needs no road to itself, which also spares the search.
    if (cityId == capital)
        return true;
    std::vector<City*> connected;
    // Fills the vector with the cities connected to this one for the player's side; the capital
    // has to be among them.
    RoadFounder::findAllConnectCitys(cityId, war::ownSide(), connected);
    return require(RoadFounder::getCityInVector(capital, connected) != nullptr, kNoRoadText);
}

void UiCountryWarCitySlotPanel::handleBtnBorrowClick() const
{
    CountryWarProcessor& state = countryWar();
    if (!requireFeature(kMarketFeature) || !requireNoTruce(slot.cityId) || !requireHiringTime(slot.cityId)
        || !state.canAttackCurrentCitySlot() || !state.canCountryWarAction(true) || !requireRoadToCapital(slot.cityId))
        return;
    state.requestCountryMercenaryHires();
    // Clears an earlier choice before the hiring panel opens, so that nobody is still selected
    // from the last time.
    std::ranges::fill(state.selectedMercenaries, 0);
    onRevMercenaryData(); // no answer follows: the list is the one that the server sent last
}

void UiCountryWarCitySlotPanel::onRevMercenaryData() const
{
    const int cityId = slot.cityId, slotId = slot.slotId;
    // With an empty list this panel stays open, since the test comes before popPanel().
    if (!require(countryWar().mercenaries.getCount() > 0, kNobodyToHireText))
        return;
    popPanel();
    war::openHiring(cityId, slotId);
}

void UiCountryWarCitySlotPanel::handleBtnWatchClick() const
{
    // A preparing slot is joined through its preparation. The answer opens the waiting panel, and
    // this panel closes when the preparation is over.
    if (slot.slotState == kSlotPreparing) {
        beginWait();
        return battle().requestCaptureWatcherEnterEnterPreparation();
    }
    // The panel's record may lag behind, so the known slot decides whether there is still a fight
    // to watch.
    const CountrySlot* known = war::findSlot(slot.cityId, slot.slotId);
    if (!war::requireWar() || !known || !require(known->slotState != kSlotPreparing, kPreparingText)
        || known->slotState != kSlotFighting)
        return;
    // City and slot are captured by value: the action closes the panel itself, after which the
    // record is empty. Battle type and watcher type are set before the request, so they are in
    // place when its answer comes.
    unlessInContest([cityId = slot.cityId, slotId = slot.slotId] {
        popPanel();
        user().setCurrentBattleType(kWatchedBattle);
        user().setWatcherType(0);
        beginWait();
        countryWar().requestWatcherEnterCaptureBattle(cityId, slotId);
    });
}

// --- In a slot of the own side

void UiCountryWarCitySlotPanel::handleBtnWithdrawClick() const
{
    static constexpr int kNoPlayerText = 341, kFightingText = 349;
    // Only the player's own troop can leave, and only from a slot that is neither fighting nor
    // preparing; the message tells which of the two it is. The last test refuses to withdraw the
    // last troop.
    if (!require(war::isPlayer(slot.holderId), kOtherPlayerText)
        || !require(slot.holderKind == war::kPlayersTroop, kNoPlayerText) || slot.slotState == kSlotEmpty
        || !require(!isFoughtOver(), isBattling() ? kFightingText : kPreparingText)
        || countryWar().isSlotLastTroop(true))
        return;
    // The panel stays open; the answer makes it request the slot again, and the new record redraws
    // it.
    beginWait();
    countryWar().requestHeroWithDrawSlot(slot.cityId, slot.slotId);
}

void UiCountryWarCitySlotPanel::handleBtnGuardClick() const
{
    if (!requireFeature(kGuardFeature) || !countryWar().canGuardCurrentCitySlot())
        return;
    const int limit = truncate(player().getTotalAttribute(kTotalDefendLimit));
    // The player's defences are counted over all slots, not just this one. With a limit of 3, a
    // third defence can still be set up and a fourth is refused.
    if (countryWar().ownDefences.getCount() >= limit)
        return showMessageWarnFormat(kDefenceLimitFormat, limit);
    if (!war::hasEncampedHeroes(slot.cityId))
        return war::offerMove(slot.cityId, 1, &war::canMoveInWar);
    // A vice slot or an empty slot can be guarded directly. A held main slot needs at least one
    // vice slot of the city to be occupied first.
    const bool hasFoothold = slot.isVice != 0 || slot.slotState == kSlotEmpty
        || countryWar().hasOccupiedCityViceSlotCount(slot.cityId) > 0;
    if (require(hasFoothold, kNoFootholdText))
        war::openGuardFormation(slot);
}

void UiCountryWarCitySlotPanel::handleBtnStationClick() const
{
    static constexpr int kOtherCampText = 342;
    if (requireFeature(kStationFeature) && require(slot.holderCamp == war::ownSide(), kOtherCampText) && isBound()
        && countryWar().canCountryWarAction(true))
        popPanel();
}

void UiCountryWarCitySlotPanel::handleBtnAcceptBattleSelfClick()
{
    // Needs nothing from the record, so the method is static and may close the panel first. The
    // protect flag is set before the request goes out.
    unlessInContest([] {
        popPanel();
        beginWait();
        user().setIsCaptureProtect(true);
        battle().requestCaptureRobProtect();
    });
}

void UiCountryWarCitySlotPanel::handleBtnViewGuardQueueClick() const
{
    // The list panel draws its tabs only for a known city, so it is not opened without one. It
    // receives the current record together with its first tab.
    if (isBound() && countryWar().getCountryCityInfoByCityId(slot.cityId))
        openPanel(&UiCountryWarCitySlotAllListPanel::bindData, slot, UiCountryWarCitySlotAllListPanel::kAllTab);
}
