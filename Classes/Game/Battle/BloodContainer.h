#pragma once

#include "Game/Battle/BattlePool.h"

class BloodTips;

/// The battle's numbers that float over hurt troops.
class BloodContainer : public BattlePool<BloodContainer, BloodTips> {
public:
    static BloodContainer* sharedBloodContainer() { return getInstance(); }
    BloodTips* obtainBloodTips();
    void update(float dt);
};
