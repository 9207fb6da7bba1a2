#pragma once

#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/ProtocolProcessor.h"

#include <functional>
#include <gtest/gtest.h>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <vector>

class RecordingClient;

/// Fresh singletons, a connection that records what is sent, a clock stepped by hand, no window.
class GameTest : public testing::Test {
protected:
    GameTest();
    ~GameTest() override;

    // --- The server answers ---

    /// A record as the server sends it: its first word is the id.
    template <class Record> void receive(const Record& record)
    {
        static_assert(std::is_trivially_copyable_v<Record>);
        receiveBytes({ reinterpret_cast<const char*>(&record), sizeof(record) });
    }
    /// An id and the 32-bit words behind it.
    void receive(int id, std::initializer_list<int32_t> words);
    /// A counted record: id, count, entries.
    template <class Entry> void receiveList(int id, std::initializer_list<Entry> entries)
    {
        receiveList(id, std::vector<Entry>(entries));
    }
    template <class Entry> void receiveList(int id, const std::vector<Entry>& entries)
    {
        const int32_t head[] = { id, static_cast<int32_t>(entries.size()) };
        std::string bytes(reinterpret_cast<const char*>(head), sizeof(head));
        bytes.append(reinterpret_cast<const char*>(entries.data()), entries.size() * sizeof(Entry));
        receiveBytes(bytes);
    }
    /// Goes the whole way: connection, frame loop, dispatcher, handler.
    void receiveBytes(std::string_view record);

    // --- What the client asked for ---

    /// The last request of this type, or of this id where several have one form. The test fails when there was none.
    template <class Record> Record sent(int id = Record {}.id) const
    {
        Record record {};
        const std::string* bytes = lastSent(id);
        if (bytes && bytes->size() <= sizeof(record))
            std::memcpy(static_cast<void*>(&record), bytes->data(), bytes->size());
        else
            ADD_FAILURE() << "request " << id << (bytes ? " is too long" : " was not sent");
        return record;
    }
    /// How often a request went out.
    int sentCount(int id) const;
    /// Every request since the start, or since forget(), as bytes.
    const std::vector<std::string>& allSent() const;
    std::vector<int> sentIds() const;

    // --- What the client announced ---

    /// How often this number was posted on the bus.
    int posted(int message) const;
    /// All of them in their order.
    const std::vector<int>& allPosted() const { return posts; }
    /// Looks at the record, which is valid during the post only.
    template <class Payload, class Handler> void whenPosted(Message<Payload> message, Handler look)
    {
        lookers[message] = hearing<Payload>(std::move(look));
    }
    void whenPosted(int message, std::function<void(const void*)> look) { lookers[message] = std::move(look); }

    /// Drops what was recorded so far.
    void forget();

    /// A configuration table of the test's own, in place of what was there: table("herograde.csv", "Grade,Rank\n1,1").
    void table(const std::string& file, std::string_view content);

    /// The time goes on. It starts at 2024-03-05 04:00:00 UTC, noon of the game day.
    void step(double seconds);
    /// Connects through real sockets from now on, for tests that bring a server of their own.
    void useSockets();
    /// The server or the network ended the connection; the next frame notices.
    void loseConnection();
    /// Singletons, connection, clock and chance as at the test's beginning.
    void startAnew();

    std::vector<std::string> requests; // as bytes

private:
    struct OwnTables;

    const std::string* lastSent(int id) const;

    RecordingClient* connection = nullptr; // owned by the network facade; null after useSockets()
    std::vector<int> posts;
    std::map<int, std::function<void(const void*)>> lookers;
    std::unique_ptr<OwnTables> tables; // from the first table() on
};
