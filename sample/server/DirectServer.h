#pragma once

#include "Game/Runtime/IClient.h"
#include "sample/server/Service.h"

#include <functional>

namespace sample {

/// The stand-in's service on the client's own thread, in the place of its sockets. Nothing happens but in exchange(),
/// so that a run is the same each time, however busy the machine is.
class DirectServer : public Service {
public:
    static constexpr unsigned short kGamePort = 2; // every other one leads to the gateway

    explicit DirectServer(std::optional<int> startTime);
    ~DirectServer();

    /// For Net::setClient(); it has to go before the server.
    ClientPtr makeTransport();
    /// Answers what was asked since the last call; the client finds it in its next frame.
    void exchange();
    /// No request waits for its answer, and no answer for the client.
    bool isQuiet() const;

    std::function<void(std::string_view record)> onRequest; // when the client sends it
    std::function<void(int requestId)> onSilence; // the server has heard it, and sent nothing in return
    enum class Fate { Arrives, IsLost, IsLate, ComesTwice };
    std::function<Fate(std::string& record)> onAnswer; // each time that the client is about to read it

private:
    class Transport;
    struct Slot;
    void hangUp(unsigned slot);

    std::vector<std::unique_ptr<Slot>> slots; // null while free
    std::function<void(unsigned slot, unsigned long event)> notify;
};

} // namespace sample
