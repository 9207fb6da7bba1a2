#pragma once

#include "Game/Framework/UiComponent.h"

class UiCountryWarSetHeroItem;

/// A row of six of the player's heroes.
class UiCountryWarSetListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSetListItem.csb";

    void onInit() override;
    void onClose() override;
    void reset() { }

    std::array<UiCountryWarSetHeroItem*, 6> cells {};
};
