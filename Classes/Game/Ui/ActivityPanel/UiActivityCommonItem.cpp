/*
 * Draws one step of an activity and offers the single action that fits its state. The owner sets
 * type and index first, then refreshUi finds the config, fills awards and progress, and lets
 * stateOf choose which control is visible. Clicks later use the type and the activityId remembered
 * from that refresh, either to claim the step or to open the shop. What differs between activities
 * lies in kFamilies, and a type absent from it is neither drawn nor acted upon.
 */
#include "Game/Ui/ActivityPanel/UiActivityCommonItem.h"

#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"

static constexpr int kShownAwards = 4;
static constexpr int kChargeDays = 7;

namespace {

/// What differs between the activities that the row serves.
struct Family {
    int type;
    // The config is passed to refreshUi; otherwise it is looked up by the item index.
    bool isGivenStep = false;
    bool showsProgress = true;
    bool leavesList = false; // the row fades out before its award is asked for
    bool leadsToShop = false; // while its step is not reached
};

constexpr Family kFamilies[] = {
    { .type = kActivityNewZone, .showsProgress = false, .leavesList = true },
    { .type = kActivityFestivalLogin, .showsProgress = false },
    { .type = kActivityOnline, .leavesList = true },
    { .type = kActivityGrowUpGift, .isGivenStep = true },
    { .type = kActivityEverydayChargeFinal, .leadsToShop = true },
    { .type = kActivityTotalChargeGift, .isGivenStep = true, .leavesList = true, .leadsToShop = true },
    { .type = kActivityTotalChargeReal, .isGivenStep = true, .leavesList = true, .leadsToShop = true },
    { .type = kActivityDailyTotalCharge, .leadsToShop = true },
    { .type = kActivityTotalConsume, .leadsToShop = true },
};

} // namespace

static const Family* findFamily(int type)
{
    const Family* family = std::ranges::find(kFamilies, type, &Family::type);
    return family == std::end(kFamilies) ? nullptr : family;
}

// Days of the everyday charge whose award was received; they count towards the final award.
static int countReceivedDays()
{
    return static_cast<int>(std::ranges::count(heldActivities().everydayChargeStates, kStepReceived));
}

void UiActivityCommonItem::onInit()
{
    // The order must match the enum activityState, because updateItemState uses the state as the
    // index of the one control to show.
    bindAll(controls,
        { "btn_receive", "btn_exchange", "btn_receiveInvite", "btn_forward", "btn_recieve_not", "spr_recieved" });
    bindTouchArea("btn_receive", [this] { receive(); }, kClickSound);
    bindTouchArea("btn_forward", [this] { forward(); }, kClickSound);
    bindTouchArea("btn_receiveInvite", [] { openPanel(kUiActivityInputInviteCodePanel); }, kClickSound);
    // These two take the touch but do nothing with it.
    for (const char* idle : { "btn_exchange", "btn_recieve_not" })
        bindTouchArea(idle, [] { }, kClickSound);
    controls[kExchange]->setVisible(false);
    bind(txtTitle, "txt_title");
    bindRichText(txtProgress, "txt_ext");
    bindParts(awards, "awarditem_%d");
    // All cells start empty; a refresh writes only the first kShownAwards of them.
    showAwards(awards, {});
    getWidget("node_normal")->setVisible(true);
    getWidget("node_discount")->setVisible(false);
    autoToRootSize();
}

void UiActivityCommonItem::refreshUi(const ConfigData* record)
{
    const Family* family = findFamily(itemType);
    if (!family)
        return;
    // Item index 4 finds the step with id 5. A record that is null or of another type makes the
    // cast null, and the row then keeps what it showed.
    const NewActivityConfig* step = family->isGivenStep ? dynamic_cast<const NewActivityConfig*>(record)
                                                        : findConfig<NewActivityConfig>(getItemIndex() + 1);
    if (!step)
        return;
    activityId = step->id;
    setTitle(step->title.c_str());
    for (int cell = 0; cell < kShownAwards; ++cell)
        updateAward(cell, step->awardType[cell], step->awardParam[cell], step->awardCount[cell]);
    txtProgress->setVisible(family->showsProgress);
    showProgress(*step);
    updateItemState(stateOf(*step));
}

void UiActivityCommonItem::showProgress(const NewActivityConfig& step)
{
    // The final award counts days, such as 3/7; the others set the activity's progress against the
    // step's condition, such as 120/500.
    txtProgress->setText(itemType == kActivityEverydayChargeFinal
            ? formatted("%d/%d", countReceivedDays(), kChargeDays)
            : formatted("%d/%d", activityProgress(itemType), step.conditionValue));
}

UiActivityCommonItem::activityState UiActivityCommonItem::stateOf(const NewActivityConfig& step) const
{
    const S2CActivityList& held = heldActivities();
    if (itemType == kActivityFestivalLogin) {
        const int today = festivalToday();
        // Past and future festival days look the same here: only today's gift can be received, and
        // only once.
        if (festivalDayOf(step) != today)
            return kNotReceivable;
        return held.festivalDay == today ? kReceived : kReceive;
    }
    if (itemType == kActivityEverydayChargeFinal) {
        const int state = held.everydayChargeFinal;
        // All 7 daily awards must be received first, so with 6 the row leads to the shop whatever
        // the state says. With 7, any state in range other than kStepReceived offers the award.
        if (countReceivedDays() < kChargeDays || state < kStepUnearned || state > kStepReceived)
            return kForward;
        return state == kStepReceived ? kReceived : kReceive;
    }
    // Checked before progress, which can stay above the condition after the award was taken.
    // Online steps count from 1 and activityIndex from 0, hence the + 1.
    if (stepState(itemType, itemType == kActivityOnline ? activityIndex + 1 : step.activityIndex) == kStepReceived)
        return kReceived;
    if (activityProgress(itemType) >= step.conditionValue)
        return kReceive;
    // The family can't be null here, since refreshUi returns early for unknown types.
    return findFamily(itemType)->leadsToShop ? kForward : kNotReceivable;
}

void UiActivityCommonItem::updateItemState(activityState state) { showOneOf(controls, state); }

void UiActivityCommonItem::updateAward(int cell, int type, int id, int count)
{
    if (cell >= 0 && cell < std::ssize(awards))
        showAward(awards[cell], { type, id, count });
}

void UiActivityCommonItem::setTitle(const char* text) { setText(txtTitle, text); }

bool UiActivityCommonItem::isExchanged() const
{
    const auto* button = dynamic_cast<const engine::Widget*>(controls[kExchange]);
    return button && !button->isEnabled();
}

void UiActivityCommonItem::receive()
{
    const Family* family = findFamily(itemType);
    if (!family)
        return;
    // The id is copied into the callback, so the claim doesn't depend on the row that is being
    // removed from the list.
    if (family->leavesList)
        HelperUtils::removeListItemWithAniamtion(this, [id = activityId] { claimStep(id); });
    else
        claimStep(activityId);
}

void UiActivityCommonItem::forward() const
{
    const Family* family = findFamily(itemType);
    if (!family || !family->leadsToShop)
        return;
    const bool isSpending = itemType == kActivityTotalConsume;
    // Only the spending activity picks a tab; the charge activities leave the shop as it opens.
    if (auto* shop = openPanel<UiShopPanel>(kUiShopPanel); shop && isSpending)
        shop->showShopByType(UiShopPanel::kCrazyTab, true);
}
