/*
 * Shows one city of the war map and keeps the view in step with the server's news. setCityID()
 * copies the city's record into city, and refreshCityInfo() draws from that copy through facts,
 * grid and the two lists. News handlers first merge what has changed into the copy and then
 * redraw. March events merely raise isTroopListDirty, and the second tick rebuilds the list. A
 * change of stage is bridged by savedCity, which revertRunningData() turns back into a shown city.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"

#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCityFacts.h"
#include "Game/Ui/CountryWarCityPanel/UiCitySlotGrid.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarStateNode.h"

static const RegisterUi<UiCountryWarCityPanel> kRegistration(kUiCountryWarCityPanel);

static constexpr int kCityWonSound = 1146;

// The instance is set to outlive its closing, so values of one city can still be there later;
// afterBindMembers() holds the code that puts them back.
void UiCountryWarCityPanel::loadUiTypeConfiguration()
{
    setStyle({ .hideWhenCovered = false });
    destroyOnClose = false;
    keepOnDestroy = true;
}

void UiCountryWarCityPanel::bindMembers()
{
    // Both parts are made over the panel's own root node, so they share its widgets with the
    // members bound below.
    hold(facts, keep(UiBindComponent::make<UiCityFacts>(getRootNode(), "")));
    hold(grid, keep(UiBindComponent::make<UiCitySlotGrid>(getRootNode(), "")));
    grid->onSlotTapped = [this](const UiCountryWarCityHeroItem* badge) { onClickedSlot(badge); };
    bindPart(stateNode, "country_war_stage_node", UiCountryWarStateNode::kLayoutWithoutPeriod);
    bindPart(guideHand, "newGuideHand", "ui/countryWar/countryWarNewGuideHand.csb");
    // The row callback reads troops by index when a row is filled, so troops must be replaced
    // before the list's count is set. The same holds for fallenGroups below.
    bindList(troopRows, "list_troops", [this](CityCountdownRow* row, int index) { row->bindData(troops[index]); });
    bindList(
        reviveRows, "list_troops1", [this](CityCountdownRow* row, int index) { row->bindData(fallenGroups[index]); });
    bindRichText(txtEscape, "txt_escape_hero");
    txtEscape->setShadow(true, { 10, 10, 14, 255 }, { 1, -1 });
    bind(imgDefenseNote, "img_defense_tips_bg");
    bind(awardNote.node, "img_bg_city_award");
    bindButtons();
}

void UiCountryWarCityPanel::afterBindMembers()
{
    static constexpr int kNobodyTrappedText = 1404, kTrappedText = 1405;
    stageType = user().getStageType();
    // An empty record has city id 0, which getCityID() gives out as no city shown.
    city = {};
    // A tap still waiting for its answer is forgotten here, so a late answer opens no slot window.
    isTroopListDirty = isSlotAwaited = false;
    stateNode->setVisible(stageType != kVersusMap);
    txtEscape->setText(gameText(war::hasTrappedHeroes() ? kTrappedText : kNobodyTrappedText));
    troopRows->setCountFromTop(0);
    reviveRows->setCountFromTop(0);
    setAllVisible({ imgDefenseNote, getWidget("img_develop_tip"), getWidget("img_demage_tip") }, false);
    guideHand->hide();
    facts->reset();
    grid->reset();
}

// Positions are moved relative to where they stand, so a second call on the same layout would move
// the corners twice.
void UiCountryWarCityPanel::adaptExtUiForIPhoneX()
{
    const auto shift = [this](const char* name, float distance) {
        engine::Node* node = getWidget(name);
        node->setPositionX(node->getPositionX() + distance);
    };
    if (!HelperUtils::isIPhoneXAdapter())
        return war::shiftTitleCorner(*this);
    const engine::Node* frame = getWidget("node_LT")->getParent();
    // Half of the width by which the safe area exceeds the frame: 1400 against 1280 gives 60, so
    // the left nodes go 60 to the left and the right ones 60 to the right. Without a parent frame
    // nothing moves.
    const float margin = frame ? (HelperUtils::getIPhoneXSafeAreaWidth() - frame->getContentSize().width) / 2 : 0;
    shift("node_LT", -margin);
    shift("node_btns_left", -margin);
    shift("node_RT", margin);
    shift("node_btns_right", margin);
}

void UiCountryWarCityPanel::onShow()
{
    observe(kCityChanged, &UiCountryWarCityPanel::onBroadCastCityInfo);
    observe(kCityStoresChanged, &UiCountryWarCityPanel::onBroadCityResource);
    observe(kSlotChanged, &UiCountryWarCityPanel::onBroadCastSlotInfo);
    observe(kCountryWarStateChanged, &UiCountryWarCityPanel::refreshCityInfo); // its dome goes by it
    observeAnswer(kSlotInfoArrived, &UiCountryWarCityPanel::onReceiveSlotInfo);
    observeAnswer(kMoveToCityAnswered, &UiCountryWarCityPanel::onReceiveHeroStartMoveToCity);
    observeAnswer(kSlotWithdrawAnswered);
    // Five kinds of march news share a handler that just raises the flag, so a burst of them costs
    // one rebuild of the list at the next tick.
    observe({ kMarchesChanged, kMarchAdded, kMarchChanged, kMarchSpedUp, kTransferSpedUp },
        &UiCountryWarCityPanel::onHeroMoveTroopChange);
    observe(kCityResourcesChanged, &UiCountryWarCityPanel::onCityResourceUpdate);
    observe(kOwnGroupsChanged, &UiCountryWarCityPanel::onCityHeroBatchChange);
    observe(kOfficialsChanged, &UiCountryWarCityPanel::onRefreshOfficial);
    observe(kScreenTouched, &UiCountryWarCityPanel::onTopTouchEvent);
    observe(kSecondTick, &UiCountryWarCityPanel::refreshTimer);
    setAllVisible(
        { getWidget("node_country_strategy"), getWidget("btn_view_award_star") }, countryWar().stageType == kWorldMap);
}

void UiCountryWarCityPanel::onCityResourceUpdate() { facts->refreshResourceInfo(city.cityId); }

void UiCountryWarCityPanel::onClose() { user().clearCountryWarTask(); }

void UiCountryWarCityPanel::revertRunningData()
{
    // The exchange empties savedCity, so the saved city is taken up once. Its id and holder camp
    // are all that is used; the rest is looked up anew by setCityID().
    const S2CCountryCityInfo saved = std::exchange(savedCity, {});
    setCityID(saved.cityId);
    if (!battle().battleRunning && saved.holderCamp == war::ownSide())
        playSound(kCityWonSound);
}

// --- Drawing

void UiCountryWarCityPanel::setCityID(int cityId)
{
    const S2CCountryCityInfo* known = countryWar().getCountryCityInfoByCityId(cityId);
    // The panel works on its own copy, which later changes to the shared record do not reach; the
    // news handlers have to carry them over. An unknown id leaves an empty city.
    city = known ? *known : S2CCountryCityInfo {};
    // Without a layout the copy is still stored, but there is nothing to draw on.
    if (!known || !getRootNode())
        return;
    refreshCityInfo();
    // The base version is named outright because this class overrides the method with an empty
    // body, to hold the guide back until a city is known.
    if (war::isGuidedTo(cityId))
        UiTemplate::onTriggerTaskGuide();
}

void UiCountryWarCityPanel::refreshCityInfo()
{
    refreshCityBaseInfo();
    facts->refreshStrategyInfo(city.cityId);
    facts->refreshResourceInfo(city.cityId);
    facts->refreshSafetyStatus(city);
    grid->refreshCitySlotInfo(city);
    grid->refreshDirector(city);
    refreshTroopInfo();
    handleNewbieGuideProcess();
    onRefreshRevive();
}

/// The cities of the players' countries lie under a dome until the war's last phase.
static bool isCovered(int holderCamp)
{
    static constexpr int kUncoveredCamps[] = { 6, 7, 9, 10 };
    // Holder camp 6 is never covered, while camp 1 is covered in all states but kWarLastBattle.
    return player().getCountryWarState() != kWarLastBattle && std::ranges::count(kUncoveredCamps, holderCamp) == 0;
}

void UiCountryWarCityPanel::refreshCityBaseInfo()
{
    // getOfficialCantonIndex() leaves alone what it cannot tell, so without this reset the canton
    // of the city shown before would remain.
    cantonCamp = cantonIndex = -1;
    const auto* row = findConfig<CityConfig>(city.cityId);
    if (!row)
        return;
    getOfficialCantonIndex(cantonCamp, cantonIndex);
    grid->showGround(row->cityType);
    grid->showCovers(stageType == kWorldMap && isCovered(city.holderCamp));
    btnBuild->setVisible(war::world().isMyCountryCamp(city.holderCamp));
    btnDamage->setVisible(!btnBuild->isVisible());
    // The configured area counts here, not the holder: the capital of the player's side keeps this
    // button even while another camp holds it.
    btnEscape->setVisible(city.cityKind == kCapitalCity && row->area == player().getCountryWarSide());
    awardNote.node->setVisible(false);
    facts->showBase(city, *row, cantonCamp, cantonIndex);
    facts->refreshCityProgressBar(city);
    facts->refreshCityDefenseInfo(city);
}

void UiCountryWarCityPanel::refreshTroopInfo()
{
    isTroopListDirty = false;
    // The vector is replaced before the count is set, because the rows read it by index.
    troops = listMarchesTo(city.cityId, stageType);
    troopRows->setCount(static_cast<int>(troops.size()));
}

void UiCountryWarCityPanel::onRefreshRevive()
{
    // Fallen groups are listed at the capital of the player's side alone; for other cities the
    // list stays empty and its rows go.
    fallenGroups.clear();
    if (city.cityId == countryWar().getCapitalCityConfigId(player().getCountryWarSide()))
        fallenGroups = listFallenGroups();
    reviveRows->setCount(static_cast<int>(fallenGroups.size()));
}

void UiCountryWarCityPanel::refreshTimer()
{
    // Strategy and safety are drawn anew at each tick, the marches just when some news has marked
    // them as changed.
    facts->refreshStrategyInfo(city.cityId);
    facts->refreshSafetyStatus(city);
    if (isTroopListDirty)
        refreshTroopInfo();
}

// --- News

void UiCountryWarCityPanel::updateSlotCityInfo(const S2CCountryBroadCityInfo& news)
{
    // News of other cities must not get into the copy, and without a layout refreshCityInfo()
    // would have nothing to draw on.
    if (news.cityId != city.cityId || !getRootNode())
        return;
    // Fields are taken one by one because the news replaces just part of the record. The id, the
    // kind and the slots keep their values; slot holders change through onBroadCastSlotInfo().
    city.level = news.level;
    city.buildPoints = news.buildPoints;
    city.warState = news.warState;
    city.safeState = news.safeState;
    city.safeEndTime = news.safeEndTime;
    city.holderCamp = news.holderCamp;
    city.valueC = news.valueC;
    city.valueE = news.valueE;
    city.defenseRatio = news.defenseRatio;
    city.neededDefenders = news.neededDefenders;
    city.neededStar = news.neededStar;
    refreshCityInfo();
}

void UiCountryWarCityPanel::onBroadCastCityInfo(const S2CCountryBroadCityInfo& news)
{
    updateSlotCityInfo(news);
    facts->refreshCityProgressBar(city);
}

void UiCountryWarCityPanel::onBroadCityResource() { facts->refreshCityProgressBar(city); }

void UiCountryWarCityPanel::onBroadCastSlotInfo(const S2CCountryBroadSlotInfo& news)
{
    if (news.cityId != city.cityId)
        return;
    // The sound marks the moment when slot 1 reports a garrison count of exactly 1 for the
    // player's side; a count of 2 is silent.
    if (news.slotId == 1 && news.garrisonCount == 1 && news.holderCamp == player().getCountryWarSide())
        playSound(kCityWonSound);
    for (int index = 0; index < std::ssize(war::slotsOf(city)); ++index)
        if (city.slots[index].slotId == news.slotId) {
            // The copy is changed first, since both redraws below read the holder from it.
            war::copyHolder(city.slots[index], news);
            grid->refreshCitySlot(city, index);
            grid->refreshDirector(city);
        }
}

void UiCountryWarCityPanel::onReceiveHeroStartMoveToCity(const S2CCommonResult& answer)
{
    static constexpr int kSetOutText = 289, kSetOutSound = 1145;
    // A refused move ends here without a word from this handler; the event, the message and the
    // sound belong to success.
    if (answer.result != 0)
        return;
    post(kHeroSetOut);
    showMessageWarn(kSetOutText);
    playSound(kSetOutSound);
}

void UiCountryWarCityPanel::onCityHeroBatchChange()
{
    // A change in the player's groups can alter both the resource display and the list of fallen
    // groups, so both are refreshed.
    facts->refreshResourceInfo(city.cityId);
    onRefreshRevive();
}

void UiCountryWarCityPanel::onTopTouchEvent()
{
    facts->hideTips();
    awardNote.hideAtTouch();
}
