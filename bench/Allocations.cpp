/*
 * Replaces the global new and delete, so that each plain `new` raises one count for the program
 * and one for its thread. Array forms arrive here too, through the library's defaults.
 */
#include "bench/Allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<size_t> allocations = 0;
static thread_local size_t ownAllocations = 0;

size_t countAllocations() { return allocations; }
size_t countOwnAllocations() { return ownAllocations; }

void* operator new(size_t size)
{
    allocations.fetch_add(1, std::memory_order_relaxed);
    ++ownAllocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
