#pragma once

#include "Game/Framework/UiTemplate.h"

/// Shortens a running work of the home city with props or gold.
// Not built yet.
class UiBuildingSpeedupPanel : public UiTemplate {
public:
    enum Work { kTraining = 0, kUpgrade = 1, kResearch = 2, kHealing = 3 };
    /// The index counts buildings, or is the subject of a research.
    void setSpeedupTypeWithIndex(int /*index*/, int /*type*/) { }
};
