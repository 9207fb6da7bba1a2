/*
 * Builds the graph of cities and roads from the config tables and answers lookups on it. Cities
 * and roads are held by value in two arrays, and the other containers point into them or into the
 * table rows. Pairs of cities are found through hash maps that hold each pair in both orders. The
 * server's changes of ownership come in through the update methods, which post a message when a
 * holder really changes.
 */
#include "Game/World/CountryManager.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/EditorTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/World/MapMessages.h"
#include "engine/base/Log.h"

#include <utility>

static constexpr int kPracticeCity = 0;

void CountryManager::purgeInstance()
{
    if (m_pInstance)
        engine::log("CountryManager purge instance.");
    Singleton::purgeInstance();
}

// --- Building the graph ---

/// Ids come from the server as well: one that is too large wraps around.
static int pairKey(int a, int b)
{
    // The order of the cities counts: (12, 7) gives 120007 and (7, 12) gives 70012. Keys are
    // distinct as long as ids lie between 0 and 9999. Unsigned arithmetic keeps an overflow from
    // being undefined behaviour.
    return static_cast<int>(static_cast<unsigned>(a) * 10'000 + static_cast<unsigned>(b));
}

template <class Row, class Value> static void storeBothWays(std::unordered_map<int, Value>& map, Row* row, Value value)
{
    // emplace keeps what is already there, so the first row for a pair wins over later duplicates.
    map.emplace(pairKey(row->cityID1, row->cityID2), value);
    map.emplace(pairKey(row->cityID2, row->cityID1), value);
}

template <class Row> static void indexByPair(std::unordered_map<int, const Row*>& map)
{
    map.clear();
    const int count = allConfigs<Row>().size();
    // Expects ids that run from 1 to the number of rows; an id without a row is skipped.
    for (int id = 1; id <= count; ++id)
        if (const Row* row = findConfig<Row>(id))
            storeBothWays(map, row, row);
}

template <class Node, class Row> static void buildNodes(std::vector<Node>& array, std::vector<Node*>& nodes)
{
    const allConfigs<Row> rows;
    // The array gets its full size before any address is taken. Growing it afterwards would move
    // the elements and leave `nodes` and the maps with dangling pointers.
    array.assign(rows.size(), {});
    nodes.clear();
    for (const Row* row : rows) {
        nodes.push_back(&array[nodes.size()]);
        nodes.back()->initWithConfig(row);
    }
}

// Without a third argument a miss gives the type's zero value, which is null for the pointer maps.
template <class Value> static Value valueOr(const std::unordered_map<int, Value>& map, int key, Value missing = {})
{
    const auto found = map.find(key);
    return found == map.end() ? missing : found->second;
}

void CountryManager::initialize()
{
    // The order matters: connecting needs the cities, their index by id and the roads. Cities and
    // roads must also be rebuilt together, because each side points to the other. A rebuild resets
    // every holder to the one in the table.
    buildCityWithConfig();
    buildRoadFromConfig();
    buildCityRoadConnect();
    buildCityEdgeList();
    buildCityFortIds();
    buildRoadConfigs();
    buildRoadDetailConfigs();
    engine::log("CountryManager initialize.");
}

void CountryManager::setStageType(int type)
{
    // `stageType` starts out empty, so the first call counts as a change too. Only the territories
    // are rebuilt here, not the graph.
    if (std::exchange(stageType, type) != type)
        buildCityEdgeList();
}

void CountryManager::buildCityWithConfig()
{
    buildNodes<City, CityConfig>(cityArray, cities);
    citiesById.clear();
    for (City* city : cities)
        citiesById.emplace(city->id, city);
}

void CountryManager::buildRoadFromConfig() { buildNodes<Road, RoadConfig>(roadArray, roads); }

void CountryManager::buildCityRoadConnect()
{
    for (Road* road : roads) {
        City* first = getCityById(road->cityId1);
        City* second = getCityById(road->cityId2);
        if (!first || !second || first == second)
            return; // the table is not trusted beyond a bad row
        first->addCityRoad(road);
        second->addCityRoad(road);
        road->setConnectCity(first, second);
    }
}

void CountryManager::buildCityEdgeList()
{
    const auto point = [](int x, int y) { return engine::Vec2 { static_cast<float>(x), static_cast<float>(y) }; };
    edgesByCity.clear();
    for (const CityEdgeConfig* edge : allConfigs<CityEdgeConfig>()) {
        // Makes a triangle from the city's centre to the edge's two points. An edge between two
        // cities is added to both, each with its own centre; an id without a city adds nothing.
        const auto addTo = [&](int cityId) {
            if (const auto* city = findConfig<CityConfig>(cityId))
                edgesByCity[cityId].push_back({ point(city->worldPosX, city->worldPosY),
                    point(edge->posX1, edge->posY1), point(edge->posX2, edge->posY2) });
        };
        addTo(edge->cityID1);
        // An edge that names the same city twice would otherwise give it the same triangle twice.
        if (edge->cityID2 != edge->cityID1)
            addTo(edge->cityID2);
    }
}

void CountryManager::buildCityFortIds()
{
    if (!fortsByPair.empty())
        return; // all maps share one table of forts
    for (const FortDetailConfig* fort : allConfigs<FortDetailConfig>())
        storeBothWays(fortsByPair, fort, fort->id);
}

void CountryManager::buildRoadConfigs() { indexByPair(roadsByPair); }

void CountryManager::buildRoadDetailConfigs() { indexByPair(detailsByPair); }

// --- Cities and roads ---

City* CountryManager::getCityById(int cityId) const { return valueOr(citiesById, cityId); }

std::span<const CityEdgeTriangle> CountryManager::getCityEdges(int cityId) const
{
    const auto found = edgesByCity.find(cityId);
    return found == edgesByCity.end() ? std::span<const CityEdgeTriangle>() : found->second;
}

static void changeOwner(int& owner, int newOwner)
{
    // Stores the new owner before posting, so a listener that reads the city sees the new state.
    // The message carries the new owner, not the city, and an unchanged owner posts nothing.
    if (std::exchange(owner, newOwner) != newOwner)
        post(kCityOwnerChanged, &newOwner);
}

void CountryManager::updateCityInfo(int cityId, int camp, int state)
{
    if (City* city = getCityById(cityId)) {
        // Set before the owner, since changeOwner may post and listeners should find both values
        // up to date.
        city->state = state;
        changeOwner(city->camp, camp);
    }
}

void CountryManager::updateHegemonyCity(int cityId, int owner)
{
    if (City* city = getCityById(cityId))
        changeOwner(city->hegemonyOwner, owner);
}

const RoadConfig* CountryManager::getRoadConfigBetweenCity(int a, int b) const
{
    return valueOr(roadsByPair, pairKey(a, b));
}

const RoadDetailConfig* CountryManager::getRoadDetailConfigBetweenCity(int a, int b) const
{
    return valueOr(detailsByPair, pairKey(a, b));
}

int CountryManager::getFortIdBetweenCity(int a, int b) const { return valueOr(fortsByPair, pairKey(a, b), -1); }

int CountryManager::getCityRoadConsume(int a, int b, int camp) const
{
    static constexpr int kLastRatedCamp = 9;
    const RoadConfig* road = getRoadConfigBetweenCity(a, b);
    if (!road)
        return 0;
    // campRate starts at camp 1, hence the shift by one. With a time of 60 and a rate of 2 for
    // camp 3, camp 3 needs 120, while camp 0 or 10 gets the plain 60.
    return camp >= 1 && camp <= kLastRatedCamp ? road->consumeTime * road->campRate[camp - 1] : road->consumeTime;
}

// --- Cities that matter to the player ---

static int findCity(int cityType, int area)
{
    // The table's `area` decides, not the present holder, so a captured capital is still found.
    // The first match in table order wins.
    for (const CityConfig* city : allConfigs<CityConfig>())
        if (city->cityType == cityType && city->area == area)
            return city->id;
    return -1;
}

static int ownCamp() { return player().getStageCampSide(); }

int CountryManager::getCapitalCityID(int camp)
{
    if (const auto known = capitalsByCamp.find(camp); known != capitalsByCamp.end())
        return known->second;
    const int cityId = findCity(kCapitalCity, camp);
    // Only a hit is remembered; a camp without a capital is searched for again on each call.
    if (cityId != -1)
        capitalsByCamp.emplace(camp, cityId);
    return cityId;
}

int CountryManager::getMyCapitalCityID() const
{
    return isOnVersusMap() ? versus().getSelfMainCityId() : findCity(kCapitalCity, ownCamp());
}

int CountryManager::getMyPracticeCityID() const { return findCity(kPracticeCity, player().getCountryWarSide()); }

bool CountryManager::isCapitalLose() const
{
    const City* capital = getCityById(getMyCapitalCityID());
    // A capital that is not in the graph does not count as lost.
    return capital && capital->camp != ownCamp();
}

// Goes by the number, not by the city's type: 300 qualifies if the table has it, 301 never does.
bool CountryManager::isPracticeCity(int cityId) const { return cityId % 100 == 0 && findConfig<CityConfig>(cityId); }

bool CountryManager::isMyCountryCamp(int camp) const { return camp == 0 || camp == ownCamp(); }

int CountryManager::getLayerNumBySlotId(int cityType, int slotId) const
{
    static constexpr int kLastOfFirstRing[] = { 4, 9, 6, 4 }; // by the city's type
    if (cityType < 0 || cityType >= std::ssize(kLastOfFirstRing) || slotId <= 1)
        return 0;
    // For type 1, slot 1 is the middle (0), slots 2 to 9 are ring 1 and slots from 10 on ring 2.
    // An unknown type gives 0.
    return slotId <= kLastOfFirstRing[cityType] ? 1 : 2;
}

bool CountryManager::isCitySlotFightable(int cityId, int slotId) const
{
    // Without information on the city, no slot in it can be fought for.
    const S2CCountryCityInfo* info = countryWar().getCountryCityInfoByCityId(cityId);
    return info && std::ranges::any_of(info->slots, [slotId](const CountrySlot& slot) {
        return slot.slotId == slotId && slot.slotState != kSlotEmpty;
    });
}
