#pragma once

#include "sample/server/Service.h"

#include <functional>

namespace sample {

/// The stand-in's service on two ports of this machine, served by a thread of its own.
class Server {
public:
    using Door = sample::Door;

    /// The game's port is the one after the gateway's; 0 takes free ones. With a start time (Unix seconds) the clock
    /// moves by step() alone.
    explicit Server(unsigned short gatewayPort = 0, std::optional<int> startTime = std::nullopt);
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    unsigned short getGatewayPort() const;
    unsigned short getGamePort() const;

    /// Runs between two requests; what it tells a client is on its way when this returns.
    void change(const std::function<void(Service&)>& work);
    void step(int seconds)
    {
        change([=](Service& service) { service.step(seconds); });
    }
    void ignoreNext(Door door, int requestId)
    {
        change([=](Service& service) { service.ignoreNext(door, requestId); });
    }
    void cutAtNext(Door door, int requestId)
    {
        change([=](Service& service) { service.cutAtNext(door, requestId); });
    }
    template <class Record> void answerNext(Door door, int requestId, const Record& answer)
    {
        change([&](Service& service) { service.answerNext(door, requestId, answer); });
    }
    void cutAll() { change(&Service::cutAll); }

private:
    class Loop;
    std::unique_ptr<Loop> loop;
};

} // namespace sample
