#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/Message.h"

class Hero;
class UiHeroRectangeItem;

inline constexpr Message<int> kCardHeroDied { 126 }; // the hero's id
inline constexpr Message<int> kSkillCardPressed { 442 }; // the hero's type
inline constexpr Message<int> kSkillCardReleased { 443 }; // likewise

inline constexpr const char* kDeathEffectLayout = "ui/battlePanel/battleDeathEffect.csb";

/// The card of one of the player's heroes in a battle. Held, it shows whom his skill would hit; let go, it casts it.
class UiBattleHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/battlePanel/battleHeroItem.csb";
    enum Status { kIdle = 0, kSelected = 1, kDead = 2, kCastRequested = 3 };
    using TouchCallback = std::function<void(UiBattleHeroItem* card, engine::TouchPhase phase)>;

    UiBattleHeroItem();
    ~UiBattleHeroItem() override;
    void onInit() override;
    virtual Hero* getHero() const { return hero; }
    virtual void setHero(Hero* shown);
    void refresh();
    void update(float dt);

    void setStatus(int newStatus, bool isSupport = false);
    int getStatus() const { return status; }
    bool isDeath() const { return status == kDead; }
    void processTroopCommand(int command);
    void showTips(bool shown, bool animate);
    void castSkill();
    void clearSkillEffect();
    void setSkillIconVisible(bool visible);

    /// What a finger does to the card. Its panel hears the touches first, and passes them on.
    void followTouch(engine::TouchPhase phase);
    void setTouchEvent(TouchCallback callback) { onTouch = std::move(callback); }
    void setClickedEvent(const std::function<void(UiBattleHeroItem*)>&) { } // a card is held, never clicked
    engine::Widget* getTouchArea() const { return layoutTouch; }

private:
    void showDeath();
    void showReady(bool isReady);
    void press();
    void slide();
    void letGo();

    engine::Node* nodeVisual = nullptr;
    engine::ImageView* imgSkill = nullptr;
    engine::ImageView* imgBackground = nullptr;
    engine::ImageView* imgCost = nullptr;
    engine::Widget* layoutTouch = nullptr;
    engine::Text* txtName = nullptr;
    UiHeroRectangeItem* head = nullptr;
    UiBindComponent* tips = nullptr;
    UiBindComponent* readyEffect = nullptr;
    UiBindComponent* deathEffect = nullptr;

    engine::RefPtr<Hero> hero; // the stage's end empties the pools before it closes the panels
    int cost = 0; // of his skill
    int status = kIdle;
    bool areTipsLeaving = false;
    TouchCallback onTouch;
};
