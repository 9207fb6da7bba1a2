/*
 * Walks the graph of cities and roads held by CountryManager and turns it into city lists, travel
 * times and map points. The city searches clear the old marks and then share flood(), whose
 * callback decides which neighbours to enter and writes their marks. buildRoadDistance() does the
 * same over roads with a loop of its own. The marks live in the shared City and Road objects, so
 * searches must not be nested, and results have to be read before the next one. buildPath() needs
 * no search: it takes a list of ids, adds the forts and follows the way points.
 */
#include "Game/World/RoadFounder.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/World/CountryManager.h"

#include <algorithm>
#include <deque>

static CountryManager& graph() { return *CountryManager::getInstance(); }

static bool compare_city_distance(const City* a, const City* b) { return a->distance < b->distance; }

static bool compare_road_distance(const Road* a, const Road* b) { return a->distance < b->distance; }

/// Keeps the open list in order; those of equal distance stay in the order of their discovery.
template <class Node>
static void addOpen(std::deque<Node*>& open, Node* node, bool (*isNearer)(const Node*, const Node*))
{
    // The node's distance must be set before this, since it decides the place: with 1, 2, 2, 3 in
    // the list, a new 2 goes in before the 3.
    node->findState = kFindOpen;
    open.insert(std::upper_bound(open.begin(), open.end(), node, isNearer), node);
}

namespace {
// Skip leaves the city unvisited, so another road may still discover it; Enter puts it in the open
// list; Stop ends the whole search.
enum class Step { Skip, Enter, Stop };
}

/// Expands the nearest open city until none is left. `discover` is asked about each road to an unvisited city.
template <class Discover> static void flood(City* start, Discover discover)
{
    std::deque<City*> open;
    // The start is open from the outset, so no road back to it counts as a discovery and it is
    // never passed to `discover`.
    addOpen(open, start, compare_city_distance);
    while (!open.empty()) {
        City* city = open.front();
        open.pop_front();
        for (const Road* road : city->getRoads()) {
            City* next = road->getOtherCity(city);
            const Step step = next->findState == kFindUnvisited ? discover(*city, *road, *next) : Step::Skip;
            if (step == Step::Stop)
                return;
            if (step == Step::Enter)
                addOpen(open, next, compare_city_distance);
        }
        city->findState = kFindClosed;
    }
}

static Step reach(City& next, City& from, int distance, int seconds, std::vector<City*>& out)
{
    // The distance orders the search and the time is only carried along: from a city with distance
    // 30 and time 20, a road of 10 and 8 gives 40 and 28.
    next.distance = from.distance + distance;
    next.consumeTime = from.consumeTime + seconds;
    next.parent = &from;
    out.push_back(&next);
    return Step::Enter;
}

void RoadFounder::clearCityFindState() { std::ranges::for_each(graph().getCities(), &City::clearFindState); }

void RoadFounder::clearRoadFindState() { std::ranges::for_each(graph().getRoads(), &Road::clearFindState); }

// --- Searches ---

void RoadFounder::findAllConnectCitys(int from, int camp, std::vector<City*>& out)
{
    clearCityFindState();
    City* start = graph().getCityById(from);
    if (!start)
        return HelperUtils::reportCustomErrorToBugly(
            "findConnectAllCitys Error !", "CityId:" + std::to_string(from) + " , Not Found !! ");
    flood(start, [&](City& city, const Road& road, City& next) {
        // Cities are expanded in the order of the plain seconds, but the time they keep is the
        // camp's own.
        return checkCanArrival(&city, &next, camp) ? reach(next, city, road.consumeTime, road.getConsumeTime(camp), out)
                                                   : Step::Skip;
    });
}

void RoadFounder::findAllDistanceCitys(int from, int camp, std::vector<City*>& out)
{
    clearCityFindState();
    if (City* start = graph().getCityById(from))
        flood(start, [&](City& city, const Road& road, City& next) {
            // Each road counts 1, so the search spreads evenly, hop by hop, whatever the roads
            // cost.
            return reach(next, city, 1, road.getConsumeTime(camp), out);
        });
}

