#pragma once

#include "Game/Framework/GameStage.h"

/// A map of cities and roads with troops on it: the world map, which is also the hegemony map, or the versus map.
class MapStage : public GameStage {
public:
    /// The next start opens the panels, or shows the place, that the player left.
    void setRevertStack(bool stack, bool position)
    {
        revertStack = stack;
        revertPosition = position;
    }
    void startPreload() override;
    bool preloadUpdate(float) override { return preloadReady; }
    void resumePreload() override;
    void onRecieveCityList() { preloadReady = true; }

protected:
    virtual void requestCities() = 0;
    /// The number of the map, everywhere it is kept: 0 world map, 1 versus map.
    static void setStageType(int type);
    void openMap(const char* layout);
    void closeMap();
    /// Steps the map. Once in a while it returns the seconds since the last time, else 0.
    float breatheMap(float dt);
    static void decodeSheetsAhead();
    static void loadSheets();
    static void unloadSheets();

private:
    bool revertStack = false;
    bool revertPosition = false;
    bool preloadReady = false;
    float refreshInterval = 0; // seconds
    float sinceRefresh = 0;
    int lastTime = 0; // server time of the last frame
};
