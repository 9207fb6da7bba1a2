#pragma once

#include "sample/server/Player.h"

#include <concepts>
#include <utility>

namespace sample {

/// How many things wait behind one of the notification dots. Only a change is told.
inline void setDot(Player& player, int32_t S2CContentTips::* dot, std::integral auto waiting)
{
    const auto count = static_cast<int32_t>(waiting);
    if (std::exchange(player.tips.*dot, count) != count)
        player.sendTips();
}

} // namespace sample
