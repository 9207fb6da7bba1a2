/*
 * Carries length-prefixed records over TCP for a fixed number of connection slots. Sending only
 * queues a record in the slot's outgoing ring, and the write thread passes it to the socket; the
 * read thread fills the incoming ring, from which the caller fetches whole records. Both threads
 * and the callers share the slots under one recursive mutex. Nothing moves before Startup(), and a
 * slot comes into use through ConnectTo(). Whichever side notices a failure closes the slot, which
 * reports the loss through the callback.
 */
#include "Game/Runtime/Client.h"

#include "Game/Runtime/TimeUtils.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <future>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <string>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

static constexpr unsigned kLengthBytes = 2;
static constexpr unsigned kLongestRecord = 65'534;
static constexpr unsigned kLongRecord = 16'384; // longer ones are sent with a warning
static constexpr unsigned kShortRecord = 3;
static constexpr int kRestSeconds = 5;
static constexpr int kSocketSendBuffer = 262'144;
static constexpr int kSocketReceiveBuffer = 524'288;
static constexpr unsigned kSilentMilliseconds = 20'000; // then a line that takes nothing any more counts as lost
static constexpr int kSecondsBeforeNextAddress = 2; // a host may have several, of which one is silent
static constexpr auto kReadPause = std::chrono::milliseconds(3);
static constexpr auto kWritePause = std::chrono::milliseconds(15);

static bool wouldBlock() { return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR; }

// --- Ring ---

void Ring::reset(size_t size)
{
    bytes.resize(size);
    read = write = 0;
}

// Once write has gone on at the start, it is the smaller one: with 10 bytes, read 7 and write 2, 2
// + 10 - 7 = 5 are used.
size_t Ring::used() const { return write >= read ? write - read : write + bytes.size() - read; }

void Ring::put(const void* data, size_t length)
{
    // The part up to the end of the buffer goes first and the rest to its start; without a wrap
    // the second copy has length 0.
    const size_t first = std::min(length, bytes.size() - write);
    std::memcpy(bytes.data() + write, data, first);
    std::memcpy(bytes.data(), static_cast<const char*>(data) + first, length - first);
    filled(length);
}

void Ring::peek(void* data, size_t length) const
{
    const size_t first = std::min(length, bytes.size() - read);
    std::memcpy(data, bytes.data() + read, first);
    std::memcpy(static_cast<char*>(data) + first, bytes.data(), length - first);
}

std::span<const char> Ring::nextUsed() const
{
    return { bytes.data() + read, write >= read ? write - read : bytes.size() - read };
}

// With 10 bytes, read 3 and write 8, room() is 4 but only 2 lie before the end. The next call
// offers the other 2 from the start.
std::span<char> Ring::nextRoom() { return { bytes.data() + write, std::min(room(), bytes.size() - write) }; }

// --- One connection ---

bool conn_info::isFree(int now) const { return !isOpen() && std::abs(int64_t { now } - closeTime) > kRestSeconds; }

void conn_info::reinit(int newSocket, size_t sendRing, size_t receiveRing)
{
    outgoing.reset(sendRing);
    incoming.reset(receiveRing);
    socket = newSocket;
}

int conn_info::close()
{
    // The -1 lets closeSlot() report a loss just once, even when several places notice it.
    if (!isOpen())
        return -1;
    // isFree() counts the rest of the slot from here.
    closeTime = TimeUtils::currentTime();
    ::close(std::exchange(socket, -1));
    return 0;
}

