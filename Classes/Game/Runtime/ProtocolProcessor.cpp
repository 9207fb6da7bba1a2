/*
 * Keeps a list of the living handler objects and ties their lifetime to the dispatcher's table:
 * construction enters an object in the list, destruction removes it and frees its ids. It also
 * holds the length check for counted records and the way out to the network.
 */
#include "Game/Runtime/ProtocolProcessor.h"

#include "Game/Runtime/Net.h"
#include "Game/Runtime/ProtocolDispatcher.h"

static std::vector<ProtocolProcessor*>& processors()
{
    static auto* const all = new std::vector<ProtocolProcessor*>; // outlives every static handler
    return *all;
}

ProtocolProcessor::ProtocolProcessor() { processors().push_back(this); }

ProtocolProcessor::~ProtocolProcessor()
{
    std::erase(processors(), this);
    ProtocolDispatcher::sharedProtocolDispatcher()->unregisterProcessor(this);
}

void ProtocolProcessor::purgeAll()
{
    // Each destructor shortens the list itself, so an iterator would not survive the loop.
    while (!processors().empty())
        delete processors().back();
}

void ProtocolProcessor::registerHandler(unsigned id, Handler handler)
{
    ProtocolDispatcher::sharedProtocolDispatcher()->registerProcessFunc(id, this, handler);
}

void ProtocolProcessor::unregisterFunction(unsigned id)
{
    ProtocolDispatcher::sharedProtocolDispatcher()->unregisterProcessFunc(id);
}

std::optional<int> countEntries(const void* record, unsigned length, size_t entrySize, CountedRecord layout)
{
    int32_t count;
    if (!record || length < layout.head || layout.countAt + sizeof(count) > layout.head)
        return std::nullopt;
    std::memcpy(&count, static_cast<const char*>(record) + layout.countAt, sizeof(count));
    if (count < 0)
        return std::nullopt;
    // With head 8, entries of 12 bytes, length 32 and count 5, this gives 2.
    if (layout.isLoose)
        return static_cast<int>(std::min<size_t>(static_cast<size_t>(count), (length - layout.head) / entrySize));
    // Computed in 64 bits, so a huge count cannot wrap round to a matching length.
    if (layout.head + static_cast<uint64_t>(count) * entrySize != length)
        return std::nullopt;
    return count;
}

void sendBytes(const void* record, size_t length)
{
    Net::sharedNet()->sendPackToServer(record, static_cast<unsigned>(length));
}
