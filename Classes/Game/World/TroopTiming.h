#pragma once

#include <algorithm>
#include <span>
#include <vector>

// Where the server's clock puts a troop on its route.

int secondsSince(int startTime);
/// Negative once the time is over.
int secondsLeft(int startTime, int duration);
/// From 0 to 1; 0 of a duration of 0.
inline float shareOf(float elapsed, float duration)
{
    return duration == 0 ? 0 : std::clamp(elapsed / duration, 0.f, 1.f);
}

/// The cities of a record's path: up to the first id below 1.
inline std::span<const int> routeOf(const int* path)
{
    static constexpr int kLongestRoute = 20;
    return { path, std::find_if(path, path + kLongestRoute, [](int cityId) { return cityId < 1; }) };
}

/// The time of a whole route, shared among its roads as their own times are.
template <class Seconds> std::vector<Seconds> shareTime(const std::vector<int>& roadTimes, int totalTime)
{
    double sum = 0;
    for (const int time : roadTimes)
        sum += time;
    std::vector<Seconds> durations;
    durations.reserve(roadTimes.size());
    for (const int time : roadTimes)
        durations.push_back(static_cast<Seconds>(sum == 0 ? 0 : time / sum * totalTime));
    return durations;
}

struct RoutePlace {
    int segment = 0;
    float time = 0; // seconds in this segment
    float share = 0; // of this segment, 0 to 1
};

/// The first segment that does not end before `elapsed`, else the last. There must be one.
template <class Seconds> RoutePlace findRoutePlace(const std::vector<Seconds>& durations, float elapsed)
{
    size_t index = 0;
    float before = 0;
    while (index + 1 < durations.size() && elapsed > before + static_cast<float>(durations[index]))
        before += static_cast<float>(durations[index++]);
    const float time = elapsed - before;
    return { static_cast<int>(index), time, shareOf(time, static_cast<float>(durations[index])) };
}
