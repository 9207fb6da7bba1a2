/*
 * Measures the goals of the first week against the player's present state, tells the client when a
 * figure changes and pays each goal once. Nothing counts up by events: measure() works out all
 * progress afresh, and tick() compares it with what sendGoals() told last. The player's counter of
 * unlocked days decides which goals are open, and claimedIds keeps those already paid.
 */
#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "sample/server/Buildings.h"
#include "sample/server/Calendar.h"
#include "sample/server/Heroes.h"
#include "sample/server/Tables.h"

namespace sample {

/// The goals of the first week. A day's chest counts the goals of that day which are complete.
struct SevenDays : Feature {
    using Feature::Feature;
    void enter() override { sendGoals(); }
    void tick() override;

    void receive(const Request& request);

    int progressOf(const Activity7DayTaskConfig& goal) const;
    std::vector<int> measure() const;
    void sendGoals();

    const std::vector<Activity7DayTaskConfig> goals = readTable<Activity7DayTaskConfig>();
    std::vector<int> toldProgress;
    // A goal in here counts as complete for good, even if the player's coins or soldiers fall
    // below its mark later.
    std::set<int> claimedIds;
    DayWatch days { player };
};

enum GoalType { kTownHallLevel = 1, kHeroLevel = 2, kSoldiers = 3, kPower = 4, kCoins = 5, kChest = 6 };

static constexpr int kDays = 7;

static constexpr Answer<SevenDays> kAnswers[] = { { 444, &SevenDays::receive } };
static const RegisterFeature<SevenDays> kRegistration(kAnswers);

int SevenDays::progressOf(const Activity7DayTaskConfig& goal) const
{
    switch (goal.taskType) {
    case kTownHallLevel:
        return player.find<Buildings>()->levelOf(kMainHouse);
    case kHeroLevel: {
        int best = 0;
        for (const HeroEntry& hero : player.find<Heroes>()->all())
            best = std::max<int>(best, hero.level);
        return best;
    }
    case kSoldiers:
        return player.attributes.soldiers;
    case kPower:
        return player.attributes.fighting;
    case kCoins:
        return player.attributes.coin;
    case kChest:
        // Other chests are left out, which also ends the recursion: progressOf() calls itself for
        // plain goals alone. With four plain goals on a day, one claimed and two more at their
        // mark, the chest stands at 3.
        return static_cast<int>(std::ranges::count_if(goals, [&](const Activity7DayTaskConfig& other) {
            return other.day == goal.day && other.taskType != kChest
                && (claimedIds.contains(other.id) || progressOf(other) >= other.param);
        }));
    default:
        return 0;
    }
}

std::vector<int> SevenDays::measure() const
{
    std::vector<int> progress;
    progress.reserve(goals.size());
    for (const Activity7DayTaskConfig& goal : goals) {
        const bool isOpen = goal.day <= player.counter(kCounterSevenDays);
        // A claimed goal shows its full mark, an open one its progress up to the mark, and one of
        // a later day 0. With a mark of 10, a progress of 14 is told as 10.
        progress.push_back(claimedIds.contains(goal.id) ? goal.param
                : isOpen                                ? std::min(progressOf(goal), goal.param)
                                                        : 0);
    }
    return progress;
}

void SevenDays::sendGoals()
{
    toldProgress = measure();
    std::vector<SevenDayEntry> entries;
    entries.reserve(goals.size());
    for (size_t i = 0; i < goals.size(); ++i)
        entries.push_back({ goals[i].id, toldProgress[i], claimedIds.contains(goals[i].id) });
    player.sendList(356, entries);
}

void SevenDays::tick()
{
    const int unlocked = player.counter(kCounterSevenDays);
    // Several days may have passed since the last tick: 3 unlocked and 2 passed give 5, while 6
    // and 4 stop at 7.
    if (const int passed = days.countNewDays(player); passed > 0 && unlocked < kDays)
        player.setCounter(kCounterSevenDays, std::min(unlocked + passed, kDays));
    if (measure() != toldProgress)
        sendGoals();
}

void SevenDays::receive(const Request& request)
{
    const Activity7DayTaskConfig* goal = findRow(goals, request.word(1));
    // The insertion comes last, so an id is recorded only when the goal can be paid; it fails for
    // a goal claimed before, which refuses the second claim.
    if (!goal || goal->day > player.counter(kCounterSevenDays) || progressOf(*goal) < goal->param
        || !claimedIds.insert(goal->id).second)
        return refuseAward(request);
    player.reward(request.id(), goal->id, { { goal->awardType, goal->awardParam, goal->awardCount } });
    if (claimedIds.size() == goals.size())
        player.setCounter(kCounterSevenDaysClosed, 1);
    sendGoals();
}

} // namespace sample
