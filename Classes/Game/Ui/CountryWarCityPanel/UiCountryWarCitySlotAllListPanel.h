#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CountryCityRecords.h"

class UiSegmentProgressBar;

/// All teams that defend a slot or are quartered there, and on a second tab the player's own.
class UiCountryWarCitySlotAllListPanel : public UiTemplate {
public:
    enum tab_type { kAllTab = 0, kOwnTab = 1 };

    /// Another camp's slot has only the first tab.
    void bindData(const S2CCountrySlotInfo& shown, int firstTab);
    /// Of the page of the player's stations; null while no tab shows that page.
    engine::Widget* getReceiveQuarterBtn() const;

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;

    void refreshUi();
    void handleTabBtnClick(int chosen);
    void refreshQuarterInfo();
    template <class Record> void takeHolder(const Record& news);
    void onReceiveSlotInfo(const S2CCountrySlotInfo& arrived);
    void onBroadCastSlotInfo(const S2CCountryBroadSlotInfo& news);
    void countStations();

    engine::BitmapText* fntTitle = nullptr;
    UiTabs* tabs = nullptr;
    std::array<engine::Text*, 2> txtTabs {};
    UiPages* pages = nullptr;
    engine::Text* txtGuards = nullptr;
    engine::Text* txtStations = nullptr;
    UiSegmentProgressBar* barGuards = nullptr;
    UiSegmentProgressBar* barStations = nullptr;

    S2CCountrySlotInfo slot {};
    int tab = kAllTab;
};
