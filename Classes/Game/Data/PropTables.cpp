/*
 * Fills the rows of the prop tables in two layers. PropConfig reads the columns that the tables
 * have in common, and the derived structs call it first and then read their own columns from the
 * same row. The struct for consumables and the five kinds of bag add no columns, so they inherit
 * the parseFromCSV of their base.
 */
#include "Game/Data/PropTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// PropConfig and PropBagConfig are left out because they are only bases: they have no kGenre and
// so no table of their own.
static const ConfigClasses<PropMainConfig, PropAccelConfig, PropConsumeConfig, PropGiftConfig, PropHeroConfig,
    PropItemConfig, PropRandomConfig, PropSelectConfig, PropResourceConfig, PropRechargeConfig>
    kRegistered;

// Genre is shifted to match PropKind, which counts from 0: a cell of 1 becomes kPropGeneral, a
// cell of 5 becomes kPropHero.
static constexpr Column<PropConfig> kPropColumns[] = {
    { "Type", &PropConfig::id },
    { "Name", &PropConfig::name },
    { "Desc", &PropConfig::desc },
    { "Genre", &PropConfig::genre, -1 },
};

void PropConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kPropColumns, *csv, row); }

static constexpr Column<PropMainConfig> kPropMainColumns[] = {
    { "ConditionType", &PropMainConfig::conditionType },
    { "Condition", &PropMainConfig::condition },
    { "BuyPrice", &PropMainConfig::buyPrice },
    { "SellPrice", &PropMainConfig::sellPrice },
    { "Limit", &PropMainConfig::limit },
    { "Icon", &PropMainConfig::icon, "image/prop/%s" },
    { "SmallIcon", &PropMainConfig::smallIcon, "image/prop/%s" },
};

void PropMainConfig::parseFromCSV(CSVParser* csv, int row)
{
    // Without this call the id, name, desc and genre would stay unset, as the list below holds
    // only the additional columns.
    PropConfig::parseFromCSV(csv, row);
    readColumns(*this, kPropMainColumns, *csv, row);
}

static constexpr Column<PropAccelConfig> kPropAccelColumns[] = {
    { "Style", &PropAccelConfig::style, -1 },
    { "AccelerateTime", &PropAccelConfig::accelerateTime },
};

void PropAccelConfig::parseFromCSV(CSVParser* csv, int row)
{
    PropConfig::parseFromCSV(csv, row);
    readColumns(*this, kPropAccelColumns, *csv, row);
}

// Three parallel series: element i of resType, resParam and resCount describes one thing in the
// bag.
static constexpr Column<PropBagConfig> kPropBagColumns[] = {
    series<&PropBagConfig::resType>("ResType%d"),
    series<&PropBagConfig::resParam>("ResParam%d"),
    series<&PropBagConfig::resCount>("ResCount%d"),
};

void PropBagConfig::parseFromCSV(CSVParser* csv, int row)
{
    PropConfig::parseFromCSV(csv, row);
    readColumns(*this, kPropBagColumns, *csv, row);
}

// The headers have no number, as a pack holds a single resource, so the bag's series would not fit
// here.
static constexpr Column<PropResourceConfig> kPropResourceColumns[] = {
    { "ResType", &PropResourceConfig::resType },
    { "ResParam", &PropResourceConfig::resParam },
    { "ResCount", &PropResourceConfig::resCount },
};

void PropResourceConfig::parseFromCSV(CSVParser* csv, int row)
{
    PropConfig::parseFromCSV(csv, row);
    readColumns(*this, kPropResourceColumns, *csv, row);
}

static constexpr Column<PropRechargeConfig> kPropRechargeColumns[] = {
    { "TreasureID", &PropRechargeConfig::treasureID },
};

void PropRechargeConfig::parseFromCSV(CSVParser* csv, int row)
{
    PropConfig::parseFromCSV(csv, row);
    readColumns(*this, kPropRechargeColumns, *csv, row);
}
