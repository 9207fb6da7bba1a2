#pragma once

#include <string>
#include <string_view>

/// A listening socket on this machine, on a port that was free.
class Loopback {
public:
    explicit Loopback(int queue = 16); // of connections that nobody has accepted yet
    ~Loopback();
    Loopback(const Loopback&) = delete;
    Loopback& operator=(const Loopback&) = delete;

    unsigned short getPort() const { return port; }
    /// Waits for the next connection; the caller closes it.
    int accept() const;

private:
    int listener;
    unsigned short port = 0;
};

/// Exactly these bytes; false when the peer is gone.
bool sendAll(int socket, std::string_view bytes);
/// Exactly this many bytes, or fewer when the peer closes first.
std::string receiveAll(int socket, size_t length);
/// A record as it travels: its 16-bit length, then its bytes.
std::string frame(std::string_view record);
