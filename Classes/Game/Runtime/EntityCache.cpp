/*
 * Moves entities between the lists of used and idle ones, each list entry holding a reference.
 * Entities marked for freeing are in a third list as well until transferBeFrees() makes them idle.
 */
#include "Game/Runtime/EntityCache.h"

#include <algorithm>
#include <utility>

static void move(engine::Ref* entity, EntityCache::Entities& from, EntityCache::Entities& to)
{
    const auto found = std::ranges::find(from, entity, &engine::RefPtr<engine::Ref>::get);
    // An entity that isn't in the source list is left alone, so freeing it twice doesn't make it
    // idle twice.
    if (found == from.end())
        return;
    // The reference moves along, so the entity stays alive throughout.
    to.push_back(std::move(*found));
    from.erase(found);
}

void EntityCache::addEntity(engine::Ref* entity) { used.emplace_back(entity); }

void EntityCache::freeEntity(engine::Ref* entity) { move(entity, used, idle); }

void EntityCache::useEntity(engine::Ref* entity) { move(entity, idle, used); }

void EntityCache::addBeFreeEntity(engine::Ref* entity) { toBeFreed.emplace_back(entity); }

void EntityCache::transferBeFrees()
{
    const Entities entities = std::exchange(toBeFreed, {});
    for (const auto& entity : entities)
        freeEntity(entity);
}

void EntityCache::removeAllEntities()
{
    // Releasing an entity may run code that looks at the pool: it is empty by then.
    const Entities dropped[] = { std::exchange(used, {}), std::exchange(idle, {}), std::exchange(toBeFreed, {}) };
}
