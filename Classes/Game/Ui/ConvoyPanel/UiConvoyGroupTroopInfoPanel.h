#pragma once

#include "Game/Framework/UiTemplate.h"

/// A convoy that was tapped on the world map.
// Not built yet.
class UiConvoyGroupTroopInfoPanel : public UiTemplate {
public:
    void setConvoyInfo(const void* /*ConvoyInfo*/) { }
};
