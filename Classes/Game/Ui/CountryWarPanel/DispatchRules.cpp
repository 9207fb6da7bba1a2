/*
 * Works out from the road network and the player's records which groups can march, what the way
 * costs and what he may do about a march. groupsThatReach copies the fitting groups together with
 * their cost, and sortGroups then orders those copies in place. The functions keep no state
 * between calls.
 */
#include "Game/Ui/CountryWarPanel/DispatchRules.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/RoadFounder.h"

int distanceIn(std::span<const CityDistanceInfo> distances, int cityId)
{
    const auto found = std::ranges::find(distances, cityId, &CityDistanceInfo::cityId);
    return found == distances.end() ? kUnknownDistance : found->distance;
}

std::vector<int> encampedCitiesAround(int cityId)
{
    std::vector<City*> reached;
    RoadFounder::findAllConnectCitys(cityId, player().getStageCampSide(), reached);
    std::vector<int> cityIds;
    for (const City* city : reached)
        if (heroBag().getCountryWarHeroCountByCityIdAndState(city->id, kHeroEncamped) > 0)
            cityIds.push_back(city->id);
    return cityIds;
}

// The span points into the group's own array, so the group must outlive it; a count outside the
// array's bounds is cut to fit.
std::span<const CountryGuardHero> heroesOfGroup(const CountryEncampInfo& group)
{
    return { group.heroes, static_cast<size_t>(std::clamp<int>(group.heroCount, 0, std::size(group.heroes))) };
}

std::optional<int> marchCost(int from, int to, int camp)
{
    static constexpr int kCostOfRoad = 98;
    std::vector<int> way;
    RoadFounder::findCityWay(from, to, camp, way);
    // No way gives an empty optional rather than 0, so groupsThatReach can still keep a group
    // whose march costs nothing.
    if (way.empty())
        return std::nullopt;
    // The way lists cities, but the price is per road between them: four cities cost three times
    // the value.
    return (static_cast<int>(way.size()) - 1) * Figure::getInstance()->getInitValue(kCostOfRoad);
}

std::vector<OfferedGroup> groupsThatReach(int cityId)
{
    std::vector<OfferedGroup> groups;
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (group.cityId != cityId && group.encampState == war::kEncamped)
            if (const auto cost = marchCost(cityId, group.cityId, player().getStageCampSide()))
                groups.push_back({ group, *cost });
    return groups;
}

/// Groups differ only above what a rested hero has.
static int strengthOf(const CountryEncampInfo& group)
{
    // Heroes with 4 and 8 give 10, and one with 12 raises it to 12; a group without heroes also
    // gives 10.
    int strength = 10;
    for (const CountryGuardHero& hero : heroesOfGroup(group))
        strength = std::max(strength, hero.actionForce);
    return strength;
}

void sortGroups(std::vector<OfferedGroup>& groups, GroupOrder order, std::span<const CityDistanceInfo> distances)
{
    // Cities missing from distances get kUnknownDistance and so come last; at equal distance the
    // lower groupId goes first.
    if (order == kCoinOrder)
        sortBy(groups, [distances](const OfferedGroup& group) {
            return std::tuple(distanceIn(distances, group.record.cityId), group.record.groupId);
        });
    else if (order == kStrengthOrder)
        sortBy(groups, [](const OfferedGroup& group) {
            return std::tuple(descending(strengthOf(group.record)), group.record.groupId);
        });
    else
        sortBy(groups, [](const OfferedGroup& group) { return descending(group.record.fighting); });
}

bool isCutOff(int cityId)
{
    const int capital = player().getCapitalCityId();
    std::vector<int> way;
    return cityId != capital && !RoadFounder::findCityWay(capital, cityId, player().getStageCampSide(), way);
}

std::vector<CountryEncampInfo> cutOffGroups()
{
    std::vector<CountryEncampInfo> groups;
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups)
        if (group.encampState == war::kEncamped && isCutOff(group.cityId))
            groups.push_back(group);
    return groups;
}

MarchActions actionsOn(const MovementGroup& march)
{
    const bool isOwn = war::isPlayer(march.ownerId);
    // The order of the tests matters: an escape offers nothing even when it is the player's own,
    // and fighting is tested before ownership, so his own fighting march gives Join instead of
    // Own.
    if (march.kind == kEscapeMarch)
        return MarchActions::None;
    if (march.isFighting)
        return isOwn ? MarchActions::Join : MarchActions::Watch;
    if (isOwn)
        return MarchActions::Own;
    return march.camp == player().getStageCampSide() ? MarchActions::None : MarchActions::Attack;
}
