#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/SmallGamePanel/TowerDefPieces.h"

#include <deque>

/// A tower defence that runs on the client alone. Points summon fighters, two of one level merge, and each monster that
/// gets through takes life. Nothing outlasts the panel.
class UiTowerDefPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .adaptIPhoneX = true }); }
    void bindMembers() override;
    void onShow() override;
    void onHide() override { unscheduleUpdate(); }
    void onClose() override { gameOver(); }
    void update(float) override;

    void addScore(int points);
    void loseHP(int damage);
    void heroMoveEnd(int place, engine::Vec2 worldPoint);
    /// Null while the place is empty.
    UiTowerDefHero* getFighter(int place) const
    {
        return place >= 0 && place < kTowerPlaces ? fighters[place] : nullptr;
    }

private:
    struct Arrival {
        int level;
        int64_t time; // milliseconds of the device's clock
    };
    void start();
    void gameOver();
    void finish(int resultText);
    void spawnMonster();
    void attack(int place);
    std::vector<engine::RefPtr<UiTowerDefEnemy>> livingMonsters() const;
    void createHero();
    void summon();
    void put(UiTowerDefHero* fighter, int place);
    int findTarget(int ownPlace, engine::Vec2 worldPoint) const;
    void meet(int place, int target);

    engine::Text* txtLife = nullptr;
    engine::Text* txtScore = nullptr;
    engine::Text* txtResult = nullptr;
    engine::Node* monsterLayer = nullptr;
    engine::Node* fighterLayer = nullptr;
    std::array<engine::Node*, kTowerPlaces> towers {};
    std::array<UiTowerDefHero*, kTowerPlaces> fighters {}; // their layer owns them
    std::deque<Arrival> arrivals;
    int score = 0;
    int life = 0;
    bool isPlaying = false;
};
