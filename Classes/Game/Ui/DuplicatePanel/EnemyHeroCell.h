#pragma once

#include "Game/Framework/UiBindComponent.h"

struct HeroConfig;

/// Base of the enemies in a stage's preview, of the campaign and of the expedition. A touch explains the hero.
class EnemyHeroCell : public UiBindComponent {
public:
    void onInit() override;
    int getHeroId() const { return heroType; }
    void setHeroId(int type) { heroType = type; }

protected:
    /// Null, and no change of the picture, for a hero whom the table lacks.
    const HeroConfig* showHero(int type, int grade, int level);
    virtual void explain(const HeroConfig& hero) = 0;

    engine::ImageView* imgPortrait = nullptr;
    engine::Widget* layoutTouch = nullptr;

private:
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgSoldierBg = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::Text* txtLevel = nullptr;
    std::array<engine::Node*, 4> marks {};
    int heroType = -1;
};
