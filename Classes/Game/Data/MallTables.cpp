/*
 * Fills the shop, treasure, gift and price tables from CSV rows and finds the store price rate
 * that the player has reached. Each parser hands its row to readColumns with the list of columns
 * above it, where a title is paired with the field that receives the cell. Two of the registered
 * structures have no list of their own and use the one of their base. Only GetPriceRate works on
 * loaded rows: it compares them with a counter of the player, so its result can change during play
 * while the tables stay the same.
 */
#include "Game/Data/MallTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"

// MallVipPackConfig and MallHornorConfig are listed beside their bases because each has its own
// kGenre, although they inherit the parser. A new structure of this file has to be added here as
// well.
static const ConfigClasses<MallCommonConfig, MallLimitConfig, MallPackConfig, MallVipConfig, TreasureAwardConfig,
    MallVipFreeConfig, MallVipPackConfig, MallGuildConfig, MallHornorConfig, MallDayFreeConfig, PropChangeConfig,
    StorePriceConfig, MallAwardConfig, ConsumeChangeConfig>
    kRegistered;

// The fields are of different types: name is a string, discount a float and the rest integers. The
// -1 turns the table's categories, counted from 1, into the field's count from 0.
static constexpr Column<MallCommonConfig> kMallCommonColumns[] = {
    { "GoodsID", &MallCommonConfig::id },
    { "Name", &MallCommonConfig::name },
    { "Category", &MallCommonConfig::category, -1 },
    { "GoodsType", &MallCommonConfig::goodsType },
    { "GoodsParam", &MallCommonConfig::goodsParam },
    { "GoodsCount", &MallCommonConfig::goodsCount },
    { "PriceType", &MallCommonConfig::priceType },
    { "Price", &MallCommonConfig::price },
    { "Vip", &MallCommonConfig::vip },
    { "Discount", &MallCommonConfig::discount },
};

void MallCommonConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallCommonColumns, *csv, row); }

// Apart from Date, these are the columns of MallPackConfig below. The two structures are not
// related, so a change to the common columns has to be made in both lists.
static constexpr Column<MallLimitConfig> kMallLimitColumns[] = {
    { "GoodsID", &MallLimitConfig::id },
    { "Name", &MallLimitConfig::name },
    { "Date", &MallLimitConfig::date },
    { "Category", &MallLimitConfig::category, -1 },
    { "Group", &MallLimitConfig::group },
    { "Index", &MallLimitConfig::index },
    { "Discount", &MallLimitConfig::discount },
    { "Hot", &MallLimitConfig::hot },
    { "Vip", &MallLimitConfig::vip },
    { "PriceType", &MallLimitConfig::priceType },
    { "Price", &MallLimitConfig::price },
    series<&MallLimitConfig::awardType>("AwardType%d"),
    series<&MallLimitConfig::awardParam>("AwardParam%d"),
    series<&MallLimitConfig::awardCount>("AwardCount%d"),
    { "Icon", &MallLimitConfig::icon },
};

void MallLimitConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallLimitColumns, *csv, row); }

// Each series fills an array of four from numbered columns, the number taking the place of %d.
// Type, parameter and count at the same index describe one award, so the three arrays must stay
// equally long.
static constexpr Column<MallPackConfig> kMallPackColumns[] = {
    { "GoodsID", &MallPackConfig::id },
    { "Name", &MallPackConfig::name },
    { "Category", &MallPackConfig::category, -1 },
    { "Group", &MallPackConfig::group },
    { "Index", &MallPackConfig::index },
    { "Discount", &MallPackConfig::discount },
    { "Hot", &MallPackConfig::hot },
    { "Vip", &MallPackConfig::vip },
    { "PriceType", &MallPackConfig::priceType },
    { "Price", &MallPackConfig::price },
    series<&MallPackConfig::awardType>("AwardType%d"),
    series<&MallPackConfig::awardParam>("AwardParam%d"),
    series<&MallPackConfig::awardCount>("AwardCount%d"),
    { "Icon", &MallPackConfig::icon },
};

void MallPackConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallPackColumns, *csv, row); }

// Unlike the limited offers and packs, a row here sells one kind of goods, so single fields take
// the place of the award arrays.
static constexpr Column<MallVipConfig> kMallVipColumns[] = {
    { "GoodsID", &MallVipConfig::id },
    { "Name", &MallVipConfig::name },
    { "GoodsType", &MallVipConfig::goodsType },
    { "GoodsParam", &MallVipConfig::goodsParam },
    { "GoodsCount", &MallVipConfig::goodsCount },
    { "PriceType", &MallVipConfig::priceType },
    { "Price", &MallVipConfig::price },
    { "Vip", &MallVipConfig::vip },
    { "Discount", &MallVipConfig::discount },
    { "Limit", &MallVipConfig::limit },
    { "Order", &MallVipConfig::order },
    { "Icon", &MallVipConfig::icon },
};

void MallVipConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallVipColumns, *csv, row); }

// TreasureType is read without an offset and keeps the table's count from 1, while the
// TreasureType enum counts from 0. A month card is 3 in this field but kTreasureMonthCard is 2, so
// a comparison has to allow for the difference of one.
static constexpr Column<TreasureAwardConfig> kTreasureAwardColumns[] = {
    { "GoodsID", &TreasureAwardConfig::id },
    { "Name", &TreasureAwardConfig::name },
    { "TreasureType", &TreasureAwardConfig::treasureType },
    { "TreasureParam", &TreasureAwardConfig::treasureParam },
    { "WorthType", &TreasureAwardConfig::worthType },
    { "Worth", &TreasureAwardConfig::worth },
    { "Price", &TreasureAwardConfig::price },
    series<&TreasureAwardConfig::awardType>("AwardType%d"),
    series<&TreasureAwardConfig::awardParam>("AwardParam%d"),
    series<&TreasureAwardConfig::awardCount>("AwardCount%d"),
};

void TreasureAwardConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kTreasureAwardColumns, *csv, row);
}

// Also serves MallVipPackConfig, which inherits the parser. A column added here is read for both
// tables, and a field that only the pack has would need a list and an override of its own.
static constexpr Column<MallVipFreeConfig> kMallVipFreeColumns[] = {
    { "GoodsID", &MallVipFreeConfig::id },
    { "Name", &MallVipFreeConfig::name },
    { "Vip", &MallVipFreeConfig::vip },
    { "Discount", &MallVipFreeConfig::discount },
    { "Price", &MallVipFreeConfig::price },
    series<&MallVipFreeConfig::awardType>("AwardType%d"),
    series<&MallVipFreeConfig::awardParam>("AwardParam%d"),
    series<&MallVipFreeConfig::awardCount>("AwardCount%d"),
    { "Icon", &MallVipFreeConfig::icon },
};

void MallVipFreeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallVipFreeColumns, *csv, row); }

// Also read for MallHornorConfig through the inherited parser, so both tables need these titles,
// and the categories of both are shifted to count from 0.
static constexpr Column<MallGuildConfig> kMallGuildColumns[] = {
    { "GoodsID", &MallGuildConfig::id },
    { "Name", &MallGuildConfig::name },
    { "Category", &MallGuildConfig::category, -1 },
    { "GoodsType", &MallGuildConfig::goodsType },
    { "GoodsParam", &MallGuildConfig::goodsParam },
    { "GoodsCount", &MallGuildConfig::goodsCount },
    { "PriceType", &MallGuildConfig::priceType },
    { "Price", &MallGuildConfig::price },
};

void MallGuildConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallGuildColumns, *csv, row); }

