#pragma once

#include <array>

class ProtocolProcessor;

/// Which handler takes which incoming message.
class ProtocolDispatcher {
public:
    static constexpr unsigned kIds = 512;
    using Handler = void (ProtocolProcessor::*)(unsigned id, const void* record, unsigned length);

    static ProtocolDispatcher* sharedProtocolDispatcher();
    static void purgeProtocolDispatcher();

    /// Frees every id.
    void init();
    /// A taken id keeps its handler: who wants to take it over frees it first.
    void registerProcessFunc(unsigned id, ProtocolProcessor* processor, Handler handler);
    /// Frees the id, whoever holds it.
    void unregisterProcessFunc(unsigned id);
    /// Frees what this processor still holds.
    void unregisterProcessor(const ProtocolProcessor* processor);
    /// The record starts with its 32-bit id. Unknown ids are ignored.
    void dispatchMessage(const char* record, unsigned length);

private:
    struct Entry {
        ProtocolProcessor* processor = nullptr;
        Handler handler = nullptr;
    };
    std::array<Entry, kIds> entries;
};
