#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

#include <deque>

struct BanditDamagePlayer;
struct S2CBanditDamagePlayerDamage;

/// The number of one hit, which floats beside the player who struck it.
class UiBattleBanditActorDamageTips : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleBanditActorDamageTips.csb";

    void onInit() override;
    void reset();
    void bindData(int damage);
    void playAnimation() { playUiAnimation("animation0", false); }
    void stopAnimation() { gotoFrameAndPause(0); }

private:
    engine::BitmapText* fntDamage = nullptr;
};

/// One of the players who fight the same bandits.
class UiBattleBanditActorItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleBanditActorItem.csb";

    void onInit() override;
    void bindData(const BanditDamagePlayer& player);
    void updateDamage(const S2CBanditDamagePlayerDamage& hit);
    void applyDamageTips(int delta);
    void resetTips();
    /// The one that shows the next hit: the oldest, when all float.
    UiBattleBanditActorDamageTips* getDamageTips();
    void showFightEffect(bool shown);

private:
    void onReceiveBanditPlayerDamageSync(const S2CBanditDamagePlayerDamage& hit) { updateDamage(hit); }
    void showScore(int damage, int kills);

    engine::ImageView* imgAvatar = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtDamage = nullptr;
    engine::BitmapText* fntKills = nullptr;
    UiBindComponent* fightEffect = nullptr;
    std::array<UiBattleBanditActorDamageTips*, 5> tips {};
    std::deque<UiBattleBanditActorDamageTips*> freeTips;
    std::deque<UiBattleBanditActorDamageTips*> usedTips; // the oldest first
    int playerId = 0;
};

/// All who fight the same bandits, the best first, and the attack that they give each other.
class UiBattleBanditActorList : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleBanditActorList.csb";

    void onInit() override;
    void onShow() override;
    void onReceiveBanditActorListSync();
    void clear() { showPlayers(0); }

private:
    void showPlayers(int count);

    engine::Text* txtCount = nullptr;
    engine::Text* txtAttack = nullptr;
    UiList<UiBattleBanditActorItem>* rows = nullptr;
};
