/*
 * Keeps row objects on the current page and its neighbours while the view itself holds all pages,
 * most of them empty. resize() makes the pages, and each move of the container runs updateView(),
 * which frees the rows that fell out of range and fills the pages that came into it.
 */
#include "Game/Framework/UiPageViewAutoCache.h"

#include "Game/Framework/UiComponent.h"
#include "engine/widget/ListView.h"

#include <algorithm>

UiPageViewAutoCache* UiPageViewAutoCache::create() { return engine::make<UiPageViewAutoCache>(); }

UiPageViewAutoCache::~UiPageViewAutoCache() = default;

void UiPageViewAutoCache::setPageView(engine::PageView* view)
{
    // Done first, as freeAllItem() needs the old view.
    if (!view)
        freeAllItem();
    pages = view;
    if (!pages)
        return;
    // Weak, because the view keeps this callback and the cache keeps the view.
    pages->addEventListener(
        [weak = engine::WeakPtr(this)](engine::ScrollView* sender, engine::ScrollView::Event event) {
            const engine::RefPtr<UiPageViewAutoCache> alive = weak.get();
            if (!alive || event != engine::ScrollView::kContainerMoved)
                return;
            alive->updateView();
            if (alive->pageMoved)
                alive->pageMoved(sender, event);
        });
}

UiComponent* UiPageViewAutoCache::obtainItem(int page)
{
    if (UiComponent* row = findItem(page))
        return row;
    if (UiComponent* row = reuseRow(page))
        return row;
    UiComponent* row = makeRow();
    if (row)
        row->setItemIndex(page);
    return row;
}

void UiPageViewAutoCache::freeAllItem()
{
    if (!pages)
        return;
    freeRows();
    pages->removeAllPages();
}

void UiPageViewAutoCache::resize(int count)
{
    if (count <= 0 || !pages)
        return;
    freeAllItem();
    for (int page = 0; page < count; ++page)
        pages->appendDefaultPage();
    // placeRow() centres a row by its page's size, so the layout comes first.
    pages->doLayout();
    updateView();
}

void UiPageViewAutoCache::updateView()
{
    const int count = pages ? pages->getPageCount() : 0;
    if (count < 1)
        return;
    const int center = pages->getCurrentPageIndex();
    // Of five pages, page 0 gives 0 to 1, page 2 gives 1 to 3 and page 4 gives 3 to 4.
    const int first = std::max(center, 1) - 1;
    const int last = std::min(center + 1, count - 1);
    // A copy, since freeItem() changes the list. Freed rows can then be reused below.
    const EntityCache::Entities used = pool->getUsedEntities();
    for (const auto& entity : used) {
        auto* row = static_cast<UiComponent*>(entity.get());
        if (row->getItemIndex() < first || row->getItemIndex() > last)
            freeItem(row);
    }
    for (int page = first; page <= last; ++page) {
        UiComponent* row = obtainItem(page);
        // A row already on its page is not filled again at every move.
        if (row && row->getParent() != pages->getPage(page))
            placeRow(row, pages->getPage(page));
    }
}

engine::Node* UiPageViewAutoCache::getView() const { return pages; }
