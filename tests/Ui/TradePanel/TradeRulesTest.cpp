/*
 * Checks the arithmetic of trading without a client: how slider positions become prices and
 * counts, how prices become what an order carries, and how coins, goods and allowance limit a
 * count. The tests share one sample good and vary its lot size and weight.
 */
#include "Game/Ui/TradePanel/TradeRules.h"
#include "Game/Data/CountryWarTables.h"

#include <gtest/gtest.h>

namespace {

// The prices are the middle, the lowest and the highest; the steps are 10 below the middle and 20
// above it. hand is the size of a lot, weight what a unit uses of the allowance.
TradeConfig wood(int hand = 1000, int weight = 1)
{
    TradeConfig good;
    good.hand = hand;
    good.weight = weight;
    std::ranges::copy(std::array { 500, 300, 900 }, good.price);
    std::ranges::copy(std::array { 10, 20 }, good.priceStep);
    return good;
}

// Each half of the slider has 20 steps of two points. Position 39 is 19 steps above 300, so 490,
// and 490 leads back to 38. The points left over at the end of a half keep to its last price.
TEST(TradeRulesTest, ThePriceSliderKeepsToEachOfItsHalves)
{
    for (const auto& [progress, price] : { std::pair(0, 300), { 3, 310 }, { 39, 490 }, { 49, 500 }, { 50, 500 },
             { 52, 520 }, { 90, 900 }, { 100, 900 } })
        EXPECT_EQ(convertProgressToPrice(wood(), progress), price) << progress;
    for (const auto& [price, progress] : { std::pair(300, 0), { 490, 38 }, { 500, 50 }, { 539, 52 }, { 900, 90 } })
        EXPECT_EQ(convertPriceToProgress(wood(), price), progress) << price;

    // With no step there is nothing to divide by, so the price stays in the middle and the
    // position at 0.
    TradeConfig stepless = wood();
    std::ranges::fill(stepless.priceStep, 0);
    EXPECT_EQ(convertProgressToPrice(stepless, 80), 500);
    EXPECT_EQ(convertPriceToProgress(stepless, 400), 0);
}

// At the middle the two directions differ: 500 goes down by 10 but up by 20. At the ends the price
// is held, so 895 rises to 900.
TEST(TradeRulesTest, APriceButtonTakesTheStepOfItsSide)
{
    for (const auto& [price, down, up] :
        { std::tuple(500, 490, 520), { 490, 480, 500 }, { 520, 500, 540 }, { 300, 300, 310 }, { 895, 875, 900 } }) {
        EXPECT_EQ(steppedPrice(wood(), price, -1), down);
        EXPECT_EQ(steppedPrice(wood(), price, 1), up);
    }
}

TEST(TradeRulesTest, AnOrderCarriesThePriceThatWasShownOrTapped)
{
    EXPECT_EQ(thousandthsOf(wood(), 700), 700);
    // Multiplied by a lot of 1000 this would pass the range of a 32-bit int.
    EXPECT_EQ(thousandthsOf(wood(), 5'000'000), 5'000'000);
    EXPECT_EQ(lotPriceOf(wood(100), 1500), 150);
    // A price for a lot is rounded up, 150.1 to 151, whereas the total below is cut, 1399.3 to
    // 1399.
    EXPECT_EQ(lotPriceOf(wood(100), 1501), 151);
    EXPECT_EQ(totalOf(wood(), 700, 1999), 1399);
    EXPECT_EQ(thousandthsOf(wood(0), 700), 0);
}

TEST(TradeRulesTest, ABuyerCountsWholeLotsWithinHisCoinsAndAllowance)
{
    // 10499 coins pay for 20 lots at 500. The allowance of 15000 at weight 2 covers 7500 units, so
    // 7 whole lots.
    const TradeCounts counts = TradeCounts::toBuy(wood(1000, 2), 500, 10'499, 15'000);
    EXPECT_EQ(counts.highest, 20'000);
    for (const auto& [units, count] : { std::pair(0, 1000), { 2999, 2000 }, { 20'000, 7000 } })
        EXPECT_EQ(counts.buyCountAt(units), count);
    // 7000 of 20000 is 0.35, and the ball may go a tenth beyond.
    EXPECT_FLOAT_EQ(counts.buyDragLimit(), 0.45f);
    EXPECT_EQ(TradeCounts::toBuy(wood(), 500, 10, 0).buyCountAt(0), 1000) << "one lot, also without the coins";
    EXPECT_EQ(TradeCounts::toBuy(wood(30), 500, 100'000, 9999).limitBuyCount(60), 30) << "hundreds come first";
    // The product is held at the largest int and then cut to whole lots.
    EXPECT_EQ(TradeCounts::toBuy(wood(), 1, 2'000'000'000, 0).highest, 2'147'483'000);
}

TEST(TradeRulesTest, ASellerCountsInPerCentOfWhatHeHolds)
{
    // 19 percent of 11900 is 2261 and gives the nearest lot, 2000. At the end the allowance
    // decides: 15100 at weight 2 is 7550, not cut to lots.
    const TradeCounts counts = TradeCounts::toSell(wood(1000, 2), 11'900, 15'100);
    for (const auto& [percent, count] : { std::pair(0, 1000), { 19, 2000 }, { 50, 6000 }, { 100, 7550 } })
        EXPECT_EQ(counts.sellCountAt(percent), count);
    EXPECT_FLOAT_EQ(counts.sellDragLimit(), 0.73f);
    EXPECT_FLOAT_EQ(counts.ballPositionOf(6000), 0.5f);
    EXPECT_EQ(TradeCounts::toSell(wood(), 300'000, 500'000).sellCountAt(100), 300'000);
    EXPECT_EQ(TradeCounts::toSell(wood(), 1000, 5000).sellCountAt(100), 1000);
    EXPECT_EQ(TradeCounts::toSell(wood(1000, 0), 5000, 5000).sellCountAt(50), 0);
    EXPECT_EQ(TradeCounts::toSell(wood(), 9000, -500).sellCountAt(50), 0) << "he has used more than his allowance";
}

} // namespace
