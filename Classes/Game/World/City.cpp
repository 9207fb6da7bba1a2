/*
 * Fills the cities and roads of the map's graph from their table rows and answers questions that
 * need only a city and its direct roads. A road must get both its ends through setConnectCity
 * before a neighbour query walks over it.
 */
#include "Game/World/City.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "engine/base/Log.h"

#include <algorithm>

void City::initWithConfig(const CityConfig* config)
{
    id = config->id;
    type = config->cityType;
    camp = config->area;
    state = 0;
    worldPos = { config->worldPosX, config->worldPosY };
}

void City::addCityRoad(Road* road)
{
    // The twelfth road is logged but still stored; from the thirteenth on they are logged and
    // dropped, which keeps the array within its bounds.
    if (roadCount >= kMaxRoads - 1)
        engine::log("city[%d] addCityRoad Config Error!!!!!!!.\n", id);
    if (roadCount < kMaxRoads)
        roads[roadCount++] = road;
}

void City::clearFindState()
{
    parent = nullptr;
    findState = kFindUnvisited;
    distance = consumeTime = wayParentId = 0;
}

Road* City::getLinkRoad(int otherCityId) const
{
    // Compares the ids from the table, so it works even before the road's city pointers are set.
    for (Road* road : getRoads())
        if (road->cityId1 == otherCityId || road->cityId2 == otherCityId)
            return road;
    return nullptr;
}

bool City::hasNeighbourOf(int nearCamp) const
{
    return std::ranges::any_of(
        getRoads(), [&](const Road* road) { return road->getOtherCity(this)->camp == nearCamp; });
}

bool City::isSurround() const { return camp == player().getStageCampSide() && !hasNeighbourOf(camp); }

void Road::initWithConfig(const RoadConfig* row)
{
    cityId1 = row->cityID1;
    cityId2 = row->cityID2;
    // Index 0 keeps its zero, so camp 1 finds its rate at rates[1] and camp 0 costs no time.
    std::ranges::copy(row->campRate, rates + 1);
    consumeTime = row->consumeTime;
    roadId = row->id;
    config = row;
}

void Road::setConnectCity(City* first, City* second)
{
    city1 = first;
    city2 = second;
}

void Road::clearFindState()
{
    findState = kFindUnvisited;
    distance = 0;
}

int Road::getConsumeTime(int camp) const
{
    return camp >= 0 && camp <= kRatedCamps ? consumeTime * rates[camp] : consumeTime;
}
