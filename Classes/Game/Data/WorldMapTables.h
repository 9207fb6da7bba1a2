/*
 * Row types for the world map's tables, from cities and the roads and outlines between them to
 * resources and bandits. Each derives from ConfigData, names its table by its own kGenre and fills
 * its fields from one CSV row in parseFromCSV. Rows refer to cities by plain number instead of by
 * pointer, so a city has to be looked up in its own table. Number fields start at 0 and strings
 * empty, which is what a field holds until parsing sets it.
 */
#pragma once

#include "Game/Data/ConfigData.h"
#include "engine/base/Types.h"

#include <vector>

/// A city of the world map.
struct CityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 20 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityType = 0; // from 0
    std::string name;
    int area = 0;
    int belong = 0;
    int camp = 0;
    int campRate[3] = {};
    int campDefence[5] = {};
    int evolution = 0;
    int worldPosX = 0;
    int worldPosY = 0;
    int consume = 0;
    int isslip = 0;
    int awardType = 0;
    int awardParam = 0;
    int awardCount = 0;
    int exploit = 0;
    int awardStar = 0; // at most 5
};

/// A road between two cities.
struct RoadConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 21 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
    int fortID = 0;
    int consumeTime = 0;
    int campRate[10] = {};
    std::vector<engine::Vec2> wayPoints; // from the first city to the second, at most 10
    std::string cityN1;
    std::string cityN2;
};

/// The same road with finer way points.
struct RoadDetailConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 22 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
    // posX[i] and posY[i] form one point. There is no count beside them, unlike
    // RoadConfig::wayPoints, whose size tells how many points there are.
    int posX[10] = {};
    int posY[10] = {};
};

/// A slot of a city type: findConfig<SlotConfig>(cityType, slotID), the type from 0.
struct SlotConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 25 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityType = 0; // from 0
    int slotID = 0;
    std::string slotName;
    int slotType = 0;
};

/// A corner of the regions' outlines.
struct CityBoundConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 26 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // A corner has room for five cities at most; an array of fixed size carries no count of the
    // entries in use.
    int cityID[5] = {};
    int connect[5] = {};
    int posX = 0;
    int posY = 0;
    int edgePoint = 0;
};

/// A stretch of outline between two cities.
struct CityEdgeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 46 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // The stretch runs from (posX1, posY1) to (posX2, posY2).
    int posX1 = 0;
    int posY1 = 0;
    int posX2 = 0;
    int posY2 = 0;
    int cityID1 = 0;
    int cityID2 = 0;
};

// Holds where a resource lies; level, yield and icon are in ResourceTypeConfig. Neither row has a
// field that names the other.
struct ResourcePosConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 27 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int cityID = 0;
    int moveTime = 0;
    int posX = 0;
    int posY = 0;
};

struct ResourceTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 28 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int level = 0;
    int produceType = 0;
    int produceParam = 0;
    int produceCount = 0;
    int collectSpeed = 0;
    int continueTime = 0;
    std::string icon;
};

// Split like the resources: the place is here, while level, award and army are in
// BanditTypeConfig.
struct BanditPosConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 29 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int cityID = 0;
    int posX = 0;
    int posY = 0;
};

struct BanditTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 30 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int genre = 0; // from 0
    int level = 0;
    int awardType = 0;
    int awardParam = 0;
    int awardCount = 0;
    int armyCount = 0;
    int continueTime = 0;
    std::string icon;
};
