/*
 * Draws one troop of a slot's defence queue per row and lets the player take it out. The common
 * base fills the shared parts and remembers which troop is shown by city, slot, role, guard and
 * owner; the two row types add their own buttons and rules. In the whole queue a tap goes through
 * the checks and, for another player's troop, a question, after which leave() fades the row and
 * sends the request when the fade is over. These rows look their record up by index at each use,
 * so the shared queue may change under a row that is still on screen.
 */
#include "Game/Ui/CountryWarCityPanel/GarrisonRows.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Ui/Common/Boxes/BoxText.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarPlayerListItem.h"

// --- Both tabs

void GarrisonRow::bindTroop(const char* owner, const char* number, const char* power, int firstHero)
{
    bindPart(ownerCell, owner);
    // The layouts number their hero cells from different starts: 0 in the whole queue, 1 in the
    // player's own.
    bindParts(heroes, "node_formation_hero_%d", firstHero);
    bindAll(stars, "star_%d");
    bind(imgFlag, "img_sequence_num_bg");
    bind(fntNumber, number);
    bind(fntPower, power);
    autoToRootSize();
}

// The troop must be set before this call, as its role picks the flag and the scale. The role is an
// index into kFlags here and into nodeRoles in the whole queue's row, so a new order of roles has
// to be followed in both.
template <class Record> void GarrisonRow::showTroop(const Record& record)
{
    static constexpr const char* kFlags[] = { "countryWar/Countrywar_Bg_Flag_Red.png",
        "countryWar/Countrywar_Bg_Flag_Blue.png", "countryWar/Countrywar_Bg_Flag_Cyan.png" };
    static constexpr float kWordScale = 0.3f, kNumberScale = 0.6f;
    // A row can be filled again after it has faded for another troop, and must then answer taps.
    isLeaving = false;
    showFrame(imgFlag, kFlags[troop.role]);
    fntNumber->setScale(troop.role == kGarrison ? kWordScale : kNumberScale);
    setText(fntPower, record.fighting);
    showMarks(stars, record.starCount);
    ownerCell->bindData(troop.cityId, troop.slotId, record.ownerPortrait, record.ownerName);
    war::showHeroes(heroes, record.heroes, record.heroCount, war::kHideSpareCells);
}

void GarrisonRow::showGarrison(int cityId, int slotId, const CountrySlotGarrison& garrison)
{
    static constexpr int kFirstText = 338;
    troop = { cityId, slotId, kGarrison, 0, garrison.ownerId };
    setText(fntNumber, gameText(kFirstText));
    showTroop(garrison);
}

// The place counts from 0 and is shown from 1.
void GarrisonRow::showGuard(int cityId, int slotId, const CountryGuardInfo& guard, int place, Role role)
{
    troop = { cityId, slotId, role, guard.guardId, guard.ownerId };
    setText(fntNumber, place + 1);
    showTroop(guard);
}

// For guards and stations the owner decides before the role: the player's own are withdrawn by one
// request, while another's guard and another's station are revoked by different ones.
void GarrisonRow::requestLeave(const Troop& leaving)
{
    const auto [cityId, slotId, role, guardId, ownerId] = leaving;
    CountryWarProcessor& state = countryWar();
    beginWait();
    if (role == kGarrison)
        war::isPlayer(ownerId) ? state.requestHeroWithDrawSlot(cityId, slotId)
                               : state.requestHeroRevokeSlot(cityId, slotId);
    else if (war::isPlayer(ownerId))
        state.requestWithdrawHeroFromSlotDefense(cityId, slotId, guardId);
    else if (role == kGuard)
        state.requestRevokeDefenseGuard(cityId, slotId, guardId);
    else
        state.requestRevokeQuarterGuard(cityId, slotId, guardId);
}

// The row may be null or show another troop by now. Then the animation is left out, but the
// request still goes, as it works on the copy of the troop. What comes afterwards runs once the
// request is sent, not once it is answered.
void GarrisonRow::leave(GarrisonRow* row, const Troop& leaving, std::function<void()> afterwards)
{
    if (row && row->troop == leaving) {
        row->isLeaving = true;
        HelperUtils::removeListItemWithAniamtion(row, [] { });
    }
    static constexpr float kShortestDelay = 0.01f; // a call without a delay is never made
    // Not on the row: a list that is rebuilt stops its animation.
    HelperUtils::performFuntionDelay(
        UiManager::getInstance()->getUiLayer(),
        [leaving, afterwards = std::move(afterwards)] {
            requestLeave(leaving);
            if (afterwards)
                afterwards();
        },
        std::max(GameOptions::GetInst()->listViewRemoveItemFadeTime, kShortestDelay));
}

// --- The whole queue

