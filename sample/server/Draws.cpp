/*
 * Charges the player for one hero or ten, then picks them from the types open to him and their
 * linked neighbours. charge() tries the roster's limit, the free draws, the daily limit and the
 * payment in this order, and draw() adds heroes only when it returns kDrawn. A hero drawn opens
 * his type, which widens the reach of later picks. openTypes only grows, while state holds the
 * counts and times that are sent to the client.
 */
#include "Game/Data/HeroGroupTables.h"
#include "sample/server/Calendar.h"
#include "sample/server/Deeds.h"
#include "sample/server/Heroes.h"
#include "sample/server/Tables.h"

#include <utility>

namespace sample {

/// Recruiting. The player draws among the heroes who are open to him and those next to them, whom a draw then opens.
struct Draws : Feature {
    explicit Draws(Player& owner);
    void enter() override;
    void tick() override;

    void draw(const Request& request);
    void favourCamp(const Request& request);

private:
    enum Result { kDrawn = 0, kRefused = 1, kRosterFull = 2, kUnpaid = 3 };

    Result charge(int kind, int heroCount);
    bool payFor(int kind, int heroCount);
    bool isWithinReach(const HeroConfig& type) const;
    const HeroConfig& pick(int pool);
    void openHeroes();
    void sendOpenHeroes();

