#pragma once

#include "Game/Framework/MapStage.h"

/// The map of the country war.
class CountryWarStage : public MapStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;
    void breathe(float dt) override;
    void startPreload() override;

private:
    void requestCities() override;
};

/// The map of the versus event.
class VersusStage : public MapStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;
    void breathe(float dt) override;
    void startPreload() override;

private:
    void requestCities() override;
};

/// The map on which countries fight for the hegemony. It has no cities of its own: it shows the country war.
class HegemonyStage : public CountryWarStage {
public:
    bool preloadUpdate(float) override { return true; } // it shows the cities that are known
};
