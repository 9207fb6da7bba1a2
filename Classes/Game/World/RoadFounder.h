#pragma once

#include "Game/World/City.h"

#include <string>
#include <vector>

/// Points of the world map; a closed one ends with its first point.
using Outline = std::vector<engine::Vec2>;
/// For each stretch of an outline, where the territory lies: 1 to the right, -1 to the left.
using OutlineSides = std::vector<int>;

/// Searches over the graph of the world map, and the outlines of territories.
/// A search leaves its marks in the cities (distance, consumeTime, parent), where they stay until the next one.
class RoadFounder {
public:
    // --- Searches. A city keeps the marks of the road by which it was discovered, even if another is quicker. ---

    /// Appends every other city that the camp can reach.
    static void findAllConnectCitys(int from, int camp, std::vector<City*>& out);
    /// Appends every other city that any road leads to; their distance counts hops.
    static void findAllDistanceCitys(int from, int camp, std::vector<City*>& out);
    /// The ids from `from` to `to` along roads of which the camp holds an end; camp -1 takes any road.
    static bool findCityWay(int from, int to, int camp, std::vector<int>& out);
    /// The plain seconds of the route with the fewest hops, 0 without one; `text` as in getCityConsumeTime.
    static int findShortPathByCitys(int to, int from, std::string& text);
    /// The plain seconds of the way by which the last search came to `reached`.
    /// `text` becomes its cities, from the one before `reached` back to `start`: "7,5,1,".
    static int getCityConsumeTime(const City* reached, const City* start, std::string& text);
    /// Marks every road with the number of roads from the city to it, itself included.
    static void buildRoadDistance(int cityId, int);
    static void clearCityFindState();
    static void clearRoadFindState();

    // --- Neighbours. Those that are appended get the camp's time for their road as consumeTime. ---

    /// Held by another camp.
    static void findLinkOtherCampCitys(int cityId, int camp, std::vector<City*>& out);
    /// At the end of a road of which the camp holds an end.
    static void findLinkCitys(int cityId, int camp, std::vector<City*>& out);
    /// Whether the camp may take the road between two cities.
    static bool checkCanArrival(const City* a, const City* b, int camp);
    /// Whether the camp lacks the city or one of its neighbours.
    static bool checkFrontCity(int cityId, int camp);
    static City* getCityInVector(int cityId, const std::vector<City*>& cities);

    // --- Routes ---

    static int getFortBetweenCityQuicken(int a, int b); // -1 when there is none
    static int getFortBetweenCity(int a, int b); // by the roads instead of the table of forts
    static bool hasConnectedFort(const City*) { return false; }
    /// The route with the forts on its roads.
    static std::vector<int> insertForts(std::span<const int> route);
    /// Sends a route with an unknown city to the crash reports.
    static void reportBadRoute(std::span<const int> route);
    /// The cities and way points along a route, and at last the destination.
    static void buildPath(const int* ids, int count, int origin, int destination, std::vector<engine::Vec2>& out);

    // --- Outlines ---

    struct RoadFounderLine {
        engine::Vec2 first;
        engine::Vec2 second;
        int tag = 0;
    };

    static void findBounds(int camp, std::vector<Outline>& polygons, std::vector<OutlineSides>& tags);
    static void findHegemonyBounds(int owner, std::vector<Outline>& polygons, std::vector<OutlineSides>& tags);
    /// Around the camp's cities and their neighbours; around the player's capital when it has none.
    static void findAttackBounds(int camp, std::vector<Outline>& polygons);
    static void findCityBounds(int cityId, std::vector<Outline>& polygons);
    /// Takes the first line, and those that continue it, out of `lines`.
    static void createPointFromLines(Outline& points, std::vector<RoadFounderLine>& lines, OutlineSides& tags);
};
