/*
 * Keeps the player's buildings in one list and handles their construction, their produce and the
 * soldiers trained or healed in them. Upgrades run as works of the player, which call
 * finishLevel() when they end, while a batch of soldiers is timed by fields of the building's own
 * entry and ended by tick(). Orders check their conditions first and take payment last, so a
 * refused order costs nothing. Adding or removing a building can move the others in memory, so
 * work that ends later holds ids and not pointers.
 */
#include "sample/server/Buildings.h"

#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "sample/server/Deeds.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"
#include "sample/server/Profile.h"
#include "sample/server/Props.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr int kUpgrade = 0; // the kind of work

// 231 and 232 share a handler, which tells them apart by the id. speedUpSoldiers() likewise looks
// for 236 and 240.
static constexpr Answer<Buildings> kAnswers[] = {
    { 227, &Buildings::build },
    { 228, &Buildings::levelUp },
    { 229, &Buildings::cancelLevelUp },
    { 230, &Buildings::pullDown },
    { 231, &Buildings::speedUpLevel },
    { 232, &Buildings::speedUpLevel },
    { 233, &Buildings::collect },
    { 234, &Buildings::train },
    { 235, &Buildings::speedUpTraining },
    { 236, &Buildings::speedUpTraining },
    { 237, &Buildings::cancelTraining },
    { 238, &Buildings::heal },
    { 239, &Buildings::speedUpHealing },
    { 240, &Buildings::speedUpHealing },
    { 241, &Buildings::cancelHealing },
};
static const RegisterFeature<Buildings> kRegistration(kAnswers);

Buildings::Buildings(Player& owner)
    : Feature(owner)
    , types(readTable<BuildingTypeConfig>())
    , levels(readTable<BuildingLevelConfig>())
    , prices(owner)
{
    int field = 0;
    // A new player gets just the types marked for the start, at level 1; a veteran gets every
    // type, the main house at 5 and the rest at 3. Types that can stand several times take the
    // stations 1, 2, 3 and so on, the others 0. Producers start an hour back, so 12 steps of 300
    // seconds wait to be collected.
    for (const BuildingTypeConfig& type : types)
        if (type.initialize || player.isVeteran)
            buildings.push_back({ .buildingId = ++lastId,
                .type = type.id,
                .station = type.multiple ? ++field : 0,
                .level = !player.isVeteran  ? 1
                    : type.id == kMainHouse ? 5
                                            : 3,
                .workStart = type.isProducer() ? player.now() - 3600 : 0 });
}

void Buildings::enter()
{
    player.sendList(200, buildings);
    player.sendList(205, std::vector<BuildingResourceEntry> {});
}

// The pointer leads into the list and holds only until a building is added or removed.
BuildingEntry* Buildings::find(int buildingId)
{
    for (BuildingEntry& building : buildings)
        if (building.buildingId == buildingId)
            return &building;
    return nullptr;
}

// Gives the first of its type, which is the only one for types without a station.
BuildingEntry* Buildings::findType(int type)
{
    for (BuildingEntry& building : buildings)
        if (building.type == type)
            return &building;
    return nullptr;
}

void Buildings::tell(const BuildingEntry& building) { player.sendEntry(202, building); }

// A type that isn't built counts as level 0, so a condition that asks for level 0 is always met.
int Buildings::levelOf(int type) const
{
    int highest = 0;
    for (const BuildingEntry& building : buildings)
        if (building.type == type)
            highest = std::max(highest, int { building.level });
    return highest;
}

// Null also means that there is no such level: levelUp() finds the top of a type by it, and
// costOfNextLevel() turns to the type's own row.
const BuildingLevelConfig* Buildings::findLevel(int type, int level) const
{
    for (const BuildingLevelConfig& row : levels)
        if (row.type == type && row.level == level)
            return &row;
    return nullptr;
}

