/*
 * Answers which city or point on the world map a task can act on, from the hero, city, guild and
 * item data held by the client. Nothing here presses a button or sends a request. The searches for
 * a city to work on test the needed item once, then walk the cities in the server's order and
 * return the first that fits, or -1. Their city tests end in makesFullTeam, which picks a trial
 * team from the heroes camped there and checks that the city can man it. The search for a city to
 * set out from instead groups the heroes by city and ranks the groups by strength.
 */
#include "Game/Assistance/Hosting/CommonHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Battle/SoldierKinds.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Ui/CountryWarPanel/CityTroopItem.h"
#include "Game/World/CountryManager.h"

#include <memory>
#include <unordered_map>

static bool holds(int propType) { return propBag().getItemCount(propType) > 0; }

// --- Who sets off

bool CommonHosting::isPlayerCityHerosEncamp()
{
    std::unordered_map<int, int> readyByCity;
    // The count is raised last in the chain, so only heroes that are ready are counted, each under
    // its own city. The comparison is true once per city, at the moment its count reaches a full
    // team. A city without a configuration is refused then and does not come up again, while the
    // other cities go on counting.
    for (const HeroEntry& hero : heroBag().heroList)
        if (hero.state == kHeroEncamped && hero.actionForce > 0 && ++readyByCity[hero.cityId] == kFullTeam
            && findConfig<CityConfig>(hero.cityId))
            return true;
    return false;
}

int CommonHosting::getGatherablePointId()
{
    return CountryManager::getInstance()->isCountryWarStateGatherable(false) ? countryWar().getGatherablePointId() : -1;
}

void CommonHosting::addACollectableHero(std::vector<CityTroopItem>& groups, const HeroEntry& hero)
{
    // Heroes whose city has no configuration are left out, so that no group stands for an unknown
    // city.
    if (!findConfig<CityConfig>(hero.cityId))
        return;
    auto group = std::ranges::find(groups, hero.cityId, &CityTroopItem::cityId);
    // insert may move the whole vector, so the iterator it returns has to replace the old one
    // before the group is used. New groups go to the end, which keeps them in the order in which
    // their cities were first met.
    if (group == groups.end())
        group = groups.insert(group, { .cityId = hero.cityId });
    group->heroes.push_back(hero);
    // power sums all heroes added to the group, whatever their state.
    group->power += hero.totalFighting;
}

namespace {
// Both members stay -1 when no city has a full team in camp.
struct SetOffCity {
    int index = -1;
    int cityId = -1;
};
}

// Ranks the cities by the strength of all their listed heroes, then takes the first with enough of
// them encamped. If the strongest city has power 900 but too few in camp, and the next has 600 and
// a full team, the result is index 1 and the id of that second city. The index counts the cities
// passed over too, so it is a place in the whole sorted list; another set of states or another
// order would shift it.
static SetOffCity findSetOffCity()
{
    static constexpr HeroState kStates[] = { kHeroEncamped, kHeroGarrisoned, kHeroDefending, kHeroGathering,
        kHeroMoving, kHeroTransferring, kHeroDeveloping, kHeroQuartered };
    std::vector<CityTroopItem> groups;
    const auto listed = std::make_unique<S2CAllHeroList>();
    for (const HeroState state : kStates) {
        heroBag().getHeroListByCountryState(state, *listed);
        // One buffer serves all states, and only its first count entries belong to the state just
        // asked for.
        for (const HeroEntry& hero : std::span(listed->heroes, listed->count))
            CommonHosting::addACollectableHero(groups, hero);
    }
    sortBy(groups, [](const CityTroopItem& group) { return descending(group.power); });
    for (int index = 0; index < std::ssize(groups); ++index)
        if (std::ranges::count(groups[index].heroes, kHeroEncamped, &HeroEntry::state) >= kFullTeam)
            return { index, groups[index].cityId };
    return {};
}

// Each of these two runs the whole search again. Index and id belong together only if the hero
// data has not changed between the calls.
int CommonHosting::getGatherCitySetOffItemIndex() { return findSetOffCity().index; }
int CommonHosting::getGatherSetOffCityId() { return findSetOffCity().cityId; }

// --- Teams

/// Takes those of the candidates whom the city can man, until the team has that size.
static void fillTeam(std::vector<int>& team, const std::vector<int>& candidates, int size, int cityId)
{
    const Figure& figure = *Figure::getInstance();
    for (const int heroId : candidates) {
        team.push_back(heroId);
        if (!figure.isReachDeployBlood(figure.calculateDeployBlood(cityId, team, false)))
            team.pop_back();
        if (std::ssize(team) >= size)
            return;
    }
}