void UiCountryWarCityGarrasionListItem::onInit()
{
    bindTroop("node_player", "fnt_id", "fnt_fighting", 0);
    bind(fntPost, "fnt_officer");
    bindAll(nodeRoles, { "node_slot_garrison", "node_online_guard", "node_offline_station" });
    bind(txtPlace, "txt_status_slot_garrison");
    bind(barStation, "bar_station_left_time");
    barStation->setVisible(false);
    bind(txtStation, "txt_bar_station_left_time");
    bindTouchArea(btnRevoke, "btn_revoke", [this] { onRevoke(); });
    bind(txtRevoke, "txt_btn_op");
    observe(kSecondTick, &UiCountryWarCityGarrasionListItem::refreshTimer);
}

// Null stands for the garrison's row, but also for an index past the end of the queue.
// updateItemInfo(), refreshButton() and onRevoke() go on with the garrison in both cases.
const CountryGuardInfo* UiCountryWarCityGarrasionListItem::findGuard() const
{
    const SlotDefense& queue = countryWar().wholeDefense;
    const int index = war::guardOfRow(queue, rowIndex);
    return index >= 0 && index < queue.count ? &queue.guards[index] : nullptr;
}

void UiCountryWarCityGarrasionListItem::updateItemInfo(int row, int cityId, int slotId)
{
    static constexpr int kGarrisonFormat = 325, kRecallText = 1526;
    // Set first, because findGuard() reads it.
    rowIndex = row;
    const SlotDefense& queue = countryWar().wholeDefense;
    if (const CountryGuardInfo* guard = findGuard()) {
        showGuard(cityId, slotId, *guard, war::guardOfRow(queue, row), guard->isQuartered == 0 ? kGuard : kStation);
        showPost(guard->officialType);
    } else {
        showGarrison(cityId, slotId, queue.garrison);
        showPost(queue.garrison.officialType);
        setText(txtPlace, formatText(kGarrisonFormat, war::slotName(cityId, slotId)));
    }
    showOneOf(nodeRoles, troop.role);
    setText(txtRevoke, gameText(war::isPlayer(troop.ownerId) ? kRecallText : kCancelText));
    // Sets the button and the station's time now rather than at the next tick.
    refreshTimer();
}

void UiCountryWarCityGarrasionListItem::showPost(int officialType)
{
    setText(fntPost, nameOfRow<OfficialTypeConfig>(officialType));
}

void UiCountryWarCityGarrasionListItem::refreshTimer()
{
    // Ticks are observed from onInit() on, so one can come before the row has been given its
    // index.
    if (rowIndex < 0)
        return;
    // Posts, the slot's holder and the number of troops can change while the row stands, so the
    // button is judged anew at each tick.
    refreshButton();
    if (const CountryGuardInfo* guard = findGuard(); guard && troop.role == kStation) {
        const int left = std::max(guard->endTime - serverNow(), 0);
        setText(txtStation, TimeUtils::formatTime(left));
        // The bar is either full or empty; the label alone tells how much time is left.
        barStation->setPercent(left > 0 ? 100 : 0);
    }
}

void UiCountryWarCityGarrasionListItem::refreshButton()
{
    static constexpr int kComputersTroop = 1;
    const CountrySlotGarrison& garrison = countryWar().wholeDefense.garrison;
    const CountryGuardInfo* guard = findGuard();
    if (!guard) {
        btnRevoke->setVisible(garrison.kind != kComputersTroop);
        btnRevoke->setBright(canRevokeGarrasion(garrison, false));
        return;
    }
    // For another player's station the button needs a strictly higher post, while
    // canRevokeOfficial() accepts an equal one. With post 3 against 3, a station shows no button,
    // but a guard's is visible, and bright if the player's camp holds the slot.
    const bool isOutranked = player().attributes.officialType > guard->officialType;
    btnRevoke->setVisible(troop.role == kGuard || isOutranked || war::isPlayer(guard->ownerId));
    btnRevoke->setBright(troop.role == kStation || canRevokeGuard(*guard, false));
}

// The camp comes first, so even the player's own troop is refused in a slot that another camp
// holds. After that he may take out his own with any post, and another's with a post that is
// neither 0 nor lower: 2 against 2 passes, 0 against 0 does not. Without the warning it merely
// answers, which the refresh at each tick needs.
bool UiCountryWarCityGarrasionListItem::canRevokeOfficial(int, int officialType, int playerId, bool warn) const
{
    static constexpr int kOtherCampText = 1202, kLowPostFormat = 478;
    const CountrySlot* slot = war::findSlot(troop.cityId, troop.slotId);
    const int camp = slot ? slot->holderCamp : countryWar().slotInfo.holderCamp; // he may not have looked at the city
    if (camp != player().getCountryWarSide())
        return warn && require(false, kOtherCampText);
    const int ownPost = player().attributes.officialType;
    if (war::isPlayer(playerId) || (ownPost != 0 && ownPost >= officialType))
        return true;
    // A post without a config row has no name to show, so that refusal stays silent.
    if (const auto* post = findConfig<OfficialTypeConfig>(officialType); post && warn)
        showMessageWarnFormat(kLowPostFormat, post->name);
    return false;
}

