#pragma once

/// The barbarians that roam the world map.
class CountryWarBarbarianTroopManager {
public:
    static CountryWarBarbarianTroopManager* getInstance()
    {
        static CountryWarBarbarianTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void checkFreeOrCreateTroops(float /*elapsed*/) { }
    void freeAllTroop() { }
};
