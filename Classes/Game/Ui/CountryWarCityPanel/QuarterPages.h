#pragma once

// The pages of a slot's stations. The server keeps no lists of them, so their rows stay empty and no tab shows them.

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryCityRecords.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<> kStationsArrived { 399 }; // nobody posts it
inline constexpr Message<> kOwnStationsChanged { 401 }; // nobody posts it

class UiCountryWarCityQuarterListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCityQuarterListItem.csb";
    void onInit() override;
    void updateItemInfo(int /*index*/) { }
};

class UiCountryWarCityQuarterOperateListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCityQuarterOperateListItem.csb";
    void onInit() override;
    void updateItemInfo(int /*quarterId*/) { }
    void bindQuarterInfo(int count, int limit);
    bool isReceivable() const { return btnGet->isVisible(); }
    int calcQuarterReceiveType() const { return 0; }
    engine::Widget* getReceiveButton() const { return btnGet; }

    int quarterCount = -1;
    int quarterLimit = -1;

private:
    engine::Widget* btnGet = nullptr;
};

/// Everybody's stations.
class UiCountryWarCitySlotQuarterListPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCitySlotQuarterListPage.csb";
    void onInit() override;
    void bindData(const S2CCountrySlotInfo& slot);

    int cityId = 0;
    int slotId = 0;

private:
    void onRecieveStationListAll();

    UiList<UiCountryWarCityQuarterListItem>* rows = nullptr;
};

/// The player's own, and the button that spends a token on one more.
class UiCountryWarCitySlotQuarterOperatePage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCitySlotQuarterOperatePage.csb";
    void onInit() override;
    void bindData(const S2CCountrySlotInfo& shown);
    void onClickQuarter() const;
    engine::Widget* getReceivableListItemButton() const; // of the first row; null unless it has an award

private:
    void fillRow(UiCountryWarCityQuarterOperateListItem* row, int index) const;
    void onRecieveSelfStationList();

    UiList<UiCountryWarCityQuarterOperateListItem>* rows = nullptr;
    RichTextEx* txtTokens = nullptr;
    S2CCountrySlotInfo slot {};
    std::vector<int> quarterIds;
};
