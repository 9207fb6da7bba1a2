/*
 * Loads the tables of purchases, currencies and rewards, one record per CSV row. Each column list
 * ties CSV names to members, and readColumns applies it. For most types the id is a column of its
 * own; MoneyConfig and LoginAwardConfig have none and build it from other members, which must
 * therefore be read first.
 */
#include "Game/Data/AwardTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Nothing below reads this object; its type list names the record types of these tables.
static const ConfigClasses<TreasureConfig, AwardConfig, MoneyConfig, ArenaAwardConfig, LoginAwardConfig,
    InvitationConfig, CelebrityConfig, WishConfig>
    kRegistered;

// The icon cell is only a base name: "gold" becomes "gold.png". treasureType counts from 0, so a
// cell of 1 is stored as 0. The product has separate ids for iOS and for elsewhere, and code that
// buys must pick the right member.
static constexpr Column<TreasureConfig> kTreasureColumns[] = {
    { "TreasureID", &TreasureConfig::id },
    { "Name", &TreasureConfig::name },
    { "Desc", &TreasureConfig::desc },
    { "ExtDesc", &TreasureConfig::extDesc, kLineBreaks },
    { "Icon", &TreasureConfig::icon, "%s.png" },
    { "ProductId", &TreasureConfig::productId },
    { "ProductIdIos", &TreasureConfig::productIdIos },
    { "DoubleDesc", &TreasureConfig::doubleDesc },
    { "TreasureType", &TreasureConfig::treasureType, -1 },
    { "TreasureParam", &TreasureConfig::treasureParam },
    { "TreasureGold", &TreasureConfig::treasureGold },
    { "PriceType", &TreasureConfig::priceType },
    { "Price", &TreasureConfig::price },
    { "VipPoint", &TreasureConfig::vipPoint },
    { "Variable", &TreasureConfig::variable },
    { "Counter", &TreasureConfig::counter },
    { "Limit", &TreasureConfig::limit },
};

void TreasureConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kTreasureColumns, *csv, row); }

// The three series belong together by index: type[0], param[0] and count[0] make up the first of
// five rewards.
static constexpr Column<AwardConfig> kAwardColumns[] = {
    { "AwardID", &AwardConfig::id },
    { "Name", &AwardConfig::name },
    series<&AwardConfig::type>("Type%d"),
    series<&AwardConfig::param>("Param%d"),
    series<&AwardConfig::count>("Count%d"),
};

void AwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kAwardColumns, *csv, row); }

static constexpr Column<MoneyConfig> kMoneyColumns[] = {
    { "resType", &MoneyConfig::resType },
    { "resParam", &MoneyConfig::resParam },
    { "moneyname", &MoneyConfig::moneyname },
    { "moneydesc", &MoneyConfig::moneydesc },
    { "moneytips", &MoneyConfig::moneytips },
};

void MoneyConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kMoneyColumns, *csv, row);
    // Packs both keys into one id so that findConfig can take them as a pair: resType 3 and
    // resParam 2 give 20'003. Ids stay distinct only while resType is below 10'000.
    id = resType + resParam * 10'000;
}

// The id is ConfID, not the ranking, so finding the reward for a rank means comparing `ranking`
// and not looking up the id.
static constexpr Column<ArenaAwardConfig> kArenaAwardColumns[] = {
    { "ConfID", &ArenaAwardConfig::id },
    { "Ranking", &ArenaAwardConfig::ranking },
    { "Gold", &ArenaAwardConfig::gold },
    { "Guildb", &ArenaAwardConfig::guildb },
    { "Growth", &ArenaAwardConfig::growth },
};

void ArenaAwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kArenaAwardColumns, *csv, row); }

static constexpr Column<LoginAwardConfig> kLoginAwardColumns[] = {
    { "Year", &LoginAwardConfig::year },
    { "Month", &LoginAwardConfig::month },
    { "Step", &LoginAwardConfig::step },
    { "AwardType", &LoginAwardConfig::awardType },
    { "AwardParam", &LoginAwardConfig::awardParam },
    { "AwardCount", &LoginAwardConfig::awardCount },
    { "VipExt", &LoginAwardConfig::vipExt },
};

void LoginAwardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kLoginAwardColumns, *csv, row);
    // Month, step and year each get their own digits: step 15 of March 2024 gives 3'000'000 +
    // 150'000 + 2024 = 3'152'024. That holds while the step is below 100 and the year below
    // 10'000. The same number is year + (month * 100 + step) * 10'000, the shape of the
    // MoneyConfig id.
    id = month * 1'000'000 + step * 10'000 + year;
}

// The id comes from IID; peerage and count are plain values and take no part in the key.
static constexpr Column<InvitationConfig> kInvitationColumns[] = {
    { "IID", &InvitationConfig::id },
    { "Name", &InvitationConfig::name },
    { "Desc", &InvitationConfig::desc },
    { "Peerage", &InvitationConfig::peerage },
    { "Count", &InvitationConfig::count },
    { "AwardType", &InvitationConfig::awardType },
    { "AwardParam", &InvitationConfig::awardParam },
    { "AwardCount", &InvitationConfig::awardCount },
};

void InvitationConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kInvitationColumns, *csv, row); }

// One reward type and parameter with two counts, so the two amounts are always of the same thing.
static constexpr Column<CelebrityConfig> kCelebrityColumns[] = {
    { "Type", &CelebrityConfig::id },
    { "Name", &CelebrityConfig::name },
    { "Desc", &CelebrityConfig::desc },
    { "AwardType", &CelebrityConfig::awardType },
    { "AwardParam", &CelebrityConfig::awardParam },
    { "AwardCount1", &CelebrityConfig::awardCount1 },
    { "AwardCount2", &CelebrityConfig::awardCount2 },
};

void CelebrityConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kCelebrityColumns, *csv, row); }

// The id is GiftID alone; giftLevel is not part of the key, so gifts of one level are found by
// going through the rows.
static constexpr Column<WishConfig> kWishColumns[] = {
    { "GiftID", &WishConfig::id },
    { "GiftLevel", &WishConfig::giftLevel },
    { "GiftType", &WishConfig::giftType },
    { "GiftParam", &WishConfig::giftParam },
    { "GiftCount", &WishConfig::giftCount },
};

void WishConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kWishColumns, *csv, row); }
