#pragma once

#include "Game/Framework/GameStage.h"

/// The home city.
class ManorStage : public GameStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;
    void breathe(float dt) override;
    void startPreload() override;
    bool preloadUpdate(float) override { return preloadReady; }
    void resumePreload() override;
    /// Whether the next start opens the panels again that the last end took away.
    void setRevertStack(bool revert) { revertStack = revert; }
    /// What lies over all stages from the first start on. The next start adds it again.
    static void removeOverlays();

private:
    void onRecieveCityList();
    void addOverlays();
    void startGuide();

    bool revertStack = true;
    bool preloadReady = false;
};
