#pragma once

#include <cassert>
#include <cstddef>
#include <type_traits>
#include <utility>

namespace engine {

/// Base of everything that is shared: nodes, actions and plain managers alike. Counted on the main thread only.
/// A class inherits it once and not virtually, so that member functions can be called through this base.
class Ref {
public:
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;
    virtual ~Ref();

    void retain();
    void release();
    /// Gives the caller's reference to the pool, which drops it at the end of the frame.
    Ref* autorelease();
    int getReferenceCount() const { return references; }

protected:
    Ref() = default;

private:
    template <class T> friend class WeakPtr;
    struct WeakCell {
        Ref* target;
        int watchers;
    };
    WeakCell* watch();
    static void unwatch(WeakCell* cell);

    int references = 1;
    WeakCell* weakCell = nullptr; // exists from the first WeakPtr on
};

/// From now on the thread that calls this is the main thread. Until then it is the first that counted.
void becomeMainThread();

/// Drops the references that autorelease() gave away. The frame does so after drawing.
void drainAutoreleasePool();

/// Owns one reference.
template <class T> class RefPtr {
public:
    RefPtr() = default;
    RefPtr(std::nullptr_t) { }
    RefPtr(T* object)
        : pointer(object)
    {
        if (pointer)
            pointer->retain();
    }
    RefPtr(const RefPtr& other)
        : RefPtr(other.pointer)
    {
    }
    RefPtr(RefPtr&& other) noexcept
        : pointer(std::exchange(other.pointer, nullptr))
    {
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    RefPtr(const RefPtr<U>& other)
        : RefPtr(other.get())
    {
    }
    ~RefPtr()
    {
        if (pointer)
            pointer->release();
    }
    RefPtr& operator=(RefPtr other) noexcept
    {
        std::swap(pointer, other.pointer);
        return *this;
    }

    T* get() const { return pointer; }
    T* operator->() const { return pointer; }
    T& operator*() const { return *pointer; }
    operator T*() const { return pointer; }

private:
    T* pointer = nullptr;
};

/// Borrows: becomes null when the object dies.
template <class T> class WeakPtr {
public:
    WeakPtr() = default;
    WeakPtr(std::nullptr_t) { }
    WeakPtr(T* object)
        : cell(object ? static_cast<Ref*>(object)->watch() : nullptr)
    {
    }
    WeakPtr(const WeakPtr& other)
        : WeakPtr(other.get())
    {
    }
    WeakPtr(WeakPtr&& other) noexcept
        : cell(std::exchange(other.cell, nullptr))
    {
    }
    ~WeakPtr() { Ref::unwatch(cell); }
    WeakPtr& operator=(WeakPtr other) noexcept
    {
        std::swap(cell, other.cell);
        return *this;
    }

    T* get() const { return cell ? static_cast<T*>(cell->target) : nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    operator T*() const { return get(); }

private:
    Ref::WeakCell* cell = nullptr;
};

/// create() of every class: construct, init, hand over to the pool; null when init() refuses.
template <class T, class... Arguments> T* make(Arguments&&... arguments)
{
    auto* object = new T;
    if (!object->init(std::forward<Arguments>(arguments)...)) {
        object->release();
        return nullptr;
    }
    object->autorelease();
    return object;
}

} // namespace engine
