#pragma once

#include "Game/Data/ConfigData.h"

/// The hero of the tower defence at a level.
struct TowerHeroConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 199 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int damage = 0;
    float ticktime = 0;
};

/// An enemy of the tower defence at a level.
struct TowerMonsterConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 200 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int hp = 0;
    int distance = 0;
    int score = 0;
};

/// An enemy of a stage.
struct TowerStageConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 201 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int stage = 0;
    int monsterLevel = 0;
    int time = 0;
};
