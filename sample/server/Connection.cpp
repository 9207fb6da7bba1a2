/*
 * Cuts a client's byte stream into records, each led by its length in two bytes, and holds replies
 * until the socket takes them. receive() fills incoming, and nextRecord() takes one complete
 * record at a time out of it. sendBytes() only appends to outgoing; flush() does the sending.
 */
#include "sample/server/Connection.h"

#include <cerrno>
#include <sys/socket.h>
#include <unistd.h>

namespace sample {

static constexpr size_t kLengthBytes = sizeof(uint16_t);

Connection::Connection(int newSocket)
    : socket(newSocket)
{
}

Connection::~Connection() { ::close(socket); }

void Connection::sendBytes(std::string_view record)
{
    const auto length = static_cast<uint16_t>(record.size());
    outgoing.append(reinterpret_cast<const char*>(&length), kLengthBytes);
    outgoing.append(record);
}

static bool wouldBlock() { return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR; }

void Connection::receive()
{
    char piece[16'384];
    const ssize_t received = ::recv(socket, piece, sizeof(piece), 0);
    if (received > 0)
        incoming.append(piece, static_cast<size_t>(received));
    else if (received == 0 || !wouldBlock())
        close();
}

std::string Connection::nextRecord()
{
    uint16_t length = 0;
    if (incoming.size() < kLengthBytes)
        return {};
    std::memcpy(&length, incoming.data(), kLengthBytes);
    if (length == 0) { // nobody sends that: the stream is out of step
        close();
        return {};
    }
    // A record of 3 bytes needs 5 here. Until they are there the length stays in the buffer and is
    // read again.
    if (incoming.size() < kLengthBytes + length)
        return {};
    std::string record = incoming.substr(kLengthBytes, length);
    incoming.erase(0, kLengthBytes + length);
    return record;
}

void Connection::flush()
{
    while (!outgoing.empty()) {
        // Without MSG_NOSIGNAL a client that has gone could raise SIGPIPE, which by default ends
        // the process. Bytes not taken stay for the next call.
        const ssize_t sent = ::send(socket, outgoing.data(), outgoing.size(), MSG_NOSIGNAL);
        if (sent <= 0) {
            if (!wouldBlock())
                close();
            return;
        }
        outgoing.erase(0, static_cast<size_t>(sent));
    }
}

} // namespace sample