bool RoadFounder::findCityWay(int from, int to, int camp, std::vector<int>& out)
{
    static constexpr int kAnyCamp = -1;
    clearCityFindState();
    out.clear();
    City* start = graph().getCityById(from);
    const City* target = graph().getCityById(to);
    if (!start || !target)
        return false;

    // A camp passes through its capital even while another holds it.
    const CountryCity* capital = camp == kAnyCamp ? nullptr : countryWar().getCapitalCountryCity(camp);
    const auto isOwn = [camp, capitalId = capital ? capital->cityId : 0](
                           const City& city) { return camp == kAnyCamp || city.camp == camp || city.id == capitalId; };
    // The flood never discovers the start, so this stays and marks the end of the chain of
    // parents.
    start->wayParentId = -1;
    flood(start, [&](const City& city, const Road&, City& next) {
        // One own end is enough for a road: from own city 1 the foreign city 2 is entered, but not
        // the foreign city 3 behind it.
        if (!isOwn(city) && !isOwn(next))
            return Step::Skip;
        next.wayParentId = city.id;
        return Step::Enter;
    });

    // A way from a city to itself also fails here, because the start carries -1.
    if (target->wayParentId <= 0)
        return false;
    // The parents lead backwards: for a way 1, 2, 3 this collects 3 and 2, then `from` adds 1, and
    // the reversal puts them in order.
    for (const City* city = target; city && city != start; city = graph().getCityById(city->wayParentId))
        out.push_back(city->id);
    out.push_back(from);
    std::ranges::reverse(out);
    return true;
}

int RoadFounder::findShortPathByCitys(int to, int from, std::string& text)
{
    clearCityFindState();
    City* start = graph().getCityById(from);
    if (!start)
        return 0;
    // Stays 0 when the flood never meets `to`, which includes `to` being the start; `text` then
    // keeps what the caller passed.
    int seconds = 0;
    flood(start, [&](City& city, const Road&, City& next) {
        next.parent = &city;
        next.distance = city.distance + 1;
        if (next.id != to)
            return Step::Enter;
        // Stop bypasses addOpen(), so the target is marked as discovered by hand.
        next.findState = kFindOpen;
        seconds = getCityConsumeTime(&next, start, text);
        return Step::Stop;
    });
    return seconds;
}

int RoadFounder::getCityConsumeTime(const City* reached, const City* start, std::string& text)
{
    text.clear();
    int seconds = 0;
    for (const City* city = reached; city != start; city = city->parent) {
        // A chain that breaks off before `start` gives 0, though `text` keeps the ids written so
        // far.
        if (!city || !city->parent)
            return 0;
        text += std::to_string(city->parent->id) + ',';
        if (const Road* road = city->parent->getLinkRoad(city->id))
            seconds += road->consumeTime;
    }
    return seconds;
}

// On a chain of cities 1, 2, 3, starting from 1, the road 1-2 gets distance 1 and the road 2-3
// gets 2.
void RoadFounder::buildRoadDistance(int cityId, int)
{
    clearRoadFindState();
    std::deque<Road*> open;
    const auto markRoadsOf = [&open](const City* city, int distance) {
        for (Road* road : city->getRoads())
            if (road->findState == kFindUnvisited) {
                // Set before addOpen(), which sorts by it.
                road->distance = distance;
                addOpen(open, road, compare_road_distance);
            }
    };
    if (const City* start = graph().getCityById(cityId))
        markRoadsOf(start, 1);
    while (!open.empty()) {
        Road* road = open.front();
        open.pop_front();
        // The end from which the road was discovered has no unvisited roads left, so only the far
        // end adds new ones.
        markRoadsOf(road->city1, road->distance + 1);
        markRoadsOf(road->city2, road->distance + 1);
        road->findState = kFindClosed;
    }
}

// --- Neighbours ---

template <class Test> static void findNeighbours(int cityId, int camp, std::vector<City*>& out, Test isWanted)
{
    const City* city = graph().getCityById(cityId);
    if (!city)
        return;
    for (const Road* road : city->getRoads())
        if (City* next = road->getOtherCity(city); isWanted(*city, *next)) {
            // This replaces the time that a search may have left in the city.
            next->consumeTime = road->getConsumeTime(camp);
            out.push_back(next);
        }
}

void RoadFounder::findLinkOtherCampCitys(int cityId, int camp, std::vector<City*>& out)
{
    // Camp 0 does not count as another camp here, but it does in checkFrontCity().
    findNeighbours(
        cityId, camp, out, [camp](const City&, const City& next) { return next.camp != camp && next.camp != 0; });
}

