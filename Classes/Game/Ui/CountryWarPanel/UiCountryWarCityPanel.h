#pragma once

#include "Game/Framework/UiTemplate.h"

/// One city of the world map: its slots, its stores and the troops on their way to it.
// Not built yet.
class UiCountryWarCityPanel : public UiTemplate {
public:
    void setCityID(int /*cityId*/) { }
    int getCityID() const { return 0; } // 0 while none is shown
    /// Who holds the city that was shown last, also after the close; -1 before the first.
    int getCityCamp() const { return -1; }
    void handleBtnDispatchHeroClick() { }
};
