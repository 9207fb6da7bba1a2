/*
 * Gathers what an upgrade, a new building or a research needs. Each of the three factories adds
 * its needs in order: a line for the window to list, an entry in the cost for a resource, and a
 * failure text where the player falls short. The require methods then judge by the failures alone
 * and show the first. All of it is a snapshot from the time of building, so a window must build it
 * anew after levels, queues or resources change.
 */
#include "Game/Ui/BuildingPanel/Conditions.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"

static constexpr int kBuildersBusyText = 828;
static constexpr int kCollegeBusyText = 862;
static constexpr int kLevelNeededFormat = 314;
static constexpr int kResourceNeededFormat = 315;

Conditions Conditions::ofUpgrade(const BuildingLevelConfig& current)
{
    Conditions conditions;
    // The queue has to be added before all else, since requireAllButQueue leaves out the first
    // failure when the queue is busy.
    conditions.addBuilderQueue();
    if (current.previousLevel > 0)
        conditions.addBuilding(current.previousType, current.previousLevel);
    conditions.addCost(current.consumeType, current.consumeValue);
    return conditions;
}

Conditions Conditions::ofBuild(const BuildingTypeConfig& type, const BuildingLevelConfig& first)
{
    Conditions conditions;
    conditions.addBuilderQueue();
    const BuildingEntry house = homeCity().getKingHouseEntry();
    // A building named by the first level's row takes precedence. The main house's level is asked
    // for only when there is no such building, and is listed only while it is too low.
    if (findConfig<BuildingTypeConfig>(first.previousType))
        conditions.addBuilding(first.previousType, first.previousLevel);
    else if (exists(house) && house.level < type.openLevel)
        conditions.addBuilding(kMainHouse, type.openLevel);
    conditions.addCost(type.consumeType, type.consumeValue);
    return conditions;
}

Conditions Conditions::ofResearch(const CollegeLevelConfig& next)
{
    Conditions conditions;
    if (homeCollege().isColleageStudying())
        conditions.addQueue(kResearchQueue, kCollegeBusyText);
    // The college's level is listed only when the city has a college and the row asks for a level
    // above 0.
    if (exists(homeCity().getCollegeEntry()) && next.collegeLevel > 0)
        conditions.addBuilding(kCollege, next.collegeLevel);
    // The two arrays are read in pairs. An id that has no row in the tree table adds nothing.
    for (size_t i = 0; i < std::size(next.previousID); ++i)
        conditions.addSubject(next.previousID[i], next.previousLevel[i]);
    conditions.addCost(next.consumeType, next.consumeValue);
    return conditions;
}

void Conditions::addBuilderQueue()
{
    if (exists(homeCity().getUpgradingEntry()))
        addQueue(kBuilderQueue, kBuildersBusyText);
}

void Conditions::addQueue(ConditionKind kind, int failureText)
{
    // A free queue leaves no line at all, unlike buildings, which are listed even when the need is
    // met.
    lines.push_back({ kind });
    failures.push_back(gameText(failureText));
    isQueueBusy = true;
}

void Conditions::addBuilding(int type, int level)
{
    const auto* config = findConfig<BuildingTypeConfig>(type);
    if (!config)
        return;
    lines.push_back({ kNeededBuilding, type, 0, level });
    // The highest building of the type counts: with houses of level 3 and 7, a need for level 5 is
    // met.
    if (homeCity().getMaxLevelBuildingEntry(type).level < level)
        failures.push_back(formatText(kLevelNeededFormat, config->name, level));
}

void Conditions::addSubject(int subjectId, int level)
{
    const auto* config = findConfig<CollegeTreeConfig>(subjectId);
    if (!config)
        return;
    lines.push_back({ kNeededSubject, subjectId, 0, level });
    if (const CollegeSubject subject = homeCollege().getSubjectById(subjectId);
        exists(subject) && subject.level < level)
        failures.push_back(formatText(kLevelNeededFormat, config->name, level));
}

// The spans run in parallel, so amounts must be at least as long as kinds.
void Conditions::addCost(std::span<const int> kinds, std::span<const int> amounts)
{
    for (size_t i = 0; i < kinds.size(); ++i) {
        const int kind = kinds[i], amount = amounts[i];
        // Skips kinds that cost nothing or have no money config, so they appear neither in the
        // lines nor in the cost.
        if (amount <= 0 || !HelperUtils::getMoneyConfigByEconomyType(kAwardMoney, kind))
            continue;
        lines.push_back({ kNeededResource, kAwardMoney, kind, amount });
        cost.push_back({ kAwardMoney, kind, amount });
        // Having exactly the amount is enough: 500 of 500 passes, 499 adds a failure.
        if (player().getEconomyByType(kAwardMoney, kind) < amount)
            failures.push_back(
                formatText(kResourceNeededFormat, HelperUtils::getEconomyTypeName(kAwardMoney, kind), amount));
    }
}

static bool requireNone(std::span<const std::string> failures)
{
    if (!failures.empty())
        showMessageWarn(failures.front());
    return failures.empty();
}

bool Conditions::requireAll() const { return requireNone(failures); }

// With a busy queue and too little of a resource, the failures are the queue and then the
// resource; skipping one shows the resource. A busy queue has always added its failure, so there
// is one to skip.
bool Conditions::requireAllButQueue() const { return requireNone(std::span(failures).subspan(isQueueBusy ? 1 : 0)); }