void RoadFounder::findLinkCitys(int cityId, int camp, std::vector<City*>& out)
{
    findNeighbours(cityId, camp, out,
        [camp](const City& city, const City& next) { return city.camp == camp || next.camp == camp; });
}

bool RoadFounder::checkCanArrival(const City* a, const City* b, int camp)
{
    // A capital also counts for the camp that its config row names as area, whoever holds it now.
    const auto isHomeCapital = [camp](const City* city) {
        const auto* row = city->type == kCapitalCity ? findConfig<CityConfig>(city->id) : nullptr;
        return row && row->area == camp;
    };
    return a->camp == camp || b->camp == camp || isHomeCapital(a) || isHomeCapital(b);
}

bool RoadFounder::checkFrontCity(int cityId, int camp)
{
    const City* city = graph().getCityById(cityId);
    // An unknown city and one that the camp does not hold count as front as well.
    return !city || city->camp != camp || std::ranges::any_of(city->getRoads(), [=](const Road* road) {
        return road->getOtherCity(city)->camp != camp;
    });
}

City* RoadFounder::getCityInVector(int cityId, const std::vector<City*>& cities)
{
    const auto found = std::ranges::find(cities, cityId, &City::id);
    return found == cities.end() ? nullptr : *found;
}

// --- Routes ---

int RoadFounder::getFortBetweenCityQuicken(int a, int b) { return graph().getFortIdBetweenCity(a, b); }

int RoadFounder::getFortBetweenCity(int a, int b)
{
    for (const City* city : graph().getCities()) {
        if (city->id == a || city->id == b)
            return city->id;
        // The first two roads are read below, so a city with fewer cannot lie between the two.
        if (city->roadCount < 2)
            continue;
        const int first = city->roads[0]->getOtherCity(city)->id;
        const int second = city->roads[1]->getOtherCity(city)->id;
        if ((first == a && second == b) || (first == b && second == a))
            return city->id;
    }
    return -1;
}

std::vector<int> RoadFounder::insertForts(std::span<const int> route)
{
    std::vector<int> stops;
    for (const int cityId : route) {
        // The last stop is always the previous city of the route, because a fort goes in before
        // its city: 4, 9 with fort 30 between them becomes 4, 30, 9.
        if (const int fort = stops.empty() ? -1 : getFortBetweenCityQuicken(stops.back(), cityId); fort >= 1)
            stops.push_back(fort);
        stops.push_back(cityId);
    }
    return stops;
}

void RoadFounder::reportBadRoute(std::span<const int> route)
{
    std::string text;
    for (const int cityId : route)
        text += std::to_string(cityId) + ',';
    HelperUtils::reportCustomErrorToBugly("RoadFounder::buildPath", text);
}

// Null for a step to the same city, for cities without a common road, and for a road without a
// config row; only the last is reported.
static const RoadConfig* findRoadRow(const City& city, int nextId)
{
    const Road* road = nextId == city.id ? nullptr : city.getLinkRoad(nextId);
    if (road && !road->config)
        HelperUtils::reportCustomErrorToBugly("Build Path Err", "pConnectRoad = null");
    return road ? road->config : nullptr;
}

void RoadFounder::buildPath(const int* ids, int count, int, int destination, std::vector<engine::Vec2>& out)
{
    out.clear();
    // A negative count becomes an empty route instead of a huge span.
    const std::span<const int> route(ids, std::max(count, 0));
    const std::vector<int> stops = insertForts(route);
    // Written as a sum because size() - 1 would wrap around for an empty route.
    for (size_t leg = 0; leg + 1 < stops.size(); ++leg) {
        const City* city = graph().getCityById(stops[leg]);
        // An unknown city ends the path without the destination, whereas a missing road below only
        // ends the legs and the destination still follows.
        if (!city)
            return reportBadRoute(route);
        const RoadConfig* road = findRoadRow(*city, stops[leg + 1]);
        if (!road)
            break;
        out.push_back(city->getPosition());
        // The way points run from cityID1 to cityID2, so a trip the other way reads them from the
        // back.
        if (road->cityID1 == city->id)
            out.insert(out.end(), road->wayPoints.begin(), road->wayPoints.end());
        else
            out.insert(out.end(), road->wayPoints.rbegin(), road->wayPoints.rend());
    }
    // Each leg adds only the city it leaves, so the last point has to be added here.
    if (const City* last = graph().getCityById(destination))
        out.push_back(last->getPosition());
}
