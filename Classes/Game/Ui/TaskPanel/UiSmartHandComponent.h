#pragma once

#include "Game/Framework/UiBindComponent.h"

/// Suggests what to do next on the world map.
// Not built yet.
class UiSmartHandComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/newGuidePanel/smartHandItem.csb";
};
