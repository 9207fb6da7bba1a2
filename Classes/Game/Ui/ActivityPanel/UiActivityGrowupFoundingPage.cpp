/*
 * Lists the steps of the growth fund and sells the fund itself. A refresh collects the running
 * steps, keeps their ids in listed order, and lets the recycled rows look their step up by index.
 * A row lights its button by the player's level, while the claim also asks whether the fund is
 * bought and open. An award answer clears and refills the list, and a purchase changes the buy
 * button alone.
 */
#include "Game/Ui/ActivityPanel/UiActivityGrowupFoundingPage.h"

#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/UiActivityItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kNotBoughtText = 1518;
static constexpr int kLevelLacksFormat = 286;
static constexpr int kLevelReachedFormat = 287;
static constexpr int kFundTreasure = 401;

static bool fundBought() { return heldActivities().fund[0] > 0; }
static bool doesFundPay() { return fundBought() && heldActivities().fundOpen != 0; }
static int stateOf(const NewActivityConfig& step)
{
    // A step without a held state counts as unearned.
    return stepState(kActivityGrowthFund, step.activityIndex).value_or(kStepUnearned);
}

// --- A step

void UiActivityGrowFoundListItem::onInit()
{
    bindRichText(txtCondition, "txt_condition");
    bindTouchArea(btnReceive, "btn_receive", [this] { receive(); });
    bindAll(captions, { "txt_info_receive", "txt_info_received" });
    bindParts(awards, "awardItem_%d");
    setAllVisible(awards, false);
    autoToRootSize();
}

void UiActivityGrowFoundListItem::refreshUi(const NewActivityConfig* step)
{
    if (!step)
        return;
    activityId = step->id;
    // The plain form is asked for, so the count is not held against what the player owns.
    for (int cell = 0; cell < std::ssize(awards); ++cell)
        awards[cell]->showAward(awardOf(*step, cell), true);
    const int level = player().attributes.level;
    // Judged by level alone, whether or not the fund is bought. At level 30 a step for 40 shows
    // the lacking text and a disabled button; a step for 30 is reached.
    const bool isReached = level >= step->conditionValue;
    const bool isReceived = stateOf(*step) == kStepReceived;
    txtCondition->setText(formatText(isReached ? kLevelReachedFormat : kLevelLacksFormat, level, step->conditionValue));
    btnReceive->setEnabled(isReached && !isReceived);
    showOneOf(captions, isReceived);
}

void UiActivityGrowFoundListItem::receive() const
{
    // The button can be lit without a paid fund, so this is where such a claim is stopped, before
    // any request.
    if (!doesFundPay())
        showMessageWarn(kNotBoughtText);
    else if (activityId >= 0)
        claimStep(activityId);
}

// --- The page

static void buyFund()
{
    beginWait();
    payForTreasure(kFundTreasure);
}

void UiActivityGrowupFoundingPage::onInit()
{
    bindClick(btnBuy, "btn_buy", buyFund);
    bindAll(captions, { "txt_btn_buy", "txt_btn_buyed" });
    bindRichText(description, "title_info");
    bindList(rows, "listItems", [this](UiActivityGrowFoundListItem* row, int index) {
        // Rows are recycled and ask again by index, so stepIds must match the count that the list
        // was given.
        row->refreshUi(findConfig<NewActivityConfig>(stepIds[index]));
    });
    useRecycler(rows);
    observeAnswer(kActivityAwarded, &UiActivityGrowupFoundingPage::onAwarded);
    observe({ kActivitiesArrived, kGrowthFundBought }, [this] { showBought(fundBought()); });
}

void UiActivityGrowupFoundingPage::refreshUi(bool animate)
{
    std::vector<const NewActivityConfig*> steps = runningSteps(kActivityGrowthFund);
    // Until the fund pays, the steps keep the order of the table; after that they are grouped by
    // state.
    if (doesFundPay())
        sortBy(steps, [](const NewActivityConfig* step) { return stateOf(*step); });
    // Filled before the count is set below, because the row callback reads it.
    stepIds.resize(steps.size());
    std::ranges::transform(steps, stepIds.begin(), &NewActivityConfig::id);

    showDescription(description, kActivityGrowthFund);
    rows->setCountFromTop(static_cast<int>(stepIds.size()));
    presentList(animate);
    showBought(fundBought());
}

void UiActivityGrowupFoundingPage::showBought(bool isBought)
{
    btnBuy->setEnabled(!isBought);
    showOneOf(captions, isBought);
}

void UiActivityGrowupFoundingPage::onAwarded(const S2CCommonAwardResult* result)
{
    showAwardTips(result);
    // Clearing notes the scroll position, and the refresh without animation returns to it.
    clearUi();
    refreshUi(false);
}

void UiActivityGrowupFoundingPage::onPaymentEvent(std::string&, IOSiAPPaymentEvent event, int)
{
    // Shows the fund as bought without waiting for the held data. Claims still go by that data, so
    // they may be refused until it arrives.
    if (event == IOSiAPPaymentEvent::Purchased || event == IOSiAPPaymentEvent::Restored)
        showBought(true);
}
