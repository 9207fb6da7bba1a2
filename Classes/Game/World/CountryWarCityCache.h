#pragma once

/// The cities that the world map shows now.
class CountryWarCityCache {
public:
    static CountryWarCityCache* getInstance()
    {
        static CountryWarCityCache cache;
        return &cache;
    }
    int stageType = 0; // whose cities they are: 0 world map, 1 versus map
};
