#pragma once

#include "Game/Protocol/GuildWorkRecords.h"

#include <functional>
#include <vector>

namespace sample {

class Player;

/// The works that run by the clock: building upgrades and researches.
class Works {
public:
    explicit Works(Player& owner)
        : player(owner)
    {
    }
    void enter();
    void tick();

    /// Fills in the id, the owner and the start.
    void start(GuildWorkEntry work, std::function<void()> finish);
    /// The first work of a kind for this building or subject; null when none runs.
    GuildWorkEntry* find(int kind, int targetId);
    GuildWorkEntry* findById(int workId);
    /// Tells what changed in it.
    void sync(const GuildWorkEntry& work);
    void shorten(GuildWorkEntry& work, int seconds);
    void finishNow(GuildWorkEntry& work) { shorten(work, work.duration); }
    void cancel(const GuildWorkEntry& work);

private:
    struct Running {
        GuildWorkEntry entry;
        std::function<void()> finish;
    };
    Player& player;
    std::vector<Running> running;
    int lastId = 0;
};

} // namespace sample
