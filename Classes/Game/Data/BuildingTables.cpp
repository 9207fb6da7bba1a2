/*
 * Turns rows of the building tables into config records. For each record class a constant list
 * pairs column headers with fields, and parseFromCSV hands that list to readColumns for one row.
 * Three classes share the work with a step of their own afterwards: a second form of the
 * description, an id put together from two columns, and a number cut to an integer. Those steps
 * come after readColumns or read the cell directly, so a new derived field belongs there and not
 * in a list.
 */
#include "Game/Data/BuildingTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Lists each record class under its own kGenre. A new table of buildings needs its class here as
// well as a column list below.
static const ConfigClasses<BuildingTypeConfig, BuildingLevelConfig, BuildingEffectConfig, BuildingStaticConfig,
    BuildingResourceConfig, InitValueConfig>
    kRegistered;
// The same class again under a second genre, so both tables of constants share one parser and one
// column list. A change to InitValueConfig's columns touches both.
static const ConfigClasses<InitValueConfig> kRegisteredClientInitValue(kGenreClientInitValue);

// The -1 shifts the file's number down to a BuildingStyle: 3 in the file becomes 2,
// kStyleProducer, which isProducer compares with. The two series fill the four elements of an
// array from numbered headers.
static constexpr Column<BuildingTypeConfig> kBuildingTypeColumns[] = {
    { "Type", &BuildingTypeConfig::id },
    { "Name", &BuildingTypeConfig::name },
    { "Style", &BuildingTypeConfig::style, -1 },
    { "Initialize", &BuildingTypeConfig::initialize },
    { "OpenLevel", &BuildingTypeConfig::openLevel },
    { "Multiple", &BuildingTypeConfig::multiple },
    { "LevelMax", &BuildingTypeConfig::levelMax },
    series<&BuildingTypeConfig::consumeType>("ConsumeType%d"),
    series<&BuildingTypeConfig::consumeValue>("ConsumeValue%d"),
    { "ConsumeTime", &BuildingTypeConfig::consumeTime },
    { "Desc", &BuildingTypeConfig::desc, kLineBreaks },
};

void BuildingTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kBuildingTypeColumns, *csv, row);
    // Reads the cell a second time, since desc has already been given its line breaks.
    descLine = replaceEscapes(csv->getData(row, "Desc"), "");
}

static constexpr Column<BuildingLevelConfig> kBuildingLevelColumns[] = {
    { "Type", &BuildingLevelConfig::type },
    { "Level", &BuildingLevelConfig::level },
    { "Name", &BuildingLevelConfig::name },
    { "PreviousType", &BuildingLevelConfig::previousType },
    { "PreviousLevel", &BuildingLevelConfig::previousLevel },
    series<&BuildingLevelConfig::consumeType>("ConsumeType%d"),
    series<&BuildingLevelConfig::consumeValue>("ConsumeValue%d"),
    { "Strength", &BuildingLevelConfig::strength },
    series<&BuildingLevelConfig::effectType>("EffectType%d"),
    series<&BuildingLevelConfig::effectValue>("EffectValue%d"),
    { "ProduceType", &BuildingLevelConfig::produceType },
    { "ProduceParam", &BuildingLevelConfig::produceParam },
    { "ProduceValue", &BuildingLevelConfig::produceValue },
    { "ConsumeTime", &BuildingLevelConfig::consumeTime },
    { "Icon", &BuildingLevelConfig::icon },
};

void BuildingLevelConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kBuildingLevelColumns, *csv, row);
    // Needs type and level, so it follows readColumns. Type 9 at level 3 gets id 30009; types must
    // stay below 10,000 or two pairs could share an id.
    id = type + level * 10'000;
}

static constexpr Column<BuildingEffectConfig> kBuildingEffectColumns[] = {
    { "Type", &BuildingEffectConfig::id },
    { "Name", &BuildingEffectConfig::name },
    { "Desc", &BuildingEffectConfig::desc },
    { "Datatype", &BuildingEffectConfig::datatype, -1 },
    { "Symbol", &BuildingEffectConfig::symbol },
    { "Icon", &BuildingEffectConfig::icon },
};

void BuildingEffectConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kBuildingEffectColumns, *csv, row);
}

// Style has no -1 here, so it keeps the file's number and can't be compared with BuildingStyle
// directly.
static constexpr Column<BuildingStaticConfig> kBuildingStaticColumns[] = {
    { "Type", &BuildingStaticConfig::id },
    { "Name", &BuildingStaticConfig::name },
    { "Style", &BuildingStaticConfig::style },
    { "Initialize", &BuildingStaticConfig::initialize },
    { "OpenLevel", &BuildingStaticConfig::openLevel },
    { "Multiple", &BuildingStaticConfig::multiple },
    { "LevelMax", &BuildingStaticConfig::levelMax },
};

void BuildingStaticConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kBuildingStaticColumns, *csv, row);
}

static constexpr Column<BuildingResourceConfig> kBuildingResourceColumns[] = {
    { "StationID", &BuildingResourceConfig::id },
    { "Name", &BuildingResourceConfig::name },
    { "OpenLevel", &BuildingResourceConfig::openLevel },
};

void BuildingResourceConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kBuildingResourceColumns, *csv, row);
}

static constexpr Column<InitValueConfig> kInitValueColumns[] = {
    { "Type", &InitValueConfig::id },
    { "Name", &InitValueConfig::name },
};

void InitValueConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kInitValueColumns, *csv, row);
    // Value is missing from the list above because it goes through a float first: 12.7 in the file
    // is kept as 12.
    value = truncate(toFloat(csv->getData(row, "Value"))); // the file may hold fractions
}
