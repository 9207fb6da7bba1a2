#include "Game/Data/FortuneTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<FortuneTreeConfig, FortuneTypeConfig, FortuneValueConfig> kRegistered;

static constexpr Column<FortuneTreeConfig> kFortuneTreeColumns[] = {
    { "FortuneID", &FortuneTreeConfig::id },
    { "Name", &FortuneTreeConfig::name },
    { "FortuneType", &FortuneTreeConfig::fortuneType },
    { "TreeRow", &FortuneTreeConfig::treeRow },
    { "TreeCol", &FortuneTreeConfig::treeCol },
    { "PreviousID", &FortuneTreeConfig::previousID },
    { "PreviousLevel", &FortuneTreeConfig::previousLevel },
    { "LevelMax", &FortuneTreeConfig::levelMax },
    { "ValueID", &FortuneTreeConfig::valueID },
    { "Recommend", &FortuneTreeConfig::recommend },
    { "Icon", &FortuneTreeConfig::icon, "image/icon/%s.png" },
};

void FortuneTreeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kFortuneTreeColumns, *csv, row); }

static constexpr Column<FortuneTypeConfig> kFortuneTypeColumns[] = {
    { "Type", &FortuneTypeConfig::id },
    { "Name", &FortuneTypeConfig::name },
    { "Desc", &FortuneTypeConfig::desc },
    { "Datatype", &FortuneTypeConfig::datatype, -1 },
    { "Symbol", &FortuneTypeConfig::symbol },
};

void FortuneTypeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kFortuneTypeColumns, *csv, row); }

static constexpr Column<FortuneValueConfig> kFortuneValueColumns[] = {
    { "Level", &FortuneValueConfig::id },
    series<&FortuneValueConfig::value>("Value%d"),
};

void FortuneValueConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kFortuneValueColumns, *csv, row); }
