/*
 * Loads the hero, the monsters and the stage line-up of the tower defence from three CSV tables,
 * each parser being a single pass of readColumns() over its column table.
 */
#include "Game/Data/TowerTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<TowerHeroConfig, TowerMonsterConfig, TowerStageConfig> kRegistered;

static constexpr Column<TowerHeroConfig> kTowerHeroColumns[] = {
    { "Level", &TowerHeroConfig::id },
    { "Damage", &TowerHeroConfig::damage },
    { "Ticktime", &TowerHeroConfig::ticktime },
};

void TowerHeroConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kTowerHeroColumns, *csv, row); }

static constexpr Column<TowerMonsterConfig> kTowerMonsterColumns[] = {
    { "Level", &TowerMonsterConfig::id },
    { "HP", &TowerMonsterConfig::hp },
    { "Distance", &TowerMonsterConfig::distance },
    { "Score", &TowerMonsterConfig::score },
};

void TowerMonsterConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kTowerMonsterColumns, *csv, row); }

// The id is the single monster, not the stage, so the enemies of a stage are the rows with the
// same stage value. monsterLevel leads to the TowerMonsterConfig whose id, read from its Level
// column, is the same number.
static constexpr Column<TowerStageConfig> kTowerStageColumns[] = {
    { "MonsterID", &TowerStageConfig::id },
    { "Stage", &TowerStageConfig::stage },
    { "MonsterLevel", &TowerStageConfig::monsterLevel },
    { "Time", &TowerStageConfig::time },
};

void TowerStageConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kTowerStageColumns, *csv, row); }
