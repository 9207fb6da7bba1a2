/*
 * Computes item values and city costs from the config tables and places the current server time in
 * the country war schedule. The item methods share propertyOf and grownTo, the city methods share
 * cityConsume, and they differ only in the factor, level or camp they pass. The schedule methods
 * read CountryTimeConfig rows in table order and rely on that order being the order of time, since
 * an action ends where the next row begins.
 */
#include "Game/Data/AttributeUtils.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TimeUtils.h"

namespace {

// An unknown item, or a `which` other than 1 or 2, counts as 0, which makes the grown value 0 as
// well.
float propertyOf(const ItemEntry& item, int which)
{
    const auto* config = findConfig<ItemConfig>(item.itemType);
    if (!config)
        return 0;
    return static_cast<float>(which == 1 ? config->propValue1 : which == 2 ? config->propValue2 : 0);
}

int grownTo(int level, float property)
{
    // Each level above the first adds a tenth: level 11 gives a growth of 2, so a property of 50
    // at a level rate of 1 becomes 100. The fraction is dropped only once, at the end.
    const float growth = 0.1F * static_cast<float>(level - 1) + 1;
    return truncate(Figure::getInstance()->getLevelRate(level) * (growth * property));
}

int cityConsume(int cityId, int camp)
{
    const auto* city = findConfig<CityConfig>(cityId);
    // Camps count from 1 while campRate counts from 0, so the range is checked before the index.
    // An unknown city or camp costs nothing.
    if (!city || camp < 1 || camp > std::ssize(city->campRate))
        return 0;
    const int consume = city->consume * city->campRate[camp - 1];
    // Integer halving rounds down: 75 becomes 37.
    return guild().isStrategyTarget(cityId) ? consume / 2 : consume;
}

const CountryTimeConfig* openingOf(int cup)
{
    for (const CountryTimeConfig* row : allConfigs<CountryTimeConfig>())
        if (row->cupNo == cup && row->roundNo == 0)
            return row;
    return nullptr;
}

} // namespace

int AttributeUtils::calcItemLevelAttribute(const ItemEntry& item, int level, int which)
{
    return grownTo(level, item.factor * propertyOf(item, which));
}

// The unnamed parameter is ignored; the level comes from the item, and advanceFactor takes the
// place of factor.
int AttributeUtils::calcItemAdvanceAttribute(const ItemEntry& item, int, int which)
{
    return grownTo(item.level, item.advanceFactor * propertyOf(item, which));
}

int AttributeUtils::getItemPropValue(int base, int level, float factor)
{
    return Figure::getInstance()->getItemPropValue(base, level, factor);
}

int AttributeUtils::calcCaptureCityConsume(int cityId) { return cityConsume(cityId, player().getStageCampSide()); }

int AttributeUtils::calcGarrisonCityConsume(int cityId) { return cityConsume(cityId, player().role.camp); }

void AttributeUtils::calculateCountryCupTime(
    std::string& cupStartText, std::string& nextCupStartText, int& cupStart, int& nextCupStart)
{
    const int now = serverNow();
    int cup = -1;
    // There is no break, so the last started row decides the season. A row that triggers exactly
    // now does not count yet.
    for (const CountryTimeConfig* row : allConfigs<CountryTimeConfig>())
        if (row->trigerSeconds < now)
            cup = row->cupNo;
    // Before the first action nothing is written, so callers should set the four outputs
    // beforehand.
    if (cup == -1)
        return;
    if (const CountryTimeConfig* row = openingOf(cup)) {
        cupStartText = row->trigerTime;
        cupStart = row->trigerSeconds;
    }
    if (const CountryTimeConfig* row = openingOf(cup + 1)) {
        nextCupStartText = row->trigerTime;
        nextCupStart = row->trigerSeconds;
    }
}

int AttributeUtils::calculateContendEndTime()
{
    const int now = serverNow();
    const CountryTimeConfig* end = nullptr;
    // Walks backwards, so `end` moves to ever earlier last battles until the first row that has
    // already started stops the walk. The final row has no successor and serves only as `next`.
    for (int row = ConfigManager::sharedConfigManager()->getConfigSizeByGenre(CountryTimeConfig::kGenre); row > 0;
        --row) {
        const auto* action = findConfigByRow<CountryTimeConfig>(row);
        const auto* next = findConfigByRow<CountryTimeConfig>(row + 1);
        if (!action || !next)
            continue;
        // Tested before the start time so that a battle already under way counts too: begun at
        // 1000 with the next row at 1600, it gives 400 at the time 1200.
        if (action->actionType == kWarLastBattle && action->actionAward == 1)
            end = next;
        if (action->trigerSeconds < now)
            return end ? end->trigerSeconds - now : 0;
    }
    return -now;
}

void AttributeUtils::calculateCountryStateTime(std::vector<CountryTimeConfig*>& rows)
{
    rows.clear();
    const int today = TimeUtils::calcDayStartTime();
    const int count = ConfigManager::sharedConfigManager()->getConfigSizeByGenre(CountryTimeConfig::kGenre);
    for (int row = 1; row < count; ++row) {
        auto* action = findConfigByRow<CountryTimeConfig>(row);
        const auto* next = findConfigByRow<CountryTimeConfig>(row + 1);
        if (!action || !next)
            continue;
        // Takes what began before today and still runs past midnight, then whatever starts within
        // two days. With today at 1'000'000, starts from 1'000'000 to 1'172'799 qualify; an action
        // whose successor starts exactly at midnight is left out.
        const bool isRunning = action->trigerSeconds < today && next->trigerSeconds > today;
        const bool startsSoon = action->trigerSeconds >= today && action->trigerSeconds < today + 2 * 86'400;
        if (isRunning || startsSoon)
            rows.push_back(action);
    }
}

// Subtracts two comparisons instead of the values, so large numbers cannot overflow: 2 and 5 give
// 0 - 1 = -1.
int AttributeUtils::compareOfficialType(int first, int second) { return (first > second) - (first < second); }
