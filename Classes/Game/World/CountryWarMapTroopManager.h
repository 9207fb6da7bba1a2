#pragma once

/// The hero troops that march over the world map.
class CountryWarMapTroopManager {
public:
    static CountryWarMapTroopManager* getInstance()
    {
        static CountryWarMapTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void freeTroop(int /*movementId*/) { }
    void freeAllTroop() { }
};
