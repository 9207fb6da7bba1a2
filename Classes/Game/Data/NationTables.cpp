/*
 * Fills the rows of the nation tables, which hold nation levels, seats, posts and the attributes
 * of posts. Each parseFromCSV runs readColumns over a constexpr list of headers and member
 * pointers. Most tables take their id straight from a column, while a seat has none and computes
 * it from two cells once they are read.
 */
#include "Game/Data/NationTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<NationLevelConfig, OfficialSettingConfig, OfficialTypeConfig, OfficialAttributeConfig,
    OfficialAttributeTypeConfig>
    kRegistered;

static constexpr Column<NationLevelConfig> kNationLevelColumns[] = {
    { "Level", &NationLevelConfig::id },
    { "Name", &NationLevelConfig::name },
    { "ConditionCapital", &NationLevelConfig::conditionCapital },
    { "ConditionCanton", &NationLevelConfig::conditionCanton },
    { "ConditionEvolution", &NationLevelConfig::conditionEvolution },
    { "ConditionTime", &NationLevelConfig::conditionTime },
    { "Canton", &NationLevelConfig::canton },
    { "Weaken", &NationLevelConfig::weaken },
    { "Attribute", &NationLevelConfig::attribute },
};

void NationLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kNationLevelColumns, *csv, row); }

static constexpr Column<OfficialSettingConfig> kOfficialSettingColumns[] = {
    { "Number", &OfficialSettingConfig::number },
    { "Scope", &OfficialSettingConfig::scope },
    { "Name", &OfficialSettingConfig::name },
    { "Type", &OfficialSettingConfig::type },
};

// Works in two steps, as the id is made from members that readColumns has to fill first; computed
// earlier, it would be 0 for a new object.
void OfficialSettingConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kOfficialSettingColumns, *csv, row);
    // Packs both keys into one int: seat 3 of scope 2 gets 20003. The ids stay distinct only while
    // number is from 0 to 9999, as seat 10003 of scope 1 would also give 20003. A lookup by number
    // and scope has to use the same formula.
    id = number + scope * 10'000;
}

// Name fills name alone, while the numbered Name%d columns fill the array otherNames.
static constexpr Column<OfficialTypeConfig> kOfficialTypeColumns[] = {
    { "Type", &OfficialTypeConfig::id },
    { "Name", &OfficialTypeConfig::name },
    series<&OfficialTypeConfig::otherNames>("Name%d"),
    { "Scope", &OfficialTypeConfig::scope },
    { "Period", &OfficialTypeConfig::period },
    { "AwardAddition", &OfficialTypeConfig::awardAddition },
    { "Icon", &OfficialTypeConfig::icon },
};

void OfficialTypeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kOfficialTypeColumns, *csv, row); }

// The post type serves as the id, so a row is found by its post; ConfigID is only kept in
// configID. OfficialType has no shift, just like Type in the table of posts, so equal cells give
// equal ids in both.
static constexpr Column<OfficialAttributeConfig> kOfficialAttributeColumns[] = {
    { "ConfigID", &OfficialAttributeConfig::configID },
    { "OfficialType", &OfficialAttributeConfig::id },
    { "Name", &OfficialAttributeConfig::name },
    series<&OfficialAttributeConfig::attributeType>("AttributeType%d"),
    series<&OfficialAttributeConfig::attributeValue>("AttributeValue%d"),
    { "PropType", &OfficialAttributeConfig::propType },
};

void OfficialAttributeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kOfficialAttributeColumns, *csv, row);
}

static constexpr Column<OfficialAttributeTypeConfig> kOfficialAttributeTypeColumns[] = {
    { "Type", &OfficialAttributeTypeConfig::id },
    { "Name", &OfficialAttributeTypeConfig::name },
};

void OfficialAttributeTypeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kOfficialAttributeTypeColumns, *csv, row);
}
