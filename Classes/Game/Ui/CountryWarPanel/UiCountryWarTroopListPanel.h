#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTroopListItem.h"

struct ConvoyInfo;
struct GatherMarching;
struct HeroEntry;
struct MovementGroup;

/// Where the player's forces are, as a column at the side of the world map.
class UiCountryWarTroopListPanel : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarTroopListPanel.csb";

    void onInit() override;
    void onShow() override;
    void onHide() override;
    void refresh();
    /// Counts one hero into the entry of his city; the strongest gives it his head.
    void addAHeroInCity(const HeroEntry& hero);

private:
    void createCapitalCityTroop();
    void addStationedTroops();
    void addTroopMoving(const MovementGroup& march);
    void addTroopGathering(const GatherMarching& march);
    void addTroopConvoying(const ConvoyInfo& convoy);
    void addFallenTroops();
    TroopListEntry& getStationedEntry(int cityId);
    void onRecvPlayerAttrChanged();
    void updateOpacity();
    void pageDown();
    void handleTroopListRefresh() { refresh(); }

    UiList<UiCountryWarTroopListItem>* rows = nullptr;
    std::vector<TroopListEntry> entries;
    int rowHeight = 0;
};

/// Of a row whose middle lies so far below the top of a view: those in the outer tenths fade.
int edgeOpacity(int middle, int viewHeight);
