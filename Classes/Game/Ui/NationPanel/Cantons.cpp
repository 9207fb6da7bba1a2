/*
 * Picks capitals and canton seats from the handler's cities and puts them in order for display.
 */
#include "Game/Ui/NationPanel/Cantons.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Ui/NationPanel/NationWords.h"

#include <unordered_set>

static bool isHeld(const CountryCity& city) { return city.holderCamp == nation::ownCamp(); }

std::vector<CountryCity> listCapitals()
{
    const int ownId = countryWar().getCapitalCityConfigId(nation::ownCamp());
    std::vector<CountryCity> capitals;
    for (const CountryCity& city : countryWar().cities)
        if (city.cityKind == kCapitalCity && (city.cityId == ownId || isHeld(city)))
            capitals.insert(city.cityId == ownId ? capitals.begin() : capitals.end(), city);
    return capitals;
}

std::vector<CountryCity> listCantonSeats()
{
    // A first pass notes the seat of each held city, since a dependant may come after its seat in
    // the list. A seat held by another camp is thus listed too if one of its cities is held.
    std::unordered_set<int> footholds; // seats
    for (const CountryCity& city : countryWar().cities)
        if (const auto* row = isHeld(city) ? findConfig<CityConfig>(city.cityId) : nullptr)
            footholds.insert(row->belong);
    std::vector<CountryCity> seats;
    for (const CountryCity& city : countryWar().cities)
        if (city.cityKind == kCantonCity && (isHeld(city) || footholds.contains(city.cityId)))
            seats.push_back(city);
    std::ranges::stable_sort(seats, sortCantonList);
    return seats;
}

static auto orderOf(const CountryCity& city)
{
    const auto* row = findConfig<CityConfig>(city.cityId);
    const bool isAbroad = !row || row->area != nation::ownCamp();
    // Tuples compare from left to right and false sorts before true: a larger isCanton comes
    // first, then held cities, then those of the home area. Kind and id settle the rest.
    return std::tuple(-int64_t { city.isCanton }, !isHeld(city), isAbroad, city.cityKind, city.cityId);
}

bool sortCantonList(const CountryCity& a, const CountryCity& b) { return orderOf(a) < orderOf(b); }

void showCityTip(int formatId, int cityId)
{
    if (const auto* city = findConfig<CityConfig>(cityId))
        showMessageWarnFormat(formatId, city->name);
}
