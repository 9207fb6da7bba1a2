/*
 * Runs the shared connection through sending, losing, opening and closing. Listener counts what
 * the connection reports, and Feature is a handler that can close the connection while a record is
 * being processed.
 */
#include "Game/Runtime/Net.h"

#include "tests/support/GameTest.h"

namespace {

struct Listener final : NetListener {
    void NetLoseConnected() override { ++losses; }
    void NetHasConnected() override { ++connects; }
    int losses = 0;
    int connects = 0;
};

struct Feature final : ProtocolProcessor {
    void process(unsigned, const void* record, unsigned length)
    {
        ++calls;
        // The id takes the first four bytes, so index 1 is the value a test passes to receive.
        if (length == 8 && static_cast<const int32_t*>(record)[1] == 1)
            Net::sharedNet()->close();
    }
    int calls = 0;
};

#pragma pack(push, 1)
struct Ask {
    int32_t id = 56;
    int32_t what;
};
#pragma pack(pop)

using NetTest = GameTest;

TEST_F(NetTest, SendsOnlyWithAConnection)
{
    sendRecord(Ask { .what = 7 });
    EXPECT_EQ(sent<Ask>().what, 7);
    Net::sharedNet()->sendPackToServer(nullptr, 4);
    Net::sharedNet()->sendPackToServer("abcd", 0);
    Net::sharedNet()->close();
    sendRecord(Ask {});
    // No data, no length and no connection each send nothing, so the first record stays the only
    // one.
    EXPECT_EQ(allSent().size(), 1U);
}

TEST_F(NetTest, ReportsALossOnceAndACloseNever)
{
    Listener listener;
    Net::sharedNet()->setListener(&listener);
    loseConnection();
    Net::sharedNet()->messageLoop();
    // The loss was reported by the loop before, so this one must not count it again.
    Net::sharedNet()->messageLoop();
    EXPECT_EQ(listener.losses, 1);
    EXPECT_EQ(Net::sharedNet()->getCurrentNetIdx(), -1);

    EXPECT_TRUE(Net::sharedNet()->open("recorded", 1, false));
    Net::sharedNet()->close();
    Net::sharedNet()->messageLoop();
    EXPECT_EQ(listener.connects, 1);
    EXPECT_EQ(listener.losses, 1);
}

TEST_F(NetTest, AHandlerThatClosesEndsTheLoop)
{
    auto* feature = new Feature; // deleted with all handlers
    feature->registerFunction(9, &Feature::process);
    receive(9, { 0 });
    receive(9, { 1 });
    receive(9, { 0 }); // stays unread
    EXPECT_EQ(feature->calls, 2);
}

} // namespace
