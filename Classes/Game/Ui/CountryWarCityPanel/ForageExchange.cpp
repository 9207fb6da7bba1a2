/*
 * Works out how much forage and how many soldiers can change hands, what that costs and what each
 * side has afterwards. The mode and the means must be set first; initTurnCount() then settles the
 * counts and maxima. After a change to the counts refreshMaxima() has to run again, and limit()
 * fits a wanted count into the result without storing it.
 */
#include "Game/Ui/CountryWarCityPanel/ForageExchange.h"

#include <algorithm>

// Rounds down to whole steps: 1,250 forage become 1,000, and 1,250 soldiers become 1,200.
static int cutToStep(int good, int amount)
{
    const int step = ForageExchange::kTerms[good].step;
    return amount / step * step;
}

/// After the chosen forage and so many soldiers.
int ForageExchange::getCoinsLeft(int soldiers) const
{
    // Of 5,000 coins, 10,000 forage and 500 soldiers leave 3,000, or 1,000 with a front factor of
    // 2.
    return means.coins - counts[kForage] * means.frontFactor / kForagePerCoin
        - kCoinsPerSoldier * means.frontFactor * soldiers;
}

int ForageExchange::getAffordableForage(int coins, int most) const
{
    // Comparing first keeps a large purse from being multiplied by 10, which could overflow. At
    // factor 1 and a most of 100,000, 12,000 coins give 100,000 and 5,000 give 50,000.
    return coins > most * means.frontFactor / kForagePerCoin ? most : coins * kForagePerCoin / means.frontFactor;
}

int ForageExchange::getAffordableSoldiers(int coins) const
{
    return std::min(coins / (kCoinsPerSoldier * means.frontFactor), means.store[kSoldiers]);
}

int ForageExchange::getMostToTurnIn(int good) const
{
    // A store above its capacity would make the room negative, hence the floor of 0.
    return std::max(0, std::min({ kTerms[good].capacity - means.store[good], means.own[good], kTerms[good].most }));
}

void ForageExchange::initTurnCount()
{
    const bool takesAll = counts == Amounts {};
    // Forage must come first, as the soldiers are paid from what its settled count leaves. Turning
    // out from zero with 12,000 coins, factor 1 and ample stores, forage takes 100,000 for 10,000
    // coins, and the other 2,000 buy 1,000 soldiers.
    for (const int good : { kForage, kSoldiers }) {
        const int most = mode != kTurnOut ? getMostToTurnIn(good)
            : good == kForage ? std::min(getAffordableForage(means.coins, kTerms[good].most), means.store[good])
                              : std::min(getAffordableSoldiers(getCoinsLeft(0)), kTerms[good].most);
        maxima[good] = cutToStep(good, most);
        if (takesAll || counts[good] > maxima[good])
            counts[good] = maxima[good];
    }
}

void ForageExchange::refreshMaxima()
{
    // What both counts leave over buys the extra on top of each. At factor 1, 1,000 coins left
    // lift a forage count of 20,000 to a maximum of 30,000 if the store has it.
    const int coins = getCoinsLeft(counts[kSoldiers]);
    const Amounts more { getAffordableForage(coins, means.store[kForage]), getAffordableSoldiers(coins) };
    for (const int good : { kForage, kSoldiers }) {
        const int most = mode != kTurnOut
            ? getMostToTurnIn(good)
            : std::min({ cutToStep(good, more[good]) + counts[good], means.store[good], kTerms[good].most });
        maxima[good] = cutToStep(good, most);
    }
}

int ForageExchange::limit(int good, int wanted) const
{
    return std::max(cutToStep(good, std::min(wanted, maxima[good])), kTerms[good].least);
}

int ForageExchange::getPrice() const
{
    const int percent = mode == kTurnOut ? 100 : 100 - kTaxPercent;
    // 10,000 forage and 500 soldiers cost 2,000 coins and bring in 1,800.
    return counts[kForage] * percent / (kForagePerCoin * 100) + counts[kSoldiers] * kCoinsPerSoldier * percent / 100;
}

int ForageExchange::getOwnAfter(int good) const
{
    return means.own[good] + (mode == kTurnOut ? counts[good] : -counts[good]);
}

int ForageExchange::getStoreAfter(int good) const
{
    return std::max(0, means.store[good] + (mode == kTurnOut ? -counts[good] : counts[good]));
}

int ForageExchange::getSliderPercent(int good) const
{
    const Terms& terms = kTerms[good];
    const int range = maxima[good] - terms.least;
    return range > 0 && range < terms.step ? 100 : (counts[good] - terms.least) * 100 / terms.most;
}

ForageExchange::Refusal ForageExchange::findRefusal(int good) const
{
    // Each about forage; the next is the same about soldiers.
    static constexpr int kStoreFullText = 1336, kOwnShortFormat = 519, kStoreShortFormat = 521, kNoCoinsFormat = 523,
                         kMostInFormat = 525, kMostOutFormat = 527;
    const Terms& terms = kTerms[good];
    // The question is whether one more step fits, and the first limit it breaks gives the reason.
    const int next = counts[good] + terms.step;
    if (mode == kTurnIn) {
        if (next + means.store[good] > terms.capacity)
            return { kStoreFullText + good };
        if (next > terms.most)
            return { kMostInFormat + good, terms.most };
        if (next > means.own[good])
            return { kOwnShortFormat + good, terms.step };
    } else if (mode == kTurnOut) {
        if (next > terms.most)
            return { kMostOutFormat + good, terms.most };
        if (next > means.store[good])
            return { kStoreShortFormat + good, terms.step };
        if ((good == kForage ? counts[good] / kForagePerCoin : counts[good] * kCoinsPerSoldier) > means.coins)
            return { kNoCoinsFormat + good, terms.step };
    }
    return {};
}

bool ForageExchange::isBelowStep(const Amounts& amounts) const
{
    return amounts[kForage] < kTerms[kForage].step && amounts[kSoldiers] < kTerms[kSoldiers].step;
}
