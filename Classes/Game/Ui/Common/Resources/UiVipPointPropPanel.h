#pragma once

#include "Game/Framework/UiTemplate.h"

/// The way to the next VIP level, and the props that give its points.
class UiVipPointPropPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

    void refreshVipInfo();
    void rebuildListItems();
    void handleRefresh();

private:
    engine::Text* txtLevel = nullptr;
    engine::Text* txtProgress = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    engine::ListView* list = nullptr;
};
