#pragma once

#include "Game/Framework/UiTemplate.h"

/// How the camps stand towards the end of the cup, and how a day's score is made. Its last two tabs have no page.
class UiCountryWarAwardPanel : public UiTemplate {
public:
    enum Tab { kSettlementTab, kScoreTab };
    void onClickedTab(int tab);

private:
    void loadUiTypeConfiguration() override { setStyle({ .adaptIPhoneX = true }); }
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("Panel_1"); }
    void onShow() override;
    void onHide() override { selectedTab = kSettlementTab; } // each showing begins with it

    std::array<engine::Widget*, 4> tabs {};
    UiPages* pages = nullptr;
    int selectedTab = kSettlementTab;
};
