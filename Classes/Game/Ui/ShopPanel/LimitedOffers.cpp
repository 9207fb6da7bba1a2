/*
 * Brings three sources into the one form of LimitedOffer: the server's list of packs, the treasure
 * table and the row of the day's free gift. An index from offerIndexesOf has a meaning only for
 * findLimitedOffer with the same kind, so the two must change together; the day's offers go by
 * slot through findDayOffer instead. buyOffer takes a finished offer and chooses the way of
 * payment by its kind.
 */
#include "Game/Ui/ShopPanel/LimitedOffers.h"

#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

static std::vector<PackGoods> entriesOf(int kind)
{
    std::vector<PackGoods> entries;
    for (const PackGoods& entry : std::span(mall().packGoods, mall().packCount))
        if (entry.kind == kind)
            entries.push_back(entry);
    return entries;
}

template <class Row> static LimitedOffer packOffer(const PackGoods& entry)
{
    // An entry whose goods have no row still gives an offer, but one with goodsId -1, which
    // buyOffer turns down.
    LimitedOffer offer { .kind = entry.kind, .isSoldOut = entry.state == 1 };
    if (const auto* row = findConfig<Row>(entry.goodsId)) {
        offer.goodsId = row->id;
        offer.name = row->name;
        offer.priceType = row->priceType;
        offer.listPrice = row->price;
        offer.price = discountedPrice(*row);
        // From per cent to tenths: a discount of 80 becomes 8.
        offer.tenths = row->discount / 10;
        offer.vipLevel = row->vip;
        offer.isHot = entry.kind == kLimitedOffer && row->hot == 1;
        offer.awards = shop::awardsIn(row);
    }
    return offer;
}

static std::optional<LimitedOffer> dayGift()
{
    const auto* gift = findConfig<MallDayFreeConfig>(shop::kDayGift);
    if (!gift)
        return std::nullopt;
    // The kind makes isRealMoney true for the gift as well; isDayGift is what leads buyOffer to
    // takeDayGift instead of a payment.
    return LimitedOffer { .kind = kDayOffer,
        .goodsId = gift->id,
        .name = gift->name,
        .priceType = gift->priceType,
        .listPrice = gift->price,
        .price = gift->price,
        .tenths = kNoDiscount,
        .isDayGift = true,
        .isSoldOut = shop::counter(gift->counter) >= 1,
        .awards = shop::awardsIn(gift) };
}

static LimitedOffer treasureOffer(int kind, const TreasureConfig& treasure)
{
    const TreasureAwardConfig* contents = getTreasureAwardConfig(treasure);
    // Each treasure counts at the first counter of its kind plus its own parameter: the day's
    // treasure with parameter 2 reads kCounterDayTreasure + 2. A count of 1 or more is sold out.
    const int firstCounter = kind == kDayOffer ? kCounterDayTreasure : kCounterWeekTreasure;
    // The list price stands in the row of the contents: a treasure for 6 with contents listed at
    // 30 has 2 tenths. Without that row the offer has its own price as list price, no discount and
    // no awards.
    return { .kind = kind,
        .goodsId = treasure.id,
        .name = treasure.name,
        .priceType = treasure.priceType,
        .listPrice = contents ? contents->price : treasure.price,
        .price = treasure.price,
        .tenths = contents ? tenthsOf(treasure.price, contents->price) : kNoDiscount,
        .isSoldOut = shop::counter(firstCounter + treasure.treasureParam) >= 1,
        .awards = shop::awardsIn(contents) };
}

std::vector<int> offerIndexesOf(int kind)
{
    std::vector<int> indexes;
    if (kind == kWeekOffer) {
        // Rows count from 1, and the first one that isn't found ends the table.
        for (int row = 1; const auto* treasure = findConfigByRow<TreasureConfig>(row); ++row)
            if (treasure->treasureType == kTreasureWeek)
                indexes.push_back(row);
    } else {
        for (int count = static_cast<int>(entriesOf(kind).size()), index = 0; index < count; ++index)
            indexes.push_back(index);
    }
    return indexes;
}

std::optional<LimitedOffer> findLimitedOffer(int kind, int index)
{
    if (kind == kWeekOffer) {
        const auto* treasure = findConfigByRow<TreasureConfig>(index);
        return treasure ? std::optional(treasureOffer(kind, *treasure)) : std::nullopt;
    }
    const std::vector<PackGoods> entries = entriesOf(kind);
    // The server's list is read afresh here, so an index taken from an earlier one may lie beyond
    // its end.
    if (index < 0 || index >= std::ssize(entries))
        return std::nullopt;
    return kind == kLimitedOffer ? packOffer<MallLimitConfig>(entries[index])
                                 : packOffer<MallPackConfig>(entries[index]);
}

std::optional<LimitedOffer> findDayOffer(int slot)
{
    if (slot == 0)
        return dayGift();
    for (const TreasureConfig* treasure : treasuresOf(kTreasureDay))
        if (treasure->treasureParam == slot)
            return treasureOffer(kDayOffer, *treasure);
    return std::nullopt;
}

int secondsLeftOf(int kind, int serverTime)
{
    static constexpr int64_t kDay = 86'400, kZoneOffset = 28'800, kWeekdays = 7;
    static constexpr int kFirstWeekday = 4; // 1970 began on a Thursday; Sunday is 0
    // The game's day begins at midnight of UTC+8, so the time is shifted by eight hours before it
    // is cut into days.
    const int64_t time = serverTime + kZoneOffset;
    const int64_t weekday = (time / kDay + kFirstWeekday) % kWeekdays;
    // Sunday is 0 and closes the week, so it has no further days, while Wednesday, 3, has 4. At
    // server time 0 it is Thursday, 8:00: 57,600 seconds are left of the day, and with 3 further
    // days 316,800 of the week.
    const int64_t furtherDays = kind == kWeekOffer ? (kWeekdays - weekday) % kWeekdays : 0;
    // Exactly at midnight a whole day is left, so the result doesn't reach 0.
    return static_cast<int>(kDay - time % kDay + furtherDays * kDay);
}

void buyOffer(const LimitedOffer& offer)
{
    if (offer.goodsId < 0)
        return;
    // Real money goes past the VIP level, the question and the check of the player's money below,
    // which concern the game's own currencies.
    if (offer.isRealMoney())
        return offer.isDayGift ? shop::takeDayGift() : payForTreasure(offer.goodsId);
    if (shop::vipLevel() < offer.vipLevel)
        return showMessageWarnFormat(shop::kNeedsVipFormat, offer.vipLevel);
    // The offer is captured as a copy, since the answer may come when the caller's is gone. What
    // the player holds is checked only after the consent.
    confirmGold(formatText(shop::kConfirmPriceFormat, shop::currencyName(offer.priceType), offer.price), [offer] {
        if (!shop::requireMoney(offer.priceType, offer.price))
            return;
        beginWait();
        mall().requestBuyPackGoods(offer.kind, offer.goodsId, 1);
    });
}
