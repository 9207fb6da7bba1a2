#pragma once

#include "Game/Protocol/CountryWatchRecords.h"
#include "sample/server/Feature.h"

namespace sample {

class Fight;

/// Around a battle that others can see: who watches and cheers, the reports, and the boxes that fall for a player who
/// watches.
class Watchers final : public Feature {
public:
    static constexpr int kNeitherSide = 2;

    using Feature::Feature;

    /// Tells who fights and who watches. Before the teams: it says how the client turns the board.
    void open(const S2CWatchLayout& sides);
    void playSecond(const Fight& fight);

    void cheer(const Request& request);
    void support(const Request& request);
    void pickBox(const Request& request);
    void invite(const Request& request);

private:
    bool isPlayerWatching() const;
    WatcherRole* findPlayer();
    void addWatcher(int side, int number);
    void addCheer(int side, WatcherRole& watcher);
    void tellWatchers(int side);
    void report(int side, const std::string& text);
    std::string nameOf(int side) const;
    void removeBox();

    S2CWatchLayout layout {};
    std::vector<WatcherRole> watchers[2]; // by side
    int kills[2] {}; // that were reported
    S2CTreasureBox box {}; // on the board while it has a count
    int nextCheer = 0;
    int nextSupport = 0;
};

} // namespace sample
