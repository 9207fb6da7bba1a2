#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/World/RoadFounder.h"

/// The whole world in a corner of the map's main panel.
// Not built yet.
class UiCountryWarMiniMap : public UiBindComponent {
public:
    void drawBounds(const std::vector<Outline>& /*outlines*/, int /*camp*/) { }
};
