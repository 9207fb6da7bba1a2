#pragma once

#include "Game/Runtime/EntityCache.h"
#include "Game/Runtime/Singleton.h"

/// What the five pools of a battle share: `Pool` is the one object that hands out `Entity` and takes it back.
template <class Pool, class Entity> class BattlePool : public engine::Ref, public Singleton<Pool> {
public:
    BattlePool() { BattlePool::init(); }
    static void purgeManager() { BattlePool::purgeInstance(); }
    virtual bool init()
    {
        nextTag = 1;
        cache = EntityCache::create();
        return true;
    }
    void destroy() { cache->removeAllEntities(); }

    int getUsedCount() const { return static_cast<int>(cache->getUsedEntities().size()); }
    /// The first of those in use for which `fits` answers true, or null.
    template <class Fits> Entity* findUsed(Fits fits) const { return find(cache->getUsedEntities(), fits); }

protected:
    /// The first free one that fits; it is in use from now on.
    template <class Fits> Entity* takeFree(Fits fits)
    {
        Entity* entity = find(cache->getFreeEntities(), fits);
        if (entity)
            cache->useEntity(entity);
        return entity;
    }
    Entity* takeNew(Entity* entity)
    {
        if (entity)
            cache->addEntity(entity);
        return entity;
    }
    /// Every use has a tag of its own, which tells a remembered object from the same one used again.
    Entity* tagged(Entity* entity)
    {
        if (entity)
            entity->setTag(nextTag++);
        return entity;
    }

    /// Runs `step` on all in use, and frees those for which it answers true. A step may take more from the pool.
    template <class Step> void sweep(Step step)
    {
        const EntityCache::Entities& entities = cache->getUsedEntities();
        for (size_t i = 0, count = entities.size(); i < count && i < entities.size(); ++i)
            if (const engine::RefPtr<Entity> entity = static_cast<Entity*>(entities[i].get()); step(*entity))
                cache->addBeFreeEntity(entity);
        cache->transferBeFrees();
    }

private:
    template <class Fits> static Entity* find(const EntityCache::Entities& entities, Fits fits)
    {
        for (const auto& each : entities)
            if (auto* entity = static_cast<Entity*>(each.get()); fits(*entity))
                return entity;
        return nullptr;
    }

    engine::RefPtr<EntityCache> cache;
    int nextTag = 1;
};
