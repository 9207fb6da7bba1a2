/*
 * Runs a small market for three materials against offers that the server makes up each day.
 * place() takes the player's stake, match() trades the order against the offers on the other side,
 * and any rest waits in orders for the offers of the next day. Revoking pays back the stake of
 * that rest. Orders and offers shrink as they trade, and those that reach 0 are removed after the
 * loops that use them.
 */
#include "sample/server/Trade.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/TradeRecords.h"
#include "sample/server/Buildings.h"
#include "sample/server/Calendar.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

#include <ctime>

namespace sample {

/// The trade hall: wood, stone and iron at prices in thousandths. An order takes the offers that it meets, at their
/// prices; what is left of it stays open.
struct Trade : Feature {
    explicit Trade(Player& owner);
    void tick() override;

    void sendMarket(const Request& request) { tellMarket(std::clamp<int>(request.word(1), kTradeWood, kTradeIron)); }
    void operate(const Request& request);
    void sendOrders(const Request&) { player.sendList(213, orders); }
    void sendTrades(const Request&) { player.sendList(214, trades); }

    struct Market {
        TradeConfig good;
        std::vector<TradeOffer> offers[2]; // of buyers, of sellers; the best first
    };
    void stock();
    void tellMarket(int itemType);
    void stamp(TradeRecordItem& record) const;
    void place(const Request& request);
    void match(TradeRecordItem& order);
    void revoke(const Request& request);
    void useAllowance(int itemType, int count);

