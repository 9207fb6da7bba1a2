/*
 * Tracks which tasks are finished and which awards can be collected, and leads the player to where
 * a task is done. Incoming records fill the received tasks, income awards and daily boxes, while
 * progress is read on demand from counters, buildings and subjects. init prepares the ordered list
 * of recommended tasks; setRecommandTaskEnabled then refreshes the current choice at intervals,
 * and kRecommendedTaskChanged is posted when it differs. The goForward methods turn a task into a
 * guide or a help panel and decide whether open panels are closed first.
 */
#include "Game/Protocol/TaskProcessor.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "engine/action/Action.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

const Incoming<TaskProcessor> TaskProcessor::kIncoming[] = {
    { 257, &TaskProcessor::processTaskAwardList },
    { 279, &TaskProcessor::processTaskInComeAwardList },
    { 334, &TaskProcessor::processTaskDayTaskAwardList },
};

TaskProcessor* TaskProcessor::sharedTaskProcessor() { return shared(true); }

int TaskProcessor::init()
{
    clear();
    initRecomandConfig();
    registerIncoming(kIncoming);
    return 1;
}

// Resets the current choice and stops the incoming records, but leaves the received tasks, income
// awards and daily boxes as they are.
void TaskProcessor::clear()
{
    recommandTaskId = -1;
    mainRecommandTaskId = -1;
    isMainTaskFinished = false;
    unregisterIncoming(kIncoming);
}

// --- Awards ---

void TaskProcessor::requestTargetTaskAward(int taskId) { sendWords(319, taskId); }

void TaskProcessor::requestDailyTaskAwardList() { sendWords(320, 0); }

void TaskProcessor::requestTaskIncomeAwardList() { sendWords(320, 0); }

void TaskProcessor::requestRecvDailyTaskAward(int box, int slot) { sendWords(321, box, slot); }

void TaskProcessor::requestRecvDailyTaskAwardWeek(int box) { sendWords(322, box); }

void TaskProcessor::processTaskAwardList(unsigned, const void* record, unsigned length)
{
    // Keeps at most kMaxReceivedTasks ids. No message is posted; the next refresh sees the change
    // through hasAwardBeenReceived.
    if (copyEntries(record, length, receivedTasks))
        receivedTasks.resize(std::min<size_t>(receivedTasks.size(), kMaxReceivedTasks));
}

bool TaskProcessor::hasAwardBeenReceived(int taskId) const
{
    return std::find(receivedTasks.begin(), receivedTasks.end(), taskId) != receivedTasks.end();
}

/// Within heroes and items the rare ones come first.
template <class Config> static int rarityOf(int id)
{
    const auto* config = findConfig<Config>(id);
    return config ? (15 - config->vip) * 1'000'000 + (5 - config->degree) * 10'000 + id : 0;
}

/// Money, soldiers, heroes, items, their pieces, props, then the rest.
static int64_t incomeKey(const AwardTriple& award)
{
    // The distance between two groups. It must exceed any key within a group: the hero with rarity
    // 15,020,120 gets 315,020,120 and so stays ahead of the items, which start at 400,000,000.
    static constexpr int64_t kStep = 100'000'000;
    switch (award.type) {
    case 1:
        return kStep + award.awardId;
    case 2:
        return 2 * kStep + award.awardId;
    case 3:
        return 3 * kStep + rarityOf<HeroConfig>(award.awardId);
    // Type 5 is placed before type 4 on purpose, so that whole items come before the pieces of
    // heroes.
    case 5:
        return 4 * kStep + rarityOf<ItemConfig>(award.awardId);
    case 4:
        return 5 * kStep + rarityOf<HeroConfig>(award.awardId);
    case 6:
        return 6 * kStep + rarityOf<ItemConfig>(award.awardId);
    case 7:
        return 7 * kStep + award.awardId;
    default:
        // All other types share one key, so their order among themselves is not defined after
        // std::sort.
        return 8 * kStep;
    }
}

void TaskProcessor::processTaskInComeAwardList(unsigned, const void* record, unsigned length)
{
    // Tells copyEntries where the count and the awards lie, as this record has further fields
    // besides them.
    static constexpr CountedRecord kLayout { offsetof(S2CIncomeAwards, count), offsetof(S2CIncomeAwards, awards) };
    // Emptied before copying, so a record that is refused leaves no awards behind, and no message
    // is posted.
    incomeAwards = {};
    const std::optional<int> count = copyEntries<AwardTriple>(record, length, incomeAwards.awards, kLayout);
    if (!count)
        return;
    // The other fields are read only after copyEntries has accepted the record.
    const auto& head = *static_cast<const S2CIncomeAwards*>(record);
    incomeAwards.value = head.value;
    std::memcpy(incomeAwards.today, head.today, sizeof(head.today));
    incomeAwards.count = *count;
    std::sort(incomeAwards.awards, incomeAwards.awards + *count,
        [](const AwardTriple& a, const AwardTriple& b) { return incomeKey(a) < incomeKey(b); });
    post(kIncomeArrived);
}

