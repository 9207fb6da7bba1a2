#pragma once

#include "Game/Framework/UiTemplate.h"

class UiArenaOpponet;
class UiPlayerHeroDeloyItem;

/// The player's standing in the arena, and three others whom he may challenge.
class UiArenaPanel : public UiTemplate {
public:
    /// Offers to end the pause between two challenges for gold.
    static void showResetBox();

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene, .adaptIPhoneX = true }); }
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    void bindButtons();
    void showStanding();
    void showOpponents();
    void showCoolDown();

    std::array<UiArenaOpponet*, 3> opponents {};
    std::array<UiPlayerHeroDeloyItem*, 5> team {};
    engine::ImageView* imgPortrait = nullptr;
    engine::BitmapText* fntRank = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtPower = nullptr;
    engine::Text* txtMerit = nullptr;
    engine::Text* txtHonor = nullptr;
    RichTextEx* txtCoolDown = nullptr;
    engine::Node* txtChallengesCaption = nullptr;
    engine::Text* txtChallenges = nullptr;
    engine::Widget* btnReset = nullptr;
};

/// A tip with room for an opponent's five heroes. No screen fills it.
class UiArenaOpponentFormationPanel : public UiTemplate {
public:
    void setTipsPosition(engine::Vec2 point);

protected:
    void loadUiTypeConfiguration() override { stackUi = false; }
    void bindMembers() override;

private:
    std::array<UiPlayerHeroDeloyItem*, 5> team {};
    engine::Node* imgBackground = nullptr;
};
