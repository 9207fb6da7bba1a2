#pragma once

#include "Game/Ui/BattlePanel/BattleHud.h"

struct S2CCommonAwardResult;
struct S2CCommonResult;

/// Over the board of a battle that others fight: the player cheers his side, sends it soldiers and invites more to
/// watch. In an assault he may take over the heroes.
class UiBattleWatchPanel : public BattleHud {
public:
    enum Action { kLeave = 0, kInspire, kSupport, kAttach, kDetach, kLeaveAssault, kInvite };

    UiBattleWatchPanel();

    void onClickedBtn(int action);
    void trySupportTroop(int = 0);
    /// Whether the player may take over the heroes; if not, a tip says why.
    bool checkAssaultAttach(bool = true) const;
    // Auto-play asks before it presses.
    bool isInspirable() const;
    bool isSupportable() const;
    static bool isOwnerPlayer(int playerId);
    static bool isOwnerAttached();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void breathe(float dt) override;
    void handleHeroCastSkill(const S2CSkillCast& cast) override;
    bool canCastSkills() const override { return attached; }
    void setupWatchType();
    void showTitle();
    void leave();
    void inspire() const;
    void onInspireResult(const S2CCommonResult& answer);
    void updateInspireBar();
    void onRecvSupportSuccess(const S2CCommonAwardResult& answer);
    void showSupportAward(int type, int id, int count);
    void showSupportCooldown(bool isCooling);
    void onRecvAssaultWatcherToAttach();
    void onRecvAssaultAttachToWatcher();
    void onRecvWatchLayout() const;
    void handleRefreshRooters();
    void handleWatchInspire(const S2CCountryWatcherInspireNotify& notice);
    void playShowAnimation() { playUiAnimation("animation_show", false); }
    void playHideAnimation() { playUiAnimationThenClose("animation_hide"); }

    UiBindComponent* bottomBar = nullptr;
    engine::Widget* btnInspire = nullptr;
    engine::LoadingBar* barInspire = nullptr;
    UiBindComponent* inspireEffect = nullptr;
    engine::Node* nodeSupport = nullptr;
    engine::Widget* btnSupport = nullptr;
    engine::Widget* supportCover = nullptr;
    engine::ProgressSprite* supportCooldown = nullptr;
    UiBindComponent* supportEffect = nullptr;

    int inspireCooldownEnd = 0; // server time
    bool attached = false; // he has taken over the heroes
};
