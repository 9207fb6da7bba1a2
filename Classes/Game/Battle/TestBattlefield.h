#pragma once

#include "Game/Battle/Battlefield.h"

/// A battle without server, on which a developer tries out one hero's soldiers and skill against his likeness.
class TestBattlefield : public Battlefield {
public:
    static TestBattlefield* create() { return engine::make<TestBattlefield>(); }
    void startTest();
    void endTest() { }

    // Each in place of the last one.
    void createTestTroop(int heroType);
    void createEnemyTroop(int heroType);

    void testMove();
    void testAttack();
    void testSkill();
    void testWin() { loopAnimation("win"); }
    void testDeath() { loopAnimation("death"); }
    void setSpeed(float factor); // of the animations

    Troop* testTroop = nullptr;
    Troop* enemyTroop = nullptr;

private:
    void replaceTroop(Troop*& troop, int heroType, int side, int row, int column);
    void loopAnimation(const char* word);

    float speed = 1;
};
