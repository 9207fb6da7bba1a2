/*
 * Runs the list and the selection that the catalogue pages share. A click on a tab or a change of
 * a filter leads to refreshPage(), which asks the derived page for its types, mends the selection,
 * resizes the grid and shows the details. The grid reads entries by index when it fills its slots.
 */
#include "Game/Ui/ShowBookPanel/UiShowBookPage.h"

#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/ShowBookCells.h"

UiShowBookFilter* UiShowBookPage::bindFilter(const UiShowBookFilter::Look& look)
{
    return filters.emplace_back(keep(UiShowBookFilter::create(getBoundNode(), look, [this] { refreshPage(); })));
}

void UiShowBookPage::onShow()
{
    observe(kScreenTouched, &UiShowBookPage::onTopTouchEvent);
    onClickedTab(0);
}

void UiShowBookPage::onTopTouchEvent(const engine::Vec2& touched)
{
    for (UiShowBookFilter* filter : filters)
        filter->onScreenTouched(touched);
}

void UiShowBookPage::onClickedTab(int tab)
{
    if (tab == tabs->getSelected())
        return;
    tabs->select(tab);
    // Forgetting the selection makes refreshPage() choose the first entry of the new tab.
    selection = -1;
    refreshPage();
    grid->getListView()->jumpToTop();
}

void UiShowBookPage::refreshPage()
{
    entries = listEntries(tabs->getSelected());
    if (std::ranges::count(entries, selection) == 0)
        selection = entries.empty() ? -1 : entries.front();
    // entries must be replaced before the count is set, since fillSlot() indexes it without a
    // check.
    grid->setCount(static_cast<int>(entries.size()));
    showDetails(selection);
}

void UiShowBookPage::fillSlot(UiShowBookSlot* slot, int index) const
{
    slot->setType(entries[index]);
    slot->setSelected(entries[index] == selection);
}

void UiShowBookPage::select(int type)
{
    if (std::exchange(selection, type) == type)
        return;
    showDetails(type);
    grid->refreshRows();
}

void UiShowBookPage::moveSelection(int places)
{
    const auto count = std::ssize(entries);
    if (count == 0)
        return;
    // The remainder can be negative: with 5 entries, one step back from place 0 gives -1, and
    // adding 5 leads to place 4.
    const auto place = (std::ranges::find(entries, selection) - entries.begin() + places) % count;
    select(entries[static_cast<size_t>(place < 0 ? place + count : place)]);
}
