#pragma once

#include "Game/Framework/UiBindComponent.h"

inline constexpr int kTopVipLevel = 15;

/// The player's VIP level, and the points that the next one still takes.
class UiShopVipProgressItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopVipProgressItem.csb";

    void onInit() override;
    void updateInfo();

private:
    RichTextEx* txtRemain = nullptr;
    engine::Text* txtPoints = nullptr;
    engine::ImageView* imgLevel = nullptr;
    engine::ImageView* imgNextLevel = nullptr;
    engine::ImageView* imgMedal = nullptr;
    engine::LoadingBar* bar = nullptr;
};
