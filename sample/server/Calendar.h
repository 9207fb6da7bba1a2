#pragma once

#include "Game/Runtime/TimeUtils.h"
#include "sample/server/Player.h"

#include <utility>

namespace sample {

/// The number of the player's present day, in the zone of this machine.
inline int today(const Player& player) { return TimeUtils::calcGreenTime(player.now()); }

/// For what begins anew at midnight.
class DayWatch {
public:
    explicit DayWatch(const Player& player)
        : day(today(player))
    {
    }
    /// How many days have begun since it was last asked.
    int countNewDays(const Player& player)
    {
        const int before = std::exchange(day, today(player));
        return std::max(0, day - before);
    }

private:
    int day;
};

} // namespace sample
