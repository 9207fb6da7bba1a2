/*
 * Declares the records of the contend and versus modes. Those of the versus map derive from the
 * world map's records and differ in nothing but their genre, so code that works on a CityConfig or
 * a RoadConfig takes them as they are.
 */
#pragma once

#include "Game/Data/WorldMapTables.h"

struct ContendLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 155 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int scoreMin = 0;
    int scoreMax = 0;
    std::string icon;
};

struct ContendRankingConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 156 };
    void parseFromCSV(CSVParser* csv, int row) override;

    // Not the key; the id is the number of the award.
    int ranking = 0;
    int awardType[3] = {};
    int awardParam[3] = {};
    int awardCount[3] = {};
};

/// A rank of the versus mode.
struct DungeonRankConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 191 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int main = 0;
    int sub = 0;
    int score = 0;
    int counter1 = 0;
    int counter2 = 0;
    // An index counts for all three arrays and names one award, so they must keep the same length.
    int awardType[4] = {};
    int awardParam[4] = {};
    int awardCount[4] = {};
};

// The map of the versus mode, served in place of the world map's five tables while that mode is on.

struct VersusCityConfig : CityConfig {
    static constexpr EnumConfigGenre kGenre { 186 };
};

struct VersusRoadConfig : RoadConfig {
    static constexpr EnumConfigGenre kGenre { 187 };
};

struct VersusRoadDetailConfig : RoadDetailConfig {
    // The numbers don't follow the order of the classes: road details have 190, bounds 188 and
    // edges 189.
    static constexpr EnumConfigGenre kGenre { 190 };
};

struct VersusBoundConfig : CityBoundConfig {
    static constexpr EnumConfigGenre kGenre { 188 };
};

struct VersusEdgeConfig : CityEdgeConfig {
    static constexpr EnumConfigGenre kGenre { 189 };
};
