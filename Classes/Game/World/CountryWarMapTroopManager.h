#pragma once

#include "Game/World/CountryWarHeroTroop.h"
#include "Game/World/TroopManager.h"

/// The hero troops that march over the world map. Every running march has one; it hides while it is out of view.
class CountryWarMapTroopManager : public TroopManager<CountryWarMapTroopManager, CountryWarHeroTroop> {
public:
    /// At its present place: out of view, troops take their steps only when somebody asks for them.
    CountryWarHeroTroop* getTroop(int id) const;
    /// Or updates the one that there is. Null for a march of the other map.
    CountryWarHeroTroop* createTroop(int id, const MovementGroup& group);
    void freeAllTroop() override;
    void updateByView(const engine::Rect& newView);
    void breate(float dt);

private:
    engine::Rect view;
};
