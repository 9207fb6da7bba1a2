#pragma once

namespace sample {

/// The cup that runs at this time, by the war's schedule.
struct Cup {
    int number = 0; // 0 before the first
    int start = 0;
};
Cup cupAt(int time);

/// How a country stood when a cup ended.
struct CupResult {
    int place = 0;
    int nationLevel = 0;
};
CupResult cupResultOf(int cup, int camp);

} // namespace sample
