#pragma once

#include <memory>

/// A transport with numbered connections ("slots"). Records go in and out whole.
class IClient {
public:
    static constexpr unsigned long kConnected = 256;
    static constexpr unsigned long kDisconnected = 257;
    /// Runs on whichever thread noticed the event.
    using Callback = void (*)(void* userData, unsigned long slot, unsigned long event);

    virtual bool Startup() = 0;
    virtual bool Cleanup() = 0;
    virtual int Shutdown() = 0;
    virtual void Release() = 0;
    /// The new connection's slot, or -1. Blocks until the connection stands or has failed.
    virtual int ConnectTo(const char* host, unsigned short port, bool flag) = 0;
    virtual int Disconnect(unsigned slot) = 0;
    virtual void RegisterMsgFilter(void* userData, Callback callback) = 0;
    virtual int SendPackToServer(unsigned slot, const void* record, unsigned length) = 0;
    /// Copies the next complete record into `buffer` (65,535 bytes), or returns null.
    virtual void* GetPackFromServer(unsigned slot, void* buffer, unsigned& length) = 0;

protected:
    ~IClient() = default;
};

struct ReleaseClient {
    void operator()(IClient* client) const { client->Release(); }
};
using ClientPtr = std::unique_ptr<IClient, ReleaseClient>;