bool UiCountryWarCityGarrasionListItem::canRevokeGarrasion(const CountrySlotGarrison& garrison, bool warn) const
{
    const bool isEntitled = canRevokeOfficial(0, garrison.officialType, garrison.ownerId, warn);
    return !countryWar().isSlotLastTroop(warn) && isEntitled; // each says its piece
}

bool UiCountryWarCityGarrasionListItem::canRevokeGuard(const CountryGuardInfo& guard, bool warn) const
{
    return canRevokeOfficial(1, guard.officialType, guard.ownerId, warn);
}

void UiCountryWarCityGarrasionListItem::onRevoke()
{
    static constexpr int kPracticeCityText = 1430;
    // The request waits for the fade, and a second tap in that time would send it again.
    if (isLeaving)
        return;
    if (const CountryGuardInfo* guard = findGuard()) {
        if (canRevokeGuard(*guard, true))
            revoke(guard->ownerName);
        return;
    }
    const CountrySlotGarrison& garrison = countryWar().wholeDefense.garrison;
    if (!canRevokeGarrasion(garrison, true))
        return;
    revoke(garrison.ownerName);
    const auto* city = findConfig<CityConfig>(troop.cityId);
    if (countryWar().slotInfo.isVice == 0 && !war::isPlayer(garrison.ownerId) && city
        && city->cityType == war::kPracticeCity)
        showMessageWarn(kPracticeCityText);
}

void UiCountryWarCityGarrasionListItem::revoke(const TextValue& ownerName)
{
    static constexpr int kRevokeFormat = 476;
    // The question may outlast the row or see it filled with another troop, hence the weak pointer
    // and the copy. The player's own troop goes without a question.
    const auto go = [row = engine::WeakPtr<GarrisonRow>(this), leaving = troop] {
        if (leaving.role == kGarrison && countryWar().wholeDefense.garrison.ownerId != leaving.ownerId)
            return; // another has come to the slot while the question stood
        // Only the answer about another's garrison brings a new list by itself.
        if (leaving.role == kGarrison && !war::isPlayer(leaving.ownerId))
            leave(row, leaving);
        else
            leave(row, leaving, [] { post(kWholeDefenseOutdated); });
    };
    if (war::isPlayer(troop.ownerId))
        go();
    else
        confirm(formatText(kRevokeFormat, withoutMarkup(ownerName.toString())), go);
}

// --- The player's own

void UiCountryWarCityGarrasionOperateListItem::onInit()
{
    bindTroop("node_current_guard_player", "fnt_sequence_num", "fnt_force", 1);
    bindTouchArea(btnRecall, "btn_recall", [this] { onRecall(); });
}

void UiCountryWarCityGarrasionOperateListItem::bindData(
    int cityId, int slotId, const CountryGuardInfo& guard, int place)
{
    showGuard(cityId, slotId, guard, place, kGuard);
    // A quartered guard cannot be recalled from this tab, even by its owner.
    btnRecall->setVisible(guard.isQuartered == 0 && war::isPlayer(guard.ownerId));
}

void UiCountryWarCityGarrasionOperateListItem::bindData(int cityId, int slotId, const CountrySlotGarrison& garrison)
{
    // The remembered troop has no kind, so it is kept apart for onRecall().
    garrisonKind = garrison.kind;
    showGarrison(cityId, slotId, garrison);
    btnRecall->setVisible(garrison.kind == war::kPlayersTroop && war::isPlayer(garrison.ownerId));
}

void UiCountryWarCityGarrasionOperateListItem::onRecall()
{
    static constexpr int kNoPlayerText = 1191;
    // The check for the last troop comes before the roles part, so it holds for guards and the
    // garrison alike.
    if (isLeaving || countryWar().isSlotLastTroop(true))
        return;
    // A guard's row fades before its request is sent. The garrison's request goes at once, and its
    // row stays until the page has a new list. Neither needs a follow-up, as the page asks again
    // when a withdrawal is answered.
    if (troop.role != kGarrison)
        leave(this, troop);
    else if (require(garrisonKind == war::kPlayersTroop, kNoPlayerText)
        && require(war::isPlayer(troop.ownerId), kOtherPlayerText))
        requestLeave(troop);
}
