#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBindComponent;

/// How the running versus event stands, as the server last told it. The map's screen asks before it opens this.
class UiVersusCombatPanel : public UiTemplate {
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onHide() override;
    void showPage(int tab);

    UiTabs* tabs = nullptr;
    std::array<UiBindComponent*, 3> pages {};
};
