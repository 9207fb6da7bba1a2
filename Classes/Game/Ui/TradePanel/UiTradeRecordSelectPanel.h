#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiCellRow.h"

struct TradeCityEntry;

/// A city, with the numbers of the player's orders there.
class UiTradeRecordSelectSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/tradePanel/tradeRecordSelectSingleItem.csb";

    void onInit() override;
    void refreshPanel(const TradeCityEntry& entry);
    int getCityID() const { return cityId; }

private:
    engine::BitmapText* fntCity = nullptr;
    engine::Text* txtBuys = nullptr;
    engine::Text* txtSales = nullptr;
    int cityId = -1;
};

struct UiTradeRecordSelectListItem : UiCellRow<UiTradeRecordSelectSingleItem, 5> {
    static constexpr const char* kLayout = "ui/tradePanel/tradeRecordSelectListItem.csb";
};

/// The cities of the handler's list, which lead to the open orders or to the records. Its opener fills that list and
/// calls refreshPanel().
class UiTradeRecordSelectPanel : public UiTemplate {
public:
    enum Tab { kOrdersTab, kRecordsTab };

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

    void onClickedTab(int tab);
    void onClickedBtn(int button); // 0 closes
    void refreshPanel();
    void openChosenList() const;

private:
    void onReOpenTradeTab();
    static void onRecieveTradeRecordList();

    UiTabs* tabs = nullptr;
    UiList<UiTradeRecordSelectListItem>* grid = nullptr;
};
