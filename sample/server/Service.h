#pragma once

#include "sample/server/Wire.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace sample {

class Gateway;
class Player;
class Players;

enum class Door { Gateway, Game };

/// The way to one client, whatever carries it.
class Link : public Sender {
public:
    bool isOpen() const { return !isClosed; }
    void close() { isClosed = true; }

protected:
    ~Link() = default;

private:
    bool isClosed = false;
};

/// The stand-in for the gateway and the game server, apart from sockets and threads. Each role has a small world of its
/// own, which the role's requests change until the service ends.
class Service {
public:
    /// With a start time (Unix seconds) the clock moves by step() alone.
    Service(unsigned short gamePort, std::optional<int> startTime);
    ~Service();

    /// The link is borrowed until it is closed and dropped.
    void join(Link& link, Door door);
    /// False when the request never reached those who answer, as after ignoreNext().
    bool answer(Link& link, const Request& request);
    void dropClosed();

    /// Lets the time go on: what became due meanwhile is done and told.
    void step(int seconds);
    int now() const;
    /// Who entered the game last; null before.
    Player* getLastPlayer() const { return lastPlayer; }

    // How a server fails. Each holds for the next request of that id.
    void ignoreNext(Door door, int requestId) { replacements[{ door, requestId }] = {}; }
    void cutAtNext(Door door, int requestId) { replacements[{ door, requestId }] = { .isCut = true }; }
    template <class Record> void answerNext(Door door, int requestId, const Record& answer)
    {
        static_assert(std::is_trivially_copyable_v<Record>);
        replacements[{ door, requestId }] = { .answer { reinterpret_cast<const char*>(&answer), sizeof(answer) } };
    }
    /// Ends every connection.
    void cutAll();

private:
    struct Client {
        Link* link;
        Door door;
        Player* player = nullptr; // in the game, after the login
    };
    struct Replacement {
        bool isCut = false;
        std::string answer;
    };
    void letIn(Client& client, const Request& request);

    std::optional<int> clock;
    int steppedSeconds = 0;
    std::unique_ptr<Gateway> gateway;
    std::unique_ptr<Players> players;
    Player* lastPlayer = nullptr;
    std::vector<Client> clients;
    std::map<std::pair<Door, int>, Replacement> replacements;
};

} // namespace sample