static bool makesFullTeam(int cityId, int leastForce)
{
    static constexpr int kArchersWanted = 2;
    std::vector<int> ready;
    for (int index = 0; index < heroBag().getHeroCount(); ++index)
        if (const HeroEntry& hero = *heroBag().getHeroEntryByIndex(index);
            hero.state == kHeroEncamped && hero.cityId == cityId && hero.actionForce >= leastForce)
            ready.push_back(index);
    if (std::ssize(ready) < kFullTeam)
        return false;
    // ready holds indexes into the hero list, whereas archers, others and team hold hero ids. The
    // two must not be mixed. The order made here carries over into both candidate lists.
    heroBag().sortHero(ready, 0);

    std::vector<int> archers, others, team;
    for (const int index : ready) {
        const HeroEntry& hero = *heroBag().getHeroEntryByIndex(index);
        // A hero whose type has no configuration joins neither list, so the team can fall short
        // even though enough heroes were ready.
        if (const auto* config = findConfig<HeroConfig>(hero.heroType))
            (config->kind == kArcherKind ? archers : others).push_back(hero.heroId);
    }
    // Two archers are wanted, or more if the other heroes cannot fill the remaining places. Were a
    // full team 5, then 4 others would mean 2 archers and 1 other would mean 4. If fewer archers
    // are to be had, the second call fills up with others, since its size is that of the full
    // team.
    fillTeam(team, archers, std::max(kArchersWanted, kFullTeam - static_cast<int>(others.size())), cityId);
    fillTeam(team, others, kFullTeam, cityId);
    return std::ssize(team) >= kFullTeam;
}

bool CommonHosting::isQuickDeployable(int cityId) { return makesFullTeam(cityId, 1); }
bool CommonHosting::isCityQuickDeployable(int cityId) { return makesFullTeam(cityId, 2); }

// --- Cities

bool CommonHosting::isCitySelfCamp(int cityId)
{
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    // This compares with the camp of the role, while the tests for developing and destroying below
    // compare with getStageCampSide().
    return city && city->holderCamp == player().role.camp;
}

bool CommonHosting::isCityDevelopable(int cityId)
{
    static constexpr int kDevelopStrategy = 1;
    const auto develops
        = [cityId](const StrategyUnit& unit) { return unit.strategyType == kDevelopStrategy && unit.cityId == cityId; };
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    // The team test comes last because it walks all heroes and builds a team; the cheap tests
    // before it rule out most of that work. One and the same strategy unit must have the develop
    // type and name this city.
    return city && city->holderCamp == player().getStageCampSide()
        && std::ranges::any_of(guild().strategy.units, develops) && isCityQuickDeployable(cityId);
}

/// Null unless a country holds the city, a strategy names it, and a team is ready there.
static const CountryCity* findWorkableTarget(int cityId)
{
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    // Camp 0 is ruled out here. Without that, a city held by nobody would pass the comparison in
    // isCityDestroyable, where any camp but the player's own will do.
    const bool isWorkable = city && city->holderCamp != 0 && guild().isStrategyTarget(cityId)
        && CommonHosting::isCityQuickDeployable(cityId);
    return isWorkable ? city : nullptr;
}

bool CommonHosting::isCityDestroyable(int cityId)
{
    const CountryCity* city = findWorkableTarget(cityId);
    return city && city->holderCamp != player().getStageCampSide();
}

bool CommonHosting::isCityQuarterable(int cityId, int&)
{
    const CountryCity* city = findWorkableTarget(cityId);
    // The city may belong to any country. What counts is that a configuration exists for its kind
    // at its present level.
    return city && findConfig<CityLevelConfig>(city->cityKind, city->level);
}

template <class Test> static int firstCity(Test fits)
{
    for (const CountryCity& city : countryWar().cities)
        if (fits(city))
            return city.cityId;
    return -1;
}

static bool holdsDevelopProp()
{
    const auto tasks = allConfigs<DevelopTaskConfig>();
    // Only the item of the first task in the table is looked at. The size is tested before begin()
    // is dereferenced, so an empty table counts as holding nothing.
    return tasks.size() > 0 && holds((*tasks.begin())->consumeProp);
}

int CommonHosting::getDevelopableCity()
{
    static constexpr int kTopLevel = 10;
    // A city of level 9 can still be developed, one of level 10 cannot.
    const auto fits = [](const CountryCity& city) { return city.level < kTopLevel && isCityDevelopable(city.cityId); };
    return holdsDevelopProp() ? firstCity(fits) : -1;
}

int CommonHosting::getDestroyableCity()
{
    // A city of level 0 has nothing left to destroy. The item tested below is the same as for
    // developing.
    const auto fits = [](const CountryCity& city) { return city.level > 0 && isCityDestroyable(city.cityId); };
    return holdsDevelopProp() ? firstCity(fits) : -1;
}

int CommonHosting::getQuarterableCity()
{
    // Exists only because isCityQuarterable takes a reference; its value is not used.
    int slot = 0;
    const auto fits = [&slot](const CountryCity& city) { return isCityQuarterable(city.cityId, slot); };
    return holds(kQuarterToken) ? firstCity(fits) : -1;
}
