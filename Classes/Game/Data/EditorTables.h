#pragma once

#include "Game/Data/ConfigData.h"

/// The forts between two cities; the country manager builds each city's list of forts from it.
struct FortDetailConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreFortDetail;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
};

/// Bandit (barbarian) camps of the world map.
struct EditorCityBanditConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCityBandit;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID = 0;
    int posX = 0; // map position x
    int posY = 0; // map position y
};

/// Ambush forts on the road between two cities.
struct EditorCityFortConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCityFort;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID1 = 0;
    int cityID2 = 0;
    int posX = 0; // map position x
    int posY = 0; // map position y
};

/// City positions as exported by the city editor.
struct EditorCityConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCity;
    void parseFromCSV(CSVParser* csv, int row) override;

    int posX = 0; // map position x
    int posY = 0; // map position y
};

/// Resource points of the world map.
struct EditorCityResourceConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorCityResource;
    void parseFromCSV(CSVParser* csv, int row) override;

    int cityID = 0;
    int posX = 0; // map position x
    int posY = 0; // map position y
};

/// Cells of the card-draw map.
struct EditorDrawCardConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorDrawCard;
    void parseFromCSV(CSVParser* csv, int row) override;

    int heroType = 0; // hero type placed in the cell
    int gridRow = 0;
    int col = 0; // grid column
};

/// Lines between two cells of the card-draw map.
struct EditorDrawCardLineConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreEditorDrawCardLine;
    void parseFromCSV(CSVParser* csv, int row) override;

    int dotA = 0; // cell at one end
    int dotB = 0; // cell at the other end
};
