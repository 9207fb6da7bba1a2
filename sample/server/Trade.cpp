#include "Game/Protocol/TradeRecords.h"
#include "sample/server/Player.h"

namespace sample {

/// The trade hall: wood, stone and iron at prices in thousandths. An order that meets an offer is done at once.
struct Trade : Feature {
    using Feature::Feature;

    void sendMarket(const Request& request);
    void operate(const Request& request);
    void sendOrders(const Request&) { player.sendList(213, orders); }
    void sendTrades(const Request&) { player.sendList(214, trades); }

    void place(const Request& request, int side);
    void revoke(const Request& request);

    std::vector<TradeRecordItem> orders;
    std::vector<TradeRecordItem> trades;
    int lastOrder = 0;
};

static constexpr int kCoin = 2, kFirstMaterial = 3; // currencies
static constexpr int kMiddlePrice = 1000, kTax = 5;

static constexpr Answer<Trade> kAnswers[] = {
    { 249, &Trade::sendMarket },
    { 250, &Trade::operate },
    { 251, &Trade::sendOrders },
    { 252, &Trade::sendTrades },
};
static const RegisterFeature<Trade> kRegistration(kAnswers);

void Trade::sendMarket(const Request& request)
{
    S2CTradeGenreList market { .itemType = std::clamp(request.word(1), 0, 2),
        .totals = { 500'000, 500'000, 500'000 },
        .values = { 120'000, 80'000, 40'000 } };
    for (int i = 0; i < 4; ++i) {
        market.buyOffers[i] = { 1000 * (i + 1), kMiddlePrice - 10 * (i + 1) };
        market.sellOffers[i] = { 1500 * (i + 1), kMiddlePrice + 10 * (i + 1) };
    }
    player.send(market);
}

void Trade::place(const Request& request, int side)
{
    TradeRecordItem order { .orderId = ++lastOrder,
        .side = side,
        .itemType = std::clamp(request.word(2), 0, 2),
        .price = std::max(1, request.word(4)),
        .count = std::clamp(request.word(5), 1, 1'000'000),
        .tax = kTax };
    setField(order.time, "2026-01-01 12:00:00");
    const int coins = static_cast<int>(int64_t { order.price } * order.count / 1000);
    player.earn(side ? kFirstMaterial + order.itemType : kCoin, side ? -order.count : -coins);
    if (side ? order.price < kMiddlePrice : order.price > kMiddlePrice) {
        player.earn(side ? kCoin : kFirstMaterial + order.itemType, side ? coins * (100 - kTax) / 100 : order.count);
        trades.push_back(order);
    } else
        orders.push_back(order);
    succeed(request, order.orderId, side);
}

void Trade::revoke(const Request& request)
{
    const int id = request.word(3);
    const auto order
        = std::find_if(orders.begin(), orders.end(), [id](const TradeRecordItem& item) { return item.orderId == id; });
    if (order == orders.end())
        return refuse(request);
    if (order->side == 1)
        player.earn(kFirstMaterial + order->itemType, order->count);
    else
        player.earn(kCoin, static_cast<int>(int64_t { order->price } * order->count / 1000));
    orders.erase(order);
    succeed(request, id, 2);
}

void Trade::operate(const Request& request)
{
    static constexpr int kRevoke = 2;
    if (request.word(1) == kRevoke)
        revoke(request);
    else
        place(request, request.word(1) == 1);
    sendMarket(Request({}));
    sendOrders(request);
}

} // namespace sample
