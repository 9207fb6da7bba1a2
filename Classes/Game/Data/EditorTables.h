#pragma once

#include "Game/Data/ConfigData.h"

/// A fort on the way between two cities.
struct FortDetailConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 166 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
};

struct EditorCityBanditConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 175 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID = 0;
    int posX = 0;
    int posY = 0;
};

/// An ambush on the road between two cities.
struct EditorCityFortConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 176 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
    int posX = 0;
    int posY = 0;
};

struct EditorCityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 177 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int posX = 0;
    int posY = 0;
};

struct EditorCityResourceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 178 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID = 0;
    int posX = 0;
    int posY = 0;
};

/// A cell of the map on which heroes are drawn.
struct EditorDrawCardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 179 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int heroType = 0;
    int gridRow = 0;
    int col = 0;
};

/// A line between two cells of that map.
struct EditorDrawCardLineConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 180 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int dotA = 0;
    int dotB = 0;
};
