#pragma once

/// The parties that gather at the resource points of the world map.
class CountryWarCollectTroopManager {
public:
    static CountryWarCollectTroopManager* getInstance()
    {
        static CountryWarCollectTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void freeAllTroop() { }
};
