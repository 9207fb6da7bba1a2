/*
 * Keeps the client's current server connection on top of a transport with numbered slots. open()
 * makes a new slot the current one, sendPackToServer() writes to it, and messageLoop() drains its
 * records into the dispatcher. The transport reports connects and losses through netEventNotify(),
 * possibly on another thread, which only marks the slot; the main thread finds a loss in
 * messageLoop() and tells the listener there.
 */
#include "Game/Runtime/Net.h"

#include "Game/Runtime/Client.h"
#include "Game/Runtime/ProtocolDispatcher.h"
#include "engine/base/Log.h"

#include <mutex>
#include <utility>

static constexpr size_t kShownHostLength = 31;
static constexpr int kSendRing = 1 << 20;
static constexpr int kReceiveRing = 2 << 20;
// Has to exceed the 65,535 bytes that GetPackFromServer() may fill.
static constexpr size_t kRecordBuffer = 65'544;

static Net* instance = nullptr;
/// Taken after the transport's lock, never before it.
static std::recursive_mutex g_eventMutex;

Net* Net::sharedNet()
{
    if (!instance) {
        instance = new Net;
        instance->init();
    }
    return instance;
}

void Net::purgeNet()
{
    delete instance;
    instance = nullptr;
}

void Net::init()
{
    if (client)
        return;
    IClient* transport = nullptr;
    CreateClient(transport, kSlots, kSendRing, kReceiveRing);
    client.reset(transport);
}

void Net::clear() { setClient(nullptr); }

void Net::setClient(ClientPtr transport)
{
    // Closing comes first, because the slot number means something only to the old transport.
    if (port != 0)
        close();
    client = std::move(transport);
}

void Net::netEventNotify(void* net, unsigned long slot, unsigned long event)
{
    const std::lock_guard lock(g_eventMutex);
    // The slot indexes a fixed array, so numbers from kSlots up are ignored, as are other events.
    if (slot < kSlots && (event == IClient::kConnected || event == IClient::kDisconnected))
        static_cast<Net*>(net)->openSlots[slot] = event == IClient::kConnected;
}

bool Net::open(const char* host, unsigned short newPort, bool flag)
{
    if (!client || !host)
        return false;
    // Port 0 means nothing was opened since the last close. A second open() without a close(), as
    // when moving to another server, uses the transport that is already running.
    if (port == 0) {
        client->RegisterMsgFilter(this, &Net::netEventNotify);
        client->Startup();
    }
    shownHost = std::string(host).substr(0, kShownHostLength);
    port = newPort;
    engine::log("Net::open pszIp:%s nPort:%d ...", shownHost.c_str(), port);
    // No event lock is held here: the call blocks, and the event for this connection may need that
    // lock on another thread.
    const int slot = client->ConnectTo(host, newPort, flag);
    // On failure `currentSlot` keeps the earlier connection, if there was one.
    if (slot < 0) {
        engine::log("Net::open pszIp:%s nPort:%d failure! m_nConnIndex =%d", shownHost.c_str(), port, currentSlot);
        return false;
    }
    {
        const std::lock_guard lock(g_eventMutex);
        currentSlot = slot;
    }
    engine::log("Net::open pszIp:%s nPort:%d success! m_nConnIndex =%d", shownHost.c_str(), port, currentSlot);
    if (listener)
        listener->NetHasConnected();
    return true;
}

void Net::close()
{
    int slot;
    {
        const std::lock_guard lock(g_eventMutex);
        slot = std::exchange(currentSlot, -1);
    }
    // The event lock is released by now, since the transport's lock must be taken before it and
    // not after.
    disconnect(slot);
    engine::log("Net::close pszIp:%s nPort:%d", shownHost.c_str(), port);
    shownHost.clear();
    port = 0;
}

void Net::disconnect(int slot)
{
    if (client && slot >= 0)
        client->Disconnect(static_cast<unsigned>(slot));
}

void Net::sendPackToServer(const void* record, unsigned length)
{
    if (client && record && length > 0 && currentSlot >= 0)
        client->SendPackToServer(static_cast<unsigned>(currentSlot), record, length);
}

bool Net::isCurrentSlotOpen() const
{
    const std::lock_guard lock(g_eventMutex);
    // Callers make sure that `currentSlot` is not negative; -1 would turn into a huge index.
    return openSlots[static_cast<size_t>(currentSlot)];
}

void Net::messageLoop()
{
    if (!client || currentSlot < 0)
        return;
    if (!isCurrentSlotOpen()) {
        {
            const std::lock_guard lock(g_eventMutex);
            // Cleared before the listener hears of it, so the loss is reported once and a
            // connection that the listener opens in its callback is not overwritten.
            currentSlot = -1;
        }
        if (listener)
            listener->NetLoseConnected();
        return;
    }
    // A handler may close or switch the connection: ask for the slot again before each record.
    alignas(int32_t) char buffer[kRecordBuffer]; // handlers read it as a record of words
    while (client && currentSlot >= 0) {
        unsigned length = 0;
        if (!client->GetPackFromServer(static_cast<unsigned>(currentSlot), buffer, length) || length == 0)
            return;
        ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(buffer, length);
    }
}

void Net::checkReconect()
{
    if (listener)
        listener->NetLoseConnected();
}
