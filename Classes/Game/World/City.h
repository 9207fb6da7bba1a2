#pragma once

#include "engine/base/Types.h"

#include <span>

struct CityConfig;
struct Road;
struct RoadConfig;

/// How far a search has come with a city or a road.
enum FindState { kFindUnvisited = 0, kFindOpen = 2, kFindClosed = 4 };

/// A city of the world map's graph. It lives until the graph is built again: keep its id.
struct City {
    static constexpr int kMaxRoads = 12;

    void initWithConfig(const CityConfig* config);
    void addCityRoad(Road* road);
    void clearFindState();

    std::span<Road* const> getRoads() const { return { roads, static_cast<size_t>(roadCount) }; }
    /// Null when no road leads there.
    Road* getLinkRoad(int otherCityId) const;
    engine::Vec2 getPosition() const { return { static_cast<float>(worldPos.x), static_cast<float>(worldPos.y) }; }
    int getStageCamp() const { return camp; }
    /// `nearCamp` when it holds a neighbour, else the city's own camp.
    int getBelongCamp(int nearCamp) const { return hasNeighbourOf(nearCamp) ? nearCamp : camp; }
    /// The player's camp holds it, but none of its neighbours.
    bool isSurround() const;
    bool hasNeighbourOf(int nearCamp) const;

    Road* roads[kMaxRoads] = {}; // in the order of their table
    int roadCount = 0;
    int id = 0;
    int type = 0; // 0 practice city, 1 capital, 2 canton seat, 3 small city
    int camp = 0; // that holds it; 0 none
    int state = 0;

    // What the last search left (RoadFounder)
    int findState = kFindUnvisited;
    int distance = 0; // hops or plain seconds, by the search
    int consumeTime = 0; // seconds at the camp's rates
    int wayParentId = 0;
    City* parent = nullptr;

    struct {
        int x = 0;
        int y = 0;
    } worldPos;
    int hegemonyOwner = 0;
};

/// A road between two cities of the graph.
struct Road {
    static constexpr int kRatedCamps = 10;

    void initWithConfig(const RoadConfig* row);
    void setConnectCity(City* first, City* second);
    void clearFindState();

    City* getOtherCity(const City* city) const { return city == city1 ? city2 : city1; }
    /// Seconds at the camp's rate: 0 for no camp, and the plain time for the camps of the versus map.
    int getConsumeTime(int camp) const;

    City* city1 = nullptr;
    City* city2 = nullptr;
    int cityId1 = 0;
    int cityId2 = 0;
    int rates[kRatedCamps + 1] = {}; // by camp
    int consumeTime = 0; // seconds
    int roadId = 0;
    const RoadConfig* config = nullptr;

    // What the last search over roads left
    int findState = kFindUnvisited;
    int distance = 0;
};

/// A piece of a city's territory: from its centre to one stretch of its outline.
struct CityEdgeTriangle {
    engine::Vec2 centre;
    engine::Vec2 first;
    engine::Vec2 second;
};
