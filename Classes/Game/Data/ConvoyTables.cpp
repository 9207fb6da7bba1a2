/*
 * Fills the convoy records from CSV rows. Each record type has a constexpr list that pairs a
 * column name with a member, and its parseFromCSV hands that list, the file and the row number to
 * readColumns. Both types are also named in kRegistered.
 */
#include "Game/Data/ConvoyTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<ConvoyTaskConfig, ConvoyAwardConfig> kRegistered;

// The Icon column is listed twice, so one cell fills two members: a cell "ox" makes
// "convoy/ox.png" for icon and "convoy/ox_car.png" for carIcon. Renaming the column means changing
// both entries.
static constexpr Column<ConvoyTaskConfig> kConvoyTaskColumns[] = {
    { "Type", &ConvoyTaskConfig::id, -1 },
    { "Name", &ConvoyTaskConfig::name },
    { "Style", &ConvoyTaskConfig::style },
    { "AwardType", &ConvoyTaskConfig::awardType },
    { "AwardParam", &ConvoyTaskConfig::awardParam },
    { "AwardCount1", &ConvoyTaskConfig::awardCount1 },
    { "AwardCount2", &ConvoyTaskConfig::awardCount2 },
    { "AwardExt", &ConvoyTaskConfig::awardExt },
    { "Exploit1", &ConvoyTaskConfig::exploit1 },
    { "Exploit2", &ConvoyTaskConfig::exploit2 },
    { "ExploitExt", &ConvoyTaskConfig::exploitExt },
    { "Assure", &ConvoyTaskConfig::assure },
    { "Consume", &ConvoyTaskConfig::consume },
    { "Defense", &ConvoyTaskConfig::defense },
    { "Icon", &ConvoyTaskConfig::icon, "convoy/%s.png" },
    { "Icon", &ConvoyTaskConfig::carIcon, "convoy/%s_car.png" },
};

void ConvoyTaskConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kConvoyTaskColumns, *csv, row); }

static constexpr Column<ConvoyAwardConfig> kConvoyAwardColumns[] = {
    { "Level", &ConvoyAwardConfig::id },
    series<&ConvoyAwardConfig::award>("Award%d"),
    series<&ConvoyAwardConfig::exploit>("Exploit%d"),
};

void ConvoyAwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kConvoyAwardColumns, *csv, row); }
