/*
 * Draws one peerage task and handles its buttons. refreshUi() brings together the player's entry,
 * the task's config row and the row of its type, then sets the texts, awards, count and the
 * control that fits. Depending on the type, progress is counted from the player's own data or
 * taken from the entry. The cell keeps only the task's id, so go() and receive() look the task up
 * again at the tap.
 */
#include "Game/Ui/NationPanel/UiNationPeerageTaskListItem.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/GuideTables.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/NationPanel/NationWords.h"

namespace {

/// Of the others the server tells the progress.
enum TaskType {
    kBuildingTask = 0,
    kHeroTask = 2,
    kItemTask = 3,
    kStageTask = 8,
    kFirstHelpTask = 14,
    // It opens a help tab like its neighbours, but its type alone does not give it the help label.
    kHelpTaskWithoutLabel = 19,
    kPostTask = 24,
    kPrestigeTask = 25,
};
// The index is the task type minus 14: type 16 opens kHelpTabs[2], which is tab 5. Seven entries
// cover types 14 to 20.
constexpr int kHelpTabs[] = { 0, 1, 5, 7, 6, 2, 3 }; // from the first help task on

bool isHelpTask(const PeerageTaskConfig& task)
{
    // Both bounds protect the index that go() uses on kHelpTabs, so a longer table widens the
    // range by itself.
    return task.taskType >= kFirstHelpTask && task.taskType - kFirstHelpTask < std::ssize(kHelpTabs);
}

// This picks the label only. go() decides by isHelpTask(), so a change here does not alter what
// the button does. Without a guide row the help label is not used, not even for a help task.
bool leadsToHelp(const PeerageTaskConfig& task, const PeerageTaskTypeConfig& type)
{
    const auto* guide = findConfig<TaskGuideConfig>(type.guideID, 1);
    return guide
        && ((isHelpTask(task) && task.taskType != kHelpTaskWithoutLabel)
            || guide->guideType == TaskGuideConfig::kHelpPanel || guide->guideType == TaskGuideConfig::kWarHelp);
}

/// Below 1 without such a building.
int buildingLevel(int type) { return homeCity().getMaxLevelBuildingEntry(type).level; }

/// What the player has, and what the task asks for.
std::pair<int, int> progressOf(const PeerageTaskConfig& task, const PeerageTaskEntry& entry)
{
    switch (task.taskType) {
    case kBuildingTask:
        // The clamp makes a missing building read as 0 and not as a negative level.
        return { std::max(buildingLevel(task.target), 0), task.param1 };
    case kHeroTask:
        // For heroes and items param1 is the grade, so the wanted number is in param2.
        return { heroBag().getHeroCountByGrade(task.param1, true), task.param2 };
    case kItemTask:
        return { itemBag().getItemCountByGrade(task.param1, true), task.param2 };
    case kPrestigeTask:
        return { nation::own().prestige, task.param1 };
    default:
        return { entry.progress, task.param1 };
    }
}

std::string descriptionOf(const PeerageTaskConfig& task)
{
    static constexpr int kRaiseBuildingFormat = 387;
    // Only a building that the player already has gets the composed sentence with its name and
    // param1; otherwise the task's own text stands.
    const bool hasBuilding = task.taskType == kBuildingTask && buildingLevel(task.target) > 0;
    const auto* building = hasBuilding ? findConfig<BuildingTypeConfig>(task.target) : nullptr;
    return building ? formatText(kRaiseBuildingFormat, building->name, task.param1) : task.desc;
}

} // namespace

void UiNationPeerageTaskListItem::onInit()
{
    bindParts(cells, "item_%d");
    autoToRootSize();
    setTouchEnabled(false);
}

void UiNationPeerageTaskListSingleItem::onInit()
{
    bind(txtTitle, "txt_task_title");
    bind(txtDesc, "txt_task_desc");
    bind(txtCount, "txt_task_count");
    bind(txtExp, "txt_exp_value");
    bind(txtGo, "txt_btn_get");
    bind(txtHelp, "txt_btn_open_help");
    bind(imgExp, "img_exp");
    bind(imgFinished, "img_task_finished");
    bindClick(btnGo, "btn_go", [this] { go(); });
    bindClick(btnReceive, "btn_receive", [this] { receive(); });
    // An unfilled cell offers no button; showControl() reveals the right one later.
    setAllVisible({ btnGo, btnReceive }, false);
    bindParts(awards, "award_item_%d");
    showAwards(awards, {});
}

