#pragma once

/// The cities of the world map and the roads between them.
class CountryManager {
public:
    static CountryManager* getInstance()
    {
        static CountryManager manager;
        return &manager;
    }
    void setStageType(int) { }
    void initialize() { }
    bool isInConvoyTime() const { return false; }
    /// The city that only the player's own country fights for; -1 when there is none.
    int getMyPracticeCityID() const;
    int getMyCapitalCityID() const;
};
