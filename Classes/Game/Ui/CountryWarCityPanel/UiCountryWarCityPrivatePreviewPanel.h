#pragma once

#include "Game/Ui/CountryWarCityPanel/CityPreviewPanel.h"
#include "Game/Ui/CountryWarCityPanel/CityTroopRows.h"

class UiCountryWarCityBuildPointTips;

/// A city from the player's side: beside his groups, its stores, its development and his marches to it.
class UiCountryWarCityPrivatePreviewPanel : public CityPreviewPanel {
public:
    static constexpr GroupOrder kOrder { 5, 6, 0, 1, 4, 8, 9 }; // those in slots first

    /// The marches are listed anew at the next second.
    void setTroopListDirty(bool dirty) { isTroopListDirty = dirty; }
    /// Whether a war is on.
    static bool checkOperation(bool showTip);

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .hideWhenCovered = false }); }
    void bindMembers() override;
    void onShow() override;
    void refreshUi() override;
    void onTopTouchEvent() override;
    void refreshCityProgressBar();
    void onRefreshCityPoint();
    void refreshTroopInfo();
    void handleBtnDispatchHeroClick() const;

    std::array<engine::Text*, 2> txtStores {}; // forage, soldiers
    std::array<engine::LoadingBar*, 2> barStores {};
    engine::Text* txtLevel = nullptr;
    engine::Text* txtProgress = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    engine::Text* txtBonus = nullptr;
    UiCountryWarCityForageTips* cityTips = nullptr;
    UiCountryWarCityBuildPointTips* buildTips = nullptr;
    UiList<UiCountryCityTroopListItem>* troopRows = nullptr;

    std::vector<CityMovementGroup> troops;
    bool isTroopListDirty = false;
};