void TaskProcessor::processTaskDayTaskAwardList(unsigned, const void* record, unsigned length)
{
    if (const std::optional<int> count = copyEntries<DailyAwardBox>(record, length, dailyBoxes.boxes)) {
        dailyBoxes.count = *count;
        post(kDailyBoxesArrived);
    }
}

// Returns the id of the first box, in the order received, that is unopened and whose activity is
// reached, or -1. With an activity of 60 and boxes at 30 (counter 1), 60 (counter 0) and 90, it is
// the second one.
int TaskProcessor::getReceivableDailyTaskAward() const
{
    const int activity = player().attributes.dailyActivity;
    for (int i = 0; i < dailyBoxes.count; ++i) {
        const DailyAwardBox& box = dailyBoxes.boxes[i];
        if (box.boxId != 0 && player().getCounter(box.choiceCounter) < 1 && activity >= box.activity)
            return box.boxId;
    }
    return -1;
}

int TaskProcessor::getDailyAwardBoxRecieveCount() const
{
    return static_cast<int>(std::count_if(dailyBoxes.boxes, dailyBoxes.boxes + dailyBoxes.count,
        [](const DailyAwardBox& box) { return player().getCounter(box.choiceCounter) > 0; }));
}

// --- Recommended tasks ---

static bool isAllowed(const RecommandTaskConfig& task)
{
    return task.peerage == 0 || player().isPeerageLimit(task.peerage);
}

// Collects the ids of the tasks allowed at the time of the call, sorted by `order`; equal ones
// keep their table order. The other methods walk this list from the front, so its order decides
// which task is recommended.
void TaskProcessor::initRecomandConfig()
{
    recommandTasks.clear();
    for (const RecommandTaskConfig* task : allConfigs<RecommandTaskConfig>())
        if (isAllowed(*task))
            recommandTasks.push_back(task->id);
    std::stable_sort(recommandTasks.begin(), recommandTasks.end(), [](int a, int b) {
        // The configs need no null check here, since the ids were just taken from the same table.
        return findConfig<RecommandTaskConfig>(a)->order < findConfig<RecommandTaskConfig>(b)->order;
    });
}

static bool hasBuilding(int type, int level)
{
    const auto* config = findConfig<BuildingTypeConfig>(type);
    if (!config)
        return false;
    // Where several buildings of a type can exist, the highest one counts; otherwise the single
    // one at index 0 is asked.
    return (config->multiple >= 1 ? homeCity().getMaxLevelBuildingEntry(type)
                                  : homeCity().getBuildingEntryByType(type, 0))
               .level
        >= level;
}

// Building and research tasks compare a level with param1, the other types a player counter. An
// unknown task or type counts as unfinished.
bool TaskProcessor::isRecommandTaskFinish(int taskId) const
{
    static constexpr int kBuild = 1, kResearch = 2, kFirstCounted = 3;
    // Indexed by task type less 3, so type 6 reads index 3, which is counter 97. The 13 entries
    // cover types 3 to 15, the same range that goForward guides; extend both together.
    static constexpr int kCounters[] = { 93, 94, 95, 97, 98, 100, 101, 102, 103, 104, 105, 106, 107 };
    const auto* task = findConfig<RecommandTaskConfig>(taskId);
    if (!task)
        return false;
    if (task->taskType == kBuild)
        return hasBuilding(task->target, task->param1);
    if (task->taskType == kResearch)
        return homeCollege().getSubjectById(task->target).level >= task->param1;
    const int counted = task->taskType - kFirstCounted;
    return counted >= 0 && counted < static_cast<int>(std::size(kCounters))
        && player().getCounter(kCounters[counted]) >= task->param1;
}

// Returns the first unfinished task in list order, or -1. The peerage is asked again because the
// list only reflects the moment it was built.
int TaskProcessor::updateRecommandTaskId() const
{
    for (const int taskId : recommandTasks)
        if (const auto* task = findConfig<RecommandTaskConfig>(taskId);
            task && isAllowed(*task) && !isRecommandTaskFinish(taskId))
            return taskId;
    return -1;
}

