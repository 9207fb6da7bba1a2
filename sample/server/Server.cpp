#include "sample/server/Server.h"

#include "engine/base/Log.h"
#include "sample/server/Connection.h"
#include "sample/server/Gateway.h"
#include "sample/server/Player.h"

#include <arpa/inet.h>
#include <atomic>
#include <ctime>
#include <list>
#include <map>
#include <mutex>
#include <netinet/in.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace sample {

static constexpr int kRoundMilliseconds = 200; // how late a timer may be

/// A listening socket on loopback.
struct Listener {
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    unsigned short port = 0;

    explicit Listener(unsigned short wantedPort)
    {
        const int on = 1;
        ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
        sockaddr_in address {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(wantedPort);
        socklen_t size = sizeof(address);
        if (::bind(socket, reinterpret_cast<const sockaddr*>(&address), size) != 0 || ::listen(socket, 16) != 0)
            engine::log("Server: port %d can't be used", wantedPort);
        else if (::getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size) == 0)
            port = ntohs(address.sin_port);
    }
    ~Listener() { ::close(socket); }
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;
};

/// Everything that the thread works on, under one lock.
class Server::Loop {
public:
    Loop(unsigned short gatewayPort, std::optional<int> startTime)
        : gatewayListener(gatewayPort)
        , gameListener(0)
        , clock(startTime)
        , gateway(gameListener.port)
        , thread([this] { run(); })
    {
    }
    ~Loop()
    {
        isEnding = true;
        wake();
        thread.join();
        ::close(waker);
    }

    const Listener gatewayListener;
    const Listener gameListener;

    void step(int seconds)
    {
        const std::lock_guard hold(lock);
        steppedSeconds += seconds;
        tick();
        flush();
    }
    void replaceNext(Door door, int requestId, Replacement replacement)
    {
        const std::lock_guard hold(lock);
        replacements[{ door, requestId }] = std::move(replacement);
    }
    void cutAll()
    {
        const std::lock_guard hold(lock);
        for (Client& client : clients)
            client.connection.close();
        dropClosed();
    }

private:
    struct Client {
        Client(int socket, Door usedDoor)
            : connection(socket)
            , door(usedDoor)
        {
        }
        Connection connection;
        Door door;
        Player* player = nullptr; // in the game, after the login
    };

    int now() const { return clock.value_or(static_cast<int>(std::time(nullptr))) + steppedSeconds; }
    void wake() const { ::eventfd_write(waker, 1); }

    void run()
    {
        while (!isEnding) {
            std::vector<pollfd> waiting {
                { waker, POLLIN, 0 },
                { gatewayListener.socket, POLLIN, 0 },
                { gameListener.socket, POLLIN, 0 },
            };
            {
                const std::lock_guard hold(lock);
                for (const Client& client : clients)
                    waiting.push_back({ client.connection.getSocket(),
                        static_cast<short>(client.connection.hasWaitingBytes() ? POLLIN | POLLOUT : POLLIN), 0 });
            }
            ::poll(waiting.data(), waiting.size(), kRoundMilliseconds);
            const std::lock_guard hold(lock);
            accept(gatewayListener, Door::Gateway);
            accept(gameListener, Door::Game);
            for (Client& client : clients)
                serve(client);
            tick();
            flush();
            dropClosed();
        }
    }
    void accept(const Listener& listener, Door door)
    {
        const int socket = ::accept4(listener.socket, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
        if (socket >= 0)
            clients.emplace_back(socket, door);
    }
    void serve(Client& client)
    {
        client.connection.receive();
        for (std::string record; client.connection.isOpen() && !(record = client.connection.nextRecord()).empty();)
            answer(client, Request(record));
    }
    void answer(Client& client, const Request& request)
    {
        if (const auto replaced = replacements.extract({ client.door, request.id() })) {
            if (replaced.mapped().isCut)
                client.connection.close();
            else if (!replaced.mapped().isSilent)
                client.connection.sendBytes(replaced.mapped().answer);
            return;
        }
        if (client.door == Door::Gateway)
            gateway.answer(request, client.connection);
        else if (client.player)
            client.player->answer(request);
        else
            letIn(client, request);
    }
    /// Nothing but a login, a new role or the return of a lost player is answered before.
    void letIn(Client& client, const Request& request)
    {
        client.player = players.letIn(request, gateway, client.connection, now());
        if (!client.player)
            return;
        for (Client& other : clients) // a role plays once
            if (&other != &client && other.player == client.player) {
                other.player = nullptr;
                other.connection.close();
            }
    }
    void tick()
    {
        for (Client& client : clients)
            if (client.player)
                client.player->tick(now());
    }
    void flush()
    {
        for (Client& client : clients)
            client.connection.flush();
    }
    void dropClosed()
    {
        for (Client& client : clients)
            if (client.player && !client.connection.isOpen())
                client.player->leave(client.connection);
        clients.remove_if([](const Client& client) { return !client.connection.isOpen(); });
    }

    const int waker = ::eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    std::atomic<bool> isEnding = false;
    std::mutex lock;
    std::optional<int> clock;
    int steppedSeconds = 0;
    Gateway gateway;
    Players players;
    std::list<Client> clients;
    std::map<std::pair<Door, int>, Replacement> replacements;
    std::thread thread; // last: it uses everything above
};

Server::Server(unsigned short gatewayPort, std::optional<int> startTime)
    : loop(std::make_unique<Loop>(gatewayPort, startTime))
{
}

Server::~Server() = default;

unsigned short Server::getGatewayPort() const { return loop->gatewayListener.port; }
unsigned short Server::getGamePort() const { return loop->gameListener.port; }
void Server::step(int seconds) { loop->step(seconds); }
void Server::cutAll() { loop->cutAll(); }
void Server::replaceNext(Door door, int requestId, Replacement replacement)
{
    loop->replaceNext(door, requestId, std::move(replacement));
}

} // namespace sample
