#pragma once

#include "Game/Framework/UiBindComponent.h"

struct S2CCommonResult;

/// The player in the corner of the main screen, with his money and his power. Touching a part opens what it stands for.
class UiPlayerInfoPanel : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/mainPanel/playerInfo.csb";

    void onInit() override;
    void updateInfo();

private:
    void bindClicks();
    void updatePeerage();

    void syncPlayerAttribute() { updateInfo(); }
    void syncPlayerOfficialChange() { updateInfo(); }
    void queryBindResult(const S2CCommonResult* answer);
    void onRecvPlayerCampChanged();
    void onRecvRenameResult();

    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgFlag = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::ImageView* imgVipTips = nullptr;
    engine::ImageView* imgInfoTips = nullptr;
    engine::BitmapText* fntOfficial = nullptr;
    engine::BitmapText* fntStrength = nullptr;
    engine::BitmapText* fntFighting = nullptr;
    engine::Text* txtGold = nullptr;
    engine::Text* txtCoin = nullptr;
    engine::Text* txtRoleName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtExperience = nullptr;
    engine::LoadingBar* barExperience = nullptr;
};
