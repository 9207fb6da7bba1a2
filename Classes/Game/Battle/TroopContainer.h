#pragma once

#include "Game/Battle/BattlePool.h"
#include "Game/Battle/Troop.h"

/// The battle's troops.
class TroopContainer : public BattlePool<TroopContainer, Troop> {
public:
    static TroopContainer* sharedTroopContainer() { return getInstance(); }
    Troop* obtainTroop(int heroType); // null without the rows of the hero, his soldiers and their skill
    Troop* searchTroopById(int troopId) const; // dying ones too; null for an unknown one
    /// The living troop of a side that comes first in the ordering of a target style from 21 to 28, or null.
    Troop* getMaxTroopByAttribute(int side, int style) const;
    void update(float dt);

    bool anyWalking = false; // in the last update

private:
    Troop* troopFromFree(int soldierType);
};
