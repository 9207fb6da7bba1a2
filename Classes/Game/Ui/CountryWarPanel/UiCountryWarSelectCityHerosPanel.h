#pragma once

#include "Game/Framework/UiTemplate.h"

/// Picks an encamped group: 0 for a gathering, 1 against bandits.
// Not built yet.
class UiCountryWarSelectCityHerosPanel : public UiTemplate {
public:
    void setPanelType(int /*type*/) { }
};