    const std::vector<HeroConfig> types = readTable<HeroConfig>();
    const std::vector<HeroLinkConfig> links = readTable<HeroLinkConfig>();
    std::set<int> openTypes;
    S2CDrawCardState state {};
    DayWatch days { player };
    // tick() compares it with the roster to notice heroes gained or lost.
    size_t servingHeroes = 0; // when the types were opened last
    size_t drawn = 0;
};

static constexpr int kCoinPool = 0, kGoldPool = 1, kKinds = 6; // kind / 2 is the pool; an odd kind draws ten
static constexpr struct {
    int currency;
    int lowestDegree, highestDegree;
    int prestige; // for each hero
} kPools[] = { { 2, 0, 3, 1 }, { 1, 1, 4, 5 }, { 6, 2, 5, 3 } };

// Rows of the constants
static constexpr int kFirstPrice = 14, kRareCard = 20, kFirstTicket = 21, kDailyDraws = 24;
static constexpr int kFreeDraws = 2; // a day
static constexpr int kFreeDrawPause = 600; // seconds
static constexpr int kRosterSize = 300;
static constexpr int kCommonDegree = 2, kRareDegree = 5;

static constexpr Answer<Draws> kAnswers[] = { { 315, &Draws::draw }, { 316, &Draws::favourCamp } };
static const RegisterFeature<Draws> kRegistration(kAnswers);

Draws::Draws(Player& owner)
    : Feature(owner)
{
    state.freeCoinDraws = kFreeDraws;
    state.nextFreeCoinDraw = state.nextGoldDiscount = player.now();
}

/// The common heroes are open from the start, and so is whoever serves the player.
void Draws::openHeroes()
{
    servingHeroes = player.find<Heroes>()->all().size();
    for (const HeroConfig& type : types) {
        const auto isHim = [&type](const HeroEntry& hero) { return hero.heroType == type.id; };
        // A type with no draw rate is not opened here even when he serves. Types are added and
        // never taken out, so one stays open after its hero has left.
        if (type.drawRate > 0 && (type.degree <= kCommonDegree || player.find<Heroes>()->all().findIf(isHim)))
            openTypes.insert(type.id);
    }
    sendOpenHeroes();
}

void Draws::enter()
{
    openHeroes();
    player.send(state);
}

void Draws::tick()
{
    if (player.find<Heroes>()->all().size() != servingHeroes)
        openHeroes();
    if (days.countNewDays(player) == 0)
        return;
    // A new day renews the coin draws only; the pause, the half price and the count towards a rare
    // hero run on.
    state.freeCoinDraws = kFreeDraws;
    state.coinDraws = state.coinTenDraws = 0;
    player.send(state);
}

void Draws::sendOpenHeroes()
{
    S2CHeroOpenList open {};
    // The set is in order, so when the record is full the highest ids are left out.
    for (const int type : openTypes)
        if (open.count < std::ssize(open.heroTypes))
            open.heroTypes[open.count++] = type;
    player.send(open);
}

void Draws::favourCamp(const Request& request)
{
    state.savedCamp = request.word(1);
    player.send(state);
}

// --- Paying

Draws::Result Draws::charge(int kind, int heroCount)
{
    if (kind < 0 || kind >= kKinds)
        return kRefused;
    // 290 heroes leave room for ten more, 291 do not.
    if (std::cmp_greater(player.find<Heroes>()->all().size() + heroCount, kRosterSize))
        return kRosterFull;
    // A free draw comes before the daily limit and is not counted against it.
    if (kind == 0 && state.freeCoinDraws > 0 && player.now() >= state.nextFreeCoinDraw) {
        --state.freeCoinDraws;
        state.nextFreeCoinDraw = player.now() + kFreeDrawPause;
        return kDrawn;
    }
    // Single draws and draws of ten have a limit each, and ten at once count as one. Other pools
    // bind a counter here too, but add 0 to it below.
    int32_t& drawsToday = heroCount == 1 ? state.coinDraws : state.coinTenDraws;
    const bool isCounted = kind / 2 == kCoinPool;
    if (isCounted && drawsToday >= constant(kDailyDraws))
        return kRefused;
    if (!payFor(kind, heroCount))
        return kUnpaid;
    drawsToday += isCounted;
    return kDrawn;
}

/// Tickets come first. Once a day a single draw for gold costs half.
bool Draws::payFor(int kind, int heroCount)
{
    const int pool = kind / 2;
    // Ticket rows are 21 to 23 by pool, price rows 14 to 19 by kind. Tickets have to cover all
    // heroes of the draw; otherwise money pays for the whole.
    if (player.pay({ prop(constant(kFirstTicket + pool), heroCount) }))
        return true;
    const bool isHalved = pool == kGoldPool && heroCount == 1 && player.now() >= state.nextGoldDiscount;
    const int price = constant(kFirstPrice + kind);
    if (!player.pay({ money(kPools[pool].currency, isHalved ? price / 2 : price) }))
        return false;
    // Set only after the payment, so neither a ticket nor a failed purchase uses up the half
    // price.
    if (isHalved)
        state.nextGoldDiscount = player.now() + kDay;
    return true;
}

// --- Drawing

bool Draws::isWithinReach(const HeroConfig& type) const
{
    // Links count in both directions, but only one step from an open type.
    return openTypes.contains(type.id) || std::ranges::any_of(links, [&](const HeroLinkConfig& link) {
        return (link.heroType1 == type.id && openTypes.contains(link.heroType2))
            || (link.heroType2 == type.id && openTypes.contains(link.heroType1));
    });
}

/// In turn, so that a run is the same each time. Draws for gold count towards a rare hero.
const HeroConfig& Draws::pick(int pool)
{
    static constexpr size_t kStride = 11;
    // The pool is tested first, so draws from the others do not raise the count. It goes up with
    // each hero: ten at once count ten.
    const bool isRare = pool == kGoldPool && ++state.rareCardCount >= constant(kRareCard);
    if (isRare)
        state.rareCardCount = 0;
    const int lowest = isRare ? kRareDegree : kPools[pool].lowestDegree;
    const int highest = isRare ? kRareDegree : kPools[pool].highestDegree;
    std::vector<const HeroConfig*> all, favoured;
    for (const HeroConfig& type : types) {
        if (type.drawRate < 1 || type.degree < lowest || type.degree > highest || !(isRare || isWithinReach(type)))
            continue;
        all.push_back(&type);
        if (type.camp == state.savedCamp)
            favoured.push_back(&type);
    }
    const auto& choice = favoured.empty() ? all : favoured;
    // Among 25 choices that stay the same, the places run 0, 11, 22, 8. A favoured camp without a
    // match leaves all to choose from; with no choice at all the first type is given.
    return choice.empty() ? types.front() : *choice[drawn++ * kStride % choice.size()];
}

void Draws::draw(const Request& request)
{
    const int kind = request.word(1);
    S2CDrawCardSet answer { .kind = kind };
    const int heroCount = kind % 2 == 0 ? 1 : static_cast<int>(std::size(answer.heroIds));
    answer.result = charge(kind, heroCount);
    if (answer.result == kDrawn) {
        const size_t openBefore = openTypes.size();
        for (int i = 0; i < heroCount; ++i) {
            const int type = pick(kind / 2).id;
            // Opened at once, so the next pick of the same ten can reach his neighbours.
            openTypes.insert(type);
            answer.heroIds[i] = player.find<Heroes>()->add(type, 1, 1)->heroId;
        }
        if (openTypes.size() != openBefore)
            sendOpenHeroes();
        answer.prestige = kPools[kind / 2].prestige * heroCount;
        player.earn(kPrestige, answer.prestige);
        player.send(state);
        countDeed(player, Deed::DrawHero, heroCount);
    }
    // Refusals are sent this way too, with the reason in result.
    if (heroCount > 1)
        player.send(answer);
    else
        player.send(S2CDrawCardSingle {
            .kind = kind, .result = answer.result, .prestige = answer.prestige, .heroId = answer.heroIds[0] });
}

} // namespace sample
