/*
 * Shows a week of goals by day, works out the state of each goal from the config tables and the
 * player's entries, and sends claims for goals and chests. Nothing is marked as claimed locally: a
 * claim only sends a request, and the kSevenDaysChanged answer redraws tabs and list through
 * onClickDay(kSelectedDay). A pick of a day goes the same way, first showDays for the tabs and
 * chests, then listGoals, which fills goalIds for the rows to read by index. Days count from 1 in
 * the configs and in selectedDay, but from 0 in the array and the widget names.
 */
#include "Game/Ui/ActivityPanel/UiActivity7DayPanel.h"

#include "Game/Data/TaskTables.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiActivity7DayPanel> kRegistration(kUiActivity7DayPanel);

static constexpr int kChestGoal = 6; // the task's type

/// In the order in which they are listed.
enum class GoalState { Complete, UnderWay, Claimed };

// May exceed the seven days of the panel, so callers cap it or only compare with it.
static int unlockedDays() { return player().getCounter(kCounterSevenDays); }

static SevenDayEntry entryOf(const Activity7DayTaskConfig& goal)
{
    // Entries are indexed by the goal's id. An id outside the list yields a default entry instead
    // of reading past the end.
    const auto& entries = activities().sevenDays;
    return goal.id >= 0 && goal.id < std::ssize(entries) ? entries[goal.id] : SevenDayEntry {};
}

static GoalState stateOf(const Activity7DayTaskConfig& goal)
{
    const SevenDayEntry entry = entryOf(goal);
    // Tested before progress, since a claimed goal usually still meets its target and would
    // otherwise be offered again.
    if (entry.isReceived >= 1)
        return GoalState::Claimed;
    return entry.progress >= goal.param ? GoalState::Complete : GoalState::UnderWay;
}

static void claim(int goalId)
{
    beginWait();
    activities().request7DayAward(goalId);
}

// Only the first chest goal of that day is claimed; a day without one sends nothing.
static void claimChest(int day)
{
    for (const Activity7DayTaskConfig* goal : allConfigs<Activity7DayTaskConfig>())
        if (goal->day == day && goal->taskType == kChestGoal)
            return claim(goal->id);
}

// --- A goal

void UiActivity7DayItem::onInit()
{
    // The widget names don't match their roles here: btn_approve leads to the goal, btn_refused
    // claims it and btn_claim is the mark of a claimed one. Both handlers read taskId when
    // clicked, so a reused row acts on the goal it shows at that moment.
    bindTouchArea(btnGo, "btn_approve", [this] { goToGoal(); }, kClickSound);
    bindTouchArea(btnClaim, "btn_refused", [this] { claim(taskId); }, kClickSound);
    bind(btnClaimed, "btn_claim");
    bindPart(award, "award");
    bind(txtName, "txt_name");
    bind(txtProgress, "txt_pro");
    bind(bar, "progress");
}

void UiActivity7DayItem::setTaskInfo(int id)
{
    taskId = id;
    // Hidden before the lookup, so that an id without a config leaves no button of the row's
    // previous goal behind.
    setAllVisible({ btnGo, btnClaim, btnClaimed }, false);
    const auto* goal = findConfig<Activity7DayTaskConfig>(id);
    if (!goal)
        return;
    const GoalState state = stateOf(*goal);
    btnClaimed->setVisible(state == GoalState::Claimed);
    btnClaim->setVisible(state == GoalState::Complete);
    // A goal with guideId 0 has nowhere to lead, so while under way it shows no button at all.
    btnGo->setVisible(state == GoalState::UnderWay && goal->guideId != 0);

    // Progress past the target is cut to it once complete: 7 of 5 reads 5/5. A claimed goal shows
    // its stored progress as it is.
    const int progress = state == GoalState::Complete ? goal->param : entryOf(*goal).progress;
    setText(txtName, formatted("%s%d%s", goal->desc, goal->param, goal->desc2));
    setText(txtProgress, formatted("%d/%d", progress, goal->param));
    bar->setPercent(static_cast<float>(percentOf(progress, goal->param)));
    award->setAward(goal->awardType, goal->awardParam, goal->awardCount);
}

void UiActivity7DayItem::goToGoal() const
{
    const auto* goal = findConfig<Activity7DayTaskConfig>(taskId);
    // The goal's taskType must also name a row of the daily tasks; without one the click does
    // nothing.
    if (goal && findConfigByRow<DailyTaskConfig>(goal->taskType))
        TaskProcessor::sharedTaskProcessor()->goForwardByGuideId(goal->guideId);
}

// --- The week

