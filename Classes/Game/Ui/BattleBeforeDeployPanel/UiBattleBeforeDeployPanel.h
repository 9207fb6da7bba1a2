#pragma once

#include "Game/Framework/HeroMission.h"
#include "Game/Framework/UiTemplate.h"

class UiBattlebeforeDeloyPanelHeroDragItem;
class UiBindComponent;
class UiEnemyDeployItem;

/// Before a battle: the player sees the enemy, moves his heroes about, and fights or withdraws.
/// Places count row by row from the board's row 0; the enemy's columns from his back line on, as the player's do.
class UiBattleBeforeDeployPanel : public UiTemplate {
public:
    using Place = UiBattlebeforeDeloyPanelHeroDragItem;
    enum Button { kFight = 0, kCancel = 1 };

    void refresh() override;
    void refreshHeroRestain();
    void onClickedBtn(int button);

    // For the guide, whose places count from 1.
    Place* getItemByHeroType(int heroType) const;
    Place* getItemByIndex(int place) const;
    /// Points out the soldiers of an own place and of the foremost enemy of a row.
    void playSoldierRestrainEffect(int place, int row);
    void stopSoldierRestrainEffect();
    bool isPlayingAnimation() const;

protected:
    void loadUiTypeConfiguration() override { setStyle({ .stack = false, .delayNewGuide = true }); }
    void bindMembers() override;
    void onShow() override;
    void onHide() override;
    void onClose() override;

private:
    static constexpr int kRows = 3, kColumns = 3;

    void rememberTeam();
    void showBattleType();
    void lineUpEnemies();
    void showRestraint(int row);
    Place* frontOwn(int row) const;
    UiEnemyDeployItem* frontEnemy(int row) const;
    void enableButtons(bool enabled);
    void afterHideAnimation(std::function<void()> action);
    void fight();
    void sendDeployment();
    void cancel();
    static void leaveTo(int stage);
    void onBattleDeployed();
    void refreshCountdown();
    void showCaptureCountdown();

    engine::Widget* btnFight = nullptr;
    engine::Widget* btnCancel = nullptr;
    engine::BitmapText* fntTitle = nullptr;
    engine::Text* txtOwnName = nullptr;
    engine::Text* txtEnemyName = nullptr;
    engine::BitmapText* fntOwnStrength = nullptr;
    engine::BitmapText* fntEnemyStrength = nullptr;
    engine::Text* txtCountdown = nullptr;
    engine::Node* imgOwnReady = nullptr;
    engine::Node* imgEnemyReady = nullptr;
    std::array<engine::Node*, 5> lineUpMarks {};
    std::array<UiBindComponent*, kRows> ownHints {};
    std::array<UiBindComponent*, kRows> enemyHints {};
    std::array<Place*, kRows * kColumns> ownPlaces {};
    std::array<UiEnemyDeployItem*, kRows * kColumns> enemyPlaces {};
    bool isDecided = false; // the player has pressed "fight"
    int mission = 0; // of the team that he moves about
    DTOHeroMission sentTeam {}; // as the server knows it
};
