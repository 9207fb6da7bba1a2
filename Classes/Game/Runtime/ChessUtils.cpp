/*
 * Converts between cells of the battle board, points on the flat board and points on the screen.
 * The board is read anew from the user's data at each call, so nothing is kept that a change of
 * board could outdate. worldToView() expects a flat point, so a cell goes through
 * getGridPosPosition() first, as in viewScale().
 */
#include "Game/Runtime/ChessUtils.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/User.h"

#include <cmath>

static constexpr float kRadians = 0.017453292F;

static engine::Vec2 anchorOf(const BattleMapAttribute& board)
{
    return { static_cast<float>(board.anchorX), static_cast<float>(board.anchorY) };
}

bool ChessUtils::isValideGridPos(const GridPos& cell)
{
    const BattleMapAttribute board = user().getBattleMapAttribute();
    return cell.column >= 0 && cell.column < board.cols && cell.row >= 0 && cell.row < board.rows;
}

engine::Vec2 ChessUtils::getGridPosPosition(const GridPos& cell)
{
    const BattleMapAttribute board = user().getBattleMapAttribute();
    // The half leads to the middle of the cell: with cells 40 wide and the anchor at 100, column 2
    // gives 2.5 * 40 + 100 = 200.
    return { static_cast<float>((cell.column + 0.5) * board.cellWidth + board.anchorX),
        static_cast<float>((cell.row + 0.5) * board.cellHeight + board.anchorY) };
}

GridPos ChessUtils::getPositionGridPos(engine::Vec2 point)
{
    const BattleMapAttribute board = user().getBattleMapAttribute();
    if (board.cellWidth == 0 || board.cellHeight == 0)
        return { -1, -1 }; // options without a board: no cell
    const engine::Vec2 offset = point - anchorOf(board);
    // The cast cuts off the fraction: an offset of 100 in cells 40 wide is 2.5, thus column 2.
    return { .row = static_cast<int>(offset.y / static_cast<float>(board.cellHeight)),
        .column = static_cast<int>(offset.x / static_cast<float>(board.cellWidth)) };
}

engine::Vec2 ChessUtils::worldToView(engine::Vec2 point)
{
    const GameOptions* options = GameOptions::GetInst();
    const engine::Vec2 anchor = anchorOf(user().getBattleMapAttribute());
    if (point == anchor)
        return point;
    const engine::Vec2 offset = point - anchor;
    const float length = offset.length();
    // Turned first, then squashed in height only: an offset of (100, 0) with 90 degrees and a
    // stretch of 0.5 becomes (0, 50).
    const float direction = std::atan2(offset.y, offset.x) + options->chessBoardDegree * kRadians;
    return { anchor.x + length * std::cos(direction),
        anchor.y + options->chessBoardStretch * length * std::sin(direction) };
}

float ChessUtils::viewScale(const GridPos& a, const GridPos& b)
{
    const engine::Vec2 from = getGridPosPosition(a);
    const engine::Vec2 to = getGridPosPosition(b);
    return worldToView(from).distance(worldToView(to)) / from.distance(to);
}
