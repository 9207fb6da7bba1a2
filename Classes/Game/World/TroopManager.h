#pragma once

#include "Game/Runtime/EntityCache.h"
#include "Game/Runtime/Singleton.h"

#include <unordered_map>

/// All five, with their figures.
void purgeTroopManagers();

/// What the managers of all kinds of map troops share: there is one of each, and it pools its figures and finds them
/// by their id.
template <class Manager, class Troop> class TroopManager : public Singleton<Manager> {
public:
    static void purgeInstance()
    {
        if (TroopManager::m_pInstance)
            TroopManager::m_pInstance->freeAllTroop();
        Singleton<Manager>::purgeInstance();
    }
    virtual ~TroopManager() = default;

    /// Null when it has no figure.
    Troop* getTroop(int id) const
    {
        const auto found = troopsById.find(id);
        return found == troopsById.end() ? nullptr : found->second;
    }
    int getTroopCount() const { return static_cast<int>(troopsById.size()); }

    void freeTroop(int id)
    {
        if (const auto held = troopsById.extract(id)) {
            held.mapped()->destroy();
            pool->freeEntity(held.mapped());
        }
    }
    virtual void freeAllTroop()
    {
        freeTroopsIf([](const Troop&) { return true; });
    }
    /// After a new list: the others are gone.
    template <class Records> void keepTroopsOf(const Records& records)
    {
        freeTroopsIf([&records](const Troop& troop) { return !records.getById(troop.getTroopID()); });
    }

protected:
    TroopManager() = default;

    /// A visible figure for an id that has none.
    Troop* takeTroop(int id)
    {
        Troop* troop = takeFrom<Troop>(*pool, &Troop::create);
        troop->setTroopID(id);
        troopsById.emplace(id, troop);
        return troop;
    }
    template <class Entity> static Entity* takeFrom(EntityCache& cache, Entity* (*create)())
    {
        if (cache.getFreeEntities().empty())
            cache.addEntity(create());
        else
            cache.useEntity(cache.getFreeEntities().front());
        auto* entity = static_cast<Entity*>(cache.getUsedEntities().back().get());
        entity->setVisible(true);
        return entity;
    }
    /// The action neither makes nor frees a figure.
    template <class Action> void forEachTroop(Action action) const
    {
        for (const auto& used : pool->getUsedEntities())
            action(static_cast<Troop&>(*used));
    }
    template <class Test> void freeTroopsIf(Test isOver)
    {
        const EntityCache::Entities& used = pool->getUsedEntities();
        for (size_t i = 0; i < used.size();) {
            if (auto& troop = static_cast<Troop&>(*used[i]); isOver(troop))
                freeTroop(troop.getTroopID());
            else
                ++i;
        }
    }
    void freeTroopsAndPool()
    {
        TroopManager::freeAllTroop();
        pool->removeAllEntities();
    }

    /// Also the manager's name on the bus, where it hears once what concerns all of its figures.
    const engine::RefPtr<EntityCache> pool = EntityCache::create();

private:
    std::unordered_map<int, Troop*> troopsById;
};
