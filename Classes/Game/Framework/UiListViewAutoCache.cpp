/*
 * Shows a long list with few row objects: the list view has a slot for each row, but only slots in
 * view hold a row from the pool. A new count resizes the list and restores the scroll position,
 * while jumps and scrolling lead to updateView(), which frees the rows out of view and then fills
 * the slots. With a fixed pool rows are not made on demand; a repeating action adds one at a time
 * until a screenful is held.
 */
#include "Game/Framework/UiListViewAutoCache.h"

#include "Game/Framework/UiComponent.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/widget/ListView.h"

#include <algorithm>
#include <cmath>

static constexpr int kGrowTag = 10240;
static constexpr float kGrowSeconds = 0.1f;
static constexpr float kFadeSeconds = 0.3f;

UiListViewAutoCache* UiListViewAutoCache::create() { return engine::make<UiListViewAutoCache>(); }

UiListViewAutoCache::~UiListViewAutoCache() = default;

void UiListViewAutoCache::setListView(engine::ListView* view, bool withFixedPool)
{
    // Must come before `list` changes, since freeAllItem() does nothing without a list.
    if (!view)
        freeAllItem();
    // The timer runs on the old view, so it has to be stopped while that is still at hand.
    if (list)
        list->stopActionByTag(kGrowTag);
    list = view;
    if (!list)
        return;
    fixedPool = withFixedPool;
    // A panel may let go of this object before its list ends.
    const engine::WeakPtr<UiListViewAutoCache> weak = this;
    list->setJumpCallback([weak] {
        if (weak)
            weak->updateView();
    });
    list->addEventListener([weak](engine::ScrollView*, engine::ScrollView::Event event) {
        // Moves caused by doLayout() in resize() are skipped, because resize() calls updateView()
        // itself once the layout is done.
        if (event == engine::ScrollView::kContainerMoved && weak && !weak->inLayout)
            weak->updateView();
    });
    if (!fixedPool)
        return;
    engine::Action* grow = engine::repeatForever(engine::sequence(engine::delay(kGrowSeconds), engine::call([weak] {
        if (weak)
            weak->onTimerTick();
    })));
    grow->setTag(kGrowTag);
    list->runAction(grow);
}

int UiListViewAutoCache::getHeldRows() const
{
    return static_cast<int>(pool->getUsedEntities().size() + pool->getFreeEntities().size());
}

/// One screen full and one more.
int UiListViewAutoCache::getNeededRows() const
{
    const engine::Widget* model = list->getItemModel();
    if (!model)
        return 1;
    const bool vertical = list->getDirection() == engine::ScrollView::Direction::Vertical;
    const auto along = [vertical](engine::Size size) { return vertical ? size.height : size.width; };
    const float row = along(model->getContentSize());
    // A list 500 long with rows of 120 shows up to 5 of them, so 6 are needed. A model without
    // length would divide by zero and counts as 1.
    return row > 0 ? static_cast<int>(std::ceil(along(list->getContentSize()) / row)) + 1 : 1;
}

void UiListViewAutoCache::onTimerTick()
{
    const int needed = getNeededRows();
    if (getHeldRows() >= needed)
        return;
    UiComponent* row = makeRow();
    if (!row)
        return;
    // The new row goes to the pool first, because with a fixed pool obtainItem() takes idle rows
    // and makes none.
    pool->freeEntity(row);
    updateView();
    // Stopped only after updateView(): obtainItem() fades rows in while this action exists, and
    // the last row should fade in too.
    if (getHeldRows() >= needed)
        list->stopActionByTag(kGrowTag);
}

// Tries the row already at this slot, then an idle one, then a new one. With a fixed pool the
// result can be null, and the slot stays empty until a later call finds an idle row.
UiComponent* UiListViewAutoCache::obtainItem(int slot)
{
    if (UiComponent* row = findItem(slot)) {
        row->setOpacity(255);
        return row;
    }
    if (UiComponent* row = reuseRow(slot)) {
        // An idle row may still be fading or waiting from its last use, which would spoil the
        // opacity set below.
        row->stopAllActions();
        const bool growing = list && list->getActionByTag(kGrowTag);
        row->setOpacity(growing ? 0 : 255);
        if (growing)
            row->runAction(engine::fadeIn(kFadeSeconds));
        return row;
    }
    if (fixedPool)
        return nullptr;
    UiComponent* row = makeRow();
    if (row)
        row->setItemIndex(slot);
    return row;
}

void UiListViewAutoCache::freeAllItem()
{
    if (list)
        freeRows();
}

void UiListViewAutoCache::updateView()
{
    if (!list)
        return;
    // A handler called on the way may drop the last reference to this object; this one keeps it
    // alive to the end.
    const engine::RefPtr<UiListViewAutoCache> alive = this;
    int first = -1;
    int last = -1;
    list->getVisibleRange(first, last);
    if (first >= 0 && last >= 0) {
        freeRowsOutside(first, last); // first, so that their objects serve the slots that came into view
        for (int slot = first; slot <= last && slot < list->getItemCount(); ++slot) {
            UiComponent* row = obtainItem(slot);
            engine::Widget* holder = list->getItem(slot);
            // A row that already sits in its slot is left alone, so scrolling by one slot places
            // just the row that came in.
            if (row && row->getParent() != holder)
                placeRow(row, holder);
        }
    }
    if (viewUpdated)
        viewUpdated();
}

