#pragma once

#include "engine/Forward.h"

class CountryWarMapTroop;

/// The hero troops that march over the world map.
// Not built yet.
class CountryWarMapTroopManager {
public:
    static CountryWarMapTroopManager* getInstance()
    {
        static CountryWarMapTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void updateByView(const engine::Rect&) { }
    CountryWarMapTroop* getTroop(int /*movementId*/) const { return nullptr; }
    void freeTroop(int /*movementId*/) { }
    void freeAllTroop() { }
};
