/*
 * Keeps the clients of both doors and sends each request to the gateway, to the client's player
 * or, while he has none, to the login. Prepared failures come before all of these. A closed link
 * stays among the clients until dropClosed() takes it out, so closing is safe inside loops over
 * them.
 */
#include "sample/server/Service.h"

#include "sample/server/Gateway.h"
#include "sample/server/Player.h"

#include <algorithm>
#include <ctime>

namespace sample {

Service::Service(unsigned short gamePort, std::optional<int> startTime)
    : clock(startTime)
    , gateway(std::make_unique<Gateway>(gamePort))
    , players(std::make_unique<Players>())
{
}

Service::~Service() = default;

// A start time of 1000 and step(60) give 1060, however long that took; without a start time the
// steps are added to the real clock.
int Service::now() const { return clock.value_or(static_cast<int>(std::time(nullptr))) + steppedSeconds; }

void Service::join(Link& link, Door door) { clients.push_back({ &link, door }); }

bool Service::answer(Link& link, const Request& request)
{
    const auto client = std::ranges::find(clients, &link, &Client::link);
    if (client == clients.end())
        return false;
    // Taking the replacement out of the map makes it hold for one request. One that is neither a
    // cut nor an answer leaves the client without a reply.
    if (const auto replaced = replacements.extract({ client->door, request.id() })) {
        if (replaced.mapped().isCut)
            link.close();
        else if (!replaced.mapped().answer.empty())
            link.sendBytes(replaced.mapped().answer);
        return false;
    }
    if (client->door == Door::Gateway)
        gateway->answer(request, link);
    else if (client->player)
        client->player->answer(request);
    else
        letIn(*client, request);
    return true;
}

/// Nothing but a login, a new role or the return of a lost player is answered before.
void Service::letIn(Client& client, const Request& request)
{
    client.player = players->letIn(request, *gateway, *client.link, now());
    if (!client.player)
        return;
    lastPlayer = client.player;
    for (Client& other : clients) // a role plays once
        if (&other != &client && other.player == client.player) {
            // Cleared first, so that dropClosed() doesn't call leave() on a player who now belongs
            // to the new link.
            other.player = nullptr;
            other.link->close();
        }
}

void Service::step(int seconds)
{
    steppedSeconds += seconds;
    for (Client& client : clients)
        if (client.player)
            client.player->tick(now());
}

void Service::cutAll()
{
    for (Client& client : clients)
        client.link->close();
}

void Service::dropClosed()
{
    // Players must leave while their links still stand in the list.
    for (Client& client : clients)
        if (client.player && !client.link->isOpen())
            client.player->leave(*client.link);
    std::erase_if(clients, [](const Client& client) { return !client.link->isOpen(); });
}

} // namespace sample
