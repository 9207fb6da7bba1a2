#pragma once

#include "Game/Runtime/TimeUtils.h"
#include "sample/server/Player.h"

#include <utility>

namespace sample {

/// The number of the player's present day in the zone of this machine, by which the client draws its calendars.
inline int today(const Player& player) { return TimeUtils::calcGreenTime(player.now()); }

/// The game's own day, to whose end the client's clocks count: it begins at midnight of UTC+8.
inline int gameDay(const Player& player) { return (player.now() + 8 * kHour) / kDay; }

/// The first began on a Thursday.
inline int gameWeek(const Player& player) { return (gameDay(player) + 3) / 7; }

/// Whether the war between the countries rests before a season.
bool isTruce(const Player& player);

/// For what begins anew at midnight.
class DayWatch {
public:
    using Calendar = int (*)(const Player&);

    explicit DayWatch(const Player& player, Calendar calendar = gameDay)
        : dayOf(calendar)
        , day(calendar(player))
    {
    }
    /// How many days have begun since it was last asked.
    int countNewDays(const Player& player)
    {
        const int before = std::exchange(day, dayOf(player));
        return std::max(0, day - before);
    }

private:
    Calendar dayOf;
    int day;
};

} // namespace sample
