/*
 * Answers small questions from the configuration tables: which prop leads from one VIP level to
 * another, which cities share a `belong` value, which panel has a given name. Lookups scan a table
 * or fetch one row and keep nothing between calls. A miss comes back as 0, -1 or something empty,
 * so callers have to test for it.
 */
#include "Game/Runtime/HelperUtils.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/GameManager.h"

#include <algorithm>

// --- Props that VIPs exchange ---

int HelperUtils::calculateConsumeVipChangeProp(int genre, int vip1, int vip2)
{
    for (const PropChangeConfig* change : allConfigs<PropChangeConfig>()) {
        if (change->genre == genre && change->vip1 == vip1 && change->vip2 == vip2)
            return change->id;
    }
    return 0;
}

int HelperUtils::calculateReturnVipChangeProp(int genre, int minVip1, int maxVip2, int* out)
{
    // `out` needs room for each match, since the count is returned only after the writing is done.
    int count = 0;
    for (const PropChangeConfig* change : allConfigs<PropChangeConfig>()) {
        if (change->genre == genre && change->vip1 >= minVip1 && change->vip2 <= maxVip2)
            out[count++] = change->id;
    }
    return count;
}

// The level that follows `b` gives 1001, other levels up to `b` give 1000 or less, and other
// higher ones start at 101. With steps 1 to 2 and 2 to 3 and b = 1, a = 2 gives 1001, a = 1 gives
// 1000 and a = 3 gives 102.
int HelperUtils::getVipChangePropWeight(int genre, int a, int b)
{
    int top = 0;
    const PropChangeConfig* first = nullptr;
    for (const PropChangeConfig* change : allConfigs<PropChangeConfig>()) {
        if (change->genre != genre)
            continue;
        top = std::max(top, change->vip2);
        if (!first && change->vip1 == b)
            first = change;
    }
    // The top level has no further step, so it counts as its own successor.
    const int next = b == top ? top : first ? first->vip2 : 0;
    if (a == next)
        return 1001;
    return a - b + (a > b ? 100 : 1000);
}

// --- Cities and panels ---

std::vector<int> HelperUtils::getBelongCitys(int belongId)
{
    std::vector<int> cities;
    for (const CityConfig* city : allConfigs<CityConfig>()) {
        if (city->belong == belongId)
            cities.push_back(city->id);
    }
    return cities;
}

int HelperUtils::convertResPointToCityId(int pointId)
{
    const auto* point = findConfig<ResourcePosConfig>(pointId);
    return point ? point->cityID : -1;
}

// Kind and row differ by one: row 5 gives kind 4, and getUiNameByKind(4) reads row 5 again.
int HelperUtils::getUiKindByString(const std::string& name)
{
    for (const GuideUiMappingConfig* panel : allConfigs<GuideUiMappingConfig>()) {
        if (panel->uiName == name)
            return panel->row - 1;
    }
    return -1;
}

std::string HelperUtils::getUiNameByKind(int kind)
{
    const auto* panel = kind > 0 ? findConfigByRow<GuideUiMappingConfig>(kind + 1) : nullptr;
    return panel ? panel->uiName : "";
}

bool HelperUtils::isInGameStage()
{
    static constexpr int kStages[] = { 2, 3, 5 }; // home city, battle, country war
    return std::ranges::count(kStages, GameManager::getInstance()->getcurrStage()) > 0;
}