void Buildings::addEffects(std::span<float> sums) const
{
    for (const BuildingEntry& building : buildings)
        if (const BuildingLevelConfig* row = findLevel(building.type, building.level))
            for (size_t i = 0; i < std::size(row->effectType); ++i)
                if (row->effectType[i] > 0)
                    sums[static_cast<size_t>(row->effectType[i] - 1)] += static_cast<float>(row->effectValue[i]);
}

// Counts from 1 like the table, so the effect must be at least 1. The sum loses its fraction.
int Buildings::sumOf(int effect) const
{
    S2CStateAttribute state {};
    addEffects(state.building);
    return static_cast<int>(state.building[effect - 1]);
}

// --- Building ---

/// A type's row holds the cost of the first level, a level's row that of leaving it.
Goods Buildings::costOfNextLevel(int type, int level) const
{
    if (const BuildingLevelConfig* row = findLevel(type, level))
        return costOf(row->consumeType, row->consumeValue);
    const BuildingTypeConfig* row = findRow(types, type);
    return row ? costOf(row->consumeType, row->consumeValue) : Goods();
}

/// Takes the cost, unless a condition fails. What is done at once needs gold in the place of the builders.
bool Buildings::payForLevel(const BuildingLevelConfig& conditions, const Goods& cost, int seconds, bool isAtOnce)
{
    // The payment stands last in the chain, so nothing is taken when the required building is too
    // low or the builders are busy. Work done at once skips the question about the builders.
    return levelOf(conditions.previousType) >= conditions.previousLevel && (isAtOnce || !player.works.isBusy(kUpgrade))
        && player.pay(withGold(cost, isAtOnce ? prices.goldForBuilding(seconds) : 0));
}

void Buildings::raise(BuildingEntry& building, int seconds, bool isAtOnce)
{
    const int id = building.buildingId, level = building.level + 1;
    // Finishing a main house may open buildings and so move the list; the reference must not be
    // used after this call, here or in the callers.
    if (isAtOnce)
        return finishLevel(id, level);
    building.isUpgrading = 1;
    player.works.start({ .kind = kUpgrade,
                           .buildingId = id,
                           .buildingType = building.type,
                           .targetLevel = level,
                           .duration = seconds },
        [this, id, level] { finishLevel(id, level); });
    // The level is still the old one here; only the flag has changed. The callback looks the
    // building up by its id, since the entry may have moved by then.
    tell(building);
}

void Buildings::finishLevel(int buildingId, int level)
{
    // Does nothing if the building is gone by now.
    if (BuildingEntry* building = find(buildingId)) {
        building->level = level;
        building->isUpgrading = 0;
        // Told before openBuildings(), which may move the list and leave this pointer dangling.
        // The attributes come last, so that they count the opened buildings too.
        tell(*building);
        player.sendWords(204, buildingId);
        if (building->type == kMainHouse)
            openBuildings(level);
        tellAttributes(player);
    }
}

/// What has a place of its own in the city needs no builders, only a town hall of its level. The client would take a
/// single new building for the answer to an order, and close its windows.
void Buildings::openBuildings(int houseLevel)
{
    const size_t before = buildings.size();
    // Takes every type up to this level and not just those of the level itself, so one that was
    // passed over earlier is caught up. findType() keeps those that already stand from being added
    // again.
    for (const BuildingTypeConfig& type : types)
        if (!type.multiple && type.openLevel <= houseLevel && !findType(type.id))
            buildings.push_back({ .buildingId = ++lastId, .type = type.id, .level = 1 });
    if (buildings.size() == before)
        return;
    player.sendList(200, buildings);
    // The new entries are the tail of the list: with 12 before and 14 now, those at 12 and 13 are
    // told.
    for (const BuildingEntry& opened : std::span(buildings).subspan(before))
        tell(opened);
}

