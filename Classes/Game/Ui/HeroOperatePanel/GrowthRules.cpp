/*
 * Works out figures for growth: the level that experience gains lead to, ids packed into fixed
 * lists, and follower levels looked up by limit. The functions keep no state; the last ones read
 * the config tables and the player's data.
 */
#include "Game/Ui/HeroOperatePanel/GrowthRules.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/PlayerProcessor.h"

#include <algorithm>

LevelForecast forecastLevel(
    int level, int experience, std::span<const float> gains, const std::function<int(int level)>& needAt)
{
    LevelForecast forecast { .experience = experience, .need = needAt(level), .level = level };
    for (const float gain : gains) {
        // The fraction is cut after each gain, not once at the end: from 0, two gains of 1.5 make
        // 1, then 2, not 3.
        forecast.experience = truncate(static_cast<float>(forecast.experience) + gain);
        forecast.cost = truncate(static_cast<float>(forecast.cost) + gain);
    }
    // With 250 experience at level 3 and needs of 100, 120 and 150, the rest runs 150, 30, -120,
    // so the forecast is level 5.
    for (long long rest = forecast.experience; forecast.level < kHighestLevel; ++forecast.level) {
        rest -= needAt(forecast.level);
        if (rest < 0)
            break;
    }
    return forecast;
}

int previewLevel(int level, int predictedLevel)
{
    // Shows at least the next level, even if the gains don't reach it.
    return level >= kHighestLevel ? level : std::max(predictedLevel, level + 1);
}

int packIds(std::span<const int> ids, std::span<int> list, int none)
{
    std::ranges::fill(list, none);
    size_t count = 0;
    for (const int id : ids)
        if (id > 0 && count < list.size())
            list[count++] = id;
    return static_cast<int>(count);
}

int neededFollowerLevel(int grade, int FollowerLevelConfig::* limit)
{
    // The first row in table order whose limit exceeds the grade wins; if there is none, the
    // answer is 1.
    for (const FollowerLevelConfig* row : allConfigs<FollowerLevelConfig>())
        if (row->*limit > grade)
            return row->id;
    return 1;
}

int ownFollowerLevel()
{
    const S2CRoleFollowerResponse& follower = player().follower;
    return std::max(follower.secondLevel, follower.ownLevel);
}

int ownCopper() { return player().getEconomyByType(kAwardMoney, kCoins); }
