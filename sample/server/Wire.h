#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

#include <string>
#include <vector>

namespace sample {

/// What a client asked for. Whatever it left out reads as 0 or as an empty text.
class Request {
public:
    explicit Request(std::string_view bytes)
        : record(bytes)
    {
    }
    int id() const { return word(0); }
    /// Word 0 is the id.
    int word(int index) const
    {
        int32_t value = 0;
        copy(&value, static_cast<size_t>(index) * sizeof(value), sizeof(value));
        return value;
    }
    template <class Record> Record as() const
    {
        static_assert(std::is_trivially_copyable_v<Record>);
        Record whole {};
        std::memset(static_cast<void*>(&whole), 0, sizeof(whole));
        copy(&whole, 0, sizeof(whole));
        return whole;
    }

private:
    void copy(void* to, size_t offset, size_t length) const
    {
        if (offset < record.size())
            std::memcpy(to, record.data() + offset, std::min(length, record.size() - offset));
    }
    std::string_view record;
};

/// Sends records of every kind to one client.
class Sender {
public:
    static constexpr size_t kLongestRecord = 65'534;

    virtual void sendBytes(std::string_view record) = 0;

    template <class Record> void send(const Record& record, size_t length = sizeof(Record))
    {
        static_assert(std::is_trivially_copyable_v<Record> && alignof(Record) <= 4, "a record is a packed struct");
        sendBytes({ reinterpret_cast<const char*>(&record), length });
    }
    /// An id and the words behind it.
    template <class... Words> void sendWords(int id, Words... words)
    {
        const int32_t record[] = { id, static_cast<int32_t>(words)... };
        sendBytes({ reinterpret_cast<const char*>(record), sizeof(record) });
    }
    /// An id and one entry.
    template <class Entry> void sendEntry(int id, const Entry& entry)
    {
        static_assert(std::is_trivially_copyable_v<Entry> && alignof(Entry) <= 4, "an entry is a packed struct");
        std::string record(reinterpret_cast<const char*>(&id), sizeof(int32_t));
        sendBytes(record.append(reinterpret_cast<const char*>(&entry), sizeof(entry)));
    }
    /// A counted record, with as many entries as one frame holds.
    template <class Entries> void sendList(int id, const Entries& entries)
    {
        sendListWith(std::array<int32_t, 2> { id, 0 }, entries);
    }
    /// What one frame does not hold follows entry by entry.
    template <class Entry> void sendLongList(int id, int addId, const std::vector<Entry>& entries)
    {
        sendList(id, entries);
        for (size_t i = (kLongestRecord - 2 * sizeof(int32_t)) / sizeof(Entry); i < entries.size(); ++i)
            sendEntry(addId, entries[i]);
    }
    /// A counted record with a longer head, whose last word takes the count.
    template <size_t N, class Entries> void sendListWith(std::array<int32_t, N> head, const Entries& entries)
    {
        using Entry = std::remove_cvref_t<decltype(*std::data(entries))>;
        static_assert(std::is_trivially_copyable_v<Entry>);
        const size_t count = std::min(std::size(entries), (kLongestRecord - sizeof(head)) / sizeof(Entry));
        head.back() = static_cast<int32_t>(count);
        std::string record(reinterpret_cast<const char*>(head.data()), sizeof(head));
        record.append(reinterpret_cast<const char*>(std::data(entries)), count * sizeof(Entry));
        sendBytes(record);
    }

protected:
    ~Sender() = default;
};

} // namespace sample
