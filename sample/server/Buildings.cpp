#include "sample/server/Buildings.h"

#include "sample/server/Player.h"
#include "sample/server/Props.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr int kFirstField = 9; // types from here on stand on fields
static constexpr int kSecondsForSoldier = 2;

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
{
    int field = 0;
    for (const BuildingTypeConfig& type : types)
        if (type.initialize || player.isVeteran)
            buildings.push_back({ .buildingId = ++lastId,
                .type = type.id,
                .station = type.id < kFirstField ? 0 : ++field,
                .level = type.id == kMainHouse ? 5 : 3,
                .workStart = type.id < kFirstField ? 0 : player.now() - 3600 });
}

void Buildings::enter()
{
    player.sendList(200, buildings);
    player.sendList(205, std::vector<BuildingResourceEntry> {});
}

BuildingEntry* Buildings::find(int buildingId)
{
    for (BuildingEntry& building : buildings)
        if (building.buildingId == buildingId)
            return &building;
    return nullptr;
}

BuildingEntry* Buildings::findType(int type)
{
    for (BuildingEntry& building : buildings)
        if (building.type == type)
            return &building;
    return nullptr;
}

void Buildings::tell(const BuildingEntry& building) { player.sendEntry(202, building); }

int Buildings::secondsOfLevel(int type, int level) const
{
    for (const BuildingLevelConfig& row : levels)
        if (row.type == type && row.level == level)
            return row.consumeTime;
    return 60;
}

// --- Building ---

void Buildings::startWork(BuildingEntry& building, int level, int seconds)
{
    building.isUpgrading = 1;
    tell(building);
    player.works.start({ .kind = 0,
                           .buildingId = building.buildingId,
                           .buildingType = building.type,
                           .targetLevel = level,
                           .duration = seconds },
        [this, id = building.buildingId, level] { finishLevel(id, level); });
}

void Buildings::finishLevel(int buildingId, int level)
{
    if (BuildingEntry* building = find(buildingId)) {
        building->level = level;
        building->isUpgrading = 0;
        tell(*building);
        player.sendWords(204, buildingId);
    }
}

void Buildings::build(const Request& request)
{
    const BuildingTypeConfig* type = findRow(types, request.word(1));
    if (!type || buildings.size() >= kMaxBuildings)
        return refuse(request);
    buildings.push_back({ .buildingId = ++lastId,
        .type = type->id,
        .station = request.word(2),
        .level = 0,
        .workStart = player.now() });
    player.sendEntry(201, buildings.back());
    accept(request);
    startWork(buildings.back(), 1, type->consumeTime);
}

void Buildings::levelUp(const Request& request)
{
    static constexpr int kForGold = 1;
    BuildingEntry* building = find(request.word(1));
    if (!building || building->isUpgrading)
        return refuse(request);
    const int level = building->level + 1;
    for (const BuildingLevelConfig& row : levels)
        if (row.type == building->type && row.level == level)
            for (int i = 0; i < 4; ++i)
                player.earn(row.consumeType[i], -row.consumeValue[i]);
    startWork(*building, level, secondsOfLevel(building->type, level));
    if (request.word(2) == kForGold) {
        player.find<Props>()->speedUp(Props::kForGold, 0, 0);
        player.works.finishNow(0, building->buildingId);
    }
    succeed(request, 0, request.word(2));
}

void Buildings::cancelLevelUp(const Request& request)
{
    BuildingEntry* building = find(request.word(1));
    if (!building || !player.works.cancel(0, building->buildingId))
        return refuse(request);
    building->isUpgrading = 0;
    tell(*building);
    accept(request);
}

void Buildings::pullDown(const Request& request)
{
    const int id = request.word(1);
    if (std::erase_if(buildings, [id](const BuildingEntry& building) { return building.buildingId == id; }) == 0)
        return refuse(request);
    player.works.cancel(0, id);
    player.sendWords(203, id);
    accept(request);
}

void Buildings::speedUpLevel(const Request& request)
{
    const auto mode = request.id() == 232 ? Props::kBought : static_cast<Props::SpeedUp>(request.word(2));
    const int prop = request.word(3);
    if (!player.works.isRunning(0, request.word(1)))
        return refuse(request);
    const int seconds = player.find<Props>()->speedUp(mode, prop, request.word(4));
    if (seconds == 0)
        return refuse(request);
    succeed(request, std::max(prop, 0));
    player.works.shorten(0, request.word(1), seconds);
}

void Buildings::collect(const Request& request)
{
    BuildingEntry* producer = find(request.word(1));
    if (!producer || producer->type < kFirstField)
        return player.sendList(205, std::vector<BuildingResourceEntry> {});
    for (const BuildingLevelConfig& row : levels)
        if (row.type == producer->type && row.level == producer->level && row.produceType > 0) {
            const int amount = row.produceValue * (player.now() - producer->workStart) / 3600;
            player.give(AwardTriple { row.produceType, row.produceParam, amount });
            player.sendList(
                205, std::vector<BuildingResourceEntry> { { .buildingId = producer->buildingId, .amount = amount } });
        }
    producer->workStart = player.now();
    tell(*producer);
}

// --- Soldiers ---

void Buildings::putSoldiers(const Request& request, int buildingType)
{
    static constexpr int kForGold = 1;
    BuildingEntry* building = findType(buildingType);
    const int count = request.word(1);
    if (!building || building->workCount > 0 || count < 1 || count > 100'000)
        return refuse(request);
    building->workStart = player.now();
    building->workCount = count;
    building->workDuration = request.word(2) == kForGold ? 0 : count * kSecondsForSoldier;
    tell(*building);
    succeed(request, request.word(2), request.word(2));
    tick();
}

void Buildings::speedUpSoldiers(const Request& request, int buildingType)
{
    const bool isBought = request.id() == 236 || request.id() == 240;
    const auto mode = isBought ? Props::kBought : static_cast<Props::SpeedUp>(request.word(1));
    const int prop = request.word(2);
    BuildingEntry* building = findType(buildingType);
    const int seconds
        = building && building->workCount > 0 ? player.find<Props>()->speedUp(mode, prop, request.word(3)) : 0;
    if (seconds == 0)
        return refuse(request);
    building->workDuration = std::max(0, building->workDuration - seconds);
    tell(*building);
    succeed(request, std::max(prop, 0));
    tick();
}

void Buildings::finishSoldiers(BuildingEntry& building)
{
    const int count = building.workCount;
    building.workStart = building.workCount = building.workDuration = 0;
    tell(building);
    player.earn(19, count);
    if (building.type == kHospital) {
        player.earn(16, -count);
        player.sendWords(210, count);
    } else
        player.send(S2CCommonNotification { .value = count });
}

void Buildings::tick()
{
    for (BuildingEntry& building : buildings)
        if (building.workCount > 0 && building.workStart + building.workDuration <= player.now())
            finishSoldiers(building);
}

void Buildings::cancelTraining(const Request& request)
{
    BuildingEntry* barracks = findType(kFirstBarracks);
    if (!barracks || barracks->workCount == 0)
        return refuse(request);
    const int coins = barracks->workCount;
    barracks->workStart = barracks->workCount = barracks->workDuration = 0;
    tell(*barracks);
    player.earn(2, coins);
    succeed(request, 1, coins);
}

void Buildings::cancelHealing(const Request& request)
{
    if (BuildingEntry* hospital = findType(kHospital)) {
        hospital->workStart = hospital->workCount = hospital->workDuration = 0;
        tell(*hospital);
    }
    accept(request);
}

} // namespace sample
