/*
 * Checks how records become frames on a TCP connection and how lost or failed connections are
 * noticed. The first group drives one conn_info over a socket pair without threads, so bytes move
 * just when a test calls flushdata() or recvdata(). The second group uses Net and Client on real
 * loopback sockets, where other threads do the work and the tests wait with eventually(). The
 * helper frame() builds the expected bytes, a two-byte length and the record, and so checks the
 * wire format as well as the contents. Net is one shared object, which the fixture clears before
 * it is initialised again.
 */
#include "Game/Runtime/Client.h"

#include "Game/Runtime/Net.h"
#include "tests/support/GameTest.h"
#include "tests/support/Loopback.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

/// Waits for the transport's threads, at most some seconds.
template <class Condition> bool eventually(Condition condition)
{
    // 4000 rounds with a sleep of one millisecond last at least four seconds, and a condition that
    // holds at once costs no sleep. It is evaluated anew in each round, so it may do work itself,
    // such as pumping messageLoop().
    for (int i = 0; i < 4000; ++i) {
        if (condition())
            return true;
        ::usleep(1000);
    }
    return false;
}

/// One connection between two sockets of this process, without threads.
struct ConnectionTest : testing::Test {
    // The default ring of 64 bytes is small on purpose: a few short records reach its end, and a
    // single one can fill it.
    explicit ConnectionTest(size_t ring = 64)
    {
        int ends[2];
        ::socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0, ends);
        // Both ends are non-blocking, so recvdata() returns when nothing has arrived instead of
        // hanging the test. The other end plays the remote side and is closed by the fixture
        // itself.
        connection.reinit(ends[0], ring, ring);
        peer = ends[1];
    }
    ~ConnectionTest() override
    {
        connection.close();
        ::close(peer);
    }
    // Takes one record out of what recvdata() has buffered. An empty string means that getpack()
    // had nothing to give, so it cannot be told from a record without bytes.
    std::string next()
    {
        // The largest number that two length bytes can express, so no frame is longer than this
        // buffer.
        char buffer[65'535];
        unsigned length = 0;
        return connection.getpack(buffer, length) ? std::string(buffer, length) : "";
    }

    conn_info connection;
    int peer;
};

TEST_F(ConnectionTest, FramesCrossTheEndOfBothRingsAtEveryPosition)
{
    // Records of 4 to 36 bytes make frames of 6 to 38 bytes. None fills the ring of 64, but a few
    // in a row pass its end, and the changing lengths shift the place where a frame is split.
    for (unsigned i = 0; i < 500; ++i) {
        const std::string record(4 + i % 33, static_cast<char>('a' + i % 26));
        ASSERT_EQ(connection.putpack(record.data(), static_cast<unsigned>(record.size())), 0);
        ASSERT_EQ(connection.flushdata(), 0);
        ASSERT_EQ(receiveAll(peer, 100), frame(record));
        ASSERT_TRUE(sendAll(peer, frame(record)));
        ASSERT_EQ(connection.recvdata(), 0);
        ASSERT_EQ(next(), record);
        // The second read finds nothing: the frame was consumed whole, and no byte of it is left
        // to be taken for the next length.
        ASSERT_EQ(next(), "");
    }
}

TEST_F(ConnectionTest, AFrameIsHandedOutWhenItsLastByteIsThere)
{
    const std::string stream = frame("first") + frame("x") + frame("third");
    // The stream has 7 + 3 + 7 = 17 bytes, so there are 18 cuts, some of them between the two
    // bytes of a length. At 0 and 17 one part is empty, and recvdata() must return 0 for that too.
    for (size_t cut = 0; cut <= stream.size(); ++cut) {
        std::string records;
        for (const std::string_view part :
            { std::string_view(stream).substr(0, cut), std::string_view(stream).substr(cut) }) {
            sendAll(peer, part);
            ASSERT_EQ(connection.recvdata(), 0);
            // Takes out all complete frames and leaves a partial one buffered, so that the second
            // part can complete it.
            for (std::string record; !(record = next()).empty();)
                records += record + ' ';
        }
        EXPECT_EQ(records, "first x third ") << cut;
    }
}

