#pragma once

#include "Game/Runtime/IClient.h"

#include <array>
#include <string>

/// Hears of the current connection, on the main thread.
class NetListener {
public:
    virtual void NetLoseConnected() = 0;
    virtual void NetHasConnected() = 0;

protected:
    ~NetListener() = default;
};

/// The one way to a server: the gateway first, then the game server.
class Net {
public:
    static constexpr unsigned kSlots = 10;

    static Net* sharedNet();
    static void purgeNet();

    void init();
    void clear();
    /// Another transport than the sockets of this phone: tests record what is sent.
    void setClient(ClientPtr transport);

    void setListener(NetListener* newListener) { listener = newListener; }
    /// Blocks until the connection stands (true) or has failed. The old connection stays open: disconnect() it.
    bool open(const char* host, unsigned short port, bool flag);
    void close();
    void disconnect(int slot);
    int getCurrentNetIdx() const { return currentSlot; }
    /// The record starts with its 32-bit message id. Without a connection nothing is sent.
    void sendPackToServer(const void* record, unsigned length);
    /// Once per frame: dispatches every record that has arrived, and reports a lost connection.
    void messageLoop();
    void checkReconect();

private:
    static void netEventNotify(void* net, unsigned long slot, unsigned long event);
    bool isCurrentSlotOpen() const;

    ClientPtr client;
    NetListener* listener = nullptr;
    int currentSlot = -1; // changed on the main thread, under the event lock
    std::array<bool, kSlots> openSlots {}; // written by the transport's threads, under the event lock
    std::string shownHost; // for the log lines, cut to the width of its field
    unsigned short port = 0; // 0: nothing was opened since the last close
};
