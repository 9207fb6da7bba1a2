#pragma once

#include "engine/base/Types.h"

/// A cell of the battle board.
struct GridPos {
    int row = 0;
    int column = 0;

    friend bool operator==(const GridPos&, const GridPos&) = default;
};

/// Where the cells of the battle board lie. The board is flat; the screen shows it turned and squashed, which makes it
/// look slanted.
class ChessUtils {
public:
    static bool isValideGridPos(const GridPos& cell);
    static engine::Vec2 getGridPosPosition(const GridPos& cell); // its centre on the flat board
    static GridPos getPositionGridPos(engine::Vec2 point);
    static engine::Vec2 worldToView(engine::Vec2 point);
    /// How much the way between two different cells shrinks on the screen.
    static float viewScale(const GridPos& a, const GridPos& b);
};
