#pragma once

#include "Game/Battle/Hero.h"
#include "Game/Runtime/ChessUtils.h"

/// A hero's soldiers on the board. The server's record says what they do.
class Troop : public engine::Ref {
public:
    virtual void idle() { }
    virtual void assemble() { }
    virtual void walkTo(GridPos /*from*/, GridPos /*to*/) { }
    virtual void setCurGridPos(const GridPos& cell) { gridPos = cell; }
    virtual void embattle() { }
    virtual void attack(Troop* /*target*/) { }
    virtual void death() { }
    virtual void win() { }

    virtual void receiveDamage(int /*damage*/, int /*life*/, int /*isCritical*/) { }
    virtual void receiveRemedy(int /*amount*/, int /*life*/) { }
    virtual void addBuff(int /*buffId*/) { }
    virtual void removeBuff(int /*buffId*/) { }
    virtual void addPassive(int /*skillId*/) { }
    virtual void addTactic(int /*tacticId*/) { }

    int troopId = 0;
    engine::RefPtr<Hero> hero;
    GridPos gridPos;
};
