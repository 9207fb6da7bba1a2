#pragma once

#include "Game/Runtime/Singleton.h"
#include "Game/World/City.h"

#include <optional>
#include <unordered_map>
#include <vector>

struct RoadDetailConfig;

/// The cities of the world map and the roads between them, and what the state of the war allows.
/// On the versus map it is built from that map's tables.
class CountryManager : public Singleton<CountryManager> {
public:
    static void purgeInstance();
    virtual ~CountryManager() = default;

    /// Builds the graph anew; no City or Road from before survives it.
    void initialize();
    void setStageType(int type);

    // --- Cities and roads ---

    const std::vector<City*>& getCities() const { return cities; } // in the order of their table
    const std::vector<Road*>& getRoads() const { return roads; }
    int getCityCount() const { return static_cast<int>(cities.size()); }
    int getRoadCount() const { return static_cast<int>(roads.size()); }
    City* getCityById(int cityId) const; // null when there is none
    /// The territory of a city.
    std::span<const CityEdgeTriangle> getCityEdges(int cityId) const;
    // Both post kCityOwnerChanged when the city has changed hands.
    void updateCityInfo(int cityId, int camp, int state);
    void updateHegemonyCity(int cityId, int owner);

    // The two cities may be given in either order.
    const RoadConfig* getRoadConfigBetweenCity(int a, int b) const;
    const RoadDetailConfig* getRoadDetailConfigBetweenCity(int a, int b) const;
    int getFortIdBetweenCity(int a, int b) const; // -1 when there is none
    int getCityRoadConsume(int a, int b, int camp) const; // seconds; 0 without a road

    // --- Cities that matter to the player. An id is -1 when there is no such city. ---

    int getCapitalCityID(int camp);
    int getMyCapitalCityID() const;
    /// The city that only the player's own country fights for.
    int getMyPracticeCityID() const;
    bool isCaptitalCity(int cityId) const { return cityId == getMyCapitalCityID(); }
    bool isCaptitalPracticeCity(int cityId) const { return cityId == getMyPracticeCityID() || isCaptitalCity(cityId); }
    bool isCapitalLose() const;
    bool isPracticeCity(int cityId) const;
    bool isMyCountryCamp(int camp) const; // or nobody's
    /// The ring, from 0 in the middle, in which a slot of this type of city lies.
    int getLayerNumBySlotId(int cityType, int slotId) const;
    bool isCitySlotFightable(int cityId, int slotId) const;
    bool isFortCity(int) const { return false; }
    float getFortDefensePlus(int) const { return 1; }
    void printCityRate() const { }
    void printRoadRate() const { }

    // --- What may be done now. A refusal tells the player why; those with `warn` only when it is set. ---

    bool isCountryWarStateResTranferable(int cityId) const;
    bool isCountryWarStateResTranferAttackable() const;
    bool isCountryWarStateCityAttackable(int cityId) const;
    bool isCountryWarStateDevelopRobable() const;
    bool isCountryWarStateDemageRobable() const;
    bool isCountryWarStateGatherable(bool warn) const;
    bool isCountryWarStateGatherAttackable() const;
    bool isCountryWarStateBanditAttackable() const;
    bool isCountryWarStateDefenseable(int cityId) const;
    bool isCountryWarStateQuarterable(bool warn, int cityId) const;
    bool isCountryWarStateHeroMoveable(int cityId) const;
    bool isCountryWarStateConvoyable() const;
    bool isCountryWarStateCapitalChangable() const;

    // These say nothing.
    bool isCountryWarStateCityLookupable() const { return true; }
    bool isCountryWarStateDevelopable(bool, int) const { return false; }
    bool isCountryWarStateDemageable() const { return false; }
    bool isCountryWarInBattleState() const;
    bool isInTruceBanlanceState() const;
    bool isInConvoyTime() const;
    bool isInBarbarianTime() const;

private:
    friend Singleton;
    CountryManager() { initialize(); }

    void buildCityWithConfig();
    void buildRoadFromConfig();
    void buildCityRoadConnect();
    void buildCityEdgeList();
    void buildCityFortIds();
    void buildRoadConfigs();
    void buildRoadDetailConfigs();

    std::vector<City> cityArray; // never grows once it is filled
    std::vector<Road> roadArray;
    std::vector<City*> cities;
    std::vector<Road*> roads;
    std::unordered_map<int, City*> citiesById;
    std::unordered_map<int, std::vector<CityEdgeTriangle>> edgesByCity;
    std::unordered_map<int, int> capitalsByCamp;
    std::unordered_map<int, int> fortsByPair;
    std::unordered_map<int, const RoadConfig*> roadsByPair;
    std::unordered_map<int, const RoadDetailConfig*> detailsByPair;
    std::optional<int> stageType;
};
