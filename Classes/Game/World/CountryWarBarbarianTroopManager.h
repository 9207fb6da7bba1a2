#pragma once

#include "engine/Forward.h"

/// The barbarians that roam the world map.
// Not built yet.
class CountryWarBarbarianTroopManager {
public:
    static CountryWarBarbarianTroopManager* getInstance()
    {
        static CountryWarBarbarianTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void updateByView(const engine::Rect&) { }
    void checkFreeOrCreateTroops(float /*elapsed*/) { }
    void freeAllTroop() { }
};
