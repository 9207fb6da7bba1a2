#pragma once

#include "Game/Data/ConfigData.h"

/// The defending hero of the tower-defence game by level.
struct TowerHeroConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreTowerHero;
    void parseFromCSV(CSVParser* csv, int row) override;

    int damage = 0;
    float ticktime = 0; // tick time
};

/// Enemies by level.
struct TowerMonsterConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreTowerMonster;
    void parseFromCSV(CSVParser* csv, int row) override;

    int hp = 0; // hit points
    int distance = 0;
    int score = 0;
};

/// The enemies of each stage.
struct TowerStageConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre = kGenreTowerStage;
    void parseFromCSV(CSVParser* csv, int row) override;

    int stage = 0;
    int monsterLevel = 0;
    int time = 0;
};