TEST_F(ConnectionTest, AnEmptyFrameDropsWhatIsBuffered)
{
    // Both frames arrive in one read, and the second is dropped although it is complete. The
    // connection goes on working: a frame sent later is read as usual.
    sendAll(peer, frame("") + frame("lost"));
    ASSERT_EQ(connection.recvdata(), 0);
    EXPECT_EQ(next(), "");
    sendAll(peer, frame("kept"));
    ASSERT_EQ(connection.recvdata(), 0);
    EXPECT_EQ(next(), "kept");
}

TEST_F(ConnectionTest, RefusesWhatDoesNotFit)
{
    const std::string record(65'535, 'x');
    EXPECT_EQ(connection.putpack(record.data(), 62), -1); // with its length it would fill all 64 bytes
    // 61 bytes and two of length make 63, the most that a ring of 64 takes. Nothing is flushed
    // afterwards, so even a record of one byte finds no room.
    EXPECT_EQ(connection.putpack(record.data(), 61), 0);
    EXPECT_EQ(connection.putpack(record.data(), 1), -1);
    EXPECT_EQ(connection.putpack(record.data(), 65'535), -1);
    sendAll(peer, std::string(64, 'x'));
    EXPECT_EQ(connection.recvdata(), -1); // nobody took anything out: the ring is full
}

struct ClientTest : GameTest {
    ClientTest()
    {
        // Slots still taken by an earlier test would shift the indices that these tests expect to
        // count from 0.
        Net::sharedNet()->clear();
        Net::sharedNet()->init(); // real sockets
    }
    bool open() const { return Net::sharedNet()->open("127.0.0.1", server.getPort(), false); }

    Loopback server;
};

// Keeps the last record of type 7 and counts the losses. The handler gets the record with its four
// leading type bytes, which is why the test can compare it with all that was sent.
struct Echo final : ProtocolProcessor, NetListener {
    Echo() { registerFunction(7, &Echo::process); }
    void process(unsigned, const void* record, unsigned length)
    {
        last.assign(static_cast<const char*>(record), length);
    }
    void NetLoseConnected() override { ++losses; }
    void NetHasConnected() override { }
    std::string last;
    int losses = 0;
};

TEST_F(ClientTest, CarriesRecordsBothWaysAndNoticesTheEnd)
{
    auto* echo = new Echo;
    Net* net = Net::sharedNet();
    net->setListener(echo);
    ASSERT_TRUE(open());
    const int peer = server.accept();

    // The type 7 with its low byte first, then the payload. The length 4 is given explicitly,
    // since a C string would end at the first zero.
    const std::string record = std::string("\7\0\0\0", 4) + std::string(20'000, 'x');
    net->sendPackToServer(record.data(), static_cast<unsigned>(record.size()));
    const std::string arrived = receiveAll(peer, record.size() + 2);
    EXPECT_EQ(arrived, frame(record));
    // The peer returns the very bytes it got, so one record tests the framing in both directions.
    sendAll(peer, arrived);
    EXPECT_TRUE(eventually([&] {
        net->messageLoop();
        return echo->last == record;
    }));

    // One byte is half a length. The close that follows must be reported as a loss, and not leave
    // the reader waiting for the rest.
    sendAll(peer, "\x10"); // dies in the middle of a frame
    ::close(peer);
    EXPECT_TRUE(eventually([&] {
        net->messageLoop();
        return echo->losses == 1;
    }));
    EXPECT_EQ(net->getCurrentNetIdx(), -1);
}

TEST_F(ClientTest, ALossOfTheOldConnectionLeavesTheNewOneAlone)
{
    auto* echo = new Echo;
    Net* net = Net::sharedNet();
    net->setListener(echo);
    ASSERT_TRUE(open());
    const int gateway = server.accept();
    // The gateway connection has slot 0; this one takes slot 1 and becomes the current one.
    ASSERT_TRUE(open());
    const int game = server.accept();
    ::close(gateway);
    ::usleep(20'000); // the reader looks every 3 ms
    // Without the pause and these rounds a loss might merely not have been delivered yet, and a
    // count of zero would prove nothing.
    net->messageLoop();
    net->messageLoop();
    EXPECT_EQ(echo->losses, 0);
    EXPECT_EQ(net->getCurrentNetIdx(), 1);
    ::close(game);
    EXPECT_TRUE(eventually([&] {
        net->messageLoop();
        return echo->losses == 1;
    }));
}

/// Nothing ends a line that dies in a tunnel, but for this.
TEST_F(ClientTest, ALineThatTakesNothingForTwentySecondsIsLost)
{
    ASSERT_TRUE(open());
    const int peer = server.accept();
    sockaddr_in ours {}, other {};
    socklen_t length = sizeof(ours);
    ::getpeername(peer, reinterpret_cast<sockaddr*>(&ours), &length);
    // The client does not reveal its descriptor, so it is searched for: the peer's remote port is
    // the client's local port. Descriptors that are no sockets fail in getsockname(), and the
    // accepted socket has the server's port, so neither matches.
    for (int socket = 3; socket < 1024; ++socket) {
        length = sizeof(other);
        if (::getsockname(socket, reinterpret_cast<sockaddr*>(&other), &length) != 0 || other.sin_port != ours.sin_port)
            continue;
        unsigned milliseconds = 0;
        length = sizeof(milliseconds);
        ::getsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, &length);
        // The option counts in milliseconds. Reading it back spares the test a wait of twenty
        // seconds.
        EXPECT_EQ(milliseconds, 20'000);
        return;
    }
    FAIL() << "the client has no socket";
}

/// A server whose queue is full answers nobody, as a silent network does.
TEST_F(ClientTest, ASilentServerIsLeftAndItsLateAnswerDropped)
{
    const Loopback silent(0);
    auto* client = new Client(2, 64, 64);
    const ClientPtr owner(client);
    ASSERT_EQ(client->ConnectTo("127.0.0.1", silent.getPort(), false), 0); // fills the queue
    // Shortened after the first connection, so that one still has the usual time to succeed.
    client->longestConnecting = std::chrono::milliseconds(20);
    EXPECT_EQ(client->ConnectTo("127.0.0.1", silent.getPort(), false), -1);

    ::close(silent.accept());
    const int late = silent.accept(); // it has asked again meanwhile
    pollfd end { late, POLLIN, 0 };
    char byte;
    EXPECT_EQ(::poll(&end, 1, 4000), 1) << "it stays open, and nobody knows it";
    // Zero bytes mean that the other side has closed. A connection still open would give -1 here,
    // because MSG_DONTWAIT does not wait.
    EXPECT_EQ(::recv(late, &byte, 1, MSG_DONTWAIT), 0);
    ::close(late);
}

TEST_F(ClientTest, AClosedSlotRestsForFiveSeconds)
{
    for (unsigned i = 0; i < Net::kSlots; ++i) {
        ASSERT_TRUE(open());
        EXPECT_EQ(Net::sharedNet()->getCurrentNetIdx(), static_cast<int>(i));
    }
    EXPECT_FALSE(open()); // all are taken
    // Slot 3 is now the single one not in use, but it must rest first. After six seconds it is the
    // one that open() finds.
    Net::sharedNet()->disconnect(3);
    EXPECT_FALSE(open());
    step(6);
    EXPECT_TRUE(open());
    EXPECT_EQ(Net::sharedNet()->getCurrentNetIdx(), 3);
}

TEST_F(ClientTest, AFailedOpenKeepsTheConnection)
{
    ASSERT_TRUE(open());
    const unsigned short nobody = Loopback().getPort(); // closed again at once
    EXPECT_FALSE(Net::sharedNet()->open("127.0.0.1", nobody, false));
    // The failed attempt must neither close slot 0 nor make another slot current.
    EXPECT_EQ(Net::sharedNet()->getCurrentNetIdx(), 0);
}

} // namespace
