#include "Game/Data/MallTables.h"
#include "Game/Protocol/MallRecords.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"
#include "sample/server/VipPurchases.h"

namespace sample {

/// The shops, the gifts and packs beside them, and what was paid for.
struct Mall : Feature {
    explicit Mall(Player& owner);

    void sendShop(const Request& request);
    void refreshShop(const Request& request);
    void buy(const Request& request);
    void sendPacks(const Request&);
    void buyPack(const Request& request);
    void receiveVipPack(const Request& request);
    void receiveVipGift(const Request& request);
    void receiveDayGift(const Request& request);
    void receiveMonthCard(const Request& request);
    void sendBuyLink(const Request&) { player.send(S2CMallBuyLink { .link = 1 }); }
    void deliver(const Request&);
    void buyTokens(const Request& request);

    struct Goods {
        MallGoods offer;
        AwardTriple thing;
        int priceType;
        int price;
    };
    struct Pack {
        PackGoods offer;
        std::vector<AwardTriple> things;
        int priceType;
        int price;
    };
    template <class Record> void fillShop(int kind);
    template <class Record> void addPack(const Record& row, int kind);
    template <class Record> void give(const Request& request, int firstCounter);
    void giveAll(const Request& request, const std::vector<AwardTriple>& things);

    std::vector<Goods> shops[4]; // VIP, common, guild, honour
    std::vector<Pack> packs;
};

static constexpr int kShopSize = 10;
static constexpr int kGold = 1;

static constexpr Answer<Mall> kAnswers[] = {
    { 82, &Mall::sendPacks },
    { 83, &Mall::sendBuyLink },
    { 84, &Mall::buyPack },
    { 85, &Mall::receiveVipPack },
    { 86, &Mall::receiveVipGift },
    { 87, &Mall::receiveDayGift },
    { 88, &Mall::receiveMonthCard },
    { 89, &Mall::sendShop },
    { 90, &Mall::refreshShop },
    { 91, &Mall::sendShop },
    { 92, &Mall::refreshShop },
    { 93, &Mall::sendShop },
    { 94, &Mall::refreshShop },
    { 95, &Mall::sendShop },
    { 96, &Mall::refreshShop },
    { 97, &Mall::buy },
    { 99, &Mall::ignore }, // a purchase in another platform's shop
    { 198, &Mall::accept }, // a receipt
    { 199, &Mall::deliver },
    { 327, &Mall::refuseAward }, // no bill is open
    { 338, &Mall::buyTokens },
};
static const RegisterFeature<Mall> kRegistration(kAnswers);

template <class Record> void Mall::fillShop(int kind)
{
    for (const Record& row : readTable<Record>())
        if (shops[kind].size() < kShopSize)
            shops[kind].push_back(
                { { row.id, 0 }, { row.goodsType, row.goodsParam, row.goodsCount }, row.priceType, row.price });
}

template <class Record> void Mall::addPack(const Record& row, int kind)
{
    packs.push_back({ { .goodsId = row.id, .kind = kind }, awardsOf(row), row.priceType, row.price });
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

// --- Shops ---

static int shopOf(int requestId) { return (requestId - 89) / 2; }

void Mall::sendShop(const Request& request)
{
    const int kind = shopOf(request.id());
    std::vector<MallGoods> offers;
    for (const Goods& goods : shops[kind])
        offers.push_back(goods.offer);
    player.sendList(92 + kind, offers);
}

void Mall::refreshShop(const Request& request)
{
    const int kind = shopOf(request.id());
    for (Goods& goods : shops[kind])
        goods.offer.isBought = 0;
    player.addToCounter(kCounterShopRefresh + kind);
    sendShop(request);
}

void Mall::buy(const Request& request)
{
    const int kind = request.word(1);
    std::vector<AwardTriple> bought;
    if (kind >= 0 && kind < static_cast<int>(std::size(shops)))
        for (Goods& goods : shops[kind])
            if (goods.offer.goodsId == request.word(2) && !goods.offer.isBought) {
                goods.offer.isBought = 1;
                player.earn(goods.priceType, -goods.price);
                player.give(goods.thing);
                bought.push_back(goods.thing);
            }
    player.sendListWith(std::array { 96, kind, 0, 0, 0, 0 }, bought);
}

// --- Packs and gifts ---

void Mall::giveAll(const Request& request, const std::vector<AwardTriple>& things)
{
    for (const AwardTriple& thing : things)
        player.give(thing);
    player.sendListWith(std::array { 19, request.id(), 0, 0, 0, 0 }, things);
}

void Mall::sendPacks(const Request&)
{
    std::vector<PackGoods> offers;
    for (const Pack& pack : packs)
        offers.push_back(pack.offer);
    player.sendList(89, offers);
}

void Mall::buyPack(const Request& request)
{
    for (Pack& pack : packs)
        if (pack.offer.goodsId == request.word(1) && pack.offer.kind == request.word(2) && pack.offer.state == 0) {
            pack.offer.state = 1;
            player.earn(pack.priceType, -pack.price);
            giveAll(request, pack.things);
            return sendPacks(request);
        }
    giveAll(request, {});
}

/// Rows of VIP levels from 1 on; a counter each remembers what was taken.
template <class Record> void Mall::give(const Request& request, int firstCounter)
{
    const std::vector<Record> rows = readTable<Record>();
    const Record* row = findRow(rows, request.word(1));
    if (!row || player.counter(firstCounter + row->vip) > 0)
        return giveAll(request, {});
    player.setCounter(firstCounter + row->vip, 1);
    giveAll(request, awardsOf(*row));
}

void Mall::receiveVipPack(const Request& request)
{
    player.earn(kGold, -100);
    give<MallVipPackConfig>(request, kCounterVipPack);
}

void Mall::receiveVipGift(const Request& request) { give<MallVipFreeConfig>(request, kCounterVipFree); }

void Mall::receiveDayGift(const Request& request)
{
    const std::vector<MallDayFreeConfig> rows = readTable<MallDayFreeConfig>();
    const MallDayFreeConfig* row = findRow(rows, request.word(1));
    if (!row || player.counter(row->counter) > 0)
        return giveAll(request, {});
    player.setCounter(row->counter, 1);
    giveAll(request, awardsOf(*row));
}

void Mall::receiveMonthCard(const Request& request)
{
    const int counter = kCounterMonthCardDaily + std::clamp(request.word(1), 0, 16);
    if (player.counter(counter) > 0)
        return giveAll(request, {});
    player.setCounter(counter, 1);
    giveAll(request, { { 1, kGold, 60 } });
}

void Mall::deliver(const Request&)
{
    static constexpr int kNothingOpen = 1;
    player.send(S2CManualReceive { .outcome = kNothingOpen });
}

void Mall::buyTokens(const Request& request)
{
    static constexpr int kTokens = 9;
    const auto prices = nextPurchase(player, player.counter(kCounterTokensBought), &VipLevelConfig::buyTokenTime);
    if (!prices || !player.pay({ gold(prices->tokenPrice) }))
        return refuse(request);
    player.addToCounter(kCounterTokensBought);
    player.earn(kTokens, prices->tokenCount);
    accept(request);
}

} // namespace sample
