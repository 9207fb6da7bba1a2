/*
 * Gives a test a TCP peer on this machine: a listener whose port the system chooses, and helpers
 * that send and receive whole buffers over its connections.
 */
#include "tests/support/Loopback.h"

#include <arpa/inet.h>
#include <cstdint>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

Loopback::Loopback(int queue)
    : listener(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    // Port 0 stays in the zeroed address, so bind picks a free one, and getsockname writes it back
    // here.
    sockaddr_in address {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    ::bind(listener, reinterpret_cast<const sockaddr*>(&address), size);
    ::listen(listener, queue);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
}

Loopback::~Loopback() { ::close(listener); }

int Loopback::accept() const { return ::accept4(listener, nullptr, nullptr, SOCK_CLOEXEC); }

bool sendAll(int socket, std::string_view bytes)
{
    while (!bytes.empty()) {
        const ssize_t sent = ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        // A send may take only a part, hence the loop. MSG_NOSIGNAL turns a vanished peer into an
        // error instead of a signal that ends the tests.
        if (sent <= 0)
            return false;
        bytes.remove_prefix(static_cast<size_t>(sent));
    }
    return true;
}

std::string receiveAll(int socket, size_t length)
{
    std::string bytes(length, '\0');
    const ssize_t received = ::recv(socket, bytes.data(), length, MSG_WAITALL);
    bytes.resize(received > 0 ? static_cast<size_t>(received) : 0);
    return bytes;
}

std::string frame(std::string_view record)
{
    // In this machine's byte order: on a little-endian one a record of 300 bytes starts with 2C
    // 01.
    const auto length = static_cast<uint16_t>(record.size());
    return std::string(reinterpret_cast<const char*>(&length), sizeof(length)).append(record);
}
