/*
 * Routes incoming records to their handlers through a table indexed by message id. Processors
 * claim ids in it, dispatchMessage() reads the id from a record's first four bytes and calls
 * whoever holds it, and unregistering empties the entry for the next claimant.
 */
#include "Game/Runtime/ProtocolDispatcher.h"

#include "Game/Runtime/ProtocolProcessor.h"

#include <cassert>
#include <cstdint>
#include <cstring>

static ProtocolDispatcher* instance = nullptr;

ProtocolDispatcher* ProtocolDispatcher::sharedProtocolDispatcher()
{
    if (!instance)
        instance = new ProtocolDispatcher;
    return instance;
}

void ProtocolDispatcher::purgeProtocolDispatcher()
{
    delete instance;
    instance = nullptr;
}

void ProtocolDispatcher::init() { entries = {}; }

void ProtocolDispatcher::registerProcessFunc(unsigned id, ProtocolProcessor* processor, Handler handler)
{
    assert(id < kIds && "raise kIds: its records would be dropped");
    if (id < kIds && !entries[id].processor)
        entries[id] = { processor, handler };
}

void ProtocolDispatcher::unregisterProcessFunc(unsigned id)
{
    if (id < kIds)
        entries[id] = {};
}

void ProtocolDispatcher::unregisterProcessor(const ProtocolProcessor* processor)
{
    for (Entry& entry : entries) {
        if (entry.processor == processor)
            entry = {};
    }
}

void ProtocolDispatcher::dispatchMessage(const char* record, unsigned length)
{
    uint32_t id;
    if (!record || length < sizeof(id))
        return;
    // Copied out because the bytes need not be aligned for a 32-bit read.
    std::memcpy(&id, record, sizeof(id));
    if (id >= kIds)
        return;
    // Taken by value, so a handler may free or reassign its own id while it runs.
    const Entry entry = entries[id];
    if (entry.processor && entry.handler)
        std::invoke(entry.handler, entry.processor, id, record, length);
}
