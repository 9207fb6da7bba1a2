#pragma once

#include "Game/Protocol/CommonRecords.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace sample {

/// Things that the player gets or pays.
using Goods = std::vector<AwardTriple>;

constexpr AwardTriple money(int economyType, int count) { return { kAwardMoney, economyType, count }; }
constexpr AwardTriple gold(int count) { return money(kGold, count); }
constexpr AwardTriple coin(int count) { return money(kCoins, count); }
constexpr AwardTriple forage(int count) { return { kAwardTroops, kForage, count }; }
constexpr AwardTriple prop(int propType, int count = 1) { return { kAwardProp, propType, count }; }

/// Three columns of a table, side by side, without the empty places.
template <size_t N> Goods goodsOf(const int (&types)[N], const int (&ids)[N], const int (&counts)[N])
{
    Goods goods;
    for (size_t i = 0; i < N; ++i)
        if (types[i] > 0)
            goods.push_back({ types[i], ids[i], counts[i] });
    return goods;
}

/// What a table's row gives.
template <class Record> Goods awardsOf(const Record& row)
{
    return goodsOf(row.awardType, row.awardParam, row.awardCount);
}

/// The first five, as records carry them.
inline AwardSlots slotsOf(const Goods& goods)
{
    AwardSlots slots {};
    for (size_t i = 0; i < std::min(goods.size(), std::size(slots.types)); ++i) {
        slots.types[i] = goods[i].type;
        slots.ids[i] = goods[i].awardId;
        slots.counts[i] = goods[i].count;
    }
    return slots;
}

} // namespace sample
