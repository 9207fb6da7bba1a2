#pragma once

#include "engine/Forward.h"

/// The parties that gather at the resource points of the world map.
// Not built yet.
class CountryWarCollectTroopManager {
public:
    static CountryWarCollectTroopManager* getInstance()
    {
        static CountryWarCollectTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void updateByView(const engine::Rect&) { }
    engine::Node* getTroop(int /*movementId*/) const { return nullptr; }
    void freeAllTroop() { }
};
