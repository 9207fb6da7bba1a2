#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/CountryWarPanel/CityTroopItem.h"

class UiCountryWarCityPrivateSetHeroItem;

/// An idle group and its city. The button leads to the formation, the rest of the row to its heroes.
class UiCountryWarSelectCityHerosCityListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSelectCityHerosCityListItem.csb";

    void onInit() override;
    void bindData(const CityTroopItem& item, bool gathers);

private:
    void showHeroes();
    void deploy() const;

    std::array<UiCountryWarCityPrivateSetHeroItem*, 5> cells {};
    std::array<engine::Node*, 2> deeds {}; // against bandits, gathering
    engine::ImageView* imgCity = nullptr;
    engine::BitmapText* fntCity = nullptr;
    engine::BitmapText* fntPower = nullptr;
    engine::Text* txtHeroCount = nullptr;
    engine::Text* txtState = nullptr;

    CityTroopItem troop;
    bool isGather = true;
    bool isBusy = false; // one of its heroes has fought these bandits
};
