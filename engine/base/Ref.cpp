#include "engine/base/Ref.h"

#include <atomic>
#include <thread>
#include <vector>

namespace engine {

static constexpr int kDying = 1 << 30;

static std::atomic<std::thread::id>& mainThread()
{
    static std::atomic<std::thread::id> id = std::this_thread::get_id();
    return id;
}

void becomeMainThread() { mainThread() = std::this_thread::get_id(); }

[[maybe_unused]] static bool isMainThread()
{
    return mainThread().load(std::memory_order_relaxed) == std::this_thread::get_id();
}

static std::vector<Ref*>& pool()
{
    static std::vector<Ref*> objects;
    return objects;
}

Ref::~Ref()
{
    if (weakCell)
        weakCell->target = nullptr;
    unwatch(weakCell);
}

void Ref::retain()
{
    assert(references > 0 && isMainThread());
    ++references;
}

void Ref::release()
{
    assert(references > 0 && isMainThread());
    if (--references > 0)
        return;
    // Borrowers lose it before its members go. Who takes a reference meanwhile, and gives it back, ends nothing twice.
    if (weakCell)
        weakCell->target = nullptr;
    references = kDying;
    delete this;
}

Ref* Ref::autorelease()
{
    pool().push_back(this);
    return this;
}

Ref::WeakCell* Ref::watch()
{
    if (!weakCell)
        weakCell = new WeakCell { this, 1 }; // the object itself is the first
    ++weakCell->watchers;
    return weakCell;
}

void Ref::unwatch(WeakCell* cell)
{
    if (cell && --cell->watchers == 0)
        delete cell;
}

void drainAutoreleasePool()
{
    // A destructor may autorelease again: go on until nothing is left.
    while (!pool().empty()) {
        std::vector<Ref*> objects;
        objects.swap(pool());
        for (Ref* object : objects)
            object->release();
        if (pool().empty()) {
            objects.clear();
            objects.swap(pool()); // its memory serves the next frame
        }
    }
}

} // namespace engine
