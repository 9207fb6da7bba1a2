#pragma once

#include "Game/Ui/Common/Cells/UiCellRow.h"

/// A row of a grid whose cells are reset when it leaves the view: they skip the card that they show already.
template <class Cell, int Count> class CardRow : public UiCellRow<Cell, Count> {
public:
    void onInit() override
    {
        UiCellRow<Cell, Count>::onInit();
        this->setTouchEnabled(false);
    }
    void onClose() override
    {
        for (Cell* cell : this->cells)
            cell->reset();
    }
    void setItemIndex(int row) override
    {
        UiComponent::setItemIndex(row);
        this->setName("item_name_" + std::to_string(row));
        if constexpr (requires(Cell& cell) { cell.setItemIndex(0); }) {
            if (row < 0)
                return onClose();
            for (int column = 0; column < Count; ++column)
                this->cells[column]->setItemIndex(row * Count + column);
        }
    }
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
