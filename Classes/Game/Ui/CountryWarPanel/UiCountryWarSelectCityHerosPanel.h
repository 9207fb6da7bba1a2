#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarPanel/CityTroopItem.h"

class UiCountryWarSelectCityHerosCityListItem;

/// Picks one of the player's idle groups for the resource point, or against the bandits, that he looks at.
class UiCountryWarSelectCityHerosPanel : public UiTemplate {
public:
    static constexpr int kGatherType = 0;

    void setPanelType(int type);
    void refreshUi();
    /// Into the row of his city, or a new one.
    void addAHero(const HeroEntry& hero, int fromCityId);
    /// From the bandits' city to those where heroes of the player are encamped.
    static void buildCityDistanceList();
    static int getCityDistance(int cityId);

    // For auto-play and guides: only the rows in view bear their names, "list_item_%d".
    int getRowIndexOfCity(int cityId) const; // of the first; -1 without one
    void scrollToRow(int index);

private:
    using Rows = UiList<UiCountryWarSelectCityHerosCityListItem>;

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene }); }
    void bindMembers() override;
    void onShow() override;
    void refresh() override { refreshUi(); }
    void onRecieveSelfGroupList() { refreshUi(); }

    void refreshGatherUi();
    void refreshBanditUi();
    void listGroups(int targetCityId, bool isOnlyThere);
    void showRows(bool isVersusList);

    Rows* rows = nullptr;
    Rows* versusRows = nullptr;
    engine::Text* txtNone = nullptr;
    int panelType = kGatherType;
    std::vector<CityTroopItem> troops;
};
