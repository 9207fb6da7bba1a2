/*
 * Answers what the daily task panels ask about boxes, double awards, task order and bar positions.
 * The functions keep no state and read the processors and config tables afresh at each call.
 * findDailyBox hands out a pointer into the processor's own list, so use it at once and don't
 * store it.
 */
#include "Game/Ui/TaskPanel/TaskRules.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/SortBy.h"

const DailyAwardBox* findDailyBox(int number)
{
    const S2CDayTaskAwardList& list = TaskProcessor::sharedTaskProcessor()->dailyBoxes;
    // Numbers below 1, past the server's count or past the array's end all give null.
    const bool isListed = number >= 1 && number <= std::min(list.count, kMaxDailyBoxes);
    return isListed && list.boxes[number - 1].boxId != 0 ? &list.boxes[number - 1] : nullptr;
}

bool isReached(const DailyAwardBox& box) { return player().attributes.dailyActivity >= box.activity; }

bool isReceived(const DailyAwardBox& box) { return player().getCounter(box.choiceCounter) >= 1; }

bool holdsDailyAwardCard()
{
    static constexpr int kCard = 301;
    const auto* card = findConfig<TreasureConfig>(kCard);
    return card && player().getCounter(kCounterMonthCardDays + card->treasureParam) >= 1;
}

int activityPercent(int activity, const S2CDayTaskAwardList& list)
{
    static constexpr double kShare = 100.0 / kMaxDailyBoxes;
    double before = 0;
    for (int box = 0; box < kMaxDailyBoxes; ++box) {
        const double need = list.boxes[box].activity;
        // With five boxes and needs of 20 and 50 first, an activity of 35 gives 20 + 20 * 15 / 30
        // = 30 percent.
        if (activity < need)
            return static_cast<int>(
                kShare * box + kShare * std::max(0.0, activity - before) / std::max(1.0, need - before));
        before = need;
    }
    return 100;
}

int doubleAwardFlag(int taskType)
{
    // Pairs a task type with its index in isDouble; a type that is not listed here gives 0.
    static constexpr std::pair<int, int> kFlagOfType[]
        = { { 7, 0 }, { 4, 1 }, { 3, 2 }, { 8, 3 }, { 11, 4 }, { 10, 6 } };
    for (const auto& [type, flag] : kFlagOfType)
        if (type == taskType)
            return ActivityProcessor::sharedActivityProcessor()->doubleActivity.isDouble[flag];
    return 0;
}

std::vector<int> listDailyTasks()
{
    std::vector<int> types;
    for (const DailyTaskConfig* task : allConfigs<DailyTaskConfig>())
        types.push_back(task->id);
    sortBy(types, [](int type) {
        // False sorts before true, so an open doubled task gives (false, false) and an open plain
        // one (false, true).
        return std::tuple(TaskProcessor::sharedTaskProcessor()->isDailyTaskFinish(type), doubleAwardFlag(type) == 0);
    });
    return types;
}

int incomeMark(int income, int maximum)
{
    static constexpr int kMarks = 5;
    const int step = maximum / kMarks;
    // A maximum below 5 makes the step 0, which must not be divided by.
    if (step <= 0)
        return 0;
    const int mark = income / step;
    // With a maximum of 100 the step is 20: 39 and 40 both give mark 1, 41 gives 2, and 500 is
    // held at 4.
    return std::clamp(income % step == 0 && mark > 1 ? mark - 1 : mark, 0, kMarks - 1);
}
