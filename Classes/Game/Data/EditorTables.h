#pragma once

#include "Game/Data/ConfigData.h"

/// A fort on the way between two cities.
struct FortDetailConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreFortDetail;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
};

struct EditorCityBanditConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCityBandit;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID = 0;
    int posX = 0; // map position x
    int posY = 0; // map position y
};

/// An ambush on the road between two cities.
struct EditorCityFortConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCityFort;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
    int posX = 0; // map position x
    int posY = 0; // map position y
};

struct EditorCityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCity;
    void parseFromCSV(CSVParser* csv, int row) override;

    int posX = 0; // map position x
    int posY = 0; // map position y
};

struct EditorCityResourceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCityResource;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID = 0;
    int posX = 0; // map position x
    int posY = 0; // map position y
};

/// A cell of the map on which heroes are drawn.
struct EditorDrawCardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorDrawCard;
    void parseFromCSV(CSVParser* csv, int row) override;

    int heroType = 0; // hero type placed in the cell
    int gridRow = 0;
    int col = 0; // grid column
};

/// A line between two cells of that map.
struct EditorDrawCardLineConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorDrawCardLine;
    void parseFromCSV(CSVParser* csv, int row) override;

    int dotA = 0; // cell at one end
    int dotB = 0; // cell at the other end
};
