#pragma once

struct TradeConfig;

// Prices and counts of the trade. They know no widget. A price is that of one lot, unless it says otherwise.

/// Null for a number that is no good.
const TradeConfig* findTradeGood(int itemType);

int basePriceOf(const TradeConfig& good);
int lowestPriceOf(const TradeConfig& good);
int highestPriceOf(const TradeConfig& good);

// The price slider, 0 to 100. The base price is its middle, and each half has its own step.
int convertProgressToPrice(const TradeConfig& good, int progress);
int convertPriceToProgress(const TradeConfig& good, int price);
/// One step up (1) or down (-1), within the bounds.
int steppedPrice(const TradeConfig& good, int price, int direction);

double unitPriceOf(const TradeConfig& good, int price);
/// Of a coin for one unit, as requests and offers count.
int thousandthsOf(const TradeConfig& good, int price);
/// Back again, rounded up: an order at this price carries the offer's.
int lotPriceOf(const TradeConfig& good, int thousandths);
/// Without its fraction.
long long totalOf(const TradeConfig& good, int price, int count);

/// What an order may ask for, in units. The lowest count is one lot.
struct TradeCounts {
    /// As much as the coins pay for, or as much as the player holds, in whole lots.
    static TradeCounts toBuy(const TradeConfig& good, int price, int coins, int allowanceLeft);
    static TradeCounts toSell(const TradeConfig& good, int held, int allowanceLeft);

    int limitBuyCount(int count) const;
    int limitSellCount(int count) const;
    int buyCountAt(int units) const; // the slider's value
    int sellCountAt(int percent) const; // likewise
    /// How far the ball may be dragged, and where it stands for a count: 0 to 1.
    float buyDragLimit() const;
    float sellDragLimit() const;
    float ballPositionOf(int count) const;

    int lot = 0;
    int highest = 0;
    int allowed = 0; // by what is left of the allowance
};
