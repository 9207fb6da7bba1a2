/*
 * Lends hero cells out of one pool that is made on first use, so that a list can be rebuilt
 * without creating its cells anew. A fetch takes the front idle cell, or makes one when none is
 * left, and a returned cell is taken off its parent before it counts as free.
 */
#include "Game/Ui/FollowerPanel/FollowerHeroItemCache.h"

#include "Game/Ui/FollowerPanel/UiFollowerHeroItem.h"

static constexpr int kFirstCells = 10;

static FollowerHeroItemCache* instance = nullptr;

FollowerHeroItemCache* FollowerHeroItemCache::getInstance()
{
    if (!instance)
        instance = new FollowerHeroItemCache;
    return instance;
}

void FollowerHeroItemCache::purgeInstance() { delete std::exchange(instance, nullptr); }

FollowerHeroItemCache::FollowerHeroItemCache()
    : cells(EntityCache::create())
{
    for (int i = 0; i < kFirstCells; ++i)
        cells->getFreeEntities().emplace_back(makeComponent<UiFollowerHeroItem>());
}

UiFollowerHeroItem* FollowerHeroItemCache::fetchHeroItem()
{
    EntityCache::Entities& idle = cells->getFreeEntities();
    if (idle.empty())
        idle.emplace_back(makeComponent<UiFollowerHeroItem>());
    auto* cell = static_cast<UiFollowerHeroItem*>(idle.front().get());
    cells->useEntity(cell);
    cell->clear();
    return cell;
}

void FollowerHeroItemCache::giveBackHeroItem(UiFollowerHeroItem* cell)
{
    if (!cell)
        return;
    // clear() doesn't lift the grey, so it would show on the next hero.
    cell->setGray(false);
    cell->removeFromParent();
    cells->freeEntity(cell);
}
