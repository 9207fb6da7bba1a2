#include "Game/Data/AwardTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

#include <utility>

namespace sample {

/// What real money buys. No payment service stands behind it: the desktop's channel tells of a payment by request 99.
struct Payments : Feature {
    using Feature::Feature;

    void book(const Request& request);
    void deliver(const Request&);

    bool isUnconfirmed = false; // the client has not asked for the last payment yet
};

static constexpr int kFirstTimeBonus = 2; // times the gold, while the total-charge activity is open: here always

static constexpr Answer<Payments> kAnswers[] = {
    { 99, &Payments::book }, { 198, &Payments::accept }, // a receipt
    { 199, &Payments::deliver }, { 327, &Payments::refuseAward }, // no bill is open
};
static const RegisterFeature<Payments> kRegistration(kAnswers);

/// The one that counts its purchases; 0 for the cards and the fund, which the activities keep.
static int counterOf(const TreasureConfig& treasure)
{
    switch (treasure.treasureType) {
    case kTreasureRecharge:
        return kCounterRecharge + treasure.treasureParam;
    case kTreasureDiscount:
        return treasure.counter;
    case kTreasureDay:
        return kCounterDayTreasure + treasure.treasureParam;
    case kTreasureWeek:
        return kCounterWeekTreasure + treasure.treasureParam;
    default:
        return 0;
    }
}

/// What it brings at once besides its gold. A card's row holds its daily award.
static Goods contentsOf(const TreasureConfig& treasure)
{
    if (treasure.treasureType != kTreasureMonthCard)
        for (const TreasureAwardConfig& row : readTable<TreasureAwardConfig>())
            if (row.treasureType == treasure.treasureType + 1 && row.treasureParam == treasure.treasureParam)
                return awardsOf(row);
    return {};
}

void Payments::book(const Request& request)
{
    const auto treasures = readTable<TreasureConfig>();
    const TreasureConfig* treasure = findRow(treasures, request.word(1));
    const int counter = treasure ? counterOf(*treasure) : 0;
    if (!treasure || (counter > 0 && player.counter(counter) >= treasure->limit))
        return refuse(request);

    const bool hasBonus = treasure->treasureType == kTreasureRecharge && player.counter(counter) == 0;
    Goods goods = contentsOf(*treasure);
    if (treasure->treasureGold > 0)
        goods.insert(goods.begin(), gold(treasure->treasureGold * (hasBonus ? 1 + kFirstTimeBonus : 1)));
    player.give(goods);
    player.earn(kVipPoints, treasure->vipPoint);
    if (counter > 0)
        player.addToCounter(counter);
    player.addToCounter(kCounterTotalRecharge, treasure->price);
    player.bookPayment(*treasure);
    isUnconfirmed = true;
    player.sendListWith(std::array { 19, request.id(), 0, 0, 0, 0 }, goods);
}

void Payments::deliver(const Request&)
{
    static constexpr int kDelivered = 0, kNothingOpen = 1;
    player.send(S2CManualReceive { .outcome = std::exchange(isUnconfirmed, false) ? kDelivered : kNothingOpen });
}

} // namespace sample
