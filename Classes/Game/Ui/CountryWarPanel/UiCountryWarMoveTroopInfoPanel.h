#pragma once

#include "Game/Framework/UiTemplate.h"

/// A march of the world map: whose it is, where it goes, and its heroes.
// Not built yet.
class UiCountryWarMoveTroopInfoPanel : public UiTemplate {
public:
    void refreshPanel(int /*movementId*/) { }
};
