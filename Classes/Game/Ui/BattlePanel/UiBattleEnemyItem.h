#pragma once

#include "Game/Framework/UiBindComponent.h"

class Hero;

/// The card of one of the enemy's heroes in a battle.
class UiBattleEnemyItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleEnemyItem.csb";

    UiBattleEnemyItem();
    ~UiBattleEnemyItem() override;
    void onInit() override;
    virtual Hero* getHero() const { return hero; }
    virtual void setHero(Hero* shown);
    void refresh();
    void processTroopCommand(int command);

private:
    engine::Node* nodeVisual = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgSoldierBg = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgRarity = nullptr;
    std::array<engine::Node*, 4> imgPoints {};
    engine::ImageView* imgTactic = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    UiBindComponent* deathEffect = nullptr;
    engine::RefPtr<Hero> hero;
};

/// Tells that a hero has fallen, and goes by itself.
class UiBattleNoticeItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/heroDeathNotice.csb";

    void onInit() override;
    void showHeroType(Hero* hero, float holdSeconds);
    void hideNotice();
    /// True again as soon as this notice begins to leave.
    bool canShowNext() const { return isDone; }
    void setLeft(bool) { } // the layout has one look

private:
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::Node* imgBackground = nullptr;
    engine::Text* txtName = nullptr;
    bool isDone = true;
};
