#pragma once

#include "Game/Framework/UiComponent.h"

inline constexpr int kTowerPlaces = 7; // new fighters come to the first

/// A monster that walks across the field. It tells the game how it ended.
class UiTowerDefEnemy : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/smallGame/towerDef/towerEnemy.csb";

    void onInit() override;
    void onShow() override;
    /// False for a level that the table lacks.
    bool setLv(int level);
    /// A fighter's place hits it at most twice a second; -1 is no place.
    void downHP(int damage, bool reachedEnd, int place);
    bool isAlive() const { return life > 0; }
    engine::Rect getGWRect() const;

private:
    void goToPos();
    void vanish();

    engine::Text* txtLife = nullptr;
    engine::Node* hitArea = nullptr;
    std::array<int64_t, kTowerPlaces> lastHits {}; // milliseconds
    int life = 0;
    int speed = 0;
    int score = 0;
};

/// A fighter who charges his weapon and swings it around, and whom the player drags from place to place.
class UiTowerDefHero : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/smallGame/towerDef/towerHero.csb";

    void onInit() override;
    void setLv(int newLevel);
    void setRNPos(engine::Vec2 position, int newPlace);
    void starAim();
    int getLevel() const { return level; }
    int getDamage() const { return damage; }
    bool isArmed() const { return armed; }
    engine::Rect getWQRect() const;

private:
    void lowerWeapon();
    bool pickUp(engine::Vec2 worldPoint);
    void drop(engine::Vec2 worldPoint);

    engine::Text* txtLevel = nullptr;
    engine::Node* weapon = nullptr;
    engine::Node* dragArea = nullptr;
    int level = 0;
    int damage = 0;
    float chargeSeconds = 0;
    int place = 0;
    bool isDragged = false;
    bool armed = false;
};
