#include "Game/Framework/UiRowCache.h"

#include "Game/Framework/UiComponent.h"

static UiComponent* asRow(engine::Ref* entity) { return static_cast<UiComponent*>(entity); }

bool UiRowCache::init()
{
    pool = EntityCache::create();
    return true;
}

UiComponent* UiRowCache::getItem(int index) const
{
    const auto& used = pool->getUsedEntities();
    return index >= 0 && index < std::ssize(used) ? asRow(used[index]) : nullptr;
}

UiComponent* UiRowCache::findItem(int slot) const
{
    for (const auto& entity : pool->getUsedEntities()) {
        if (asRow(entity)->getItemIndex() == slot)
            return asRow(entity);
    }
    return nullptr;
}

UiComponent* UiRowCache::makeRow()
{
    UiComponent* row = createRow ? createRow() : nullptr;
    if (!row)
        return nullptr;
    row->setItemIndex(-1);
    row->setHome(getView());
    pool->addEntity(row);
    return row;
}

UiComponent* UiRowCache::reuseRow(int slot)
{
    if (pool->getFreeEntities().empty())
        return nullptr;
    UiComponent* row = asRow(pool->getFreeEntities().front());
    row->open();
    row->setItemIndex(slot);
    pool->useEntity(row);
    return row;
}

/// Where a row's layout has its middle, seen from the point by which the row is placed. Some layouts are drawn around
/// that point, others to the right and above it.
static engine::Vec2 middleOf(const UiComponent* row)
{
    const engine::Rect box = row->getRootNode()->getBoundingBox();
    const engine::Vec2 anchor = row->getAnchorPoint();
    const engine::Size size = row->getContentSize();
    return { box.midX() - anchor.x * size.width, box.midY() - anchor.y * size.height };
}

/// In the middle of its slot.
void UiRowCache::placeRow(UiComponent* row, engine::Node* holder)
{
    const engine::RefPtr<UiComponent> kept = row;
    row->removeFromParent(false);
    holder->addChild(row);
    const engine::Size size = holder->getContentSize();
    const auto centre = [&] { row->setPosition(engine::Vec2 { size.width / 2, size.height / 2 } - middleOf(row)); };
    centre();
    if (!initRow)
        return;
    initRow(row);
    centre(); // it may have another scale now
}

void UiRowCache::freeItem(UiComponent* row)
{
    if (!row)
        return;
    const engine::RefPtr<UiComponent> kept = row;
    row->close();
    row->setItemIndex(-1);
    row->removeFromParent(false); // a cell that was tapped ends its animation in its next slot
    pool->freeEntity(row);
}

void UiRowCache::freeRows()
{
    while (!pool->getUsedEntities().empty())
        freeItem(asRow(pool->getUsedEntities().front()));
}
