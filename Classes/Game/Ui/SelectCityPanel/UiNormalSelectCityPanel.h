#pragma once

#include "Game/Ui/SelectCityPanel/CityMapPanel.h"

/// A city of the trade's map: whose it is, and the player's heroes and stores there.
class UiNormalSelectCityItem : public CityMarker {
public:
    static constexpr const char* kLayout = "ui/countryWar/normalSelectCityItem.csb";

    void onInit() override;
    void loadConfig(const CityConfig& city, int, int selectType, int sendType);

private:
    engine::Text* txtHas = nullptr;
    engine::Text* txtLacks = nullptr;
    std::array<engine::Node*, 3> icons {}; // the enemy's, the own, a fort
};

/// Picks a city outside the war's screens.
class UiNormalSelectCityPanel : public CityMapPanel {
public:
    static constexpr int kSupplySelect = 0, kTradeSelect = 1;
    static constexpr int kSendForage = 1, kSendSoldiers = 2;

    void setSelectCityType(int type);
    void setSendType(int type);
    void focusCity(int cityId) override; // at once

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

    CityMarker* getFreeNode();
    CityMarker* takeMarker() override { return getFreeNode(); }
    void giveBackMarker(CityMarker* marker) override;
    void bindMarker(CityMarker* marker, const CityConfig& city) override;
    void onRefreshBound();
    void onRecvCityList();
    void chooseForTrade(int cityId);
    void chooseForSupply(int cityId) const;

    std::vector<CityMarker*> freeMarkers;
    int selectType = kSupplySelect;
    int sendType = kSendForage;
};
