#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"

struct S2CTargetPlayer;

/// Another player and his first team.
class UiTargetPlayerCroupPanel : public UiTemplate {
public:
    /// Asks the server, and opens the panel beside a node. It is hidden until the answer.
    static void ask(int playerId, const engine::Node* touched);
    void setTipsPosition(const engine::Node* touched);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onRecieveTargetPlayerInfo(const S2CTargetPlayer& player);

    engine::Text* txtPlayerId = nullptr;
    engine::Text* txtPeerage = nullptr;
    engine::Text* txtOfficial = nullptr;
    engine::Node* imgBox = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::BitmapText* fntFighting = nullptr;
    UiPlayerItemCircle* portrait = nullptr;
    std::array<UiPlayerHeroDeloyItem*, 5> heroes {};
};
