/*
 * Declares the two convoy records, one object for a table row. The key column, Type or Level, goes
 * into the id that both inherit from ConfigData, so neither declares a member for it.
 */
#pragma once

#include "Game/Data/ConfigData.h"

struct ConvoyTaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 74 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int style = 0;
    int awardType = 0;
    int awardParam = 0;
    int awardCount1 = 0;
    int awardCount2 = 0;
    int awardExt = 0;
    int exploit1 = 0;
    int exploit2 = 0;
    int exploitExt = 0;
    int assure = 0;
    int consume = 0;
    int defense = 0;
    std::string icon;
    std::string carIcon;
};

/// What a convoy brings at a level.
struct ConvoyAwardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 75 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int award[6] = {};
    int exploit[6] = {};
};
