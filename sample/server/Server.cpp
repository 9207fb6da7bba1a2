/*
 * Runs the service on two loopback ports with a single thread, which polls the sockets, takes in
 * new clients, hands their records to the Service and sends the replies. Bytes go from a
 * Connection through serve() into Service::answer(), and flush() then writes what is to go out.
 * Other threads come in through change(), which takes the same lock as a round of the thread, so
 * the Service and the list of connections are touched by one thread at a time. The destructor
 * wakes and joins the thread before the members go.
 */
#include "sample/server/Server.h"

#include "engine/base/Log.h"
#include "sample/server/Connection.h"

#include <arpa/inet.h>
#include <atomic>
#include <list>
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

    // A failed bind or listen is logged and leaves port at 0. Otherwise getsockname() tells the
    // real port, which matters when 0 was asked for and the system chose one.
    explicit Listener(unsigned short wantedPort)
    {
        // Lets a restarted server bind while connections of the earlier run are still in
        // TIME_WAIT.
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
        , gameListener(gatewayPort == 0 ? 0 : gatewayPort + 1) // a client finds a restarted server where it was
        , service(gameListener.port, startTime)
        , thread([this] { run(); })
    {
    }
    ~Loop()
    {
        // The flag is set before the wake-up, so the thread finds it as soon as poll() returns.
        isEnding = true;
        ::eventfd_write(waker, 1);
        thread.join();
        ::close(waker);
    }

    const Listener gatewayListener;
    const Listener gameListener;

    void change(const std::function<void(Service&)>& work)
    {
        // The mutex isn't recursive: work that calls change() again would block forever.
        const std::lock_guard hold(lock);
        work(service);
        flush();
    }

private:
    void run()
    {
        while (!isEnding) {
            std::vector<pollfd> waiting {
                { waker, POLLIN, 0 },
                { gatewayListener.socket, POLLIN, 0 },
                { gameListener.socket, POLLIN, 0 },
            };
            {
                // Held just while the list is made; poll() waits without the lock, so change()
                // needn't wait for a round to end.
                const std::lock_guard hold(lock);
                for (const Connection& connection : connections)
                    waiting.push_back({ connection.getSocket(),
                        static_cast<short>(connection.hasWaitingBytes() ? POLLIN | POLLOUT : POLLIN), 0 });
            }
            ::poll(waiting.data(), waiting.size(), kRoundMilliseconds);
            const std::lock_guard hold(lock);
            // What poll() found isn't looked at: a round tries both listeners and each connection.
            // One client per door is taken in; a further one keeps its listener readable, so the
            // next poll() returns at once.
            accept(gatewayListener, Door::Gateway);
            accept(gameListener, Door::Game);
            for (Connection& connection : connections)
                serve(connection);
            // Adds no time, but lets the players tick, so that timers come due without a request.
            service.step(0);
            flush();
        }
    }
    void accept(const Listener& listener, Door door)
    {
        const int socket = ::accept4(listener.socket, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
        if (socket >= 0)
            service.join(connections.emplace_back(socket), door);
    }
    void serve(Connection& connection)
    {
        connection.receive();
        for (std::string record; connection.isOpen() && !(record = connection.nextRecord()).empty();)
            service.answer(connection, Request(record));
    }
    void flush()
    {
        for (Connection& connection : connections)
            connection.flush();
        // The service has plain pointers to the connections, so it must let go of the closed ones
        // before they are destroyed.
        service.dropClosed();
        connections.remove_if([](const Connection& connection) { return !connection.isOpen(); });
    }

    const int waker = ::eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    std::atomic<bool> isEnding = false;
    std::mutex lock;
    Service service;
    // A list keeps each connection at its address while others come and go, which the service's
    // pointers need.
    std::list<Connection> connections;
    std::thread thread; // last: it uses everything above
};

Server::Server(unsigned short gatewayPort, std::optional<int> startTime)
    : loop(std::make_unique<Loop>(gatewayPort, startTime))
{
}

Server::~Server() = default;

unsigned short Server::getGatewayPort() const { return loop->gatewayListener.port; }
unsigned short Server::getGamePort() const { return loop->gameListener.port; }
void Server::change(const std::function<void(Service&)>& work) { loop->change(work); }

} // namespace sample
