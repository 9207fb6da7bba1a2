#pragma once

#include "Game/Framework/UiComponent.h"

/// A row of a grid, which only makes its cells and keeps them. Each class of it names its layout and its cells.
template <class Cell, int Count> class CardRow : public UiComponent {
public:
    void onInit() override
    {
        bindParts(cells, cellNames);
        autoToRootSize();
        setTouchEnabled(false);
    }
    /// Cells skip the card that they show already, so they have to forget it.
    void onClose() override
    {
        for (Cell* cell : cells)
            cell->reset();
    }
    void setItemIndex(int row) override
    {
        UiComponent::setItemIndex(row);
        setName("item_name_" + std::to_string(row));
        if constexpr (requires(Cell & cell) { cell.setItemIndex(0); }) {
            if (row < 0)
                return onClose();
            for (int column = 0; column < Count; ++column)
                cells[column]->setItemIndex(row * Count + column);
        }
    }
    Cell* getItem(int column) const { return column >= 0 && column < Count ? cells[column] : nullptr; }

    std::array<Cell*, Count> cells {};

protected:
    explicit CardRow(const char* numberedName)
        : cellNames(numberedName)
    {
    }

private:
    const char* cellNames;
};

/// The cells of the rows in view, hidden ones too.
template <class Grid> auto visibleCells(const Grid* grid)
{
    std::vector<typename decltype(grid->findRow(0)->cells)::value_type> all;
    for (const auto* row : grid->getVisibleRows())
        all.insert(all.end(), row->cells.begin(), row->cells.end());
    return all;
}

/// The first of them whose getter gives this value, or null.
template <class Grid, class Getter> auto* findCell(const Grid* grid, Getter getter, int value)
{
    const auto cells = visibleCells(grid);
    const auto found = std::find_if(cells.begin(), cells.end(),
        [&](const auto* cell) { return cell->getBoundNode()->isVisible() && std::invoke(getter, cell) == value; });
    return found == cells.end() ? nullptr : *found;
}
