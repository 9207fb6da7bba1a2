#pragma once

#include "Game/Protocol/GuildWorkRecords.h"

#include <functional>
#include <vector>

namespace sample {

class Player;

/// The works that run by the clock: building upgrades (kind 0, for a building) and researches (kind 1, for a subject).
class Works {
public:
    explicit Works(Player& owner)
        : player(owner)
    {
    }
    void enter() const;
    void tick();

    /// Fills in the id, the owner and the start.
    void start(GuildWorkEntry work, std::function<void()> finish);
    bool isRunning(int kind, int targetId) { return find(kind, targetId) != nullptr; }
    bool isBusy(int kind) const;
    int secondsLeft(int kind, int targetId); // 0 when it doesn't run
    void shorten(int kind, int targetId, int seconds);
    bool cancel(int kind, int targetId); // false when it doesn't run
    /// The guild is asked to help, and does at once.
    bool askForHelp(int workId);
    void renewOwner();

private:
    struct Running {
        GuildWorkEntry entry {};
        std::function<void()> finish;
    };
    GuildWorkEntry* find(int kind, int targetId);

    Player& player;
    std::vector<Running> running;
    int lastId = 0;
};

} // namespace sample