void Buildings::build(const Request& request)
{
    const BuildingTypeConfig* type = findRow(types, request.word(1));
    const BuildingLevelConfig* first = findLevel(request.word(1), 1);
    const int station = request.word(2);
    const bool isAtOnce = request.word(3) == 1;
    // A station above 0 is taken by a building of any type that has its number. Station 0 is
    // shared by all types with a place of their own, so there only the same type is in the way.
    const bool isTaken = std::ranges::any_of(buildings, [&](const BuildingEntry& other) {
        return other.station == station && (station != 0 || other.type == request.word(1));
    });
    if (!type || !first || isTaken || (station > 0) != (type->multiple > 0) || buildings.size() >= kMaxBuildings)
        return refuse(request);
    const int seconds = prices.withBonus(type->consumeTime, kTotalBuildSpeed);
    // The conditions come from the row of level 1, but the price for level 0 comes from the type's
    // row.
    if (!payForLevel(*first, costOfNextLevel(type->id, 0), seconds, isAtOnce))
        return refuse(request);
    // Level 0 means under construction: it has no level to produce or give effects with, and
    // cancelLevelUp() knows by it that the building has to go. The client gets the new entry
    // before raise() sends changes to it.
    buildings.push_back({ .buildingId = ++lastId,
        .type = type->id,
        .station = station,
        .level = 0,
        .workStart = type->isProducer() ? player.now() : 0 });
    player.sendEntry(201, buildings.back());
    raise(buildings.back(), seconds, isAtOnce);
    accept(request);
}

void Buildings::levelUp(const Request& request)
{
    BuildingEntry* building = find(request.word(1));
    const BuildingLevelConfig* present = building ? findLevel(building->type, building->level) : nullptr;
    // Without a row for the next level the building is at its top. The row of the present level
    // holds the conditions, the cost and the time of leaving it.
    if (!present || building->isUpgrading || !findLevel(building->type, building->level + 1))
        return refuse(request);
    const bool isAtOnce = request.word(2) == 1;
    const int seconds = prices.withBonus(present->consumeTime, kTotalBuildSpeed);
    if (!payForLevel(*present, costOfNextLevel(building->type, building->level), seconds, isAtOnce))
        return refuse(request);
    raise(*building, seconds, isAtOnce);
    succeed(request, isAtOnce ? 0 : seconds, isAtOnce);
}

void Buildings::cancelLevelUp(const Request& request)
{
    BuildingEntry* building = find(request.word(1));
    if (!building || !player.works.cancel(kUpgrade, building->buildingId))
        return refuse(request);
    // The level rises only when the work ends, so the present level still gives the price that was
    // paid. Half of it comes back.
    player.give(halfOf(costOfNextLevel(building->type, building->level)));
    building->isUpgrading = 0;
    if (building->level == 0) // it never stood
        remove(building->buildingId);
    else
        tell(*building);
    accept(request);
}

void Buildings::remove(int buildingId)
{
    std::erase_if(buildings, [buildingId](const BuildingEntry& building) { return building.buildingId == buildingId; });
    // An upgrade under way ends with the building; otherwise it would go on occupying the
    // builders.
    player.works.cancel(kUpgrade, buildingId);
    player.sendWords(203, buildingId);
}

void Buildings::pullDown(const Request& request)
{
    const BuildingEntry* building = find(request.word(1));
    // What has a place of its own, at station 0, can't be pulled down. Nothing is refunded for the
    // others.
    if (!building || building->station == 0)
        return refuse(request);
    remove(building->buildingId);
    // The building's effects are gone with it, so the client needs the new sums.
    tellAttributes(player);
    accept(request);
}

void Buildings::speedUpLevel(const Request& request)
{
    const auto mode = request.id() == 232 ? Props::kBought : static_cast<Props::SpeedUp>(request.word(2));
    const int id = request.word(1), prop = request.word(3);
    const int left = player.works.secondsLeft(kUpgrade, id);
    // The gold price is that of the time still left, not of the whole upgrade. A result of 0
    // seconds is refused before the work or the deeds are touched.
    const int seconds = player.find<Props>()->speedUp(mode, prop, request.word(4), left, prices.goldForBuilding(left));
    if (seconds == 0)
        return refuse(request);
    player.works.shorten(kUpgrade, id, seconds);
    countDeed(player, Deed::SpeedUp);
    succeed(request, std::max(prop, 0));
}

