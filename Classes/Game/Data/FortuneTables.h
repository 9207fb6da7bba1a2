#pragma once

#include "Game/Data/ConfigData.h"

/// A node of the fortune tree.
struct FortuneTreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 78 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int fortuneType = 0;
    int treeRow = 0;
    int treeCol = 0;
    int previousID = 0; // the node that comes first
    int previousLevel = 0; // and its level
    int levelMax = 0;
    int valueID = 0;
    int recommend = 0;
    std::string icon;
};

/// The bonus of a node.
struct FortuneTypeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 79 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int datatype = 0; // how the value is shown, from 0
    int symbol = 0;
};

/// What the bonuses are worth at a level.
struct FortuneValueConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 80 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int value[10] = {};
};
