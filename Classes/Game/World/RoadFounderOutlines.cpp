// The outlines of territories: chains of the edges that part a set of cities from the rest.

#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/World/CountryManager.h"
#include "Game/World/RoadFounder.h"
#include "engine/base/Log.h"

#include <algorithm>

using engine::Vec2;
using Line = RoadFounder::RoadFounderLine;

// The sign of the cross product tells the side. For an edge from (0, 0) to (0, 10) and a city at
// (5, 5) it is 5 * 10 - 5 * 0 = 50, so the city lies to the right and the tag is 1.
static Line lineAround(const CityEdgeConfig& edge, const City& inside)
{
    const Vec2 first { static_cast<float>(edge.posX1), static_cast<float>(edge.posY1) };
    const Vec2 second { static_cast<float>(edge.posX2), static_cast<float>(edge.posY2) };
    const Vec2 along = second - first;
    const Vec2 toCity = inside.getPosition() - first;
    return { first, second, toCity.x * along.y - toCity.y * along.x > 0 ? 1 : -1 };
}

template <class Test>
static void findOutlines(Test isInside, std::vector<Outline>& polygons, std::vector<OutlineSides>& tags)
{
    // An id without a city counts as outside, so an edge with a city on one side only can still be
    // part of an outline.
    const auto insideCity = [&, &graph = *CountryManager::getInstance()](int cityId) {
        const City* city = graph.getCityById(cityId);
        return city && isInside(*city) ? city : nullptr;
    };
    static constexpr float kLongest = 20'000; // a longer edge is damaged, and would take millions of dashes
    std::vector<Line> lines;
    // The ids are taken to run from 1 to the number of rows; a gap is skipped, and a higher id is
    // not read.
    const int edgeCount = allConfigs<CityEdgeConfig>().size();
    for (int id = 1; id <= edgeCount; ++id) {
        const auto* edge = findConfig<CityEdgeConfig>(id);
        if (!edge)
            continue;
        const City* first = insideCity(edge->cityID1);
        const City* second = insideCity(edge->cityID2);
        // An edge with both cities inside, or both outside, is no border. Past this point exactly
        // one of the two is set.
        if (!first == !second)
            continue;
        const Line line = lineAround(*edge, first ? *first : *second);
        if (line.first.distance(line.second) <= kLongest)
            lines.push_back(line);
    }
    polygons.clear();
    tags.clear();
    // Each call takes at least the first line out, so the loop ends. Both lists grow together, so
    // the sides at an index belong to the outline at that index.
    while (!lines.empty())
        RoadFounder::createPointFromLines(polygons.emplace_back(), lines, tags.emplace_back());
}

template <class Test> static void findOutlines(Test isInside, std::vector<Outline>& polygons)
{
    std::vector<OutlineSides> unused;
    findOutlines(isInside, polygons, unused);
}

void RoadFounder::findBounds(int camp, std::vector<Outline>& polygons, std::vector<OutlineSides>& tags)
{
    findOutlines([camp](const City& city) { return city.camp == camp; }, polygons, tags);
}

void RoadFounder::findHegemonyBounds(int owner, std::vector<Outline>& polygons, std::vector<OutlineSides>& tags)
{
    findOutlines([owner](const City& city) { return city.hegemonyOwner == owner; }, polygons, tags);
}

void RoadFounder::findAttackBounds(int camp, std::vector<Outline>& polygons)
{
    const CountryManager& graph = *CountryManager::getInstance();
    if (std::ranges::count(graph.getCities(), camp, &City::camp) > 0)
        findOutlines([camp](const City& city) { return city.getBelongCamp(camp) == camp; }, polygons);
    else
        findOutlines([capital = graph.getMyCapitalCityID()](const City& city) { return city.id == capital; }, polygons);
}

void RoadFounder::findCityBounds(int cityId, std::vector<Outline>& polygons)
{
    engine::log("cityid = %d", cityId);
    findOutlines([cityId](const City& city) { return city.id == cityId; }, polygons);
}

void RoadFounder::createPointFromLines(Outline& points, std::vector<RoadFounderLine>& lines, OutlineSides& tags)
{
    points.clear();
    tags.clear();
    if (!lines.empty())
        points.push_back(lines.front().first);
    while (true) {
        // With no lines left the test is never called, so an empty `points` is not read. The first
        // round finds the front line itself, as its first point started the outline.
        const auto next = std::ranges::find_if(
            lines, [&](const Line& line) { return line.first == points.back() || line.second == points.back(); });
        // Either the ring is closed or nothing continues it. A square of four edges ends with five
        // points and four sides, one fewer than the points.
        if (next == lines.end())
            return;
        // A line walked from its second point to its first has the territory on the other hand, so
        // its side changes sign.
        const bool isForward = next->first == points.back();
        points.push_back(isForward ? next->second : next->first);
        tags.push_back(isForward ? next->tag : -next->tag);
        // Erased last, because `next` is read above and is invalid afterwards.
        lines.erase(next);
    }
}
