#pragma once

#include "engine/Forward.h"

/// The troops that camp at the cities of the world map.
// Not built yet.
class CountryWarTocampTroopManager {
public:
    static CountryWarTocampTroopManager* getInstance()
    {
        static CountryWarTocampTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void updateByView(const engine::Rect&) { }
    void freeAllTroop() { }
};
