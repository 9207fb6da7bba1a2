#pragma once

#include "Game/Battle/Troop.h"
#include "Game/Runtime/EntityCache.h"

/// The battle's troops.
class TroopContainer {
public:
    static TroopContainer* sharedTroopContainer()
    {
        static TroopContainer container;
        return &container;
    }
    Troop* searchTroopById(int troopId) const // null for an unknown one
    {
        for (const auto& entity : cache->getUsedEntities())
            if (auto* troop = static_cast<Troop*>(entity.get()); troop->troopId == troopId)
                return troop;
        return nullptr;
    }
    void update(float) { }
    void destroy() { cache->removeAllEntities(); }

    engine::RefPtr<EntityCache> cache = EntityCache::create();
};
