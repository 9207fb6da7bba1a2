#pragma once

#include "Game/Battle/SoldierKinds.h"
#include "Game/Data/Columns.h"
#include "engine/scene/Node.h"

#include <cstdint>

/// The halves of the board as the player sees it.
enum BoardSide { kOwnSide = 0, kEnemySide = 1 };

/// Rounded up; 0 without a positive divisor.
constexpr int divideUp(int value, int divisor)
{
    return divisor > 0 ? static_cast<int>((int64_t { value } + divisor - 1) / divisor) : 0;
}

/// Of length 1, or zero between equal points.
inline engine::Vec2 directionBetween(engine::Vec2 from, engine::Vec2 to)
{
    const float distance = from.distance(to);
    return distance > 0 ? (to - from) * (1 / distance) : engine::Vec2 {};
}

/// One step on the way, never beyond its end.
inline engine::Vec2 stepTowards(engine::Vec2 from, engine::Vec2 to, float step)
{
    const float distance = from.distance(to);
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

inline engine::Vec2 toPoint(const int (&pair)[2])
{
    return { static_cast<float>(pair[0]), static_cast<float>(pair[1]) };
}

/// What stands lower on the screen is drawn in front, in bands of 8 units, or of 2 to the power of `shift`.
/// The layer is sorted again only when the node changes its band.
inline void sortByDepth(engine::Node& node, int shift = 3)
{
    if (const int z = -(truncate(node.getPositionY()) >> shift); z != node.getLocalZOrder())
        node.setLocalZOrder(z);
}