// A row has a price type and a price besides its awards, so code that uses it should not take the
// offer to be free from the name alone.
static constexpr Column<MallDayFreeConfig> kMallDayFreeColumns[] = {
    { "GoodsID", &MallDayFreeConfig::id },
    { "Name", &MallDayFreeConfig::name },
    { "Counter", &MallDayFreeConfig::counter },
    { "PriceType", &MallDayFreeConfig::priceType },
    { "Price", &MallDayFreeConfig::price },
    series<&MallDayFreeConfig::awardType>("AwardType%d"),
    series<&MallDayFreeConfig::awardParam>("AwardParam%d"),
    series<&MallDayFreeConfig::awardCount>("AwardCount%d"),
    { "Icon", &MallDayFreeConfig::icon },
};

void MallDayFreeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallDayFreeColumns, *csv, row); }

// Genre has no offset here, in contrast to ItemConfig, so the field holds the number just as the
// table has it.
static constexpr Column<PropChangeConfig> kPropChangeColumns[] = {
    { "Type", &PropChangeConfig::id },
    { "Name", &PropChangeConfig::name },
    { "Genre", &PropChangeConfig::genre },
    { "Vip1", &PropChangeConfig::vip1 },
    { "Vip2", &PropChangeConfig::vip2 },
};

void PropChangeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kPropChangeColumns, *csv, row); }

static constexpr Column<StorePriceConfig> kStorePriceColumns[] = {
    { "ConfigId", &StorePriceConfig::id },
    { "Point", &StorePriceConfig::point },
    { "Rate", &StorePriceConfig::rate },
};

void StorePriceConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kStorePriceColumns, *csv, row); }

// Goes through all rows and lets each one that is reached overwrite the rate, so the last match
// wins, not the highest threshold. The rows must therefore come in ascending order of points. With
// rows of 100 points at 0.9 and 500 points at 0.8, a player with 300 points gets 0.9, one with
// exactly 500 gets 0.8 and one with 50 gets 0.
float StorePriceConfig::GetPriceRate()
{
    const int points = player().getCounter(kCounterStorePoints);
    float rate = 0;
    for (const StorePriceConfig* price : allConfigs<StorePriceConfig>())
        if (price->point <= points)
            rate = price->rate;
    return rate;
}

// A row is a plain exchange: the three consume fields say what is given up, the three goods fields
// what is received for it.
static constexpr Column<MallAwardConfig> kMallAwardColumns[] = {
    { "GoodsID", &MallAwardConfig::id },
    { "Name", &MallAwardConfig::name },
    { "Style", &MallAwardConfig::style },
    { "GoodsType", &MallAwardConfig::goodsType },
    { "GoodsParam", &MallAwardConfig::goodsParam },
    { "GoodsCount", &MallAwardConfig::goodsCount },
    { "ConsumeType", &MallAwardConfig::consumeType },
    { "ConsumeParam", &MallAwardConfig::consumeParam },
    { "ConsumeCount", &MallAwardConfig::consumeCount },
};

void MallAwardConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMallAwardColumns, *csv, row); }

// A row can name two costs. The titles of the first have no number, so the pairs are written out
// instead of using a series. The spellings "ConfigID" and "VIP" differ from "ConfigId" and "Vip"
// in other lists; titles are looked up in the CSV, so they should not be unified here alone.
static constexpr Column<ConsumeChangeConfig> kConsumeChangeColumns[] = {
    { "ConfigID", &ConsumeChangeConfig::id },
    { "Style", &ConsumeChangeConfig::style },
    { "Degree", &ConsumeChangeConfig::degree },
    { "VIP", &ConsumeChangeConfig::vip },
    { "ConsumeType", &ConsumeChangeConfig::consumeType },
    { "ConsumeParam", &ConsumeChangeConfig::consumeParam },
    { "ConsumeCount", &ConsumeChangeConfig::consumeCount },
    { "ConsumeType2", &ConsumeChangeConfig::consumeType2 },
    { "ConsumeParam2", &ConsumeChangeConfig::consumeParam2 },
    { "ConsumeCount2", &ConsumeChangeConfig::consumeCount2 },
};

void ConsumeChangeConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kConsumeChangeColumns, *csv, row);
}
