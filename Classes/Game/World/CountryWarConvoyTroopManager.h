#pragma once

struct ConvoyMovement;

/// The convoys on the roads of the world map.
class CountryWarConvoyTroopManager {
public:
    static CountryWarConvoyTroopManager* getInstance()
    {
        static CountryWarConvoyTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void checkFreeOrCreateTroops(float /*elapsed*/) { }
    void onAddMovementInfo(const ConvoyMovement&) { }
    void onUpdateMovementInfo(const ConvoyMovement&) { }
    void onRemoveMovementInfo(int /*movementId*/) { }
    void onRemoveAllMovement() { }
    void freeAllTroop() { }
};
