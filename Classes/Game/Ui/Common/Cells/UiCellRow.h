#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

/// A row of a grid that is nothing but its cells.
template <class Cell, size_t N> class UiCellRow : public UiComponent {
public:
    void onInit() override
    {
        bindParts(cells, cellNames());
        autoToRootSize();
    }
    Cell* getItem(int index) const { return index >= 0 && index < std::ssize(cells) ? cells[index] : nullptr; }

    std::array<Cell*, N> cells {};

private:
    virtual const char* cellNames() const { return "item_%d"; }
};
