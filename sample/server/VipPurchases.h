#pragma once

#include "Game/Data/PlayerTables.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

#include <optional>

namespace sample {

/// The prices after so many purchases of today; nothing when the player's VIP level allows no more.
inline std::optional<VipBuyPriceConfig> nextPurchase(const Player& player, int bought, int VipLevelConfig::* limit)
{
    const auto levels = readTable<VipLevelConfig>();
    const auto prices = readTable<VipBuyPriceConfig>();
    const VipLevelConfig* level = findRow(levels, player.attributes.vipLevel);
    if (!level || bought >= level->*limit || prices.empty())
        return std::nullopt;
    const VipBuyPriceConfig* next = findRow(prices, bought + 1);
    return next ? *next : prices.back();
}

} // namespace sample