// Kind 0 gives the current recommendation, kind 1 the finished tasks whose award is still to be
// collected, and higher kinds the unfinished tasks of category kind - 1, so kind 2 lists category
// 1. At most five ids are returned.
std::vector<int> TaskProcessor::getTaskIdVec(int kind) const
{
    static constexpr size_t kMaxListed = 5;
    if (kind == 0)
        return { recommandTaskId };
    std::vector<int> found;
    for (const int taskId : recommandTasks) {
        const auto* task = findConfig<RecommandTaskConfig>(taskId);
        const bool isListed = kind == 1 ? isRecommandTaskFinish(taskId) && !hasAwardBeenReceived(taskId)
                                        : task && task->category == kind - 1 && !isRecommandTaskFinish(taskId);
        if (isListed && found.size() < kMaxListed)
            found.push_back(taskId);
    }
    return found;
}

// A finished task with an uncollected award goes before the next one to do. It falls back on
// recommandTaskId, which must therefore be updated first.
int TaskProcessor::updateMainRecommandTaskId() const
{
    const std::vector<int> finished = getTaskIdVec(1);
    return finished.empty() ? recommandTaskId : finished.front();
}

void TaskProcessor::onRefreshRecommanTask()
{
    recommandTaskId = updateRecommandTaskId();
    const int mainTaskId = updateMainRecommandTaskId();
    // The id alone is not enough to notice a change. When task 12 is completed, the recommendation
    // moves on to 13, but the main task stays 12 until its award is collected; only this flag
    // turns from false to true.
    const bool isFinished = isRecommandTaskFinish(mainTaskId);
    if (mainTaskId == mainRecommandTaskId && isFinished == isMainTaskFinished)
        return;
    mainRecommandTaskId = mainTaskId;
    isMainTaskFinished = isFinished;
    post(kRecommendedTaskChanged);
}

// Starts or stops the repeated refresh, which runs as an action on the root scene. Without a root
// scene nothing happens.
void TaskProcessor::setRecommandTaskEnabled(bool enabled)
{
    // The tag finds the running action again. The second constant is the key of the setting, not
    // the number of frames itself.
    static constexpr int kRefreshTag = 2001081555, kRefreshFrames = 2;
    engine::Node* root = GameManager::getInstance()->getRootScene();
    if (!root)
        return;
    if (!enabled) {
        root->stopActionByTag(kRefreshTag);
        return;
    }
    // Enabling twice must not start a second timer.
    if (root->getActionByTag(kRefreshTag))
        return;
    // The action begins with its delay, so the first refresh is made directly.
    onRefreshRecommanTask();
    // The setting is divided by 60 to get seconds: 120 gives 2 seconds.
    const float seconds = static_cast<float>(Figure::getInstance()->getClientInitValue(kRefreshFrames)) / 60;
    engine::Action* refresh = engine::repeatForever(
        engine::sequence(engine::delay(seconds), engine::call([] { sharedTaskProcessor()->onRefreshRecommanTask(); })));
    refresh->setTag(kRefreshTag);
    root->runAction(refresh);
}

// --- The way to a task ---

static void startGuide(int guideId) { TaskGuideManager::getInstance()->tryTriggerGuide(guideId); }
static void closePanels() { UiManager::getInstance()->closeNormalPanels(); }
static const TaskGuideConfig* firstStepOf(int guideId) { return findConfig<TaskGuideConfig>(guideId, 1); }
/// Such a guide starts on the panels that are open.
static bool keepsPanels(const TaskGuideConfig& step, int last)
{
    // `last` is the highest guide type that keeps the panels; daily tasks pass 10, the other
    // callers 9.
    return step.guideType >= TaskGuideConfig::kHelpPanel && step.guideType <= last;
}

// Building and research tasks trigger a guide by their target, types 3 to 15 the guide of their
// task type. For any other type only the panels are closed.
static void goForward(int taskType, int target, int guideId)
{
    static constexpr int kBuild = 1, kResearch = 2, kLastGuided = 15;
    closePanels();
    if (taskType == kBuild)
        TaskGuideManager::getInstance()->tryTriggerGuide(target, kBuildingGuide);
    else if (taskType == kResearch)
        TaskGuideManager::getInstance()->tryTriggerGuide(target, kResearchGuide);
    else if (taskType > kResearch && taskType <= kLastGuided)
        startGuide(guideId);
}

void TaskProcessor::goForwardRecommandTask(int taskId)
{
    const auto* task = findConfig<RecommandTaskConfig>(taskId);
    const auto* type = task ? findConfig<RecommandTaskTypeConfig>(task->taskType) : nullptr;
    if (!type)
        return;
    HelperUtils::performFuntionDelay( // the tap that asked for it ends first
        engine::Director::getInstance()->getRunningScene(),
        [taskType = task->taskType, target = task->target, guideId = type->guide1] {
            goForward(taskType, target, guideId);
        },
        0.01F, 0);
}

