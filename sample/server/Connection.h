#pragma once

#include "sample/server/Service.h"

namespace sample {

/// One client's socket: frames in both directions.
class Connection final : public Link {
public:
    explicit Connection(int socket); // takes it over
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    int getSocket() const { return socket; }
    bool hasWaitingBytes() const { return !outgoing.empty(); }

    void sendBytes(std::string_view record) override;

    /// Takes what has arrived; the next complete record comes from nextRecord().
    void receive();
    /// Empty when there is none.
    std::string nextRecord();
    void flush();

private:
    int socket;
    std::string incoming;
    std::string outgoing;
};

} // namespace sample
