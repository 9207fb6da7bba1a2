/*
 * Holds the map of cities and roads, built once from the tables and then only read. The
 * constructor joins the ordinary and the versus cities into one graph, places, keyed by city id,
 * and then works out a home for each country from it. The methods after that answer questions on
 * this graph: neighbours, the way with the fewest roads, a random walk outwards and travel time.
 */
#include "sample/server/Land.h"

#include "Game/Data/VersusTables.h"
#include "Game/Protocol/CountryCityRecords.h"
#include "sample/server/Tables.h"

#include <cmath>
#include <queue>

namespace sample {

static double distanceOf(const CityConfig& a, const CityConfig& b)
{
    return std::hypot(a.worldPosX - b.worldPosX, a.worldPosY - b.worldPosY);
}

/// Well inside what the window shows after the opening flight.
static bool isInFirstView(const CityConfig& capital, int x, int y)
{
    return std::abs(x - capital.worldPosX) < 1500 && std::abs(y - capital.worldPosY) < 850;
}

const Land& Land::get()
{
    // Built on the first call and shared by all callers afterwards.
    static const Land kLand;
    return kLand;
}

Land::Land()
    : cities(readTable<CityConfig>())
    , versusCities(readTable<CityConfig>(VersusCityConfig::kGenre))
    , slots(readTable<SlotConfig>())
    , resourcePlaces(readTable<ResourcePosConfig>())
    , resourceTypes(readTable<ResourceTypeConfig>())
    , banditPlaces(readTable<BanditPosConfig>())
    , banditTypes(readTable<BanditTypeConfig>())
{
    // The maps must come before the homes, because findHome follows roads through places.
    addMap(cities, readTable<RoadConfig>());
    addMap(versusCities, readTable<RoadConfig>(VersusRoadConfig::kGenre));
    // The camp serves as an index from 1, so it is checked against the range of homes first.
    for (const CityConfig& city : cities)
        if (city.cityType == kCapitalCity && city.camp >= 1 && city.camp <= kCountries)
            homes[city.camp - 1] = findHome(city);
}

void Land::addMap(const std::vector<CityConfig>& rows, const std::vector<RoadConfig>& roads)
{
    // Only pointers are kept, so the rows must stay where they are as long as places is used.
    for (const CityConfig& city : rows)
        places[city.id].city = &city;
    // A road with an unknown end is dropped, so the far end of a stored road can be looked up
    // without a null check. Each road is entered from both sides.
    for (const RoadConfig& road : roads)
        if (findCity(road.cityID1) && findCity(road.cityID2)) {
            places[road.cityID1].roads.push_back({ road.cityID2, road.consumeTime });
            places[road.cityID2].roads.push_back({ road.cityID1, road.consumeTime });
        }
}

Land::Home Land::findHome(const CityConfig& capital) const
{
    std::vector<const CityConfig*> own;
    for (const CityConfig& city : cities)
        if (city.camp == capital.camp && city.id % 100 != 0) // nobody meddles with the practice city
            own.push_back(&city);
    // Nearest to the capital first, so the front found below is the closest one and home.cities
    // has the same order.
    std::ranges::stable_sort(own, {}, [&](const CityConfig* city) { return distanceOf(*city, capital); });

    Home home;
    for (const CityConfig* city : own) {
        // The first road into another country's city settles the front; camp 0 does not count as a
        // country. This runs before the view test, which keeps the front city out of home.cities.
        for (const Way& road : roadsOf(city->id))
            if (const int camp = findCity(road.to)->camp; !home.front.ownCity && camp > 0 && camp != capital.camp)
                home.front = { city->id, road.to, camp };
        if (isInFirstView(capital, city->worldPosX, city->worldPosY) && city->id != home.front.ownCity)
            home.cities.push_back(city->id);
    }
    return home;
}

// A camp out of range gets the nearest valid home: 0 gives that of country 1.
const Land::Home& Land::homeOf(int camp) const { return homes[std::clamp(camp, 1, kCountries) - 1]; }

const CityConfig* Land::findCity(int cityId) const
{
    const auto found = places.find(cityId);
    return found == places.end() ? nullptr : found->second.city;
}

// An unknown city has no roads, so callers can loop without a check.
std::span<const Land::Way> Land::roadsOf(int cityId) const
{
    const auto found = places.find(cityId);
    return found == places.end() ? std::span<const Way>() : found->second.roads;
}

// The camp must have a capital in the table, as the lookup is not checked.
bool Land::isNearCapital(int camp, int x, int y) const { return isInFirstView(*findCity(getCapital(camp)), x, y); }

// --- Ways ---

bool Land::areJoined(int cityId, int otherCity) const
{
    return std::ranges::count(roadsOf(cityId), otherCity, &Way::to) > 0;
}

// Searches breadth first, so it finds the fewest roads, not the shortest time. The result includes
// both ends; it is empty if there is no way, and holds one city if both ends are the same.
std::vector<int> Land::findWay(int from, int to) const
{
    // Also marks the cities already reached. The start points to itself.
    std::unordered_map<int, int> cameFrom { { from, from } };
    std::queue<int> open({ from });
    for (; !open.empty() && !cameFrom.contains(to); open.pop())
        for (const Way& road : roadsOf(open.front()))
            if (cameFrom.emplace(road.to, open.front()).second)
                open.push(road.to);
    if (!cameFrom.contains(to))
        return {};
    std::vector<int> way { to };
    // Walks back from the goal: with roads 1-2 and 2-3, the way from 1 to 3 is gathered as 3, 2, 1
    // and then reversed.
    while (way.back() != from)
        way.push_back(cameFrom[way.back()]);
    std::ranges::reverse(way);
    return way;
}

std::vector<int> Land::wander(int from, int roadCount, Dice& dice) const
{
    static constexpr double kLeastGain = 150; // or it would seem to turn back
    std::vector<int> way { from };
    const auto away = [&](int cityId) { return distanceOf(*findCity(cityId), *findCity(from)); };
    // The start is in the list too, so a roadCount of 3 gives at most 4 cities. Each step must
    // lead more than kLeastGain farther from the start, so no city comes twice, and a dead end
    // stops the walk early.
    for (std::vector<int> choices; std::ssize(way) <= roadCount; choices.clear()) {
        for (const Way& road : roadsOf(way.back()))
            if (away(road.to) > away(way.back()) + kLeastGain)
                choices.push_back(road.to);
        if (choices.empty())
            break;
        way.push_back(dice.pick(choices));
    }
    return way;
}

// Adds up the roads between neighbours: 30 and 45 seconds make 75. An empty way or a single city
// gives 1, never 0.
int Land::getSeconds(const std::vector<int>& way) const
{
    int seconds = 0;
    for (size_t i = 1; i < way.size(); ++i)
        for (const Way& road : roadsOf(way[i - 1]))
            seconds += road.to == way[i] ? road.seconds : 0;
    return std::max(seconds, 1);
}

} // namespace sample
