#pragma once

#include <functional>
#include <span>

// What heroes and items have in common as they grow.

struct FollowerLevelConfig;

inline constexpr int kMaterialSlots = 5;

/// Where the chosen materials lead.
struct LevelForecast {
    int experience = 0; // with theirs
    int need = 0; // at the present level
    int level = 0;
    int cost = 0; // in copper
};
/// The sums are cut after each material, as the server cuts them.
LevelForecast forecastLevel(
    int level, int experience, std::span<const float> gains, const std::function<int(int level)>& needAt);
/// The level whose values a page previews: at least the next one, where there is one.
int previewLevel(int level, int predictedLevel);

/// Writes the ids above 0 to the front of a request's list, as far as it has room, and `none` behind them. Answers how
/// many it wrote.
int packIds(std::span<const int> ids, std::span<int> list, int none);

/// The first whose limit, of hero or item grades, lies above the grade.
int neededFollowerLevel(int grade, int FollowerLevelConfig::* limit);
int ownFollowerLevel();
int ownCopper();
