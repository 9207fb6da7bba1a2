#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"

/// Another player and his first team. Who opens it has asked the server, and hides the panel until the answer.
class UiTargetPlayerCroupPanel : public UiTemplate {
public:
    void setTipsPosition(const engine::Node* touched);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onRecieveTargetPlayerInfo(const void* record);

    engine::Text* txtPlayerId = nullptr;
    engine::Text* txtPeerage = nullptr;
    engine::Text* txtOfficial = nullptr;
    engine::Node* imgBox = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::BitmapText* fntFighting = nullptr;
    UiPlayerItemCircle* portrait = nullptr;
    std::array<UiPlayerHeroDeloyItem*, 5> heroes {};
};
