/*
 * Sells goods from four shops and packs from several tabs, and hands out gifts. The offers are
 * read from the tables when the feature is built and carry their own bought marks; tick clears
 * these on a new day and moves the shops on. Shop goods and packs go through sell, which tests,
 * takes payment and marks the offer, while VIP goods, day gifts and tokens are held back by the
 * player's counters. A shop's index ties together its request ids, its list id and its refresh
 * counter, so the order of the four must stay.
 */
#include "Game/Data/MallTables.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "sample/server/Calendar.h"
#include "sample/server/Tables.h"
#include "sample/server/VipPurchases.h"

namespace sample {

static constexpr size_t kShopSize = 10;

/// The shops, the gifts and packs beside them.
struct Mall : Feature {
    explicit Mall(Player& owner);
    void tick() override;

    void sendShop(const Request& request);
    void tellShop(int kind);
    void refreshShop(const Request& request);
    void buy(const Request& request);
    void sendPacks(const Request&);
    void buyPack(const Request& request);
    void receiveVipPack(const Request& request);
    void receiveVipGift(const Request& request);
    void receiveDayGift(const Request& request);
    void sendBuyLink(const Request&) { player.send(S2CMallBuyLink { .link = 1 }); }
    void buyTokens(const Request& request);

    struct Offer {
        int goodsId;
        Goods things;
        AwardTriple price;
        int vipLevel = 0; // at least
        bool isBought = false;
    };
    /// It shows ten of its offers; a refresh moves on to the next ten.
    struct Shop {
        // A span over the front of the stored list, so a purchase through it marks the offer
        // itself. With fewer than ten offers it covers them all.
        std::span<Offer> shown() { return std::span(offers).first(std::min(offers.size(), kShopSize)); }
        void renew();
        std::vector<Offer> offers;
    };
    template <class Record> void fillShop(int kind);
    template <class Record> void addPack(const Record& row, int kind);
    /// What the player gets: nothing when it is not on sale for him, or he cannot pay.
    Goods sell(std::span<Offer> offers, int goodsId);
    template <class Record> void sellVipGoods(const Request& request, int firstCounter);
    void giveAll(const Request& request, const Goods& things);

