#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Parts/InviteCooldown.h"
#include "Game/Ui/ContendPanel/ContendFighter.h"

class UiAwardItem;
class UiPlayerHeroDeloyItem;

/// The mark of two or three victories in a row.
class UiContendComboNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/contend/contendComboNode.csb";

    void setSuccessNum(int victories);
};

/// The hall of the contest: the two on its stage, the queue, and the player's own standing and team.
class UiContendPanel : public UiTemplate {
public:
    void refresh() override { refreshUi(); }

private:
    /// One half of the stage.
    struct Corner {
        ContendFighter fighter;
        UiContendComboNode* combo = nullptr;
        engine::Node* nodeInfo = nullptr;
        engine::Node* imgWon = nullptr;
        engine::Node* imgLost = nullptr;
        engine::ImageView* imgState = nullptr;
    };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void bindButtons();
    void bindCorner(Corner& corner, const char* letter);
    void onShow() override;

    void refreshUi();
    void showStanding();
    void showOwnCell();
    void showLevelUp();
    void showStage();
    void showTeam();
    void showQueue();
    void showHours();
    void onRefreshTimer();
    void refreshInviteInfo();
    void invite();

    InviteCooldown inviteCooldown;
    int celebratedLevel = -1; // for which the effect plays
    std::array<Corner, 2> corners {};
    std::array<UiPlayerHeroDeloyItem*, 5> team {};
    std::array<UiAwardItem*, 3> awards {};
    UiPlayerItemContend* ownCell = nullptr;
    UiBindComponent* fireEffect = nullptr;
    UiBindComponent* levelUpEffect = nullptr;
    RichTextEx* txtLimit = nullptr;
    engine::Node* nodeHours = nullptr;
    engine::Node* nodeQueue = nullptr;
    engine::Text* txtHours = nullptr;
    engine::Widget* btnInvite = nullptr;
    engine::Node* txtInvite = nullptr;
    engine::Text* txtInviteClock = nullptr;
};

/// An opponent is found: it stands for a second, until the battle is loaded.
class UiContendMatchingPanel : public UiTemplate {
    void loadUiTypeConfiguration() override { setStyle({ .stack = false, .adaptIPhoneX = true }); }
    void onShow() override;
};
