/*
 * Decides how a draw is paid, why it is refused, and which heroes' cells flash before its result.
 * A table of pools links the draw kinds to currency, ticket and text; paymentOf builds on it, and
 * drawRefusal asks paymentOf in turn. pickFlashes chooses hero types at random and planFlashes
 * gives them times. No state is kept here, so an answer may differ at the next call.
 */
#include "Game/Ui/DrawCardPanel/DrawRules.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/EditorTables.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"

static constexpr int kDailyDrawsValue = 23;
static constexpr int kRosterSize = 300;
static constexpr int kRosterFullText = 976;
static constexpr int kCoinDrawsUsedText = 1139;
static constexpr int kCoinTenDrawsUsedText = 1140;

// The rows must stay in the order of DrawKind's pairs, as poolOf finds them by number: for
// kGoldTenDraw (3) the single draw is 2, and 2 / 2 is row 1.
static constexpr struct Pool {
    DrawPayment::Means means;
    int currency;
    int ticketValue; // the init value that names the prop
    int shortText;
} kPools[] = {
    { DrawPayment::kCoin, 2, 20, 1141 },
    { DrawPayment::kGold, 1, 21, 1110 },
    { DrawPayment::kMerit, 6, 22, 1111 },
};

static const Pool& poolOf(int kind) { return kPools[singleDrawOf(kind) / 2]; }
static int ticketOf(int kind) { return Figure::getInstance()->getInitValue(poolOf(kind).ticketValue); }
static const S2CDrawCardState& drawState() { return player().drawCard; }

// --- Paying

bool isDrawTicket(int propType)
{
    return std::ranges::any_of(kPools,
        [propType](const Pool& pool) { return Figure::getInstance()->getInitValue(pool.ticketValue) == propType; });
}

int heldTickets(int kind) { return propBag().getItemCount(ticketOf(kind)); }

int fullPriceOf(int kind) { return heroBag().getDrawCardCostCount(kind); }

bool isCoinDrawFree() { return drawState().freeCoinDraws >= 1 && user().isDrawCardFree(kCoinDraw); }

bool isGoldDrawHalved() { return user().isDrawCardFree(kGoldDraw) && heldTickets(kGoldDraw) < 1; }

int dailyCoinDraws() { return Figure::getInstance()->getInitValue(kDailyDrawsValue); }

DrawPayment paymentOf(int kind)
{
    const Pool& pool = poolOf(kind);
    const int ticket = ticketOf(kind);
    // The order sets the precedence: free, tickets, currency. The means are not mixed: nine
    // tickets for a tenfold draw leave the whole price to the currency.
    if (kind == kCoinDraw && isCoinDrawFree())
        return { DrawPayment::kFree, ticket, pool.currency };
    if (const int tickets = heldTickets(kind); tickets >= heroesPerDraw(kind))
        return { DrawPayment::kTickets, ticket, pool.currency, heroesPerDraw(kind), tickets };
    const int price = kind == kGoldDraw && isGoldDrawHalved() ? fullPriceOf(kind) / 2 : fullPriceOf(kind);
    return { pool.means, ticket, pool.currency, price, player().getEconomyByType(kAwardMoney, pool.currency) };
}

int dailyRefusal(int kind)
{
    // A free draw passes even when the day's count is used up; gold and merit have no daily limit
    // here.
    if (kind == kCoinDraw && !isCoinDrawFree() && drawState().coinDraws >= dailyCoinDraws())
        return kCoinDrawsUsedText;
    if (kind == kCoinTenDraw && drawState().coinTenDraws >= dailyCoinDraws())
        return kCoinTenDrawsUsedText;
    return 0;
}

int drawRefusal(int kind)
{
    if (isDrawKind(kind) && paymentOf(kind).isShort())
        return poolOf(kind).shortText;
    // What is no kind skips the price check and counts as ten heroes. The roster may be filled
    // exactly: 290 + 10 passes, 291 + 10 does not.
    const int drawn = isDrawKind(kind) ? heroesPerDraw(kind) : kTenHeroes;
    return heroBag().getHeroCount() + drawn > kRosterSize ? kRosterFullText : 0;
}

// --- The flash

std::vector<int> heroesOfCamp(int camp)
{
    std::vector<int> types;
    for (const HeroConfig* hero : allConfigs<HeroConfig>())
        if (hero->camp == camp)
            types.push_back(hero->id);
    return types;
}

std::vector<int> pickFlashes(int count)
{
    std::vector<int> choice = drawState().savedCamp >= 1 ? heroesOfCamp(drawState().savedCamp) : std::vector<int>();
    if (choice.empty()) {
        const int rows = allConfigs<EditorDrawCardConfig>().size();
        for (int row = 1; row < rows; ++row) // never the last
            if (const auto* cell = findConfigByRow<EditorDrawCardConfig>(row))
                choice.push_back(cell->heroType);
    }
    std::vector<int> picks;
    // A hero may be picked more than once, so even a small choice fills the count; an empty one
    // yields no picks.
    while (!choice.empty() && std::ssize(picks) < count)
        picks.push_back(choice[HelperUtils::Random(0, static_cast<int>(choice.size()) - 1)]);
    return picks;
}

FlashPlan planFlashes(std::span<const int> picks, std::span<const int> typesOnMap, int heroCount)
{
    static constexpr float kStart = 0.01f, kPause = 0.3f, kHaste = 0.03f;
    static constexpr float kBeforeOne = 0.4f, kBeforeTen = 0.5f;
    FlashPlan plan;
    float time = kStart;
    for (size_t i = 0; i < picks.size(); ++i) {
        if (std::ranges::count(typesOnMap, picks[i]) == 0)
            continue;
        plan.flashes.push_back({ picks[i], time });
        // Three picks on the map flash at 0.01, 0.28 and 0.52 s, and the result follows at 1.13 s
        // for one hero or 1.23 s for ten. A pick not on the map takes no time, yet its index still
        // shortens later pauses. The pause reaches zero at the tenth pick, so the times keep their
        // order for up to ten.
        time += kPause - kHaste * static_cast<float>(i + 1);
    }
    plan.resultTime = time + (heroCount == 1 ? kBeforeOne : kBeforeTen);
    return plan;
}
