/*
 * Declares a grid panel and its row type: a row has six hero cells, and the panel owns the entries
 * they are drawn from.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/HeroRecords.h"

class UiCountryWarCityPrivateSetHeroItem;

class UiCountryWarGatherBanditCityHerosListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarGatherBanditCityHerosListItem.csb";
    void onInit() override;

    std::array<UiCountryWarCityPrivateSetHeroItem*, 6> cells {};
};

/// The heroes of a row of the group picker; those who are not in their camp are grey.
class UiCountryWarGatherBanditCityHerosPanel : public UiTemplate {
public:
    void bindData(int cityId, std::vector<HeroEntry> shown);
    // Takes any record with cityId and heroes, such as CityTroopItem. The heroes are copied into
    // the by-value parameter, so the record need not outlive the call.
    template <class CityTroop> void bindData(const CityTroop& troop) { bindData(troop.cityId, troop.heroes); }

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;

    engine::BitmapText* fntTitle = nullptr;
    UiList<UiCountryWarGatherBanditCityHerosListItem>* rows = nullptr;
    std::vector<HeroEntry> heroes;
};
