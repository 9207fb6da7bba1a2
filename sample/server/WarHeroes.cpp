/*
 * Sells heroes of a fixed pool for war coins, and raises or buys back the ones that were bought.
 * Each request first goes through findOffer or findBought, so a type outside kPool gets no
 * further. The prices come from the tables: the hero's own row leads to a price row, whose rates
 * are multiplied by a column of the level or grade row. A purchase, a raise or a sale that
 * succeeds ends with sendPool.
 */
#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "sample/server/Growth.h"
#include "sample/server/Heroes.h"
#include "sample/server/Tables.h"

namespace sample {

/// Heroes for war coins. A bought one begins at level and grade 1, and rises as far as the pool allows.
struct WarHeroes : Feature {
    using Feature::Feature;

    void sendPool(const Request&);
    void buy(const Request& request);
    void raise(const Request& request);
    void sell(const Request& request);

    HeroEntry* findBought(int heroType);
};

// Type 104, for example, can rise to grade 2 and level 4. A type may stand here once only, as
// findOffer takes the first match.
static constexpr struct Offer {
    int type;
    int topGrade;
    int topLevel;
} kPool[] = { { 103, 3, 20 }, { 203, 3, 20 }, { 303, 3, 20 }, { 403, 3, 20 }, { 503, 3, 20 }, { 101, 6, 40 },
    { 201, 6, 40 }, { 301, 5, 35 }, { 102, 4, 30 }, { 202, 4, 30 }, { 602, 4, 30 }, { 702, 4, 30 }, { 104, 2, 4 },
    { 204, 2, 10 } };

static constexpr int kSellBackPercent = 95; // a row of the constants
// Has a name because raise answers two requests and tells a level from a grade by this id.
static constexpr int kLevelUp = 434;

static constexpr Answer<WarHeroes> kAnswers[] = {
    { 432, &WarHeroes::sendPool },
    { 433, &WarHeroes::buy },
    { kLevelUp, &WarHeroes::raise },
    { 435, &WarHeroes::raise },
    { 436, &WarHeroes::sell },
};
static const RegisterFeature<WarHeroes> kRegistration(kAnswers);

/// An empty one where the table has none.
template <class Record> static Record rowOf(int id)
{
    // Read on the first call for each kind of record and kept from then on. Callers get a copy of
    // the row.
    static const std::vector<Record> rows = readTable<Record>();
    const Record* row = findRow(rows, id);
    return row ? *row : Record();
}

static SupportConsumeConfig pricesOf(int heroType)
{
    // Two steps: the hero's vip is the id of the price row, so heroes of one vip share their
    // prices.
    return rowOf<SupportConsumeConfig>(rowOf<HeroConfig>(heroType).vip);
}

static const Offer* findOffer(int heroType)
{
    const auto* offer = std::ranges::find(kPool, heroType, &Offer::type);
    return offer == std::end(kPool) ? nullptr : offer;
}

HeroEntry* WarHeroes::findBought(int heroType)
{
    // Goes by supportId, so a hero of the same type with another supportId doesn't count as
    // bought. A request without a type reads as 0, which the pool doesn't hold.
    const auto isBought = [heroType](const HeroEntry& hero) { return hero.supportId == heroType; };
    return findOffer(heroType) ? player.find<Heroes>()->all().findIf(isBought) : nullptr;
}

void WarHeroes::sendPool(const Request&)
{
    std::vector<SupportHero> pool;
    for (const Offer& offer : kPool) {
        const auto type = rowOf<HeroConfig>(offer.type);
        const auto base = Growth::get().baseOf(type, 1, 1);
        pool.push_back({ offer.type, offer.topGrade, offer.topLevel, base.force, base.ruse, base.lead,
            Growth::get().armyOf(type, 1, 1) });
    }
    player.sendList(323, pool);
}

void WarHeroes::buy(const Request& request)
{
    Heroes& heroes = *player.find<Heroes>();
    const int type = request.word(1);
    // Payment stands last, so that nothing is taken when one of the other conditions refuses.
    if (!findOffer(type) || findBought(type) || heroes.all().size() >= kMaxHeroes
        || !player.pay({ money(kWarCoins, pricesOf(type).consume) }))
        return refuse(request);
    heroes.add(type, 1, 1, type);
    sendPool(request);
}

void WarHeroes::raise(const Request& request)
{
    static constexpr int kHeroLevelUp = 12, kHeroAdvance = 13; // whose success the client knows
    const int type = request.word(1);
    HeroEntry* hero = findBought(type);
    if (!hero)
        return refuse(request);
    const bool isLevel = request.id() == kLevelUp;
    // findOffer can't be null here, because findBought has already looked the type up in the pool.
    const bool isAtTop = isLevel ? hero->level >= findOffer(type)->topLevel : hero->grade >= findOffer(type)->topGrade;
    // The row of the present level or grade sets the price, so this must be worked out before the
    // raise.
    const int price = isLevel ? pricesOf(type).levelRate * rowOf<SupportLevelConfig>(hero->level).consume
                              : pricesOf(type).gradeRate * rowOf<SupportGradeConfig>(hero->grade).consume;
    // The top is checked before the payment, or a hero who can't rise would still cost coins.
    if (isAtTop || !player.pay({ money(kWarCoins, price) }))
        return refuse(request);
    player.find<Heroes>()->raise(*hero, isLevel, !isLevel);
    player.send(S2CCommonResult { .requestId = isLevel ? kHeroLevelUp : kHeroAdvance, .value = hero->heroId });
    sendPool(request);
}

void WarHeroes::sell(const Request& request)
{
    const HeroEntry* hero = findBought(request.word(1));
    // A hero in any state but free stays; a sale would take him out of whatever holds him.
    if (!hero || hero->state != kHeroFree)
        return refuse(request);
    const SupportConsumeConfig prices = pricesOf(hero->heroType);
    const int percent = constant(kSellBackPercent);
    // Each part is rounded down by itself: at 90 per cent, three parts of 15 bring 13 each, 39 in
    // all, where their sum of 45 would bring 40.
    for (const int spent : { prices.consume, prices.levelRate * rowOf<SupportLevelConfig>(hero->level).total,
             prices.gradeRate * rowOf<SupportGradeConfig>(hero->grade).total })
        player.earn(kWarCoins, spent * percent / 100);
    // Comes after the last use of the hero's level and grade, since the pointer leads into the
    // list that shrinks here.
    player.find<Heroes>()->remove(hero->heroId);
    sendPool(request);
}

} // namespace sample