int conn_info::putpack(const void* record, unsigned length)
{
    // A record for a closed slot is dropped, yet the caller gets 0 as if it had been queued.
    if (!isOpen())
        return 0;
    uint16_t messageId = 0;
    // The id serves the log lines only. A record shorter than two bytes leaves the remaining bytes
    // of the id at 0.
    std::memcpy(&messageId, record, std::min<size_t>(length, sizeof(messageId)));
    if (length > kLongestRecord) {
        std::printf("ERROR: Client[%4d]: Send buffer too long! size:%d   pid:%d\n", index, length, messageId);
        return -1;
    }
    if (length > kLongRecord)
        std::printf("Warning: Client[%4d]: Send buffer too long! size:%d   pid:%d\n", index, length, messageId);
    // Only logged: the short record is still queued.
    if (length <= kShortRecord)
        std::printf("ERROR: Client[%4d]: Send buffer too small! size:%d   pid:%d\n", index, length, messageId);
    // Prefix and record are checked together before either is written, so the stream never holds
    // half a frame. A record of 100 bytes needs 102.
    if (length + kLengthBytes > outgoing.room()) {
        std::printf("ERROR: Client[%4d]: Send buffer overflow!!!\n", index);
        return -1;
    }
    const auto frameLength = static_cast<uint16_t>(length);
    outgoing.put(&frameLength, kLengthBytes);
    outgoing.put(record, length);
    return 0;
}

bool conn_info::getpack(void* buffer, unsigned& length)
{
    if (!isOpen() || incoming.used() <= kLengthBytes)
        return false;
    uint16_t frameLength;
    incoming.peek(&frameLength, kLengthBytes);
    // After such a prefix the borders between records can't be told any more, so all that waits is
    // thrown away.
    if (frameLength == 0) {
        std::printf("ERROR: Client[%4d] getpack pack_length:%d!!!\n", index, frameLength);
        incoming.dropAll();
        return false;
    }
    // So far the prefix has only been peeked at, so an incomplete record stays whole for the next
    // call. A prefix of 300 waits until 302 bytes are there.
    if (incoming.used() < kLengthBytes + frameLength)
        return false;
    incoming.drop(kLengthBytes);
    incoming.peek(buffer, frameLength);
    incoming.drop(frameLength);
    length = frameLength;
    return true;
}

int conn_info::flushdata()
{
    while (isOpen() && outgoing.used() > 0) {
        const std::span<const char> piece = outgoing.nextUsed();
        // Without MSG_NOSIGNAL, sending to a peer that has gone would raise SIGPIPE, which by
        // default ends the process.
        const ssize_t sent = ::send(socket, piece.data(), piece.size(), MSG_NOSIGNAL);
        // A full socket buffer is no failure: the bytes stay in the ring for the next pass of the
        // write thread.
        if (sent < 0)
            return wouldBlock() ? 0 : -1;
        outgoing.drop(static_cast<size_t>(sent));
        // The socket took less than offered, so it is full for now. After a piece sent whole, the
        // loop goes on with the part at the start of the ring.
        if (static_cast<size_t>(sent) < piece.size())
            break;
    }
    return 0;
}

int conn_info::recvdata()
{
    while (isOpen()) {
        const std::span<char> piece = incoming.nextRoom();
        // The caller has to fetch records fast enough: a ring without room ends the connection, as
        // the read thread closes the slot on -1.
        if (piece.empty()) {
            std::printf("ERROR: Client[%4d] recvbuffer overflow!!!\n", index);
            return -1;
        }
        const ssize_t received = ::recv(socket, piece.data(), piece.size(), 0);
        if (received == 0)
            std::printf("Client[%4d] disconnected\n", index);
        // 0 bytes means that the peer has ended the connection, which counts as a loss like a real
        // error.
        if (received <= 0)
            return received < 0 && wouldBlock() ? 0 : -1;
        incoming.filled(static_cast<size_t>(received));
        if (static_cast<size_t>(received) < piece.size())
            break;
    }
    return 0;
}

// --- Threads ---

int Thread::start()
{
    if (isRunning.exchange(true))
        return -1;
    thread = std::thread([this] {
        while (isRunning)
            action();
    });
    return 0;
}

int Thread::stop()
{
    // The flag falls before the join, so the loop ends after the action that is running; the other
    // way round the join would never return.
    if (!isRunning.exchange(false))
        return -1;
    thread.join();
    return 0;
}

void Client::ClientReadThread::action()
{
    // The pause comes before the lock, which leaves the mutex to the callers meanwhile.
    std::this_thread::sleep_for(kReadPause);
    const std::lock_guard lock(client.mutex);
    for (conn_info& slot : client.slots) {
        // The timeout of 0 keeps poll() from waiting while the mutex is held.
        pollfd readable { slot.getSocket(), POLLIN, 0 };
        if (!slot.isOpen() || ::poll(&readable, 1, 0) <= 0)
            continue;
        // What came before a hang-up is still readable, so POLLIN goes first.
        if (!(readable.revents & POLLIN) || slot.recvdata() < 0)
            client.closeSlot(slot);
    }
}