void UiListViewAutoCache::freeRowsOutside(int first, int last)
{
    const auto& used = pool->getUsedEntities();
    // `used` is the pool's own collection, which shrinks as rows are freed. The index therefore
    // moves on only past a row that stays; otherwise the entry that takes the freed place would be
    // missed.
    for (size_t i = 0; i < used.size();) {
        // Keeps the row alive through the callback and its removal from the collection.
        const engine::RefPtr<UiComponent> row = static_cast<UiComponent*>(used[i].get());
        const int slot = row->getItemIndex();
        if (slot >= first && slot <= last) {
            ++i;
            continue;
        }
        if (freeRow)
            freeRow(row);
        freeItem(row);
    }
}

void UiListViewAutoCache::refreshRows()
{
    // A copy, so that initRow may change the pool during the loop.
    const EntityCache::Entities used = pool->getUsedEntities();
    for (const auto& row : used) {
        if (initRow)
            initRow(static_cast<UiComponent*>(row.get()));
    }
}

/// Slots that a row's removal left shrunk or faded.
void UiListViewAutoCache::removeSpoiltSlots()
{
    const engine::Widget* model = list->getItemModel();
    // A copy, since removeItem() changes the list's children. resize() sets the item count
    // afterwards, which makes up for the slots removed here.
    const std::vector<engine::RefPtr<engine::Node>> children = list->getChildren();
    for (const auto& slot : children) {
        if (model
            && (slot->getOpacity() != model->getOpacity() || slot->getScaleX() != model->getScaleX()
                || slot->getScaleY() != model->getScaleY()))
            list->removeItem(list->getIndex(dynamic_cast<engine::Widget*>(slot.get())));
    }
}

engine::Node* UiListViewAutoCache::getView() const { return list; }

void UiListViewAutoCache::setEmptyNote(engine::Node* note)
{
    emptyNote = note;
    note->setVisible(false);
}

void UiListViewAutoCache::setCount(int entries)
{
    // Keeps the player's place, measured from the top; a list that had no rows starts at the top.
    const bool hasRows = list && list->getItemCount() > 0;
    showEntries(entries, hasRows ? HelperUtils::getListViewPositionToTop(list) : engine::Vec2 {});
}

void UiListViewAutoCache::setCountFromTop(int entries)
{
    // A scroll still under way would carry the list off from the top again.
    if (list)
        list->stopAutoScroll();
    showEntries(entries, {});
}

void UiListViewAutoCache::showEntries(int entries, engine::Vec2 position)
{
    entryCount = std::max(entries, 0);
    if (emptyNote)
        emptyNote->setVisible(entryCount == 0);
    // Rounds up: 10 entries at 4 to a row need 3 rows, and no entries need none.
    resize((entryCount + entriesPerRow - 1) / entriesPerRow);
    scrollToPosition(position);
}

void UiListViewAutoCache::resize(int count)
{
    if (!list)
        return;
    if (!fixedPool) {
        // Fills the pool ahead of updateView(), but not beyond the entries: with 6 rows needed, a
        // count of 4 and 1 held, it makes 3. A failed makeRow() still counts down, so the loop
        // ends.
        for (int missing = std::min(getNeededRows(), count) - getHeldRows(); missing > 0; --missing) {
            if (UiComponent* row = makeRow())
                pool->freeEntity(row);
        }
    }
    // Rows leave their slots before any slot is removed or laid out anew.
    freeAllItem();
    removeSpoiltSlots();
    for (const auto& slot : list->getChildren())
        slot->stopAllActions(); // it may still be on its way up to the place of a row that has left
    list->setItemCount(count);
    inLayout = true;
    list->doLayout();
    inLayout = false;
    const engine::Widget* model = list->getItemModel();
    const bool overflows = model
        && static_cast<int>(model->getContentSize().height * static_cast<float>(count)) > list->getContentSize().height;
    if (overflows)
        HelperUtils::enableListViewScrollBar(list);
    else
        list->setScrollBarEnabled(false);
    // Comes after the layout, as the visible range depends on where the slots now lie.
    updateView();
}

void UiListViewAutoCache::scrollToPosition(engine::Vec2 position)
{
    if (!list)
        return;
    const engine::Size inner = list->getInnerContainerSize();
    const engine::Size view = list->getContentSize();
    if (list->getDirection() == engine::ScrollView::Direction::Horizontal) {
        const float least = std::trunc(view.width - inner.width);
        list->setInnerContainerPosition({ std::clamp(position.x, std::min(least, 0.0f), 0.0f), position.y });
    } else if (list->getDirection() == engine::ScrollView::Direction::Vertical) {
        // The top of a vertical list is at view minus inner height. For 500 and 1200 that is -700,
        // so a position of 0 gives -700, 200 gives -500, and 900 stops at 0, the bottom. If the
        // content is smaller than the view, the lower bound becomes 0, since std::clamp needs it
        // no higher than the upper one.
        const float least = std::trunc(view.height - inner.height);
        list->setInnerContainerPosition({ position.x, std::clamp(position.y + least, std::min(least, 0.0f), 0.0f) });
    }
}
