#pragma once

#include "Game/Ui/BattlePanel/BattleHud.h"

class UiBattleBanditActorList;
class UiBattleBanditCampDamageRank;
class UiSettingSwitchItem;

/// Over the board of a battle that the player fights: he casts skills, leaves them to the server, or retreats.
class UiBattlePanel : public BattleHud {
public:
    UiBattlePanel();
    bool canHandleBackPress() override { return false; }

    void onClickedBtn(int button); // 0 retreat, 1 invite
    bool getAutoSkillStatus() const;
    /// For the guide's hand: the touch area of the first card in that status, or null.
    engine::Widget* getPowerUpItemByHeroType(int heroType, int status) const;
    engine::Widget* getAnyPowerUpItem(int status) const;
    void checkAutoBattleStatus();
    void checkWatchLayout();

    // BattleRetreat.cpp
    void handleBtnRetreatClick();
    /// Back to the map from which the battle began.
    static void gotoMainCity();

protected:
    void loadUiTypeConfiguration() override { stackUi = swallowTouches = false; }
    void bindMembers() override;
    void onShow() override;

private:
    void breathe(float dt) override;
    void onS2CBattleStart(const S2CBattleStart& start) override;
    void addBattleSelfHero(Hero* hero) override;
    void handleHeroCastSkill(const S2CSkillCast& cast) override;
    void sortSelfDeployHeros();
    void showBattleType();
    void switchAutoSkill();
    void handleRefreshRoosters();
    void handleWatchInspire(const S2CCountryWatcherInspireNotify& notice);
    void handleBattleFinished();
    void playShowAnimation();
    void playHideAnimation();
    static bool canRetreatFrom(int battleType);

    engine::Node* imgDuel = nullptr;
    UiBindComponent* startEffect = nullptr;
    UiBattleBanditActorList* banditPlayers = nullptr;
    UiBattleBanditCampDamageRank* banditCamps = nullptr;
    UiSettingSwitchItem* autoSkill = nullptr;
    bool isFinished = false;
};
