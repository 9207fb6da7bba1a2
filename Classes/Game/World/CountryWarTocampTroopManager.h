#pragma once

#include "Game/World/CountryWarTocampTroop.h"
#include "Game/World/TroopManager.h"

/// The troops that camp at the cities of the world map. A city may hold many, so their figures come one by one, only
/// near the view and only while no panel covers the map.
class CountryWarTocampTroopManager : public TroopManager<CountryWarTocampTroopManager, CountryWarTocampTroop> {
public:
    CountryWarTocampTroopManager();

    /// Or keeps the one that there is. Null unless its city has come into view.
    CountryWarTocampTroop* createTroop(int id, const CountryEncampMain& record);
    bool isTroopCreated(int id) const { return getTroop(id); }
    bool isTroopExpired(const CountryEncampMain&) const { return false; }
    void checkDevelopBattle(CountryWarTocampTroop*) { } // troops stay on the spot that chance gave them
    void freeTroopsInCity(int cityId);
    void freeAllTroop() override;

    void breate(float dt);
    /// One more figure at each city in view that lacks some.
    void checkCreateTroops(float);
    void checkRemoveTroops(float);

    void updateByView(const engine::Rect& newView);
    bool isPosInCameraRect(engine::Vec2 position) const { return view.containsPoint(position); }
    void onRecvNewCityInCamera(int cityId);
    void onRecvNewCityOutCamera(int cityId);
    void onUiStackFill();
    void onUiStackEmpty();

    UiTocampTroopInfoComponent* getTocampTroopInfo();
    void freeTroopInfo(UiTocampTroopInfoComponent* plate);

private:
    struct Timer {
        bool advance(float dt); // true when it has run out, and begins again

        float interval = 0;
        float passed = 0;
    };
    bool isInView(int cityId) const;

    const engine::RefPtr<EntityCache> plates = EntityCache::create();
    engine::Rect view;
    std::vector<int> citiesInView; // in the order in which they came
    Timer creation;
    Timer removal;
};