int Buildings::storageOf(int material) const
{
    static constexpr int kWoodStorage = 16; // among the subjects that help no heroes; stone and iron follow
    int sum = 0;
    // A store whose row has no produce type holds every material, one that has it only its own.
    // Only the first effect of a row is looked at.
    for (const BuildingEntry& building : buildings)
        if (const BuildingLevelConfig* row = findLevel(building.type, building.level);
            row && row->effectType[0] == kStorage && (row->produceType == 0 || row->produceParam == material))
            sum += row->effectValue[0];
    S2CStateAttribute researched {};
    addResearch(player, researched);
    // The sum is divided before it is multiplied, so the bonus counts whole hundreds: 1250 with 10
    // percent gives 1250 + 12 * 10 = 1370.
    return sum + sum / 100 * static_cast<int>(researched.otherCollege[kWoodStorage + material - kFirstMaterial]);
}

/// Of all buildings of a type, in the steps in which the client counts it. What the store can't hold is lost.
void Buildings::collect(const Request& request)
{
    static constexpr int kStepSeconds = 300, kMostSteps = 150;
    const S2CStateAttribute bonuses = bonusesOf(player);
    // The building asked for only names the type. If it isn't found, nothing is collected and the
    // list sent is empty.
    const BuildingEntry* asked = find(request.word(1));
    std::vector<BuildingResourceEntry> collected;
    for (const BuildingEntry& producer : buildings) {
        const BuildingLevelConfig* row = findLevel(producer.type, producer.level);
        if (!asked || producer.type != asked->type || !row || row->produceType == 0)
            continue;
        // Only full steps count: 3800 seconds give 12, and the 200 left over are lost when
        // workStart is set anew. The most is 150 steps, or 12.5 hours.
        const int steps = std::min((player.now() - producer.workStart) / kStepSeconds, kMostSteps);
        AwardTriple produce { row->produceType, row->produceParam };
        const float bonus
            = bonuses
                  .total[row->produceType == kAwardMoney ? kTotalMaterialProduction + row->produceParam - kFirstMaterial
                                                         : kTotalForageProduction];
        // The table's value is for an hour, which has 12 steps. With 1200 an hour, 12 steps and a
        // bonus of 25 percent this gives 1.25 * 12 * 100 = 1500.
        produce.count = static_cast<int>((1 + bonus / 100) * static_cast<float>(steps * (row->produceValue / 12)));
        // Only materials are limited by the store: with room for 5000 and 4800 held, 1500 shrink
        // to 200. The lower bound keeps a store that is already too full from taking goods away.
        // Each gift is made before the next producer is reckoned, so they share the room that is
        // left.
        if (row->produceType == kAwardMoney)
            produce.count = std::clamp(storageOf(row->produceParam) - player.held(produce), 0, int { produce.count });
        player.give(produce);
        collected.push_back({ .buildingId = producer.buildingId, .amount = produce.count });
    }
    player.sendList(205, collected);
    // The clocks start anew only after the list of amounts has gone out. A producer whose amount
    // was cut to 0 starts again as well.
    for (const BuildingResourceEntry& done : collected) {
        BuildingEntry& producer = *find(done.buildingId);
        producer.workStart = player.now();
        tell(producer);
    }
}

// --- Soldiers ---

