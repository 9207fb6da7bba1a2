#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryCityRecords.h"

/// A city on the world map.
// Not built yet.
class UiCountryWarCity : public UiComponent {
public:
    static UiCountryWarCity* create() { return make<UiCountryWarCity>("ui/countryWar/countryWarCity.csb"); }

    void setStageType(int) { }
    void setCityData(const CountryCity& city) { cityData = city; }
    const CountryCity& getCityData() const { return cityData; }
    engine::Widget* getCityButton() const { return nullptr; }
    void refreshHeroState() { }
    void buildCache() { }
    void updateStrategyTarget() { }
    void hideTargetEffect() { }
    void showStrategyTargetEffect() { }
    void showFocusEffect() { }
    void showFireEffect(bool) { }
    void removeProtectEffect() { }

private:
    CountryCity cityData {};
};
