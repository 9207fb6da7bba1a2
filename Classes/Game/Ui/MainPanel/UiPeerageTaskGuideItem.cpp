/*
 * Shows one peerage task in the guide, or the award of the whole rank, and decides what a tap on
 * it does. refreshTaskInfo picks the task, updatePeerageTaskInfo derives the status and title from
 * it, and the stored info and status later steer onClickGo. A task id of -1 means that there is no
 * single task to show. A tap that asks for completion starts a wait, which the next update ends.
 */
#include "Game/Ui/MainPanel/UiPeerageTaskGuideItem.h"

#include "Game/Data/Features.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"

static constexpr int kProgressText = 466;
static constexpr int kTaskText = 468;

void UiPeerageTaskGuideItem::onInit()
{
    bindCommon("ui/mainPanel/taskGuideEffectYellow.csb");
    bind(imgFinished, "img_task_finished");
    bindClick("layout_touch", [] { openPeerageTasks(); })->setSwallowTouches(true);
    bindClick("layout_touch_func", [this] { onClickGo(); })->setSwallowTouches(true);
    // refreshTaskInfo reads the status to decide on visibility, yet its update sets none when the
    // task has no entry, so one is given beforehand.
    setStatus(kDoing);
    refreshTaskInfo();
    // Whatever can meet a condition.
    observe({ kPiecesChanged, kBuildingLevelUp, kPeerageTasksArrived, kPeerageRaised, kBuildingOrdered, kHeroesChanged,
                kHeroAdvanced, kItemAdvanced },
        &UiPeerageTaskGuideItem::onTasksChanged);
}

/// Of the tasks that only wait to be completed, the one that ranks first.
static const PeerageTaskConfig* findFinishedTask()
{
    // The lowest ranking wins, and of equals the earlier in the table: rankings 3, 1, 1 give the
    // second task.
    const PeerageTaskConfig* first = nullptr;
    const int peerage = player().attributes.peerage;
    for (const PeerageTaskConfig* task : allConfigs<PeerageTaskConfig>())
        if (task->peerage == peerage && (!first || task->ranking < first->ranking)
            && nations().isPeerageTaskFinished(task->id) == kPeerageTaskMet)
            first = task;
    return first;
}

void UiPeerageTaskGuideItem::refreshTaskInfo()
{
    // A finished task goes before the current one, so the player can complete it first.
    const PeerageTaskConfig* finished = findFinishedTask();
    updatePeerageTaskInfo({ TaskGuideInfo::kPeerage,
        finished ? finished->id : TaskProcessor::sharedTaskProcessor()->getCurrentPeerageTaskId() });
    // Nothing follows the highest rank, and a tap on an open task leads nowhere from the versus map.
    setVisible(
        findConfig<PeerageConfig>(player().attributes.peerage + 1) && (getStatus() == kAwardReady || !isOnVersusMap()));
}

static int countCompletedTasks()
{
    return static_cast<int>(std::ranges::count(nations().peerageTasks, 1, &PeerageTaskEntry::state));
}

void UiPeerageTaskGuideItem::updatePeerageTaskInfo(const TaskGuideInfo& shown)
{
    // Done on every path, even when nothing else changes, so the wait of a tap doesn't outlast the
    // next update.
    endWait();
    if (shown.taskId == -1 && nations().getPeerageTaskProgress() > 99) {
        const int peerage = player().attributes.peerage;
        // Without an award for this rank the title, info and status all stay as they were.
        if (const auto* award = findConfig<PeerageUpAwardConfig>(peerage)) {
            // The title is set directly here, so a turn still under way is stopped first.
            stopTurn();
            txtTitle->setString(award->desc);
            info = shown;
            setStatus(kAwardReady);
        }
    } else if (nations().getPeerageTaskEntryById(shown.taskId)) {
        setStatus(nations().isPeerageTaskFinished(shown.taskId) == kPeerageTaskMet ? kAwardReady : kDoing);
        const int completed = countCompletedTasks();
        // The count is compared too because it is part of the title: when the same task stays but
        // completed goes from 2 to 3, the text must turn again. The comparison needs the old
        // values, so they are stored only afterwards.
        if (shown != info || completed != shownCompleted)
            changeTaskInfoAnimation(shown);
        info = shown;
        shownCompleted = completed;
    }
}

void UiPeerageTaskGuideItem::setStatus(int newStatus)
{
    // A refused status leaves the running animations untouched.
    if (!beginStatus(newStatus))
        return;
    imgFinished->setVisible(newStatus == kAwardReady);
    imgDoing->setVisible(newStatus == kDoing);
    if (newStatus == kAwardReady) {
        playUiAnimation("animation1", false);
        dotEffect->show();
        dotEffect->playUiAnimation("animation0", true);
    } else {
        playUiAnimationOnceThenLoop("animation0", "animation_effect");
    }
    listEffect->show();
    engine::layOut(getBoundNode());
}

/// "Knight (2/5): Raise a building"
static std::string describeTask(int taskId)
{
    const auto* task = findConfig<PeerageTaskConfig>(taskId);
    if (!task)
        return {};
    // While daily tasks are closed, the title carries only the description, without rank and
    // count.
    if (!isFeatureOpen(kDailyTaskFeature))
        return formatText(kTaskText, task->desc);
    const auto* peerage = findConfig<PeerageConfig>(player().attributes.peerage);
    return formatText(kProgressText, peerage ? peerage->name : "", countCompletedTasks(),
        nations().peerageTasks.getCount(), task->desc);
}

void UiPeerageTaskGuideItem::changeTaskInfoAnimation(const TaskGuideInfo& shown)
{
    // The id is copied into the function, which therefore doesn't depend on the reference it came
    // from.
    turnTitle([taskId = shown.taskId] { return describeTask(taskId); });
}

void UiPeerageTaskGuideItem::openPeerageTasks()
{
    if (auto* panel = openPanel<UiTaskPanel>(kUiTaskPanel))
        panel->refreshPanelByTaskType(UiTaskPanel::kPeerageTasks, 0);
}

void UiPeerageTaskGuideItem::onClickGo()
{
    // An open task leads the player to where it is done. A ready one is completed on the spot,
    // except the rank's award, which has no task id to send and opens the task panel instead.
    if (getStatus() != kAwardReady)
        TaskProcessor::sharedTaskProcessor()->goForwardPeerageTask(info.taskId);
    else if (info.taskId == -1)
        openPeerageTasks();
    else {
        // The wait begins before the request, so an update that follows it finds a wait to end.
        beginWait();
        nations().requestPeerageTaskFinish(info.taskId);
    }
}
