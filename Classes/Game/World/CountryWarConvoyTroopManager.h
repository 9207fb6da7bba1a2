#pragma once

#include "Game/World/CountryWarConvoyTroop.h"
#include "Game/World/CountryWarMapTroopInfo.h"
#include "Game/World/TroopManager.h"

/// A route that many convoys may take.
struct CountryWarConvoyPath {
    std::string key;
    std::vector<engine::Vec2> points;
    std::vector<int> cityIds; // with the forts
    std::vector<int> consumeTimes; // of its roads
};

/// The convoys on the roads of the world map. It knows where each one is; only those in view have a figure.
class CountryWarConvoyTroopManager : public TroopManager<CountryWarConvoyTroopManager, CountryWarConvoyTroop> {
public:
    CountryWarConvoyTroopManager();

    // --- In step with the handler's list ---

    void onAddMovementInfo(const ConvoyMovement& convoy);
    void onUpdateMovementInfo(const ConvoyMovement& convoy);
    void onRemoveMovementInfo(int id) { infos.erase(id); }
    void onRemoveAllMovement() { infos.clear(); }
    CountryWarMapTroopInfo* getCountryWarTroopInfo(int id); // null when there is none
    /// (0, 0) for an unknown convoy, and for one that is on no known road.
    engine::Vec2 calculateTroopPosition(const ConvoyMovement& convoy);
    static bool isConvoyTroopExpired(const ConvoyMovement& convoy);
    const CountryWarConvoyPath& getConvoyPath(
        const std::string& key, int origin, int destination, std::span<const int> route);

    // --- The figures ---

    /// Or refreshes the one that there is.
    CountryWarConvoyTroop* createTroop(int id, const ConvoyMovement& convoy);
    void freeAllTroop() override;
    void updateByView(const engine::Rect& newView) { view = newView; }
    void breate(float dt);
    /// Figures come and go with the view, and the handler loses the convoys that are over.
    void checkFreeOrCreateTroops(float passed);

    int awaitedConvoy = -1; // that the player has tapped; -1 none

private:
    /// False when it is over.
    bool checkConvoy(const ConvoyMovement& convoy, float passed);

    std::unordered_map<int, CountryWarMapTroopInfo> infos;
    std::unordered_map<std::string, CountryWarConvoyPath> paths;
    engine::Rect view;
    float checkInterval = 0; // seconds between two looks at one convoy
    Spline curve; // keeps its memory from one position to the next
};