void UiNationPeerageTaskListSingleItem::refreshUi(int id)
{
    const PeerageTaskEntry* entry = nations().getPeerageTaskEntryById(id);
    if (!entry)
        return;
    taskId = id;
    const auto* task = findConfig<PeerageTaskConfig>(id);
    // Type rows are numbered from 1 and task types from 0, so type 0 uses row 1 and type 25 uses
    // row 26.
    const auto* type = task ? findConfig<PeerageTaskTypeConfig>(task->taskType + 1) : nullptr;
    if (!type)
        return;
    txtHelp->setVisible(leadsToHelp(*task, *type));
    txtGo->setVisible(!txtHelp->isVisible());
    setText(txtTitle, task->name);
    setText(txtDesc, descriptionOf(*task));
    setText(txtExp, task->roleExp);
    // The loop reads one column per award slot, so more slots would need as many columns in the
    // three config arrays.
    for (size_t i = 0; i < awards.size(); ++i)
        showAward(awards[i], { task->awardType[i], task->awardParam[i], task->awardCount[i] });
    showCount(*task, *entry);
    showControl(*task, *entry);
    // This comes after the texts are set, because the labels are placed one behind the other.
    lineUpLabels();
}

void UiNationPeerageTaskListSingleItem::showCount(const PeerageTaskConfig& task, const PeerageTaskEntry& entry)
{
    txtCount->setVisible(task.taskType != kStageTask);
    if (task.taskType == kStageTask) {
        // The text is emptied as well as hidden, so an old count takes no room when the labels are
        // lined up.
        setText(txtCount, "");
    } else if (task.taskType == kPostTask) {
        handleNationOfficial(&task);
    } else {
        const auto [reached, wanted] = progressOf(task, entry);
        setText(txtCount, formatted("(%d/%d)", reached, wanted));
    }
}

void UiNationPeerageTaskListSingleItem::handleNationOfficial(const PeerageTaskConfig* task)
{
    // Posts are compared by name, as (own post/wanted post), where other tasks show numbers.
    setText(txtCount,
        formatted("(%s/%s)", nameOfRow<OfficialTypeConfig>(nation::own().officialType),
            nameOfRow<OfficialTypeConfig>(task->target)));
}

void UiNationPeerageTaskListSingleItem::showControl(const PeerageTaskConfig& task, const PeerageTaskEntry& entry)
{
    const int status = task.taskType == kStageTask ? nations().checkTaskFinishDuplicatePass(task.id)
                                                   : nations().isPeerageTaskFinished(task.id);
    // Exactly one of the three controls shows: the go button while the task is unmet, whatever its
    // state, then the receive button, and the finished mark once the state is 1.
    const bool isMet = status >= kPeerageTaskMet, isDone = entry.state == 1;
    btnGo->setVisible(!isMet);
    btnReceive->setVisible(isMet && !isDone);
    imgFinished->setVisible(isMet && isDone);
}

void UiNationPeerageTaskListSingleItem::lineUpLabels()
{
    // The count must be placed first, since the experience icon takes its place from it.
    nation::placeAfter(txtCount, txtTitle, 10);
    nation::placeAfter(imgExp, txtCount, 20);
}

void UiNationPeerageTaskListSingleItem::go() const
{
    const auto* task = findConfig<PeerageTaskConfig>(taskId);
    if (!task)
        return;
    if (!isHelpTask(*task))
        TaskProcessor::sharedTaskProcessor()->goForwardPeerageTask(task->id);
    else if (auto* help = openPanel<UiCountryWarHelpPanel>(kUiCountryWarHelpPanel))
        help->setHelpType(kHelpTabs[task->taskType - kFirstHelpTask]);
}

void UiNationPeerageTaskListSingleItem::receive() const
{
    const auto* task = findConfig<PeerageTaskConfig>(taskId);
    if (!task || !nations().getPeerageTaskEntryById(taskId))
        return;
    // The status is read again, because the cell may be older than the data.
    if (nations().isPeerageTaskFinished(taskId) == kPeerageTaskMet) {
        beginWait();
        nations().requestPeerageTaskFinish(taskId);
    } else if (task->taskType == kBuildingTask) { // the building has lost a level since the cell was drawn
        UiManager::getInstance()->closeNormalPanels();
        Manor::getInstance()->fastMoveToManorDynamicBuilding(task->target, false);
    }
}
