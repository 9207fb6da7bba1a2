#pragma once

#include "engine/base/Ref.h"

#include <vector>

/// A pool of reusable objects: those in use, and the idle ones that are taken instead of creating new ones.
class EntityCache : public engine::Ref {
public:
    using Entities = std::vector<engine::RefPtr<engine::Ref>>;

    static EntityCache* create() { return engine::make<EntityCache>(); }
    virtual bool init() { return true; }

    void addEntity(engine::Ref* entity);
    void freeEntity(engine::Ref* entity);
    void useEntity(engine::Ref* entity);
    /// Stays in use until transferBeFrees(): for objects that the current pass still needs.
    void addBeFreeEntity(engine::Ref* entity);
    void transferBeFrees();
    void removeAllEntities();

    Entities& getUsedEntities() { return used; }
    Entities& getFreeEntities() { return idle; }

private:
    Entities used;
    Entities idle;
    Entities toBeFreed;
};
