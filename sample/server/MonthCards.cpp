/*
 * Keeps two counters for each card, found by adding the card's number, 1 to 3, to a base. A
 * payment adds days, tick() takes off the days that have passed and frees the daily award, and
 * receive() hands that award out once until the next new day.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "sample/server/Calendar.h"
#include "sample/server/Tables.h"

namespace sample {

/// The three cards: counters hold the days that each has left, and whether its award of today is taken.
struct MonthCards : Feature {
    using Feature::Feature;
    void tick() override;
    void bookPayment(const TreasureConfig& treasure) override;

    void receive(const Request& request);

    DayWatch days { player };
};

static constexpr int kCards = 3;

static constexpr Answer<MonthCards> kAnswers[] = { { 88, &MonthCards::receive } };
static const RegisterFeature<MonthCards> kRegistration(kAnswers);

void MonthCards::bookPayment(const TreasureConfig& treasure)
{
    // Days are added to those left, so buying a card again prolongs it.
    if (treasure.treasureType == kTreasureMonthCard)
        player.addToCounter(kCounterMonthCardDays + treasure.treasureParam, treasure.variable);
}

void MonthCards::tick()
{
    // More than one day may have passed: with 2 days left and 5 passed, the card ends at 0.
    const int passed = days.countNewDays(player);
    for (int card = 1; passed > 0 && card <= kCards; ++card) {
        const int left = player.counter(kCounterMonthCardDays + card);
        if (left <= 0)
            continue;
        // Cleared before setCounter(), because that call is what sends the counters.
        player.attributes.counters[kCounterMonthCardDaily + card] = 0;
        player.setCounter(kCounterMonthCardDays + card, std::max(0, left - passed)); // tells all of them
    }
}

void MonthCards::receive(const Request& request)
{
    const int card = request.word(1);
    // The range is checked first, as the card's number becomes an offset into the counters.
    const bool isDue = card >= 1 && card <= kCards && player.counter(kCounterMonthCardDays + card) > 0
        && player.counter(kCounterMonthCardDaily + card) == 0;
    Goods awards;
    for (const TreasureAwardConfig& row : readTable<TreasureAwardConfig>())
        if (isDue && row.treasureType == kTreasureMonthCard + 1 && row.treasureParam == card)
            awards = awardsOf(row);
    if (isDue)
        player.setCounter(kCounterMonthCardDaily + card, 1);
    player.give(awards);
    player.sendListWith(std::array { 19, request.id(), isDue ? 0 : 1, 0, 0, 0 }, awards);
}

} // namespace sample