    Shop shops[4]; // VIP, common, guild, honour
    std::vector<Offer> packs[4]; // limited goods, then the packs of each tab
    DayWatch days { player };
};

static constexpr Answer<Mall> kAnswers[] = {
    { 82, &Mall::sendPacks },
    { 83, &Mall::sendBuyLink },
    { 84, &Mall::buyPack },
    { 85, &Mall::receiveVipPack },
    { 86, &Mall::receiveVipGift },
    { 87, &Mall::receiveDayGift },
    { 89, &Mall::sendShop },
    { 90, &Mall::refreshShop },
    { 91, &Mall::sendShop },
    { 92, &Mall::refreshShop },
    { 93, &Mall::sendShop },
    { 94, &Mall::refreshShop },
    { 95, &Mall::sendShop },
    { 96, &Mall::refreshShop },
    { 97, &Mall::buy },
    { 338, &Mall::buyTokens },
};
static const RegisterFeature<Mall> kRegistration(kAnswers);

template <class Record> static int priceOf(const Record& row)
{
    // The discount is the percentage still to pay: 80 on a price of 250 gives 200, and fractions
    // are cut off. Records without such a field cost the full price.
    if constexpr (requires { row.discount; })
        return static_cast<int>(row.discount * static_cast<float>(row.price) / 100);
    return row.price;
}

template <class Record> void Mall::fillShop(int kind)
{
    for (const Record& row : readTable<Record>()) {
        Offer offer { row.id, { { row.goodsType, row.goodsParam, row.goodsCount } },
            money(row.priceType, priceOf(row)) };
        if constexpr (requires { row.vip; })
            offer.vipLevel = row.vip;
        shops[kind].offers.push_back(offer);
    }
}

template <class Record> void Mall::addPack(const Record& row, int kind)
{
    // Rows whose tab does not exist are dropped. Tab 0 holds the limited goods, so the constructor
    // passes 1 + category for packs: categories 0 to 2 become tabs 1 to 3.
    if (kind >= 0 && kind < std::ssize(packs))
        packs[kind].push_back({ row.id, awardsOf(row), money(row.priceType, priceOf(row)), row.vip });
}

Mall::Mall(Player& owner)
    : Feature(owner)
{
    fillShop<MallVipConfig>(0);
    fillShop<MallCommonConfig>(1);
    fillShop<MallGuildConfig>(2);
    fillShop<MallHornorConfig>(3);
    for (const MallLimitConfig& row : readTable<MallLimitConfig>())
        addPack(row, 0);
    for (const MallPackConfig& row : readTable<MallPackConfig>())
        addPack(row, 1 + row.category);
}

void Mall::Shop::renew()
{
    // Moves the shown offers to the back. Of 25, the second view has the 11th to the 20th, the
    // third the 21st to the 25th and then the first five. With ten or fewer the order stays, and
    // they can just be bought again.
    std::rotate(offers.begin(), offers.begin() + std::ssize(shown()), offers.end());
    for (Offer& offer : offers)
        offer.isBought = false;
}

void Mall::tick()
{
    // However many days have passed, the shops move on by one view.
    if (days.countNewDays(player) == 0)
        return;
    for (int kind = 0; kind < std::ssize(shops); ++kind) {
        shops[kind].renew();
        tellShop(kind); // it may be open
    }
    for (std::vector<Offer>& tab : packs)
        for (Offer& pack : tab)
            pack.isBought = false;
    sendPacks(Request({}));
}

Goods Mall::sell(std::span<Offer> offers, int goodsId)
{
    const auto offer = std::ranges::find(offers, goodsId, &Offer::goodsId);
    // Payment stands last, so nothing is taken when the offer is missing, bought already or above
    // the player's VIP level.
    if (offer == offers.end() || offer->isBought || player.attributes.vipLevel < offer->vipLevel
        || !player.pay({ offer->price }))
        return {};
    offer->isBought = true;
    return offer->things;
}

// --- Shops ---

static int shopOf(int requestId) { return (requestId - 89) / 2; }

// Two request ids belong to each shop, so 89 and 90 give shop 0, and 95 and 96 give shop 3.
void Mall::sendShop(const Request& request) { tellShop(shopOf(request.id())); }

void Mall::tellShop(int kind)
{
    std::vector<MallGoods> list;
    for (const Offer& offer : shops[kind].shown())
        list.push_back({ offer.goodsId, offer.isBought });
    player.sendList(92 + kind, list);
}

void Mall::refreshShop(const Request& request)
{
    const int kind = shopOf(request.id());
    const auto prices = readTable<VipBuyPriceConfig>();
    // The row is that of the coming refresh: the first one asks for row 1. Where no row is found
    // the last price holds, which is why an empty table is refused before back() is called.
    const VipBuyPriceConfig* next = findRow(prices, player.counter(kCounterShopRefresh + kind) + 1);
    if (prices.empty() || !player.pay({ gold((next ? *next : prices.back()).shopPrice) }))
        return refuse(request);
    shops[kind].renew();
    player.addToCounter(kCounterShopRefresh + kind);
    sendShop(request);
}

/// The task window's goods are paid in vouchers, and never sell out.
static Goods exchangeVouchers(Player& player, int goodsId)
{
    const std::vector<MallAwardConfig> rows = readTable<MallAwardConfig>();
    const MallAwardConfig* row = findRow(rows, goodsId);
    if (!row || !player.pay({ prop(row->consumeParam, row->consumeCount) }))
        return {};
    return { { row->goodsType, row->goodsParam, row->goodsCount } };
}

void Mall::buy(const Request& request)
{
    static constexpr int kExchange = 4;
    const int kind = request.word(1);
    Goods bought;
    // Shops sell from what is shown, so an offer further down the list cannot be bought by its id.
    // The answer goes out even for an unknown kind, with an empty list.
    if (kind == kExchange)
        bought = exchangeVouchers(player, request.word(2));
    else if (kind >= 0 && kind < std::ssize(shops))
        bought = sell(shops[kind].shown(), request.word(2));
    player.give(bought);
    player.sendListWith(std::array { 96, kind, 0, 0, 0, 0 }, bought);
}

// --- Packs and gifts ---

/// Nothing to give is a refusal.
void Mall::giveAll(const Request& request, const Goods& things)
{
    player.give(things);
    player.sendListWith(std::array { 19, request.id(), things.empty() ? 1 : 0, 0, 0, 0 }, things);
}

void Mall::sendPacks(const Request&)
{
    std::vector<PackGoods> list;
    for (int kind = 0; kind < std::ssize(packs); ++kind)
        for (const Offer& pack : packs[kind])
            list.push_back({ .goodsId = pack.goodsId, .kind = kind, .state = pack.isBought });
    player.sendList(89, list);
}

void Mall::buyPack(const Request& request)
{
    // Here the goods id is the first word and the tab the second, the reverse of buy.
    const int kind = request.word(2);
    giveAll(request, kind >= 0 && kind < std::ssize(packs) ? sell(packs[kind], request.word(1)) : Goods());
    sendPacks(request);
}

/// A row for each VIP level; a counter each remembers what was taken.
template <class Record> void Mall::sellVipGoods(const Request& request, int firstCounter)
{
    const std::vector<Record> rows = readTable<Record>();
    const Record* row = findRow(rows, request.word(1));
    const bool isFree = firstCounter == kCounterVipFree; // its price only tells its worth
    // The row's VIP level chooses the counter: level 3 uses firstCounter + 3, and a value above 0
    // means that it was taken. Payment is the last test, and a free gift pays 0 gold.
    if (!row || row->vip > player.attributes.vipLevel || player.counter(firstCounter + row->vip) > 0
        || !player.pay({ gold(isFree ? 0 : priceOf(*row)) }))
        return giveAll(request, {});
    player.setCounter(firstCounter + row->vip, 1);
    giveAll(request, awardsOf(*row));
}

void Mall::receiveVipPack(const Request& request) { sellVipGoods<MallVipPackConfig>(request, kCounterVipPack); }
void Mall::receiveVipGift(const Request& request) { sellVipGoods<MallVipFreeConfig>(request, kCounterVipFree); }

static bool holdsAllCards(Player& player)
{
    return std::ranges::all_of(
        std::array { 1, 2, 3 }, [&player](int card) { return player.counter(kCounterMonthCardDays + card) > 0; });
}

void Mall::receiveDayGift(const Request& request)
{
    const std::vector<MallDayFreeConfig> rows = readTable<MallDayFreeConfig>();
    const MallDayFreeConfig* row = findRow(rows, request.word(1));
    // The row names the counter that locks it. The month card pack also needs the counters of
    // cards 1, 2 and 3 to be above 0.
    if (!row || player.counter(row->counter) > 0 || (row->counter == kCounterMonthCardPack && !holdsAllCards(player)))
        return giveAll(request, {});
    player.setCounter(row->counter, 1);
    giveAll(request, awardsOf(*row));
}

void Mall::buyTokens(const Request& request)
{
    const auto prices = nextPurchase(player, player.counter(kCounterTokensBought), &VipLevelConfig::buyTokenTime);
    if (!prices || !player.pay({ gold(prices->tokenPrice) }))
        return refuse(request);
    player.addToCounter(kCounterTokensBought);
    player.earn(kTokens, prices->tokenCount);
    accept(request);
}

} // namespace sample