    Market markets[3];
    std::vector<TradeRecordItem> orders;
    std::vector<TradeRecordItem> trades; // the latest first
    int lastOrder = 0;
    // Separates the orders of earlier days from today's when one is revoked.
    int lastOfYesterday = 0;
    DayWatch days { player };
};

static constexpr size_t kLongestList = 100;

static constexpr Answer<Trade> kAnswers[] = {
    { 249, &Trade::sendMarket },
    { 250, &Trade::operate },
    { 251, &Trade::sendOrders },
    { 252, &Trade::sendTrades },
};
static const RegisterFeature<Trade> kRegistration(kAnswers);

// Tables give the price of a lot of good.hand units: 250 coins for a lot of 100 make 2500
// thousandths a unit.
static int thousandthsOf(const TradeConfig& good, int lotPrice) { return lotPrice * 1000 / std::max(1, good.hand); }
// Multiplies in 64 bits, since price times count can pass the range of int, and rounds down: 2500
// for 30 units makes 75 coins.
static int coinsFor(int price, int count) { return static_cast<int>(int64_t { price } * count / 1000); }

/// What the player has put in, and gets back when he revokes it.
static AwardTriple stakeOf(const TradeRecordItem& order)
{
    // A seller puts in the goods, a buyer the coins at his own limit. As count is what is still
    // open, this also gives the right refund after a partial trade.
    return order.side == kTradeSell ? money(kFirstMaterial + order.itemType, order.count)
                                    : coin(coinsFor(order.price, order.count));
}

Trade::Trade(Player& owner)
    : Feature(owner)
{
    for (const TradeConfig& good : readTable<TradeConfig>()) {
        // Rows for anything but the three materials are skipped, which also keeps the index within
        // the markets.
        const int itemType = good.resParam - kFirstMaterial;
        if (itemType < kTradeWood || itemType > kTradeIron)
            continue;
        markets[itemType].good = good;
    }
    stock();
}

void Trade::tick()
{
    if (days.countNewDays(player) == 0)
        return;
    // Taken before new orders can come, so each order up to this number counts as old.
    lastOfYesterday = lastOrder;
    stock();
}

/// The offers of a new day, which meet the orders that are still open.
void Trade::stock()
{
    for (int itemType = kTradeWood; itemType <= kTradeIron; ++itemType) {
        auto& [good, offers] = markets[itemType];
        offers[kTradeBuy].clear();
        offers[kTradeSell].clear();
        for (int step = 1; step <= 5; ++step) {
            // Bids fall and asks rise with each step, so the best offer comes first, as match()
            // needs. With a middle of 100, a step of 10 and a floor of 75 the bids are 90, 80, 75
            // and 75.
            const int bid = std::max(good.price[0] - step * good.priceStep[0], good.price[1]);
            const int ask = std::min(good.price[0] + step * good.priceStep[1], good.price[2]);
            offers[kTradeSell].push_back({ good.hand * (3 * step + itemType), thousandthsOf(good, ask) });
            if (step < 5)
                offers[kTradeBuy].push_back({ good.hand * (2 * step + itemType), thousandthsOf(good, bid) });
        }
    }
    // Goes in the order of placing, so older orders get the new offers first.
    for (TradeRecordItem& order : orders)
        match(order);
    std::erase_if(orders, [](const TradeRecordItem& order) { return order.count == 0; });
}

/// All goods share one allowance.
void Trade::tellMarket(int itemType)
{
    S2CTradeGenreList list { .itemType = itemType };
    std::ranges::fill(list.totals, player.find<Buildings>()->sumOf(kTradeAllowance));
    std::ranges::fill(list.values, player.counter(kCounterTraded));
    // Copies without a check of the room: the message must hold the four bids and five asks that
    // stock() makes at most.
    std::ranges::copy(markets[itemType].offers[kTradeBuy], list.buyOffers);
    std::ranges::copy(markets[itemType].offers[kTradeSell], list.sellOffers);
    player.send(list);
}

/// Less than nothing when an order is revoked.
void Trade::useAllowance(int itemType, int count)
{
    // Counted in units times weight: 30 units of weight 2 use 60. A revoked order passes a
    // negative count, and the result doesn't go below 0.
    const int used = player.counter(kCounterTraded) + count * markets[itemType].good.weight;
    player.setCounter(kCounterTraded, std::max(used, 0));
}

void Trade::match(TradeRecordItem& order)
{
    const bool sells = order.side == kTradeSell;
    std::vector<TradeOffer>& offers = markets[order.itemType].offers[sells ? kTradeBuy : kTradeSell];
    for (TradeOffer& offer : offers) {
        // The offers are sorted, so the first that misses the limit ends the search.
        if (order.count == 0 || (sells ? offer.price < order.price : offer.price > order.price))
            break;
        TradeRecordItem done = order;
        stamp(done);
        done.price = offer.price;
        done.count = std::min(order.count, offer.count);
        order.count -= done.count;
        offer.count -= done.count;
        if (sells)
            player.give(coin(coinsFor(done.price, done.count) * (100 - kTradeTax) / 100));
        else
            player.give({ money(kFirstMaterial + order.itemType, done.count),
                coin(coinsFor(order.price - done.price, done.count)) });
        trades.insert(trades.begin(), done);
    }
    std::erase_if(offers, [](const TradeOffer& offer) { return offer.count == 0; });
    // New trades stand in front, so this cuts off the oldest.
    trades.resize(std::min(trades.size(), kLongestList));
}

void Trade::stamp(TradeRecordItem& record) const
{
    const std::time_t now = player.now();
    // localtime_r() fills this local value, where localtime() would use a buffer shared between
    // threads. The text needs 20 bytes with its end.
    std::tm local {};
    std::strftime(record.time, sizeof(record.time), "%F %T", localtime_r(&now, &local));
}

void Trade::place(const Request& request)
{
    // The number is used up even when the order is refused, so numbers may have gaps. operate()
    // has already checked the material, which indexes the markets below.
    TradeRecordItem order { .orderId = ++lastOrder,
        .side = request.word(1) == kTradeSell,
        .itemType = request.word(2),
        .price = request.word(4),
        .count = request.word(5),
        .tax = kTradeTax };
    stamp(order);
    const TradeConfig& good = markets[order.itemType].good;
    const int allowance = player.find<Buildings>()->sumOf(kTradeAllowance); // in units, times their weight
    // With an allowance of 1000, 400 used and a weight of 2, 300 more units may be ordered.
    const int allowed = (allowance - player.counter(kCounterTraded)) / std::max(1, good.weight);
    // The limit must lie between the good's lowest and highest price. pay() comes last, so the
    // stake is asked for only when all else holds.
    if (order.price < thousandthsOf(good, good.price[1]) || order.price > thousandthsOf(good, good.price[2])
        || order.count < 1 || order.count > allowed || orders.size() >= kLongestList || !player.pay({ stakeOf(order) }))
        return refuse(request);
    useAllowance(order.itemType, order.count);
    match(order);
    if (order.count > 0)
        orders.push_back(order);
    succeed(request, order.orderId, order.side);
}

void Trade::revoke(const Request& request)
{
    const auto order = std::ranges::find(orders, request.word(3), &TradeRecordItem::orderId);
    if (order == orders.end())
        return refuse(request);
    const AwardTriple stake = stakeOf(*order);
    player.give(stake);
    // Only today's orders give back allowance, and only for the part that is still open.
    if (order->orderId > lastOfYesterday)
        useAllowance(order->itemType, -order->count);
    player.send(S2CCommonAwardResult { .requestId = request.id(),
        .result = kTradeRevoke,
        .value = order->side,
        .awards = { .types = { order->itemType }, .counts = { stake.count } } });
    // Last, since the lines above still read the order.
    orders.erase(order);
}

void Trade::operate(const Request& request)
{
    const int itemType = request.word(2);
    if (itemType < kTradeWood || itemType > kTradeIron)
        return refuse(request);
    if (request.word(1) == kTradeRevoke)
        revoke(request);
    else
        place(request);
    // Sent after a refused order too, so the client shows the true state again.
    tellMarket(itemType);
    sendOrders(request);
}

} // namespace sample
