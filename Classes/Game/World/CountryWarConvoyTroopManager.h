#pragma once

#include "engine/Forward.h"

struct ConvoyMovement;

/// The convoys on the roads of the world map.
// Not built yet.
class CountryWarConvoyTroopManager {
public:
    static CountryWarConvoyTroopManager* getInstance()
    {
        static CountryWarConvoyTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void updateByView(const engine::Rect&) { }
    void checkFreeOrCreateTroops(float /*elapsed*/) { }
    void onAddMovementInfo(const ConvoyMovement&) { }
    void onUpdateMovementInfo(const ConvoyMovement&) { }
    void onRemoveMovementInfo(int /*movementId*/) { }
    void onRemoveAllMovement() { }
    void freeAllTroop() { }
};
