#pragma once

#include "engine/scene/Node.h"

#include <span>

// The bar and the rows of marks that cells draw.

/// What is left of a troop, unrounded; 0 of a troop of none.
inline float troopPercent(int soldiers, int capacity)
{
    return capacity == 0 ? 0 : static_cast<float>(soldiers * 100.0 / capacity);
}

/// Shows the first so many of a row, and hides the others.
inline void showMarks(std::span<engine::Node* const> marks, int count)
{
    for (int i = 0; i < std::ssize(marks); ++i)
        marks[i]->setVisible(i < count);
}
