#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CountryWarProcessor.h"

/// What the player keeps in one city. A tap takes him there.
class UiCountryWarMainCityResListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainCityResourceListItem.csb";

    void onInit() override;
    void setCityId(int id);

private:
    engine::Text* txtForage = nullptr;
    engine::Text* txtSoldiers = nullptr;
    engine::Text* txtCity = nullptr;
    int cityId = -1;
};

/// A small list of the cities in which the player keeps something, the richest first. The server tells of none.
class UiCountryWarMainCityResTipsPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgTransparent, .stack = false }); }
    void bindMembers() override;
    void setTipsPosition(engine::Vec2 position);

private:
    engine::Node* imgBackground = nullptr;
    UiList<UiCountryWarMainCityResListItem>* rows = nullptr;
    std::vector<PlayerCityResource> resourceRows;
};
