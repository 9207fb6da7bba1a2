/*
 * Fills the rows of the player tables: player and VIP levels, purchase prices, parts of the
 * fighting power, prestige and military tabs. Each parseFromCSV names its struct's constexpr
 * column list and leaves the reading to readColumns. The first entry of each list sets the
 * inherited id, whatever the table calls that column, so rows are found by level, purchase number
 * or type. A member that is missing from its list keeps its default without any complaint from the
 * compiler.
 */
#include "Game/Data/PlayerTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// These types have kGenre numbers that are neither consecutive nor in this order, so the order of
// the list says nothing about the numbers.
static const ConfigClasses<RoleLevelConfig, VipLevelConfig, VipBuyPriceConfig, StrengthConfig, TotalAttributeConfig,
    PrestigeConfig, MilitaryConfig>
    kRegistered;

static constexpr Column<RoleLevelConfig> kRoleLevelColumns[] = {
    { "Level", &RoleLevelConfig::id },
    { "Exp", &RoleLevelConfig::exp },
    { "Token", &RoleLevelConfig::token },
    { "Fighting", &RoleLevelConfig::fighting },
};

void RoleLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kRoleLevelColumns, *csv, row); }

// Level is the id, so the limits and counts of a VIP level come from a single row. Only
// TroopCount%d is a series; it fills the two elements of troopCount.
static constexpr Column<VipLevelConfig> kVipLevelColumns[] = {
    { "Level", &VipLevelConfig::id },
    { "Name", &VipLevelConfig::name },
    { "Consume", &VipLevelConfig::consume },
    { "ResetArenaTime", &VipLevelConfig::resetArenaTime },
    { "ResetDuplicateTime", &VipLevelConfig::resetDuplicateTime },
    { "BuyTokenTime", &VipLevelConfig::buyTokenTime },
    { "ChangeHeroTime", &VipLevelConfig::changeHeroTime },
    { "DoubleCoin", &VipLevelConfig::doubleCoin },
    { "FreeTime", &VipLevelConfig::freeTime },
    { "GroupCount", &VipLevelConfig::groupCount },
    series<&VipLevelConfig::troopCount>("TroopCount%d"),
};

void VipLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kVipLevelColumns, *csv, row); }

// BuyTime is the id, so the row is chosen by how many purchases have been made: the third purchase
// reads the row with id 3. All kinds of purchase share that row, each with its own column, so the
// count must be the one for the kind being priced.
static constexpr Column<VipBuyPriceConfig> kVipBuyPriceColumns[] = {
    { "BuyTime", &VipBuyPriceConfig::id },
    { "ArenaPrice", &VipBuyPriceConfig::arenaPrice },
    { "DuplicatePrice", &VipBuyPriceConfig::duplicatePrice },
    { "ShopPrice", &VipBuyPriceConfig::shopPrice },
    { "ChangeNormal", &VipBuyPriceConfig::changeNormal },
    { "ChangeSenior", &VipBuyPriceConfig::changeSenior },
    { "ChangeRare", &VipBuyPriceConfig::changeRare },
    { "EvolutionNormal", &VipBuyPriceConfig::evolutionNormal },
    { "EvolutionSenior", &VipBuyPriceConfig::evolutionSenior },
    { "EvolutionRare", &VipBuyPriceConfig::evolutionRare },
    { "RevivePrice", &VipBuyPriceConfig::revivePrice },
    { "HealthPrice", &VipBuyPriceConfig::healthPrice },
    { "TechPrice", &VipBuyPriceConfig::techPrice },
    { "RebornPrice", &VipBuyPriceConfig::rebornPrice },
    { "LurePrice", &VipBuyPriceConfig::lurePrice },
    { "TokenCount", &VipBuyPriceConfig::tokenCount },
    { "TokenPrice", &VipBuyPriceConfig::tokenPrice },
};

void VipBuyPriceConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kVipBuyPriceColumns, *csv, row); }

static constexpr Column<StrengthConfig> kStrengthColumns[] = {
    { "Type", &StrengthConfig::id },
    { "Name", &StrengthConfig::name },
};

void StrengthConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kStrengthColumns, *csv, row); }

// Datatype is shifted by -1, so a cell of 1 is stored as 0 and 2 as 1. Type, the id, is not
// shifted and keeps the number in the table.
static constexpr Column<TotalAttributeConfig> kTotalAttributeColumns[] = {
    { "Type", &TotalAttributeConfig::id },
    { "Name", &TotalAttributeConfig::name },
    { "Desc", &TotalAttributeConfig::desc },
    { "Datatype", &TotalAttributeConfig::datatype, -1 },
    { "Symbol", &TotalAttributeConfig::symbol },
};

void TotalAttributeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kTotalAttributeColumns, *csv, row);
}

static constexpr Column<PrestigeConfig> kPrestigeColumns[] = {
    { "ID", &PrestigeConfig::id },
    { "Name", &PrestigeConfig::name },
    { "Value1", &PrestigeConfig::value1 },
    { "Value2", &PrestigeConfig::value2 },
};

void PrestigeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kPrestigeColumns, *csv, row); }

// Two columns get special treatment: MilitaryType is shifted to count from 0, so a cell of 2 is
// stored as 1, and MilitaryName is the one text in this file that is read with kLineBreaks.
// MilitaryID stays as it is, so id and militaryType are not interchangeable.
static constexpr Column<MilitaryConfig> kMilitaryColumns[] = {
    { "MilitaryID", &MilitaryConfig::id },
    { "MilitaryType", &MilitaryConfig::militaryType, -1 },
    { "MilitaryName", &MilitaryConfig::militaryName, kLineBreaks },
    { "IsOpen", &MilitaryConfig::isOpen },
};

void MilitaryConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMilitaryColumns, *csv, row); }