void UiActivity7DayPanel::bindMembers()
{
    playSound(kClickSound);
    bindClose();
    bindList(rows, "list_items", [this](UiActivity7DayItem* row, int index) { row->setTaskInfo(goalIds[index]); });
    for (int index = 0; index < kDays; ++index)
        bindDay(index);
    // Chest awards come from the tables alone, so they are set once here, while showDays updates
    // the chests' state.
    for (const Activity7DayTaskConfig* goal : allConfigs<Activity7DayTaskConfig>())
        if (Day* day = goal->taskType == kChestGoal ? findDay(goal->day) : nullptr)
            day->chest->setAward(goal->awardType, goal->awardParam, goal->awardCount);
    // Day 0 doesn't exist, so the first pick isn't dropped as already selected. With 9 days
    // unlocked day 7 opens; with none the pick is 0 too, and nothing is listed.
    selectedDay = 0;
    onClickDay(std::min(unlockedDays(), kDays));
}

void UiActivity7DayPanel::bindDay(int index)
{
    // Widget names use the index from 0, handlers the day from 1: btn0 selects day 1 and dgBtn0
    // claims the chest of day 1.
    const auto name = [index](const char* pattern) { return formatted(pattern, index); };
    Day& day = days[index];
    bindClick(name("btn%d"), [this, index] { onClickDay(index + 1); });
    engine::Node* tab = getWidget(name("day%d"));
    hold(day.tabNormal, tab->findByName("img_tab_normal"));
    hold(day.tabSelected, tab->findByName("img_tab_select"));
    bind(day.lock, name("suo%d"));
    bind(day.dot, name("dtips%d"));
    bindPart(day.chest, name("award_%d"));
    bindClick(day.btnChest, name("dgBtn%d"), [index] { claimChest(index + 1); });
    bind(day.chestGlow, name("img_bg_active_%d"));
    bind(day.chestReached, name("img_dian_%d"));
    bind(day.chestClaimed, name("dayget%d"));
    bind(day.bar, name("progress%d"));
    day.bar->setPercent(0);
    setAllVisible({ day.dot, day.btnChest, day.chestGlow, day.chestReached, day.chestClaimed }, false);
}

void UiActivity7DayPanel::onShow()
{
    observeAnswer(kSevenDaysChanged, [this] { onClickDay(kSelectedDay); });
    showDays(); // midnight opens the next one
}

void UiActivity7DayPanel::onClickDay(int day)
{
    // kSelectedDay is -1 and selectedDay never takes that value, so a redraw isn't stopped as a
    // repeated pick, whereas a second click on the open day is.
    if (!getRootNode() || day > unlockedDays() || day == selectedDay)
        return;
    if (day != kSelectedDay)
        selectedDay = day;
    showDays();
    listGoals();
    const int count = static_cast<int>(goalIds.size());
    // Only a newly picked day asks for the top of the list; a redraw after a claim doesn't.
    day == kSelectedDay ? rows->setCount(count) : rows->setCountFromTop(count);
}

void UiActivity7DayPanel::showDays()
{
    for (Day& day : days) {
        // While selectedDay is 0, findDay gives null and no tab counts as selected.
        const bool isSelected = &day == findDay(selectedDay);
        if (day.tabNormal && day.tabSelected)
            showOneOf(std::array { day.tabNormal, day.tabSelected }, isSelected);
        // Dots are cleared for all days first, because the loop over the goals below only ever
        // turns them on.
        day.dot->setVisible(false);
        // With 3 days unlocked, indices 0 to 2 are open and 3 to 6 keep their lock.
        day.lock->setVisible(&day - days.data() >= unlockedDays());
    }
    for (const Activity7DayTaskConfig* goal : allConfigs<Activity7DayTaskConfig>()) {
        Day* day = findDay(goal->day);
        if (!day)
            continue;
        const GoalState state = stateOf(*goal);
        if (goal->taskType == kChestGoal) {
            setAllVisible({ day->btnChest, day->chestGlow }, state == GoalState::Complete);
            day->chestClaimed->setVisible(state == GoalState::Claimed);
            day->chestReached->setVisible(state != GoalState::UnderWay);
            day->bar->setPercent(static_cast<float>(percentOf(entryOf(*goal).progress, goal->param)));
        } else if (state == GoalState::Complete && goal->day <= unlockedDays()) {
            day->dot->setVisible(true);
        }
    }
}

void UiActivity7DayPanel::listGoals()
{
    std::vector<const Activity7DayTaskConfig*> goals;
    for (const Activity7DayTaskConfig* goal : allConfigs<Activity7DayTaskConfig>())
        if (goal->day == selectedDay && goal->taskType != kChestGoal)
            goals.push_back(goal);
    // The order of GoalState is the sort key: goals to claim come first, then those under way,
    // then the claimed.
    sortBy(goals, [](const Activity7DayTaskConfig* goal) { return stateOf(*goal); });
    // Sized beforehand, because transform writes over existing elements and doesn't add any.
    goalIds.resize(goals.size());
    std::ranges::transform(goals, goalIds.begin(), &Activity7DayTaskConfig::id);
}