void TaskProcessor::goForwardFirst(int kind)
{
    // The id is checked too, since kind 0 can deliver -1.
    if (const std::vector<int> tasks = getTaskIdVec(kind); !tasks.empty() && tasks.front() > 0)
        goForwardRecommandTask(tasks.front());
}

void TaskProcessor::goForwardBuildRecommandTask() { goForwardFirst(2); }

void TaskProcessor::goForwardCollegeRecommandTask() { goForwardFirst(3); }

bool TaskProcessor::isDailyTaskFinish(int taskId) const
{
    const auto* task = findConfig<DailyTaskConfig>(taskId);
    return task && player().getCounter(task->counter) >= task->count;
}

int TaskProcessor::getDailyTaskFinishCount(int taskId) const
{
    const auto* task = findConfig<DailyTaskConfig>(taskId);
    return task ? player().getCounter(task->counter) : 0;
}

// Takes a table row, not a task id. It returns false and leaves the panels open when the row or
// the first step of its guide is missing.
bool TaskProcessor::goForwardDailyTask(int row)
{
    const auto* task = findConfigByRow<DailyTaskConfig>(row);
    const auto* step = task ? firstStepOf(task->guideId) : nullptr;
    if (!step)
        return false;
    if (!keepsPanels(*step, 10))
        closePanels();
    startGuide(task->guideId);
    return true;
}

void TaskProcessor::goForwardByGuideId(int guideId)
{
    const auto* step = firstStepOf(guideId);
    if (!step)
        return;
    if (!keepsPanels(*step, 9))
        closePanels();
    startGuide(guideId);
}

// --- Peerage tasks ---

int TaskProcessor::getCurrentPeerageTaskId() const
{
    NationProcessor& nation = nations();
    std::vector<const PeerageTaskConfig*> tasks = nation.getPeerageTasks(player().attributes.peerage);
    const auto rankOf = [&nation](const PeerageTaskConfig* task) {
        const int state = nation.isPeerageTaskFinished(task->id);
        return std::pair(state == kPeerageTaskMet ? 0 : state < kPeerageTaskMet ? 1 : 2, task->ranking);
    };
    std::stable_sort(
        tasks.begin(), tasks.end(), [&rankOf](const auto* a, const auto* b) { return rankOf(a) < rankOf(b); });
    for (const PeerageTaskConfig* task : tasks) {
        // Without an entry for the foremost task there is no current task, and later ones are not
        // tried.
        if (!nation.getPeerageTaskEntryById(task->id))
            return -1;
        if (nation.isPeerageTaskFinished(task->id) <= kPeerageTaskMet)
            return task->id;
    }
    return -1;
}

// Looks through all peerage task entries, not just those of the current peerage; entries without a
// config are passed over.
bool TaskProcessor::isPeerageTaskAwardReceivable() const
{
    NationProcessor& nation = nations();
    return std::any_of(nation.peerageTasks.begin(), nation.peerageTasks.end(), [&nation](const PeerageTaskEntry& task) {
        return findConfig<PeerageTaskConfig>(task.taskId)
            && nation.isPeerageTaskFinished(task.taskId) == kPeerageTaskMet;
    });
}

void TaskProcessor::goForwardPeerageTask(int taskId)
{
    static constexpr int kBuild = 0, kFirstHelp = 14;
    // Indexed by task type less 14, so type 16 opens the help of type 5. The seven entries cover
    // types 14 to 20.
    static constexpr int kHelpTypes[] = { 0, 1, 5, 7, 6, 2, 3 };
    const auto* task = findConfig<PeerageTaskConfig>(taskId);
    // Task types count from 0 here, but the ids of their configs from 1.
    const auto* type = task ? findConfig<PeerageTaskTypeConfig>(task->taskType + 1) : nullptr;
    if (!type)
        return;
    // A missing first step closes the panels but does not end the method, because building tasks
    // and help panels do not use this guide.
    if (const auto* step = firstStepOf(type->guideID); !step || !keepsPanels(*step, 9))
        closePanels();
    const int help = task->taskType - kFirstHelp;
    if (task->taskType == kBuild)
        TaskGuideManager::getInstance()->tryTriggerGuide(task->target, kBuildingGuide);
    else if (help < 0 || help >= static_cast<int>(std::size(kHelpTypes)))
        startGuide(type->guideID);
    else if (auto* panel = openPanel<UiCountryWarHelpPanel>(kUiCountryWarHelpPanel))
        panel->setHelpType(kHelpTypes[help]);
}
