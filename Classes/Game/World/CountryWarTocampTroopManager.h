#pragma once

/// The troops that camp at the cities of the world map.
class CountryWarTocampTroopManager {
public:
    static CountryWarTocampTroopManager* getInstance()
    {
        static CountryWarTocampTroopManager manager;
        return &manager;
    }
    void breate(float) { }
    void freeAllTroop() { }
};
