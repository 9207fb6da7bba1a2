#pragma once

#include "Game/Battle/BattlePool.h"

class Soldier;

/// The battle's soldiers. Their troops update them.
class SoldierContainer : public BattlePool<SoldierContainer, Soldier> {
public:
    static SoldierContainer* sharedSoldierContainer() { return getInstance(); }
    Soldier* obtainSoldier(int kind, int level); // null without a row for them
    void update(float dt);

private:
    Soldier* soldierFromFree(int type);
};
