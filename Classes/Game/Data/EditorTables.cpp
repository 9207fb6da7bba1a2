/*
 * Fills records for forts, bandits, ambushes, cities, resources and the hero drawing map, nearly
 * all of them positions or links between two places. Each type follows one pattern: a constexpr
 * list binds columns to members, and parseFromCSV passes it to readColumns with the row. Values
 * are stored as the table has them, with no shift and no step afterwards. Links are kept as plain
 * ids, and nothing here checks that the other end exists.
 */
#include "Game/Data/EditorTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<FortDetailConfig, EditorCityBanditConfig, EditorCityFortConfig, EditorCityConfig,
    EditorCityResourceConfig, EditorDrawCardConfig, EditorDrawCardLineConfig>
    kRegistered;

// Joins a fort to its two cities by id only; unlike the ambush records further down, it has no
// position.
static constexpr Column<FortDetailConfig> kFortDetailColumns[] = {
    { "FortID", &FortDetailConfig::id },
    { "CityID1", &FortDetailConfig::cityID1 },
    { "CityID2", &FortDetailConfig::cityID2 },
};

void FortDetailConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kFortDetailColumns, *csv, row); }

// The key column is BarbarianID although the type speaks of bandits, so search the table by that
// name.
static constexpr Column<EditorCityBanditConfig> kEditorCityBanditColumns[] = {
    { "BarbarianID", &EditorCityBanditConfig::id },
    { "CityID", &EditorCityBanditConfig::cityID },
    { "PosX", &EditorCityBanditConfig::posX },
    { "PosY", &EditorCityBanditConfig::posY },
};

void EditorCityBanditConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kEditorCityBanditColumns, *csv, row);
}

// Here too the names differ: the key is AmbushID while the type is called a fort. These ids are
// separate from the FortID of FortDetailConfig, which is another table.
static constexpr Column<EditorCityFortConfig> kEditorCityFortColumns[] = {
    { "AmbushID", &EditorCityFortConfig::id },
    { "CityID1", &EditorCityFortConfig::cityID1 },
    { "CityID2", &EditorCityFortConfig::cityID2 },
    { "PosX", &EditorCityFortConfig::posX },
    { "PosY", &EditorCityFortConfig::posY },
};

void EditorCityFortConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kEditorCityFortColumns, *csv, row);
}

static constexpr Column<EditorCityConfig> kEditorCityColumns[] = {
    { "CityID", &EditorCityConfig::id },
    { "PosX", &EditorCityConfig::posX },
    { "PosY", &EditorCityConfig::posY },
};

void EditorCityConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kEditorCityColumns, *csv, row); }

static constexpr Column<EditorCityResourceConfig> kEditorCityResourceColumns[] = {
    { "ResID", &EditorCityResourceConfig::id },
    { "CityID", &EditorCityResourceConfig::cityID },
    { "PosX", &EditorCityResourceConfig::posX },
    { "PosY", &EditorCityResourceConfig::posY },
};

void EditorCityResourceConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kEditorCityResourceColumns, *csv, row);
}

// The Row column goes into gridRow, a place on the map, not to be confused with the row argument
// of parseFromCSV, which is the line of the CSV being read.
static constexpr Column<EditorDrawCardConfig> kEditorDrawCardColumns[] = {
    { "CellId", &EditorDrawCardConfig::id },
    { "HeroType", &EditorDrawCardConfig::heroType },
    { "Row", &EditorDrawCardConfig::gridRow },
    { "Col", &EditorDrawCardConfig::col },
};

void EditorDrawCardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kEditorDrawCardColumns, *csv, row);
}

static constexpr Column<EditorDrawCardLineConfig> kEditorDrawCardLineColumns[] = {
    { "LineID", &EditorDrawCardLineConfig::id },
    { "DotA", &EditorDrawCardLineConfig::dotA },
    { "DotB", &EditorDrawCardLineConfig::dotB },
};

void EditorDrawCardLineConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kEditorDrawCardLineColumns, *csv, row);
}
