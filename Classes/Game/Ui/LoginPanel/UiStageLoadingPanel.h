#pragma once

#include "Game/Framework/UiTemplate.h"

/// The loading screen between two stages.
class UiStageLoadingPanel : public UiTemplate {
public:
    void updateProgress(float /*percent*/) { }
};
