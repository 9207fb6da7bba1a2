/*
 * Keeps the level of each research subject and raises it step by step, at once for gold or after a
 * time in the player's works. research() checks and charges; speedUp() and cancel() act on the
 * work that it started. Both ways to the next level end in finish(), which tells the client. The
 * subjects hold only levels: conditions, prices and values are looked up in the tables, and
 * addResearch() adds up the values for the player's attributes.
 */
#include "Game/Data/CollegeTables.h"
#include "sample/server/Buildings.h"
#include "sample/server/Deeds.h"
#include "sample/server/Heroes.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"
#include "sample/server/Profile.h"
#include "sample/server/Props.h"
#include "sample/server/Tables.h"

namespace sample {

/// What the college researches.
struct College : Feature {
    explicit College(Player& owner);
    void enter() override { player.sendList(208, subjects); }

    void research(const Request& request);
    void speedUp(const Request& request);
    void cancel(const Request& request);

    CollegeSubject* find(int subjectId);
    /// The row of its next level; null at the highest.
    const CollegeLevelConfig* findNext(int subjectId);
    bool isReadyFor(const CollegeLevelConfig& next);
    void finish(int subjectId);

    const std::vector<CollegeLevelConfig> levels = readTable<CollegeLevelConfig>();
    const WorkPrices prices { player };
    std::vector<CollegeSubject> subjects;
};

static constexpr int kResearch = 1; // the kind of work

static constexpr Answer<College> kAnswers[] = {
    { 242, &College::research },
    { 243, &College::speedUp },
    { 244, &College::speedUp },
    { 245, &College::cancel },
};
static const RegisterFeature<College> kRegistration(kAnswers);

College::College(Player& owner)
    : Feature(owner)
{
    // Each subject of the tree gets its entry here. For a veteran those with posRow 1 begin at
    // level 2, all others at 0.
    for (const CollegeTreeConfig& subject : readTable<CollegeTreeConfig>())
        subjects.push_back({ subject.id, player.isVeteran && subject.posRow == 1 ? 2 : 0 });
}

CollegeSubject* College::find(int subjectId)
{
    for (CollegeSubject& subject : subjects)
        if (subject.subjectId == subjectId)
            return &subject;
    return nullptr;
}

const CollegeLevelConfig* College::findNext(int subjectId)
{
    // At level 2 this looks for the row of level 3. An unknown subject gives null too, so callers
    // need not check the id first.
    if (const CollegeSubject* subject = find(subjectId))
        for (const CollegeLevelConfig& row : levels)
            if (row.subjectID == subjectId && row.level == subject->level + 1)
                return &row;
    return nullptr;
}

bool College::isReadyFor(const CollegeLevelConfig& next)
{
    // An id that names no subject sets no condition.
    for (size_t i = 0; i < std::size(next.previousID); ++i)
        if (const CollegeSubject* previous = find(next.previousID[i]);
            previous && previous->level < next.previousLevel[i])
            return false;
    return player.find<Buildings>()->levelOf(kCollege) >= next.collegeLevel;
}

void College::finish(int subjectId)
{
    // The subject must exist; research() made sure of that through findNext(). The level rises
    // first, so that entry 209 carries the new one.
    CollegeSubject* subject = find(subjectId);
    ++subject->level;
    player.sendEntry(209, *subject);
    player.find<Heroes>()->dressAll();
    tellAttributes(player);
}

void addResearch(const Player& player, S2CStateAttribute& state)
{
    static const std::vector<CollegeTreeConfig> types = readTable<CollegeTreeConfig>();
    const College& college = *player.find<College>();
    // Only the row of the present level counts, not those below it; subjects of the same type add
    // up.
    for (const CollegeSubject& subject : college.subjects)
        for (const CollegeLevelConfig& row : college.levels)
            if (row.subjectID == subject.subjectId && row.level == subject.level) {
                // Types count from 1 and run on from the first array into the second: if the first
                // held 10, type 11 would be the first of otherCollege.
                const auto place = static_cast<size_t>(findRow(types, subject.subjectId)->subjectType - 1);
                (place < std::size(state.college) ? state.college[place]
                                                  : state.otherCollege[place - std::size(state.college)])
                    += static_cast<float>(row.value);
            }
}

void College::research(const Request& request)
{
    const int id = request.word(1);
    const bool isAtOnce = request.word(2) == 1;
    const CollegeLevelConfig* next = findNext(id);
    // Finishing at once is possible beside another subject's research, but not beside its own,
    // which would raise the level a second time. Paying is the last condition, so a refusal costs
    // nothing.
    if (!next || !isReadyFor(*next)
        || (isAtOnce ? player.works.isRunning(kResearch, id) : player.works.isBusy(kResearch)))
        return refuse(request);
    const int seconds = prices.withBonus(next->consumeTime, kTotalResearchSpeed);
    const Goods cost = costOf(next->consumeType, next->consumeValue);
    if (!player.pay(withGold(cost, isAtOnce ? prices.goldForResearch(seconds) : 0)))
        return refuse(request);
    if (isAtOnce)
        finish(id);
    else
        player.works.start({ .kind = kResearch, .subjectId = id, .targetLevel = next->level, .duration = seconds },
            [this, id] { finish(id); });
    countDeed(player, Deed::Research);
    succeed(request, id, isAtOnce);
}

void College::speedUp(const Request& request)
{
    // Request 244 always buys; 243 names its way in word 2.
    const auto mode = request.id() == 244 ? Props::kBought : static_cast<Props::SpeedUp>(request.word(2));
    const int subjectId = request.word(1), prop = request.word(3);
    const int left = player.works.secondsLeft(kResearch, subjectId);
    // One that runs is priced like a building.
    const int seconds = player.find<Props>()->speedUp(mode, prop, request.word(4), left, prices.goldForBuilding(left));
    if (seconds == 0)
        return refuse(request);
    player.works.shorten(kResearch, subjectId, seconds);
    succeed(request, std::max(prop, 0));
}

void College::cancel(const Request& request)
{
    const CollegeLevelConfig* next = findNext(request.word(1));
    // The level rises only in finish(), so the next row is still the one that was paid for. If no
    // such work can be cancelled, nothing is given back.
    if (!next || !player.works.cancel(kResearch, request.word(1)))
        return refuse(request);
    player.give(halfOf(costOf(next->consumeType, next->consumeValue)));
    accept(request);
}

} // namespace sample
