#pragma once

#include "Game/Ui/ShowBookPanel/UiShowBookFilter.h"

class UiShowBookSlot;

/// What the book's two pages share: a grid of types, narrowed by tabs and filters, of which one is selected.
class UiShowBookPage : public UiBindComponent {
public:
    /// Each time that it is shown, the page is back on "all". Its filters stay.
    void onShow() override;
    void onHide() override { stopObserving(); }
    void refreshPage();
    void onClickedTab(int tab); // 0 is "all"
    void onTopTouchEvent(const engine::Vec2& touched);
    const std::vector<int>& getEntries() const { return entries; }

protected:
    virtual std::vector<int> listEntries(int tab) const = 0;
    virtual void showDetails(int type) = 0; // one that the table lacks leaves them as they are

    template <class Row> void bindPage(const UiNames& tabNames)
    {
        UiList<Row>* rows = nullptr;
        bindGrid(rows, "list_items", [this](UiShowBookSlot* slot, int index) { fillSlot(slot, index); });
        grid = rows;
        bindTabs(tabs, tabNames, [this](int tab) { onClickedTab(tab); });
    }
    UiShowBookFilter* bindFilter(const UiShowBookFilter::Look& look);
    void select(int type);
    /// Round the ends.
    void moveSelection(int places);

private:
    void fillSlot(UiShowBookSlot* slot, int index) const;

    UiListViewAutoCache* grid = nullptr;
    UiTabs* tabs = nullptr;
    std::vector<UiShowBookFilter*> filters;
    std::vector<int> entries;
    int selection = -1;
};
