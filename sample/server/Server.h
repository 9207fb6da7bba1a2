#pragma once

#include <memory>
#include <optional>
#include <string>
#include <type_traits>

namespace sample {

/// The stand-in for the gateway and the game server: both on ports of this machine, served by a thread of its own.
/// Each role has a small world of its own, which the role's requests change until the server ends.
class Server {
public:
    enum class Door { Gateway, Game };

    /// Port 0 takes a free one. With a start time (Unix seconds) the clock moves by step() alone.
    explicit Server(unsigned short gatewayPort = 0, std::optional<int> startTime = std::nullopt);
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    unsigned short getGatewayPort() const;
    unsigned short getGamePort() const;

    /// Lets the time go on: what became due meanwhile is done and told when this returns.
    void step(int seconds);

    // How a server fails. Each holds for the next request of that id.
    void ignoreNext(Door door, int requestId) { replaceNext(door, requestId, { .isSilent = true }); }
    void cutAtNext(Door door, int requestId) { replaceNext(door, requestId, { .isCut = true }); }
    template <class Record> void answerNext(Door door, int requestId, const Record& answer)
    {
        static_assert(std::is_trivially_copyable_v<Record>);
        replaceNext(door, requestId, { .answer { reinterpret_cast<const char*>(&answer), sizeof(answer) } });
    }
    /// Ends every connection.
    void cutAll();

private:
    struct Replacement {
        bool isSilent = false;
        bool isCut = false;
        std::string answer;
    };
    void replaceNext(Door door, int requestId, Replacement replacement);

    class Loop;
    std::unique_ptr<Loop> loop;
};

} // namespace sample
