#pragma once

#include "Game/Runtime/TimeUtils.h"
#include "sample/server/Player.h"

#include <utility>

namespace sample {

/// The number of the present day, as the client counts: it begins at midnight of UTC+8.
inline int today(const Player& player) { return TimeUtils::calcGreenTime(player.now()); }

/// Day 3 was a Monday.
inline int gameWeek(const Player& player) { return (today(player) + 4) / 7; }

/// Whether the war between the countries rests before a season.
bool isTruce(const Player& player);

/// For what begins anew at midnight.
class DayWatch {
public:
    using Calendar = int (*)(const Player&);

    explicit DayWatch(const Player& player, Calendar calendar = today)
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
