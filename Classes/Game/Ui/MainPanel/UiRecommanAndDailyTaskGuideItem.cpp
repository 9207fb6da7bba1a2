/*
 * Shows one daily task at a time and moves on to the next open one at each turn of a timer.
 * refreshTaskInfo picks the task and hands it to updateDailyTaskInfo, which sets the status and
 * turns the title if the task or its progress has changed. A second timer sends the shown task
 * through updateDailyTaskInfo again, so progress appears between turns. info, nextTask and
 * shownCount carry the state from one call to the next.
 */
#include "Game/Ui/MainPanel/UiRecommanAndDailyTaskGuideItem.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"

static constexpr int kTurnSeconds = 3; // a constant of the client's table
static constexpr float kLookInterval = 2;
static constexpr int kAllFinishedText = 1115;

void UiRecommanAndDailyTaskGuideItem::onInit()
{
    bindCommon("ui/mainPanel/taskGuideEffect.csb");
    bind(nodeFinish, "node_finish");
    bind(awardBox, "task_award_box");
    bind(imgFinished, "img_task_finished");
    bindPart<UiBindComponent>("node_finish", "ui/task/taskAwardBox.csb")->playUiAnimation("animation0", true);
    bindClick("layout_touch_item", [this] { onClickItem(); })->setSwallowTouches(true);
    bindClick("layout_touch_func", [this] { onClickGo(); })->setSwallowTouches(true);

    setStatus(kDoing, info);
    const auto turn = static_cast<float>(Figure::getInstance()->getClientInitValue(kTurnSeconds));
    repeatEvery(getBoundNode(), turn, [this] { refreshTaskInfo(); });
    repeatEvery(getBoundNode(), kLookInterval, [this] { updateDailyTaskInfo(info); });
    refreshTaskInfo();
    observe({ kDailyBoxAwarded, kBuildingLevelUp, kBuildingOrdered }, &UiRecommanAndDailyTaskGuideItem::onTasksChanged);
    observe(kTargetTaskAwarded, &UiRecommanAndDailyTaskGuideItem::onTaskAwarded);
}

void UiRecommanAndDailyTaskGuideItem::onTaskAwarded()
{
    TaskProcessor::sharedTaskProcessor()->onRefreshRecommanTask();
    refreshTaskInfo();
}

void UiRecommanAndDailyTaskGuideItem::refreshTaskInfo()
{
    const TaskProcessor* tasks = TaskProcessor::sharedTaskProcessor();
    const int count = ConfigManager::sharedConfigManager()->getConfigSizeByGenre(DailyTaskConfig::kGenre);
    // Gives the first open task from this id on, or count + 1 when all of them are done.
    const auto findOpen = [tasks, count](int from) {
        while (from <= count && tasks->isDailyTaskFinish(from))
            ++from;
        return from;
    };
    if (nextTask > count)
        nextTask = 1;
    int task = findOpen(nextTask);
    // With 4 tasks, nextTask 3, tasks 3 and 4 done and task 1 open, the first search gives 5; if
    // the shown task is done too, the second gives 1 and nextTask becomes 2.
    if (task > count && info.kind == TaskGuideInfo::kDaily && tasks->isDailyTaskFinish(info.taskId))
        task = findOpen(1); // the shown task is done, and earlier ones may still be open
    if (task > count) {
        // The id -1 lies outside the ids from 1 to count and brings up the text that all is
        // finished. It also makes info a daily one, so this branch isn't taken again.
        if (count > 0 && info.kind != TaskGuideInfo::kDaily) // all were done before the player came
            updateDailyTaskInfo({ TaskGuideInfo::kDaily, -1 });
        return;
    }
    nextTask = task + 1;
    updateDailyTaskInfo({ TaskGuideInfo::kDaily, task });
}

void UiRecommanAndDailyTaskGuideItem::updateDailyTaskInfo(const TaskGuideInfo& shown)
{
    if (shown.kind != TaskGuideInfo::kDaily)
        return;
    setStatus(RedDotManager::getInstance()->isDailyTaskEnable() ? kAwardReady : kDoing, shown);
    if (!findConfig<DailyTaskConfig>(shown.taskId))
        txtTitle->setString(gameText(kAllFinishedText));
    const int done = TaskProcessor::sharedTaskProcessor()->getDailyTaskFinishCount(shown.taskId);
    // The exchange has to stand first: it stores the new count even when the task differs too. If
    // 1 was shown and 2 are done, the title turns; at the next look 2 equals 2 and it rests.
    if (std::exchange(shownCount, done) != done || shown != info)
        changeTaskInfoAnimation(shown);
    info = shown;
}

void UiRecommanAndDailyTaskGuideItem::setStatus(int newStatus, const TaskGuideInfo& shown)
{
    // Set before beginStatus can end the call, because the kind may change while the status
    // doesn't.
    if (newStatus == kAwardReady) {
        awardBox->setVisible(shown.kind == TaskGuideInfo::kDaily);
        imgFinished->setVisible(shown.kind != TaskGuideInfo::kDaily);
    }
    if (!beginStatus(newStatus))
        return;
    nodeFinish->setVisible(newStatus == kAwardReady);
    imgDoing->setVisible(newStatus == kDoing);
    playUiAnimation(newStatus == kDoing ? "animation0" : "animation1", false);
    listEffect->show();
    if (newStatus == kAwardReady) {
        dotEffect->show();
        dotEffect->playUiAnimation("animation0", true);
    }
}

void UiRecommanAndDailyTaskGuideItem::changeTaskInfoAnimation(const TaskGuideInfo& shown)
{
    // The task is captured by copy, so the text doesn't depend on the caller's object when it is
    // made. With 1 of 3 done, " (1/3)" follows the description.
    turnTitle([shown] {
        const auto* task = shown.kind == TaskGuideInfo::kDaily ? findConfig<DailyTaskConfig>(shown.taskId) : nullptr;
        if (!task)
            return std::string();
        const int done = TaskProcessor::sharedTaskProcessor()->getDailyTaskFinishCount(task->id);
        return task->desc + " (" + std::to_string(done) + "/" + std::to_string(task->count) + ")";
    });
}

void UiRecommanAndDailyTaskGuideItem::onClickItem()
{
    auto* panel = openPanel<UiTaskPanel>(kUiTaskPanel);
    if (panel && info.kind == TaskGuideInfo::kDaily)
        panel->refreshPanelByTaskType(UiTaskPanel::kDailyTasks, 0);
}

void UiRecommanAndDailyTaskGuideItem::onClickGo()
{
    // A waiting award leads to the task panel; otherwise the player is sent to the shown task, and
    // an id without a config does nothing.
    if (getStatus() == kAwardReady)
        openPanel(kUiTaskPanel);
    else if (const auto* task = findConfig<DailyTaskConfig>(info.taskId))
        TaskProcessor::sharedTaskProcessor()->goForwardDailyTask(task->id);
}
