/*
 * Two tables of cases run the rules of the city panel on plain records, with no window open. The
 * first fills a city's four slots and compares what war::judgeSiege returns with the expected
 * arrows and warning. The second gives a ForageExchange its means, lets it work out amounts and
 * maxima, and then checks the price and the refusal.
 */
#include "Game/Ui/CountryWarCityPanel/CityRules.h"
#include "Game/Ui/CountryWarCityPanel/ForageExchange.h"

#include <gtest/gtest.h>

TEST(CityRulesTest, WhenArrowsAndTheWarningShow)
{
    using war::Siege;
    // Two slots held by other camps bring the enemy arrows, one does not. The warning goes with an
    // own chief beside a foreign holder: { 1, 2, 0, 0 } warns, { 0, 2, 2, 1 } does not.
    constexpr int kOwn = 1, kNeeded = 2;
    const struct {
        int owner;
        std::array<int, 4> holders; // the chief slot first; 0 empty
        Siege expected;
    } cases[] = {
        { kOwn, { 1, 2, 3, 0 }, { Siege::kEnemyArrows, true } },
        { kOwn, { 0, 2, 2, 1 }, { Siege::kEnemyArrows, false } },
        { kOwn, { 1, 2, 0, 0 }, { Siege::kNoArrows, true } },
        { kOwn, { 1, 0, 0, 0 }, {} },
        { 2, { 2, 1, 1, 2 }, { Siege::kOwnArrows, false } },
        { 2, { 0, 1, 1, 2 }, {} },
        { 2, { 2, 1, 3, 3 }, {} },
    };
    for (const auto& each : cases) {
        S2CCountryCityInfo city { .cityKind = kSmallCity, .holderCamp = each.owner };
        for (int i = 0; i < 4; ++i)
            city.slots[i] = {
                .slotId = i + 1, .isVice = i > 0, .holderCamp = each.holders[i], .holderKind = each.holders[i] ? 2 : 0
            };
        EXPECT_EQ(war::judgeSiege(city, kOwn, kNeeded), each.expected) << "case " << &each - cases;
    }
}

TEST(CityRulesTest, TheMostThatCanBeExchangedAndItsPrice)
{
    using Exchange = ForageExchange;
    // Forage goes in whole thousands, so 5500 stops at 5000. Turning out, 1000 coins pay 400 for
    // 4000 of forage and 600 for 300 of the other kind.
    const struct {
        int mode;
        Exchange::Means means;
        Exchange::Amounts counts;
        int price;
        Exchange::Refusal moreForage;
    } cases[] = {
        { Exchange::kTurnIn, { .own = { 5500, 250 } }, { 5000, 200 }, 450 + 360, { 519, 1000 } },
        { Exchange::kTurnIn, { .own = { 999, 0 } }, { 0, 0 }, 0, { 519, 1000 } },
        { Exchange::kTurnIn, { .own = { 9000, 0 }, .store = { 997'500, 0 } }, { 2000, 0 }, 180, { 1336 } },
        { Exchange::kTurnOut, { .store = { 4000, 900 }, .coins = 1000 }, { 4000, 300 }, 1000, { 521, 1000 } },
        { Exchange::kTurnOut, { .store = { 50'000, 900 }, .coins = 1000, .frontFactor = 2 }, { 5000, 0 }, 500, {} },
        { Exchange::kTurnOut, { .store = { 500'000, 0 }, .coins = 99'999 }, { 100'000, 0 }, 10'000, { 527, 100'000 } },
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        Exchange exchange;
        exchange.mode = each.mode;
        exchange.means = each.means;
        // The start amounts are already the largest ones, hence both are compared with the same
        // counts.
        exchange.initTurnCount();
        exchange.refreshMaxima();
        EXPECT_EQ(exchange.counts, each.counts);
        EXPECT_EQ(exchange.maxima, each.counts);
        EXPECT_EQ(exchange.getPrice(), each.price);
        EXPECT_EQ(exchange.findRefusal(kForage), each.moreForage);
    }
}
