#pragma once

#include "Game/Battle/BattlePool.h"

class Missile;

/// The battle's missiles.
class MissileContainer : public BattlePool<MissileContainer, Missile> {
public:
    static MissileContainer* sharedMissileContainer() { return getInstance(); }
    Missile* obtainMissile(int kind); // null for an unknown one
    void update(float dt);
};
