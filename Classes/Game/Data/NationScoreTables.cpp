/*
 * Binds the columns of the nation score tables to the members of their row structs. Each struct
 * has a constexpr list that pairs a column header with a member pointer, and its parseFromCSV
 * hands the row object, that list, the parser and the row number to readColumns. A third entry in
 * a column adjusts the cell on its way in: a number shifts an int, a pattern with %s wraps a
 * string. The lists are constants, so the code here shares no state that changes from row to row.
 */
#include "Game/Data/NationScoreTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Lists the row types by class, so a new struct with its own kGenre has to be added here too. The
// object stands above the column lists, but these are constexpr and so are ready before the
// constructor of any global runs.
static const ConfigClasses<NationScoreBanditConfig, NationScoreCaptureConfig, NationScoreOccupyConfig,
    NationScoreOccupyRateConfig, NationScoreRecommendConfig, NationScoreAwardConfig, NationScoreAwardAdditionConfig>
    kRegistered;

static constexpr Column<NationScoreBanditConfig> kNationScoreBanditColumns[] = {
    { "ConfigID", &NationScoreBanditConfig::id },
    { "Level", &NationScoreBanditConfig::level },
    { "Score", &NationScoreBanditConfig::score },
};

void NationScoreBanditConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreBanditColumns, *csv, row);
}

// CityType1 to CityType3 fill three separate members, not an array, so each needs its own entry in
// place of one series.
static constexpr Column<NationScoreCaptureConfig> kNationScoreCaptureColumns[] = {
    { "ConfigID", &NationScoreCaptureConfig::id },
    { "CityScore", &NationScoreCaptureConfig::cityScore },
    { "CityType1", &NationScoreCaptureConfig::cityType1 },
    { "CityType2", &NationScoreCaptureConfig::cityType2 },
    { "CityType3", &NationScoreCaptureConfig::cityType3 },
};

void NationScoreCaptureConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreCaptureColumns, *csv, row);
}

// The id comes from CityType and not from ConfigID, which goes to configID. The -1 makes it count
// from 0: a cell of 1 gives id 0, a cell of 3 gives id 2. Two rows with the same CityType would
// get the same id.
static constexpr Column<NationScoreOccupyConfig> kNationScoreOccupyColumns[] = {
    { "ConfigID", &NationScoreOccupyConfig::configID },
    { "CityType", &NationScoreOccupyConfig::id, -1 },
    { "CityMax", &NationScoreOccupyConfig::cityMax },
    { "Score", &NationScoreOccupyConfig::score },
};

void NationScoreOccupyConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreOccupyColumns, *csv, row);
}

static constexpr Column<NationScoreOccupyRateConfig> kNationScoreOccupyRateColumns[] = {
    { "ConfigID", &NationScoreOccupyRateConfig::id },
    { "Score", &NationScoreOccupyRateConfig::score },
    { "Rate", &NationScoreOccupyRateConfig::rate },
};

void NationScoreOccupyRateConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreOccupyRateColumns, *csv, row);
}

// The Icon cell is read twice, once as it stands and once as a path: a cell of "gold" gives icon
// "gold" and iconFile "countryWarAward/gold.png". The cell must therefore hold a bare name without
// folder or extension.
static constexpr Column<NationScoreRecommendConfig> kNationScoreRecommendColumns[] = {
    { "Type", &NationScoreRecommendConfig::id },
    { "Name", &NationScoreRecommendConfig::name },
    { "Desc", &NationScoreRecommendConfig::desc },
    { "Score", &NationScoreRecommendConfig::score },
    { "Icon", &NationScoreRecommendConfig::icon },
    { "Icon", &NationScoreRecommendConfig::iconFile, "countryWarAward/%s.png" },
};

void NationScoreRecommendConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreRecommendColumns, *csv, row);
}

// AwardStyle is shifted to count from 0, so a cell of 1 is stored as 0. Each series covers a
// numbered run of columns and gets no count, only the member, so the array in the struct sets how
// many there are.
static constexpr Column<NationScoreAwardConfig> kNationScoreAwardColumns[] = {
    { "AwardID", &NationScoreAwardConfig::id },
    { "AwardStyle", &NationScoreAwardConfig::awardStyle, -1 },
    { "AwardNumber", &NationScoreAwardConfig::awardNumber },
    { "Name", &NationScoreAwardConfig::name },
    { "Score", &NationScoreAwardConfig::score },
    { "Exploit", &NationScoreAwardConfig::exploit },
    series<&NationScoreAwardConfig::awardType>("AwardType%d"),
    series<&NationScoreAwardConfig::awardParam>("AwardParam%d"),
    series<&NationScoreAwardConfig::awardCount>("AwardCount%d"),
};

void NationScoreAwardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreAwardColumns, *csv, row);
}

static constexpr Column<NationScoreAwardAdditionConfig> kNationScoreAwardAdditionColumns[] = {
    { "ConfigID", &NationScoreAwardAdditionConfig::id },
    { "Ranking", &NationScoreAwardAdditionConfig::ranking },
    { "Official", &NationScoreAwardAdditionConfig::official },
    { "RankingAddition", &NationScoreAwardAdditionConfig::rankingAddition },
    { "OfficialAddition", &NationScoreAwardAdditionConfig::officialAddition },
};

void NationScoreAwardAdditionConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kNationScoreAwardAdditionColumns, *csv, row);
}
