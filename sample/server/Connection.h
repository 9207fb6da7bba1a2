#pragma once

#include "sample/server/Wire.h"

namespace sample {

/// One client's socket: frames in both directions.
class Connection final : public Sender {
public:
    explicit Connection(int socket); // takes it over
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    int getSocket() const { return socket; }
    bool isOpen() const { return !isBroken; }
    bool hasWaitingBytes() const { return !outgoing.empty(); }

    void sendBytes(std::string_view record) override;
    void close() { isBroken = true; }

    /// Takes what has arrived; the next complete record comes from nextRecord().
    void receive();
    /// Empty when there is none.
    std::string nextRecord();
    void flush();

private:
    int socket;
    bool isBroken = false;
    std::string incoming;
    std::string outgoing;
};

} // namespace sample
