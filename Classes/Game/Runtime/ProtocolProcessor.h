#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

/// One incoming message of a handler class: its id, and the member function that takes it.
template <class Processor> struct Incoming {
    unsigned id;
    void (Processor::*handler)(unsigned id, const void* record, unsigned length);
};

/// Base of the handler classes: each asks the server for its feature's data and keeps what was answered. Its init()
/// calls clear(), then registerIncoming(kIncoming), then resets its state; its clear() calls
/// unregisterIncoming(kIncoming).
class ProtocolProcessor {
public:
    ProtocolProcessor(const ProtocolProcessor&) = delete;
    ProtocolProcessor& operator=(const ProtocolProcessor&) = delete;
    virtual ~ProtocolProcessor();

    /// Deletes every handler object; the getters make new ones. For the end of the process and for tests.
    static void purgeAll();

    template <class Processor>
    void registerFunction(unsigned id, void (Processor::*handler)(unsigned, const void*, unsigned))
    {
        registerHandler(id, static_cast<Handler>(handler));
    }
    /// Frees the id, whoever holds it.
    void unregisterFunction(unsigned id);

protected:
    ProtocolProcessor();

    template <class Processor, size_t N> void registerIncoming(const Incoming<Processor> (&incoming)[N])
    {
        for (const auto& [id, handler] : incoming)
            registerFunction(id, handler);
    }
    template <class Processor, size_t N> void unregisterIncoming(const Incoming<Processor> (&incoming)[N])
    {
        for (const auto& [id, handler] : incoming)
            unregisterFunction(id);
    }

private:
    using Handler = void (ProtocolProcessor::*)(unsigned, const void*, unsigned);
    void registerHandler(unsigned id, Handler handler);
};

/// What each of them has besides: one object, made when its getter is first called.
template <class Self> class SharedProcessor : public ProtocolProcessor {
protected:
    ~SharedProcessor() override { _instance = nullptr; }

    static Self* shared(bool initAtOnce = false)
    {
        if (!_instance) {
            _instance = new Self;
            if (initAtOnce)
                _instance->init();
        }
        return _instance;
    }

private:
    static inline Self* _instance = nullptr;
};

/// Where a counted record keeps its count, and where its entries start.
struct CountedRecord {
    size_t countAt = 4;
    size_t head = 8;
    bool isLoose = false; // any length will do: entries that the record does not hold are not counted
};
inline constexpr CountedRecord kLooseList { .isLoose = true };

/// The count of a counted record; nothing when it is negative or when the length is not exactly head + count × entry.
/// Everything that reads entries goes through here.
std::optional<int> countEntries(const void* record, unsigned length, size_t entrySize, CountedRecord layout = {});

/// Counts inside a record are outside input as well: its heroes stay within their array.
template <class Record> void limitHeroes(Record& record)
{
    if constexpr (requires { record.heroCount + std::size(record.heroes); })
        record.heroCount = std::clamp<int32_t>(record.heroCount, 0, std::size(record.heroes));
}

/// Copies the entries of a counted record into a fixed store, as many as fit, and clears the rest of it.
/// Returns how many were kept, or nothing (and the store stays as it is) when the length does not fit the count.
template <class Entry>
std::optional<int> copyEntries(
    const void* record, unsigned length, std::type_identity_t<std::span<Entry>> store, CountedRecord layout = {})
{
    static_assert(std::is_trivially_copyable_v<Entry>);
    const std::optional<int> count = countEntries(record, length, sizeof(Entry), layout);
    if (!count)
        return count;
    const size_t kept = std::min(static_cast<size_t>(*count), store.size());
    if (kept > 0)
        std::memcpy(store.data(), static_cast<const char*>(record) + layout.head, kept * sizeof(Entry));
    std::for_each_n(store.begin(), kept, limitHeroes<Entry>);
    std::fill(store.begin() + static_cast<std::ptrdiff_t>(kept), store.end(), Entry {});
    return static_cast<int>(kept);
}

/// The same into a vector, which takes all of them.
template <class Entry>
std::optional<int> copyEntries(
    const void* record, unsigned length, std::vector<Entry>& store, CountedRecord layout = {})
{
    const std::optional<int> count = countEntries(record, length, sizeof(Entry), layout);
    if (!count)
        return count;
    store.resize(static_cast<size_t>(*count));
    return copyEntries<Entry>(record, length, std::span<Entry>(store), layout);
}

/// A record of fixed form: null unless it has exactly the length of its struct. Valid during the handler's call.
template <class Record> const Record* readRecord(const void* record, unsigned length)
{
    static_assert(std::is_trivially_copyable_v<Record> && alignof(Record) <= 4, "a record is a packed struct");
    return record && length == sizeof(Record) ? static_cast<const Record*>(record) : nullptr;
}

/// A record of open length: null when it is shorter than its struct.
template <class Record> const Record* readHead(const void* record, unsigned length)
{
    static_assert(std::is_trivially_copyable_v<Record> && alignof(Record) <= 4, "a record is a packed struct");
    return record && length >= sizeof(Record) ? static_cast<const Record*>(record) : nullptr;
}

/// The same as a copy, in which everything is zero that the record lacks.
template <class Record> Record copyHead(const void* record, unsigned length)
{
    static_assert(std::is_trivially_copyable_v<Record> && alignof(Record) <= 4, "a record is a packed struct");
    Record copy {};
    if (record)
        std::memcpy(&copy, record, std::min<size_t>(length, sizeof(copy)));
    return copy;
}

/// Sends a record; its first field is the message id.
void sendBytes(const void* record, size_t length);
template <class Record> void sendRecord(const Record& record, size_t length = sizeof(Record))
{
    static_assert(std::is_trivially_copyable_v<Record> && alignof(Record) <= 4, "a record is a packed struct");
    static_assert(std::is_same_v<decltype(Record::id), int32_t> && offsetof(Record, id) == 0);
    sendBytes(&record, std::min(length, sizeof(Record)));
}

/// Sends a request that is its id and some numbers.
template <class... Words> void sendWords(int id, Words... words)
{
    const int32_t record[] = { id, static_cast<int32_t>(words)... };
    sendBytes(record, sizeof(record));
}

/// Fills a fixed-width field. A text of its width or longer leaves no terminator: readers use fieldText().
template <size_t N> void setField(char (&field)[N], std::string_view text)
{
    const size_t length = std::min(text.size(), N);
    std::copy_n(text.begin(), length, field); // unlike memcpy, also from no text at all
    std::memset(field + length, 0, N - length);
}

/// The same for fields that must end in a NUL: at most N - 1 bytes.
template <size_t N> void setFieldTerminated(char (&field)[N], std::string_view text)
{
    setField(field, text.substr(0, N - 1));
}
