/*
 * Finds the state of the war in a timetable and sends it to the player. Entering sends the present
 * state and notes when the next row begins; the tick waits for that moment and enters again. The
 * searches need the rows in ascending order of trigerSeconds.
 */
#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "sample/server/Calendar.h"
#include "sample/server/Tables.h"

namespace sample {

/// The war is in the state of the schedule's running row.
struct WarSchedule : Feature {
    using Feature::Feature;
    void enter() override;
    void tick() override;
    int stateAt(int time) const
    {
        // With rows at 100 and 200, 199 still gives the first and 200 the second. Before the first
        // row, or without rows, the state is 0.
        const auto next = std::ranges::upper_bound(rows, time, {}, &CountryTimeConfig::trigerSeconds);
        return next == rows.begin() ? 0 : std::prev(next)->actionType;
    }

    const std::vector<CountryTimeConfig> rows = readTable<CountryTimeConfig>();
    std::optional<int> nextChange;
};

static const RegisterFeature<WarSchedule> kRegistration;

void WarSchedule::enter()
{
    const auto next = std::ranges::upper_bound(rows, player.now(), {}, &CountryTimeConfig::trigerSeconds);
    nextChange = next == rows.end() ? std::nullopt : std::optional(next->trigerSeconds);
    player.send(
        S2CCountryWarState { .state = stateAt(player.now()), .campScores = { 0, 120, 90, 80, 110, 70, 60, 75, 100 } });
}

void WarSchedule::tick()
{
    if (nextChange && *nextChange <= player.now())
        enter();
}

bool isTruce(const Player& player) { return player.find<WarSchedule>()->stateAt(player.now()) == kWarTruce; }

} // namespace sample
