#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The round portrait of a player, with name, level and marks as far as they are set.
class UiPlayerItemCircle : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/playerItemCircle.csb";

    void onInit() override;
    void setName(std::string_view name, const engine::Color& color); // white keeps the layout's colour
    void setLevel(int level); // negative: no badge
    void setPeerage(int peerage); // negative: no badge
    void setPortrait(int portraitId); // negative: none
    void setVipLevel(int level);
    void showSelfIcon(bool isShown = true);
    void showLeaderIcon(bool isShown = true);

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::Node* imgLeader = nullptr;
    engine::Node* imgSelf = nullptr;
    engine::Node* imgNameBg = nullptr;
    engine::Node* sprLevelBg = nullptr;
    engine::Node* sprPeerageBg = nullptr;
    engine::BitmapText* fntPeerage = nullptr;
};
