#pragma once

/// The new-player guide.
class NewGuideManager {
public:
    static NewGuideManager* sharedNewGuideManager()
    {
        static NewGuideManager manager;
        return &manager;
    }
    bool triggerNewGuide(int, int) { return false; }
    void hideNewGuide() { }
    void clear() { }

    bool isBuildingUpgrading = false;
    bool isBuildingSpeedUpFree = false; // a free speed-up was asked for
    bool isTraining = false;
    bool isHealing = false;
    bool isResearching = false;
    bool isResearchSpeedUpFree = false; // a free speed-up was asked for
};
