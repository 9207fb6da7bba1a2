#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBindComponent;

/// Explains the actions of the country war, one tab each, and leads to a place where the player can try them.
class UiCountryWarHelpPanel : public UiTemplate {
public:
    enum Tab { kDispatch, kTransfer, kAttack, kDefend, kQuarter, kGather, kDevelop, kBandit, kTabCount };

    void setHelpType(int type);
    void onClickedTab(int tab);

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void goToAction() const;

    std::array<engine::Widget*, kTabCount> tabs {};
    std::array<UiBindComponent*, kTabCount> pages {};
    engine::ListView* listTabs = nullptr;
    engine::BitmapText* txtTitle = nullptr;
    int selectedTab = -1;
};