void Client::ClientWriteThread::action()
{
    std::this_thread::sleep_for(kWritePause);
    const std::lock_guard lock(client.mutex);
    for (conn_info& slot : client.slots) {
        // Closed slots pass through unharmed, since flushdata() gives 0 for them.
        if (slot.flushdata() < 0)
            client.closeSlot(slot);
    }
}

// --- The transport ---

Client::Client(unsigned slotCount, int sendRingSize, int receiveRingSize)
    : slots(slotCount)
    , sendRing(static_cast<size_t>(sendRingSize))
    , receiveRing(static_cast<size_t>(receiveRingSize))
{
    // The index is also the slot number that ConnectTo() returns and the callback receives, so it
    // must match the place in the vector.
    for (size_t i = 0; i < slots.size(); ++i)
        slots[i].index = static_cast<int>(i);
}

void CreateClient(IClient*& client, unsigned slots, int sendRingSize, int receiveRingSize)
{
    // The caller gives the object back with Release(), which deletes it.
    client = new Client(slots, sendRingSize, receiveRingSize);
}

bool Client::Startup()
{
    readThread.start();
    writeThread.start();
    return true;
}

bool Client::Cleanup()
{
    readThread.stop();
    writeThread.stop();
    return true;
}

int Client::Shutdown()
{
    const std::lock_guard lock(mutex);
    // Closes the slots directly, not through closeSlot(), so the callback hears nothing of it.
    for (conn_info& slot : slots)
        slot.close();
    return 0;
}

void Client::Release()
{
    // The threads must end before the slots and the mutex they use are destroyed. Since this joins
    // them, Release() must not be called from a callback that runs on one of them.
    Cleanup();
    Shutdown();
    delete this;
}

void Client::RegisterMsgFilter(void* userData, Callback callback)
{
    // Function and data change together under the lock, so notify() never pairs a new function
    // with old data.
    const std::lock_guard lock(mutex);
    eventCallback = callback;
    callbackData = userData;
}

void Client::notify(const conn_info& slot, unsigned long event) const
{
    // Runs on the read or write thread, or on the thread that called ConnectTo(), Disconnect() or
    // SendPackToServer(). The mutex is recursive, so the callback may call those methods in turn.
    if (eventCallback)
        eventCallback(callbackData, static_cast<unsigned long>(slot.index), event);
}

int Client::closeSlot(conn_info& slot)
{
    if (slot.close() < 0)
        return -1;
    notify(slot, kDisconnected);
    return 0;
}

/// A connected one, or none (-1). Whoever drops it closes it.
class Socket {
public:
    explicit Socket(int connected = -1)
        : handle(connected)
    {
    }
    // The source is left with -1, so only one of the two closes the socket.
    Socket(Socket&& other) noexcept
        : handle(std::exchange(other.handle, -1))
    {
    }
    ~Socket()
    {
        if (handle >= 0)
            ::close(handle);
    }
    int get() const { return handle; }
    int release() { return std::exchange(handle, -1); }

private:
    int handle;
};

/// The first address that answers.
static Socket connectToAny(const addrinfo* addresses)
{
    const char* failure = "";
    for (const addrinfo* address = addresses; address; address = address->ai_next) {
        // Made anew for each address; a failed one is closed at the end of its round.
        Socket socket(::socket(address->ai_family, address->ai_socktype | SOCK_CLOEXEC, address->ai_protocol));
        if (socket.get() < 0) {
            failure = "socket err";
            continue;
        }
        // On Linux the send timeout also limits a blocking connect(). Of two addresses, a silent
        // first one costs 2 s and leaves at most 3 s of the default 5000 ms in ConnectTo() for the
        // second.
        const timeval longest { address->ai_next ? kSecondsBeforeNextAddress : 0, 0 }; // 0: without a limit
        ::setsockopt(socket.get(), SOL_SOCKET, SO_SNDTIMEO, &longest, sizeof(longest));
        ::setsockopt(socket.get(), SOL_SOCKET, SO_SNDBUF, &kSocketSendBuffer, sizeof(kSocketSendBuffer));
        ::setsockopt(socket.get(), SOL_SOCKET, SO_RCVBUF, &kSocketReceiveBuffer, sizeof(kSocketReceiveBuffer));
        ::setsockopt(socket.get(), IPPROTO_TCP, TCP_USER_TIMEOUT, &kSilentMilliseconds, sizeof(kSilentMilliseconds));
        if (::connect(socket.get(), address->ai_addr, address->ai_addrlen) == 0)
            return socket;
        failure = "connect err";
    }
    std::printf("%s", failure);
    return Socket();
}

