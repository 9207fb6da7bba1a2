/*
 * Does the arithmetic of the trade in whole numbers: slider to price and back, price of a lot to
 * price of a unit, and the limits of a count. Its integer divisions go through quotient() where a
 * divisor from the tables could be 0, or test the lot size themselves. TradeCounts is made anew by
 * toBuy() or toSell() when stock, coins or price change, and its other methods only read it.
 */
#include "Game/Ui/TradePanel/TradeRules.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/TradeProcessor.h"

#include <algorithm>
#include <climits>

static constexpr int kMiddle = 50; // of the price slider
static constexpr long long kThousandths = 1000;
static constexpr long long kPercent = 100;
static constexpr int kRoundCount = 100; // counts are multiples of it, whatever the lot

// Drops the fraction, gives 0 for a divisor of 0, and clamps results beyond the range of int
// instead of letting them wrap.
static int quotient(long long dividend, long long divisor)
{
    return divisor == 0 ? 0 : static_cast<int>(std::clamp<long long>(dividend / divisor, INT_MIN, INT_MAX));
}

static int roundedDown(int count, int unit) { return quotient(count, unit) * unit; }
static float ratioOf(int percent) { return static_cast<float>(percent) / kPercent; }

const TradeConfig* findTradeGood(int itemType)
{
    return TradeProcessor::sharedTradeProcessor()->getTradeConfigByItemType(static_cast<trade_item_type>(itemType));
}

// --- Prices

int basePriceOf(const TradeConfig& good) { return good.price[0]; }
int lowestPriceOf(const TradeConfig& good) { return good.price[1]; }
int highestPriceOf(const TradeConfig& good) { return good.price[2]; }

namespace {

/// Of the price slider.
struct Half {
    // Whole slider points for one price step: 9 steps in a half give 50 / 9 = 5. A half can hold
    // 50 steps at most; with more this is 0 and the slider stays at the half's first price.
    int progressPerStep() const { return quotient(kMiddle, quotient(lastPrice - firstPrice, step)); }

    int firstProgress;
    int firstPrice;
    int lastPrice;
    int step;
};

} // namespace

static Half halfOf(const TradeConfig& good, bool isUpper)
{
    return isUpper ? Half { kMiddle, basePriceOf(good), highestPriceOf(good), good.priceStep[1] }
                   : Half { 0, lowestPriceOf(good), basePriceOf(good), good.priceStep[0] };
}

int convertProgressToPrice(const TradeConfig& good, int progress)
{
    // The steps seldom fill their half exactly: what is left over stays at its last price.
    const Half half = halfOf(good, progress >= kMiddle);
    const int steps = quotient(progress - half.firstProgress, half.progressPerStep());
    // With a base of 100, a highest price of 190 and steps of 10, each step takes 5 points.
    // Progress 80 gives 6 steps and 160; progress 100 gives 10 steps and 200, which is cut to 190.
    return std::min(half.firstPrice + steps * half.step, half.lastPrice);
}

// A price between two steps gets the progress of the lower one. The base price counts to the upper
// half and so gives exactly 50.
int convertPriceToProgress(const TradeConfig& good, int price)
{
    const Half half = halfOf(good, price >= basePriceOf(good));
    return half.firstProgress + half.progressPerStep() * quotient(price - half.firstPrice, half.step);
}

// At the base price the direction picks the half: with steps of 5 below and 10 above, 100 goes up
// to 110 but down to 95.
int steppedPrice(const TradeConfig& good, int price, int direction)
{
    if (direction > 0 && price < highestPriceOf(good))
        return std::min(price + halfOf(good, price >= basePriceOf(good)).step, highestPriceOf(good));
    if (direction < 0 && price > lowestPriceOf(good))
        return std::max(price - halfOf(good, price > basePriceOf(good)).step, lowestPriceOf(good));
    return price;
}

double unitPriceOf(const TradeConfig& good, int price)
{
    return good.hand == 0 ? 0 : static_cast<double>(price) / good.hand;
}

int thousandthsOf(const TradeConfig& good, int price) { return quotient(price * kThousandths, good.hand); }

// Rounding down could fall short of the offer. With lots of 100, 2334 thousandths are 233.4 coins,
// taken as 234; sent again that is 2340, not less than the offer.
int lotPriceOf(const TradeConfig& good, int thousandths)
{
    return quotient(static_cast<long long>(thousandths) * good.hand + kThousandths - 1, kThousandths);
}

long long totalOf(const TradeConfig& good, int price, int count)
{
    return good.hand == 0 ? 0 : static_cast<long long>(price) * count / good.hand;
}

// --- Counts

TradeCounts TradeCounts::toBuy(const TradeConfig& good, int price, int coins, int allowanceLeft)
{
    // 100 coins at 15 for a lot of 1000 pay for 6666 units, which toSell() rounds down to 6000.
    return toSell(good, quotient(static_cast<long long>(coins) * good.hand, price), allowanceLeft);
}

TradeCounts TradeCounts::toSell(const TradeConfig& good, int held, int allowanceLeft)
{
    return { good.hand, roundedDown(held, good.hand), quotient(std::max(allowanceLeft, 0), good.weight) };
}

// The lot is applied last and wins over the highest count, so the result is one lot even when the
// player can afford none.
int TradeCounts::limitBuyCount(int count) const
{
    return std::max(std::min(roundedDown(count, kRoundCount), highest), lot);
}

// The allowance comes last here and may push the count below one lot, down to 0.
int TradeCounts::limitSellCount(int count) const { return std::min(limitBuyCount(count), allowed); }

int TradeCounts::buyCountAt(int units) const
{
    // Rounded to lots twice, because the allowance need not be a whole number of them: with lots
    // of 1000, a highest count of 6000 and 4500 allowed, 5700 becomes 5000, then 4500, then 4000.
    return limitBuyCount(roundedDown(std::min({ std::max(roundedDown(units, lot), lot), highest, allowed }), lot));
}

int TradeCounts::sellCountAt(int percent) const
{
    // Percent 0 is already one lot, so only the lots beyond it are spread: of 5 lots, 60 percent
    // gives 1 + 2 = 3.
    const long long furtherLots = quotient(highest - lot, lot);
    return limitSellCount(lot + lot * quotient(percent * furtherLots, kPercent));
}

float TradeCounts::buyDragLimit() const
{
    static constexpr int kSlack = 10;
    // With 4 of 6 lots allowed this is 66 + 10 percent, or 0.76; the slack lets the ball go a
    // little past the last allowed lot.
    return ratioOf(quotient(quotient(std::min(highest, allowed), lot) * kPercent, quotient(highest, lot)) + kSlack);
}

float TradeCounts::sellDragLimit() const
{
    static constexpr int kSlack = 5;
    return ratioOf(quotient(std::min(highest, allowed) * kPercent, highest) + kSlack);
}

float TradeCounts::ballPositionOf(int count) const
{
    // One lot stands at 0 and the highest count at 1. When both are equal the divisor is 0 and the
    // ball stays at 0.
    return ratioOf(quotient((count - lot) * kPercent, highest - lot));
}
