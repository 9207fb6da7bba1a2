#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiListViewAutoCache.h"
#include "engine/widget/ListView.h"

/// A recycled list that knows the class of its rows: what bindList() and bindGrid() give. Call setCount() whenever the
/// entries have changed.
template <class Row> class UiList : public UiListViewAutoCache {
public:
    /// fill(Row* row, int index)
    template <class Fill> static UiList* create(Fill fill)
    {
        auto* list = engine::make<UiList>();
        list->setItemCreateCallBack([]() -> UiComponent* { return makeComponent<Row>(); });
        list->setItemInitCallBack([fill](UiComponent* row) { fill(static_cast<Row*>(row), row->getItemIndex()); });
        return list;
    }
    /// fill(Cell* cell, int index)
    template <class Fill> static UiList* createGrid(Fill fill)
    {
        static constexpr int kColumns = std::tuple_size_v<decltype(Row::cells)>;
        auto* grid = create([](Row*, int) { });
        grid->entriesPerRow = kColumns;
        grid->setItemInitCallBack([fill, grid](UiComponent* row) {
            int index = row->getItemIndex() * kColumns;
            for (auto* cell : static_cast<Row*>(row)->cells) {
                if (index < grid->getCount()) {
                    cell->show();
                    fill(cell, index++);
                } else {
                    cell->hide();
                }
            }
        });
        return grid;
    }

    Row* findRow(int index) const { return static_cast<Row*>(findItem(index)); } // null while it is out of view
    std::vector<Row*> getVisibleRows() const
    {
        std::vector<Row*> rows;
        while (UiComponent* row = getItem(static_cast<int>(rows.size())))
            rows.push_back(static_cast<Row*>(row));
        return rows;
    }
};

// Short lists, with all their rows at once. Each filling begins anew.

/// fillList<UiTaskCategoryItem>(list, 5, [](UiTaskCategoryItem* row, int index) { ... })
template <class Row, class Fill> void fillList(engine::ListView* list, int count, Fill fill)
{
    list->removeAllItems();
    for (int index = 0; index < count; ++index) {
        Row* row = makeComponent<Row>();
        row->autoToRootSize();
        row->setItemIndex(index);
        list->appendItem(row);
        fill(row, index);
    }
    list->doLayout();
}
/// The row at this place of a list that fillList() has filled, or null.
template <class Row> Row* rowAt(const engine::ListView* list, int index)
{
    return dynamic_cast<Row*>(list->getItem(index));
}
/// A tap on any row of a list.
void onRowChosen(engine::ListView* list, std::function<void(int index)> action, int sound = kClickSound);
