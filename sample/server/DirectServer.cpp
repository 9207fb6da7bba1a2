/*
 * Passes records between the client and the service through queues in memory. SendPackToServer()
 * copies a request into its slot, exchange() has the service answer it, sendBytes() queues the
 * answer, and GetPackFromServer() hands it out, the oldest first. Whichever side ends a line, it
 * goes through hangUp().
 */
#include "sample/server/DirectServer.h"

#include "Game/Runtime/Net.h"

#include <algorithm>
#include <deque>
#include <utility>

namespace sample {

struct DirectServer::Slot final : Link {
    void sendBytes(std::string_view record) override { answers.emplace_back(record); }

    std::vector<std::string> requests;
    std::deque<std::string> answers;
};

class DirectServer::Transport final : public IClient {
public:
    explicit Transport(DirectServer& owner)
        : server(owner)
    {
    }
    bool Startup() override { return true; }
    bool Cleanup() override { return true; }
    int Shutdown() override { return 0; }
    void Release() override
    {
        // Cleared first, so that the lines ended below no longer reach the callback.
        server.notify = nullptr;
        for (unsigned slot = 0; slot < Net::kSlots; ++slot)
            server.hangUp(slot);
        delete this;
    }
    void RegisterMsgFilter(void* user, Callback callback) override
    {
        server.notify = [=](unsigned slot, unsigned long event) { callback(user, slot, event); };
    }
    int ConnectTo(const char*, unsigned short port, bool) override
    {
        last = (last + 1) % Net::kSlots; // in turn: the client may still hang up one that has ended
        server.hangUp(last);
        server.slots[last] = std::make_unique<Slot>();
        server.join(*server.slots[last], port == kGamePort ? Door::Game : Door::Gateway);
        // Runs the callback before the slot's number is returned. RegisterMsgFilter() has to come
        // earlier, as calling an empty notify throws.
        server.notify(last, kConnected);
        return static_cast<int>(last);
    }
    int Disconnect(unsigned slot) override
    {
        server.hangUp(slot);
        return 0;
    }
    int SendPackToServer(unsigned slot, const void* record, unsigned length) override
    {
        Slot* line = server.slots.at(slot).get();
        if (!line)
            return -1;
        line->requests.emplace_back(static_cast<const char*>(record), length);
        if (server.onRequest)
            server.onRequest(line->requests.back());
        return 0;
    }
    void* GetPackFromServer(unsigned slot, void* buffer, unsigned& length) override
    {
        Slot* line = server.slots.at(slot).get();
        if (!line || line->answers.empty())
            return nullptr;
        // A lost answer is taken off the queue undelivered. A late one stays and is offered again
        // at the next read. One that comes twice is delivered and stays too, so onAnswer decides
        // its fate anew each time.
        const Fate fate = server.onAnswer ? server.onAnswer(line->answers.front()) : Fate::Arrives;
        length = static_cast<unsigned>(line->answers.front().copy(static_cast<char*>(buffer), Link::kLongestRecord));
        if (fate == Fate::Arrives || fate == Fate::IsLost)
            line->answers.pop_front();
        return fate == Fate::Arrives || fate == Fate::ComesTwice ? buffer : nullptr;
    }

private:
    DirectServer& server;
    unsigned last = 0;
};

DirectServer::DirectServer(std::optional<int> startTime)
    : Service(kGamePort, startTime)
    , slots(Net::kSlots)
{
}

// Defined here, where Slot is complete, as the unique pointers need.
DirectServer::~DirectServer() = default;

ClientPtr DirectServer::makeTransport() { return ClientPtr(new Transport(*this)); }

void DirectServer::hangUp(unsigned slot)
{
    if (slot >= slots.size() || !slots[slot])
        return;
    // The service got a reference to this line in join(), so the closed line is dropped there
    // before the slot is destroyed. The callback comes last and finds the slot free.
    slots[slot]->close();
    dropClosed();
    slots[slot] = nullptr;
    if (notify)
        notify(slot, IClient::kDisconnected);
}

void DirectServer::exchange()
{
    for (unsigned slot = 0; slot < slots.size(); ++slot) {
        Slot* line = slots[slot].get();
        if (!line)
            continue;
        // The queue is emptied before the loop, so requests that arrive meanwhile wait for the
        // next exchange(). Once the line is closed, the rest of them go unanswered.
        for (const std::string& record : std::exchange(line->requests, {})) {
            const Request request(record);
            const size_t unread = line->answers.size();
            if (line->isOpen() && answer(*line, request) && line->answers.size() == unread && onSilence)
                onSilence(request.id());
        }
        // Only after the loop, because hangUp() destroys the line that the loop uses.
        if (!line->isOpen())
            hangUp(slot);
    }
}

bool DirectServer::isQuiet() const
{
    const int current = Net::sharedNet()->getCurrentNetIdx(); // nobody reads the others
    const Slot* line = current < 0 ? nullptr : slots[static_cast<size_t>(current)].get();
    return !line || (line->requests.empty() && line->answers.empty());
}

} // namespace sample