static Socket connectToHost(const std::string& host, const std::string& port)
{
    // The family stays unspecified, so both IPv4 and IPv6 addresses may come back.
    addrinfo wanted {};
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = AI_CANONNAME;
    addrinfo* addresses = nullptr;
    if (::getaddrinfo(host.c_str(), port.c_str(), &wanted, &addresses) != 0)
        return Socket();
    // The list is freed only afterwards, because connect() reads the addresses out of it.
    Socket socket = connectToAny(addresses);
    ::freeaddrinfo(addresses);
    return socket;
}

/// On a silent network the look-up and the connecting take up to minutes, and nothing ends them. So they have a thread
/// of their own, which touches nothing else: a socket that comes too late is dropped there.
int Client::ConnectTo(const char* host, unsigned short port, bool)
{
    // Host and port are copied, as the thread may outlive this call and the caller's string.
    std::packaged_task<Socket()> connecting(
        [host = std::string(host), port = std::to_string(port)] { return connectToHost(host, port); });
    // Has to be fetched before the task moves into the thread.
    std::future<Socket> connected = connecting.get_future();
    std::thread(std::move(connecting)).detach();
    // The future of a packaged_task doesn't wait in its destructor, as one from std::async would,
    // so giving up returns at once.
    if (connected.wait_for(longestConnecting) != std::future_status::ready)
        return -1;
    Socket socket = connected.get();
    // Non-blocking only now, since connect() was meant to wait. From here on send() and recv() run
    // under the mutex and must not block.
    if (socket.get() < 0 || ::fcntl(socket.get(), F_SETFL, O_NONBLOCK) != 0)
        return -1;
    const int slot = takeSlot(socket.get());
    // The slot owns the socket now; without this both would close it. If no slot was free, the
    // destructor closes it.
    if (slot >= 0)
        socket.release();
    return slot;
}

int Client::takeSlot(int socket)
{
    const std::lock_guard lock(mutex);
    const int now = TimeUtils::currentTime();
    const auto slot = std::ranges::find_if(slots, [now](const conn_info& candidate) { return candidate.isFree(now); });
    if (slot == slots.end())
        return -1;
    slot->reinit(socket, sendRing, receiveRing);
    // The rings and the socket are ready by now, so the callback may already send. It learns the
    // slot number before ConnectTo() returns it.
    notify(*slot, kConnected);
    return slot->index;
}

int Client::Disconnect(unsigned slot)
{
    const std::lock_guard lock(mutex);
    // What still waits in the outgoing ring is not sent any more.
    return slot < slots.size() ? closeSlot(slots[slot]) : -1;
}

int Client::SendPackToServer(unsigned slot, const void* record, unsigned length)
{
    const std::lock_guard lock(mutex);
    if (slot >= slots.size())
        return -1;
    if (slots[slot].putpack(record, length) == 0)
        return 0;
    // A record that is too long or finds no room costs the whole connection, and the callback is
    // told.
    closeSlot(slots[slot]);
    return -1;
}

void* Client::GetPackFromServer(unsigned slot, void* buffer, unsigned& length)
{
    const std::lock_guard lock(mutex);
    // A null result means a wrong or closed slot, or no complete record yet. Records not fetched
    // before the slot closes are lost.
    return slot < slots.size() && slots[slot].getpack(buffer, length) ? buffer : nullptr;
}
