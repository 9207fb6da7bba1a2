#pragma once

#include "Game/Data/WorldMapTables.h"

#include <random>
#include <span>
#include <unordered_map>

namespace sample {

inline constexpr int kCountries = 8; // their camps count from 1

/// Chance that falls the same way in every run.
class Dice {
public:
    explicit Dice(unsigned seed)
        : numbers(seed * 7919)
    {
    }
    int below(int count) { return count > 0 ? static_cast<int>(numbers() / 7 % static_cast<unsigned>(count)) : 0; }
    int between(int first, int last) { return first + below(last - first + 1); }
    template <class Things> const auto& pick(const Things& things)
    {
        return things[static_cast<size_t>(below(static_cast<int>(std::size(things))))];
    }

private:
    std::minstd_rand numbers;
};

/// What the tables say about the two maps. It is read once, and all players' worlds lie on it.
class Land {
public:
    static const Land& get();

    /// Where a country meets its nearest neighbour.
    struct Front {
        int ownCity = 0;
        int enemyCity = 0;
        int enemyCamp = 0;
    };

    const CityConfig* findCity(int cityId) const; // of either map: their ids lie apart
    int getCapital(int camp) const { return homeOf(camp).cities.front(); }
    /// The country's cities that its capital's first view shows, the capital and the nearest first.
    std::span<const int> getHomeCities(int camp) const { return homeOf(camp).cities; }
    const Front& getFront(int camp) const { return homeOf(camp).front; }
    /// Others camp only at these cities, and fields and bandits lie at the rest, where no tent covers them.
    static bool isCampSite(int cityId) { return cityId % 2 == 1; }
    bool isNearCapital(int camp, int x, int y) const;

    bool areJoined(int cityId, int otherCity) const; // by one road
    /// Cities from one to another along the roads, with both; empty without a way.
    std::vector<int> findWay(int from, int to) const;
    /// Some way of up to so many roads, each of which leads further from where it began.
    std::vector<int> wander(int from, int roadCount, Dice& dice) const;
    int getSeconds(const std::vector<int>& way) const;

    const std::vector<CityConfig> cities;
    const std::vector<CityConfig> versusCities;
    const std::vector<SlotConfig> slots;
    const std::vector<ResourcePosConfig> resourcePlaces;
    const std::vector<ResourceTypeConfig> resourceTypes;
    const std::vector<BanditPosConfig> banditPlaces;
    const std::vector<BanditTypeConfig> banditTypes;

private:
    struct Way {
        int to;
        int seconds;
    };
    struct Place {
        const CityConfig* city = nullptr;
        std::vector<Way> roads;
    };
    struct Home {
        std::vector<int> cities;
        Front front;
    };

    Land();
    void addMap(const std::vector<CityConfig>& rows, const std::vector<RoadConfig>& roads);
    Home findHome(const CityConfig& capital) const;
    const Home& homeOf(int camp) const;
    std::span<const Way> roadsOf(int cityId) const;

    std::unordered_map<int, Place> places;
    Home homes[kCountries];
};

} // namespace sample
