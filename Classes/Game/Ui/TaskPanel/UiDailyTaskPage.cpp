/*
 * Runs a page of three tabs about the day's activity. onInit builds the award rows, onShow
 * registers for messages and asks for the box list, and onClickedTab shows one tab's content and
 * refills it. Box and attribute messages redraw the awards whichever tab is open, while tasks and
 * ranking are refilled when their tab is selected. Task types are kept in a member for the row
 * callback; the other figures are read from the processors at each refresh.
 */
#include "Game/Ui/TaskPanel/UiDailyTaskPage.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/DailyTaskRows.h"
#include "Game/Ui/TaskPanel/TaskRules.h"
#include "Game/Ui/TaskPanel/UiTaskAwardBox.h"

static constexpr int kAwardsText = 1541;
static constexpr int kRankingText = 1542;
static constexpr int kOwnRankFormat = 619;
static constexpr int kDayRanking = 6; // among the top lists
static constexpr int kSecondsOfDay = 86'400;

void UiDailyTaskPage::onInit()
{
    bindTabs(tabs, { "btn_task_countrywar", "btn_task_active_degree", "btn_task_Ranking_Award" },
        [this](int tab) { onClickedTab(tab); });
    bindAll(contents, { "gift_list_panel", "item_list_panel", "award_list_panel" });
    bind(txtActivity, "txt_cur_active_degree");
    bind(txtTimeLeft, "txt_cur_active_degree_left_time");
    bind(barActivity, "bar_active_degree");
    bindParts(boxes, "task_award_%d");
    bind(listAwards, "list_items_holder");
    bindList(taskRows, "list_items", [this](UiTaskListItem* row, int index) { row->setTaskType(taskTypes[index]); },
        { .gradual = true });
    bind(listRanges, "list_view");
    bind(txtOwnRank, "Ranking_mi");
    setText(getWidget<engine::Text>("Text_title"), gameText(kAwardsText));
    setText(getWidget<engine::Text>("Ranking_title"), gameText(kRankingText));

    listRanges->removeAllItems();
    // One row for each possible box, made once and still without content. They must exist before
    // onClickedTab below, since refreshAwardUiUpdate fetches them by index.
    fillList<UiDailtTaskAwardListItem>(
        listAwards, kMaxDailyBoxes, [](UiDailtTaskAwardListItem* row, int) { row->setTouchEnabled(false); });
    onClickedTab(kAwardTab);
}

void UiDailyTaskPage::onShow()
{
    observe({ kDailyBoxAwarded, kPlayerAttributesChanged, kDailyBoxesArrived }, &UiDailyTaskPage::refreshAwardUiUpdate);
    observe(kSecondTick, &UiDailyTaskPage::refreshTimer);
    observeAnswer(kTopListArrived, &UiDailyTaskPage::onTopList);
    // Sent after the observers are registered, so that the answer finds its handler; until it
    // comes, the page shows what the processor already holds.
    TaskProcessor::sharedTaskProcessor()->requestDailyTaskAwardList();
    // Selecting the current tab again refills it, which for the ranking tab also sends a new
    // request.
    onClickedTab(tabs->getSelected());
}

void UiDailyTaskPage::onClickedTab(int tab)
{
    tabs->select(tab);
    showOneOf(contents, tab);
    refreshUi();
    if (tab == kActivityTab)
        refreshDegreeUi();
    else if (tab == kRankingTab)
        refreshRankingUi();
    else
        refreshAwardUiUpdate();
}

void UiDailyTaskPage::refreshUi()
{
    setText(txtActivity, player().attributes.dailyActivity);
    refreshTimer();
}

void UiDailyTaskPage::refreshTimer()
{
    // Counts down to the end of the day: 3,600 seconds gone leave 82,800.
    setText(txtTimeLeft, TimeUtils::formatTime(kSecondsOfDay - TimeUtils::calcDayElapseTime()));
}

void UiDailyTaskPage::refreshAwardUiUpdate()
{
    refreshUi();
    // Rows count from 0 and box numbers from 1; updateItemIndex adds the one itself, while
    // setAwardId in refreshAwards expects the number.
    for (int index = 0; index < kMaxDailyBoxes; ++index)
        rowAt<UiDailtTaskAwardListItem>(listAwards, index)->updateItemIndex(index);
    refreshAwards();
}

void UiDailyTaskPage::refreshAwards()
{
    for (int index = 0; index < kMaxDailyBoxes; ++index)
        boxes[index]->setAwardId(index + 1);
    barActivity->setPercent(static_cast<float>(
        activityPercent(player().attributes.dailyActivity, TaskProcessor::sharedTaskProcessor()->dailyBoxes)));
}

void UiDailyTaskPage::refreshDegreeUi()
{
    // Replaced before the count is set, because the row callback looks up its type here by index.
    taskTypes = listDailyTasks();
    taskRows->setCount(static_cast<int>(taskTypes.size()));
}

void UiDailyTaskPage::refreshRankingUi()
{
    fillList<UiCountryWarTaskStageAwardListItem>(listRanges, countRankRanges(),
        [](UiCountryWarTaskStageAwardListItem* row, int index) { row->updateItemIndex(index); });
    // The ranges above are filled at once; the line with the player's own rank is written by
    // onTopList when the answer arrives.
    player().requestRankingTopList(kDayRanking);
    beginWait();
}

void UiDailyTaskPage::onTopList() { setText(txtOwnRank, formatText(kOwnRankFormat, player().topList.ownRank)); }
