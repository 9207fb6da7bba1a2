#pragma once

#include "Game/Framework/UiTemplate.h"

/// The player's six stocks, and the props that add to the chosen one.
class UiResourceMultiGainPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override { refreshListItems(); }

    /// A resource as the props' table names it. One without a tab is listed all the same.
    void setSelectedTab(int type, int param) { handleTabBtnClick(type, param); }
    void handleTabBtnClick(int type, int param);
    void refreshResourceCount();
    void rebuildListItems();
    void refreshListItems();

private:
    UiTabs* tabs = nullptr;
    std::array<engine::Text*, 6> amounts {};
    engine::ListView* list = nullptr;
    int resType = 2;
    int resParam = 0;
};
