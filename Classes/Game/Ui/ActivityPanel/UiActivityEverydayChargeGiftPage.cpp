/*
 * Draws seven day boxes, the awards and buttons of the selected day, and one row for the whole
 * week. A refresh poses the boxes and the bar from the held activity data and then selects the
 * current day through onClickDay, the same path that a click takes. The selected day is the state
 * they share: the award cells, the buttons and the claim are worked out from it, so it has to be
 * set before any of them is drawn.
 */
#include "Game/Ui/ActivityPanel/UiActivityEverydayChargeGiftPage.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/UiActivityCommonItem.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "engine/action/Action.h"

static constexpr int kDayFormat = 471;
static constexpr int kFramesPerStatus = 5;
static constexpr float kSelectedScale = 1.2f;
static constexpr float kScaleSeconds = 0.5f;
// Indexed by the count itself, so it needs one entry more than there are boxes. Three earned days
// give 36, and a single one still leaves the bar empty.
static constexpr float kBarPercents[] = { 0, 0, 20, 36, 55, 69, 86, 100 }; // by the days that are earned

// --- A day

void UiActivityEverydayChargeDayItem::onInit()
{
    bind(center, "node_center");
    bindClick("layout_0", [this] { callCopy(onClick, this); });
    bindPart<UiBindComponent>("node_box_effect", "ui/activity/activityBoxEffect.csb")
        ->playUiAnimation("animation0", true);
}

void UiActivityEverydayChargeDayItem::setDayIndex(int index)
{
    dayIndex = index;
    setText(getWidget<engine::Text>("txt_title_normal"), formatText(kDayFormat, index + 1));
}

void UiActivityEverydayChargeDayItem::setSelected(bool selected)
{
    // The running scaling is stopped first, or it would go on pulling against the new one when
    // days are clicked quickly.
    center->stopAllActions();
    if (selected || center->getScaleX() > 1)
        center->runAction(
            engine::ease(engine::Ease::BackOut, engine::scaleTo(kScaleSeconds, selected ? kSelectedScale : 1)));
}

void UiActivityEverydayChargeDayItem::setBoxStatus(int status)
{
    // The poses lie five frames apart, so the status number times five is the frame; frame 0 is
    // the closed box.
    gotoFrameAndPause(status == kStepReady || status == kStepReceived ? status * kFramesPerStatus : 0);
}

// --- The week

static void openShop()
{
    // The shop may already be on top, and is not opened a second time.
    if (UiManager::getInstance()->getTopUiKindInStack() != kUiShopPanel)
        openPanel(kUiShopPanel);
}

void UiActivityEverydayChargeGiftPage::onInit()
{
    engine::Node* rowPlace = getWidget("accumulateLayer");
    rowPlace->removeAllChildren(); // and the row comes last: it has a button of the page's name
    bindClick(btnCharge, "btn_charge", openShop);
    bindClick(btnReceive, "btn_receive", [this] { claimStep(getSelectedActivityId()); });
    bind(txtCharged, "txt_current_charge");
    bind(bar, "bar_day_charge_progress");
    bindParts(awards, "awardItem_%d");
    bindParts(boxes, "dayItem_%d");
    for (int day = 0; day < std::ssize(boxes); ++day) {
        // Set before any refresh, as refreshDays uses the index to look up the day's state, and it
        // starts at -1.
        boxes[day]->setDayIndex(day);
        boxes[day]->setClickEvent([this](UiActivityEverydayChargeDayItem* box) { onClickDay(box->getDayIndex()); });
    }

    allDaysRow = keep(UiComponent::make<UiActivityCommonItem>("ui/activity/activityCommonEveryDayChargeItem.csb"));
    allDaysRow->setAnchorPoint({});
    allDaysRow->setPosition({});
    rowPlace->addChild(allDaysRow);
}

void UiActivityEverydayChargeGiftPage::refreshUi(bool)
{
    setText(txtCharged, heldActivities().everydayCharge);
    refreshDays();
    // Goes back to the current day, so a refresh drops a day that the player had picked.
    onClickDay(heldActivities().everydayChargeDay);
    if (const auto steps = allSteps(kActivityEverydayChargeFinal); !steps.empty()) {
        allDaysRow->setItemIndex(steps.back()->id - 1);
        allDaysRow->setItemType(kActivityEverydayChargeFinal); // only now: without a step its buttons ask for nothing
        allDaysRow->refreshUi();
    }
}

void UiActivityEverydayChargeGiftPage::refreshDays()
{
    int earned = 0;
    for (UiActivityEverydayChargeDayItem* box : boxes) {
        const int state = heldActivities().everydayChargeStates[box->getDayIndex()];
        box->setBoxStatus(state);
        // An award already taken still counts as earned, so claiming does not move the bar back.
        earned += state == kStepReady || state == kStepReceived;
    }
    bar->setPercent(kBarPercents[earned]);
}

void UiActivityEverydayChargeGiftPage::onClickDay(int day)
{
    // Day 9 becomes 7 and day -3 becomes -1; neither matches a box or a step.
    selectedDay = std::clamp<int>(day, -1, std::ssize(boxes)); // a day outside the week selects none
    for (UiActivityEverydayChargeDayItem* box : boxes)
        box->setSelected(box->getDayIndex() == selectedDay);
    const auto* step = findConfig<NewActivityConfig>(getSelectedActivityId());
    // Without a step the cells are given empty awards, so nothing of the day shown before remains.
    for (int cell = 0; cell < std::ssize(awards); ++cell)
        showAward(awards[cell], step ? awardOf(*step, cell) : AwardTriple {});
    showButtons();
}

void UiActivityEverydayChargeGiftPage::showButtons()
{
    // Steps count from 1 and days from 0. A state out of range leaves the buttons as they were.
    const int state = stepState(kActivityEverydayCharge, selectedDay + 1).value_or(-1);
    if (state < kStepUnearned || state > kStepReceived)
        return;
    btnCharge->setVisible(state == kStepUnearned);
    // A day still to come shows the charge button, but disabled.
    btnCharge->setEnabled(selectedDay <= heldActivities().everydayChargeDay);
    // Once the award is taken the button stays in view, disabled.
    btnReceive->setVisible(state != kStepUnearned);
    btnReceive->setEnabled(state == kStepReady);
}

int UiActivityEverydayChargeGiftPage::getSelectedActivityId() const
{
    const std::vector<const NewActivityConfig*> steps = allSteps(kActivityEverydayCharge);
    // Steps are taken by their place in the list, which must therefore follow the days.
    return selectedDay >= 0 && selectedDay < std::ssize(steps) ? steps[selectedDay]->id : 0;
}
