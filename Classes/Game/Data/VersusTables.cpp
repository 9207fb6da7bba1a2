/*
 * Loads the ranks and awards of the contend and versus modes from CSV rows, and registers the
 * versus map along with them. The map classes have no column tables here, because they inherit the
 * parsers of the world map's records.
 */
#include "Game/Data/VersusTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// The last five classes add no parser, so a column added to a world map record is also looked for
// in the versus table that goes with it.
static const ConfigClasses<ContendLevelConfig, ContendRankingConfig, DungeonRankConfig, VersusCityConfig,
    VersusRoadConfig, VersusRoadDetailConfig, VersusBoundConfig, VersusEdgeConfig>
    kRegistered;

// The pattern only adds the ending: "rank3" becomes "rank3.png".
static constexpr Column<ContendLevelConfig> kContendLevelColumns[] = {
    { "Level", &ContendLevelConfig::id },
    { "Name", &ContendLevelConfig::name },
    { "ScoreMin", &ContendLevelConfig::scoreMin },
    { "ScoreMax", &ContendLevelConfig::scoreMax },
    { "Icon", &ContendLevelConfig::icon, "%s.png" },
};

void ContendLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kContendLevelColumns, *csv, row); }

// The key is AwardId. ranking is an ordinary field, so the award for a place is found by comparing
// it and not by id.
static constexpr Column<ContendRankingConfig> kContendRankingColumns[] = {
    { "AwardId", &ContendRankingConfig::id },
    { "Ranking", &ContendRankingConfig::ranking },
    series<&ContendRankingConfig::awardType>("AwardType%d"),
    series<&ContendRankingConfig::awardParam>("AwardParam%d"),
    series<&ContendRankingConfig::awardCount>("AwardCount%d"),
};

void ContendRankingConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kContendRankingColumns, *csv, row);
}

// Four places for awards, against three in kContendRankingColumns.
static constexpr Column<DungeonRankConfig> kDungeonRankColumns[] = {
    { "Level", &DungeonRankConfig::id },
    { "Name", &DungeonRankConfig::name },
    { "Main", &DungeonRankConfig::main },
    { "Sub", &DungeonRankConfig::sub },
    { "Score", &DungeonRankConfig::score },
    { "Counter1", &DungeonRankConfig::counter1 },
    { "Counter2", &DungeonRankConfig::counter2 },
    series<&DungeonRankConfig::awardType>("AwardType%d"),
    series<&DungeonRankConfig::awardParam>("AwardParam%d"),
    series<&DungeonRankConfig::awardCount>("AwardCount%d"),
};

void DungeonRankConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kDungeonRankColumns, *csv, row); }