void Buildings::putSoldiers(const Request& request, int buildingType)
{
    BuildingEntry* building = findType(buildingType);
    const int count = request.word(1);
    const bool isAtOnce = request.word(2) == 1;
    const S2CStateAttribute state = bonusesOf(player);
    // The hospital takes no more than there are wounded. Elsewhere the bonus is in percent: a
    // barracks count of 200 with 50 makes 300.
    const int most = buildingType == kHospital
        ? int { player.attributes.injuredSoldiers }
        : static_cast<int>(state.total[kTotalBarracksCount] * (state.total[kTotalTrainingCount] / 100 + 1));
    // A building works on one batch at a time; workCount above 0 means that it is busy.
    if (!building || building->workCount > 0 || count < 1 || count > most)
        return refuse(request);
    const int seconds = prices.secondsForSoldiers(buildingType, count);
    const int price = isAtOnce ? prices.goldForSoldiers(buildingType, seconds) : 0;
    if (!player.pay(withGold(prices.costOfSoldiers(buildingType, count), price)))
        return refuse(request);
    building->workStart = player.now();
    building->workCount = count;
    // A duration of 0 is due immediately, so the tick() below finishes the batch before the
    // request is answered.
    building->workDuration = isAtOnce ? 0 : seconds;
    tell(*building);
    tick();
    if (buildingType != kHospital)
        countDeed(player, Deed::TrainSoldiers, count);
    succeed(request, isAtOnce, isAtOnce);
}

void Buildings::speedUpSoldiers(const Request& request, int buildingType)
{
    const bool isBought = request.id() == 236 || request.id() == 240;
    // These know no free finish: their mode 0 is gold.
    const auto mode = isBought ? Props::kBought : request.word(1) == 0 ? Props::kForGold : Props::kWithProps;
    const int prop = request.word(2);
    BuildingEntry* building = findType(buildingType);
    if (!building || building->workCount == 0)
        return refuse(request);
    const int left = building->workStart + building->workDuration - player.now();
    const int seconds
        = player.find<Props>()->speedUp(mode, prop, request.word(3), left, prices.goldForSoldiers(buildingType, left));
    if (seconds == 0)
        return refuse(request);
    // The start stays and the duration shrinks. Of 600 seconds 200 have passed and 300 are saved:
    // the duration becomes 300, with 100 to go. If none are left, the tick() below ends the batch
    // now.
    building->workDuration = std::max(0, building->workDuration - seconds);
    tell(*building);
    tick();
    countDeed(player, Deed::SpeedUp);
    succeed(request, std::max(prop, 0));
}

void Buildings::dismiss(BuildingEntry& building)
{
    // A workCount of 0 is what marks the building as idle for the other methods.
    building.workStart = building.workCount = building.workDuration = 0;
    tell(building);
}

void Buildings::finishSoldiers(BuildingEntry& building)
{
    const int count = building.workCount;
    // The healed become soldiers like the trained, but they also leave the count of the wounded,
    // which was not touched when the healing began.
    player.earn(kSoldierCurrency, count);
    if (building.type == kHospital) {
        player.earn(kWounded, -count);
        player.sendWords(210, count);
    } else
        player.send(S2CCommonNotification { .value = count });
    dismiss(building); // last: the window draws its counts when the building changes
}

void Buildings::tick()
{
    // Finishing sets workCount to 0, so a batch is paid out once. Nothing called here may add or
    // remove buildings, as the loop holds a reference into the list.
    for (BuildingEntry& building : buildings)
        if (building.workCount > 0 && building.workStart + building.workDuration <= player.now())
            finishSoldiers(building);
}

void Buildings::cancelSoldiers(const Request& request, int buildingType)
{
    static constexpr int kFirstSoldierKind = 1;
    BuildingEntry* building = findType(buildingType);
    if (!building || building->workCount == 0)
        return refuse(request);
    // Read before dismiss() clears it, for both the refund and the answer. Half the cost of the
    // soldiers returns, without any gold spent on speed, and the wounded stay wounded.
    const int count = building->workCount;
    player.give(halfOf(prices.costOfSoldiers(buildingType, count)));
    dismiss(*building);
    succeed(request, kFirstSoldierKind, count);
}

} // namespace sample
