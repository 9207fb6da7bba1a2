/*
 * Turns rows of the country war tables into records. A row goes through parseFromCSV to
 * readColumns, which works from the constexpr column list above that method. Two types need a
 * second step after that: CityLevelConfig builds its id from two columns, and CountryTimeConfig
 * turns its date text into seconds. In both the step uses members that readColumns has just
 * filled, so it must stay behind that call.
 */
#include "Game/Data/CountryWarTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Runtime/GameDate.h"

// The thirteen record types here each have an entry in this list, a column list and a
// parseFromCSV. A new type needs the same three pieces, and a kGenre of its own in the header.
static const ConfigClasses<CityLevelConfig, DevelopTaskConfig, DevelopAwardConfig, CountryTimeConfig,
    QuarterAwardConfig, TradeConfig, MercenaryPostConfig, SupportPostConfig, HegemonyCityConfig, SupportConsumeConfig,
    SupportGradeConfig, SupportLevelConfig, StrategyTypeConfig>
    kRegistered;

// No column is bound to id, because neither Type nor Level alone identifies a row; parseFromCSV
// makes the id from both. The -1 goes with a member that counts from 0.
static constexpr Column<CityLevelConfig> kCityLevelColumns[] = {
    { "Type", &CityLevelConfig::type, -1 },
    { "Level", &CityLevelConfig::level },
    { "Name", &CityLevelConfig::name },
    { "Point", &CityLevelConfig::point },
    { "Reduce", &CityLevelConfig::reduce },
    { "GarrisonLimit", &CityLevelConfig::garrisonLimit },
    { "QuarterLimit", &CityLevelConfig::quarterLimit },
    { "DefensePlus", &CityLevelConfig::defensePlus },
};

void CityLevelConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kCityLevelColumns, *csv, row);
    // Packs both keys into one number: type 2 at level 3 becomes 30002. Ids stay distinct as long
    // as the type is from 0 to 9999. The type used is the stored one, counted from 0, so a lookup
    // must pass it the same way.
    id = type + level * 10'000;
}

// Two columns carry the -1 here, the key and Target, as both id and target count from 0. Code that
// compares either with a number from the table has to allow for that.
static constexpr Column<DevelopTaskConfig> kDevelopTaskColumns[] = {
    { "Type", &DevelopTaskConfig::id, -1 },
    { "Name", &DevelopTaskConfig::name },
    { "Target", &DevelopTaskConfig::target, -1 },
    { "ConsumeTime", &DevelopTaskConfig::consumeTime },
    { "ConsumeProp", &DevelopTaskConfig::consumeProp },
};

void DevelopTaskConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kDevelopTaskColumns, *csv, row); }

static constexpr Column<DevelopAwardConfig> kDevelopAwardColumns[] = {
    { "Level", &DevelopAwardConfig::id },
    { "Point", &DevelopAwardConfig::point },
    { "Exploit", &DevelopAwardConfig::exploit },
    { "AwardLevel", &DevelopAwardConfig::awardLevel },
    { "AwardCount", &DevelopAwardConfig::awardCount },
};

void DevelopAwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kDevelopAwardColumns, *csv, row); }

/// year/month/day hour:minute:second in the game's time zone, as Unix seconds.
static int secondsOf(const char* text)
{
    // sscanf stops at the first part that does not match and leaves the rest as they are, so these
    // zeros are the defaults. "2020/5/1" gives midnight of that day, and "2020/5/1 18:30" gives
    // second 0.
    unsigned year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    std::sscanf(text, "%u/%u/%u %u:%u:%u", &year, &month, &day, &hour, &minute, &second);
    return timeOfGameDate(year, month, day, hour, minute, second);
}

// trigerSeconds has no entry, as it comes from TrigerTime and not from a column of its own.
static constexpr Column<CountryTimeConfig> kCountryTimeColumns[] = {
    { "TimeID", &CountryTimeConfig::id },
    { "CupNo", &CountryTimeConfig::cupNo },
    { "RoundNo", &CountryTimeConfig::roundNo },
    { "ActionType", &CountryTimeConfig::actionType },
    { "ActionAward", &CountryTimeConfig::actionAward },
    { "ActionName", &CountryTimeConfig::actionName },
    { "TrigerTime", &CountryTimeConfig::trigerTime },
};

void CountryTimeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kCountryTimeColumns, *csv, row);
    // Needs trigerTime from the call above; run before it, this would convert the text the record
    // held earlier. Converting once here spares readers of the record from parsing the date again.
    trigerSeconds = secondsOf(trigerTime.c_str());
}

static constexpr Column<QuarterAwardConfig> kQuarterAwardColumns[] = {
    { "Level", &QuarterAwardConfig::id },
    { "Coin", &QuarterAwardConfig::coin },
    { "Forage", &QuarterAwardConfig::forage },
    { "Honor", &QuarterAwardConfig::honor },
    { "Exploit", &QuarterAwardConfig::exploit },
    { "BoxLevel", &QuarterAwardConfig::boxLevel },
};

void QuarterAwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kQuarterAwardColumns, *csv, row); }

// The two series entries each bind a whole array through a numbered column name, Price%d for the
// three prices and PriceStep%d for the two steps. A change of an array's length in the header has
// to go with the columns of the table.
static constexpr Column<TradeConfig> kTradeColumns[] = {
    { "Type", &TradeConfig::id },
    { "Name", &TradeConfig::name },
    { "ResType", &TradeConfig::resType },
    { "ResParam", &TradeConfig::resParam },
    { "Hand", &TradeConfig::hand },
    { "Weight", &TradeConfig::weight },
    series<&TradeConfig::price>("Price%d"),
    series<&TradeConfig::priceStep>("PriceStep%d"),
};

void TradeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kTradeColumns, *csv, row); }

static constexpr Column<MercenaryPostConfig> kMercenaryPostColumns[] = {
    { "PostID", &MercenaryPostConfig::id },
    { "Peerage", &MercenaryPostConfig::peerage },
    { "BorrowAward", &MercenaryPostConfig::borrowAward },
};

void MercenaryPostConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kMercenaryPostColumns, *csv, row);
}

static constexpr Column<SupportPostConfig> kSupportPostColumns[] = {
    { "PostID", &SupportPostConfig::id },
    { "Official", &SupportPostConfig::official },
};

void SupportPostConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSupportPostColumns, *csv, row); }

// CityType is stored from 0 but CityID as it stands, so only the type is shifted against the
// table.
static constexpr Column<HegemonyCityConfig> kHegemonyCityColumns[] = {
    { "CityID", &HegemonyCityConfig::id },
    { "CityType", &HegemonyCityConfig::cityType, -1 },
    { "Area", &HegemonyCityConfig::area },
    { "Level", &HegemonyCityConfig::level },
    { "Guard", &HegemonyCityConfig::guard },
};

void HegemonyCityConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHegemonyCityColumns, *csv, row); }

static constexpr Column<SupportConsumeConfig> kSupportConsumeColumns[] = {
    { "Vip", &SupportConsumeConfig::id },
    { "Consume", &SupportConsumeConfig::consume },
    { "LevelRate", &SupportConsumeConfig::levelRate },
    { "GradeRate", &SupportConsumeConfig::gradeRate },
};

void SupportConsumeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kSupportConsumeColumns, *csv, row);
}

static constexpr Column<SupportGradeConfig> kSupportGradeColumns[] = {
    { "Grade", &SupportGradeConfig::id },
    { "Consume", &SupportGradeConfig::consume },
    { "Total", &SupportGradeConfig::total },
    { "Name", &SupportGradeConfig::name },
};

void SupportGradeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSupportGradeColumns, *csv, row); }

static constexpr Column<SupportLevelConfig> kSupportLevelColumns[] = {
    { "Level", &SupportLevelConfig::id },
    { "Consume", &SupportLevelConfig::consume },
    { "Total", &SupportLevelConfig::total },
};

void SupportLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSupportLevelColumns, *csv, row); }

// awardPlus is a float among int and string members; the list takes all three kinds, so the column
// can hold a fraction.
static constexpr Column<StrategyTypeConfig> kStrategyTypeColumns[] = {
    { "Type", &StrategyTypeConfig::id, -1 },
    { "Name", &StrategyTypeConfig::name },
    { "AwardPlus", &StrategyTypeConfig::awardPlus },
};

void StrategyTypeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kStrategyTypeColumns, *csv, row); }
