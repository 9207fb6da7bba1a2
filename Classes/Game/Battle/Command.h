#pragma once

#include "Game/Protocol/BattleRecords.h"
#include "Game/Runtime/ChessUtils.h"

class Troop;

/// What the server last told a troop to do. Its soldiers read it whenever they choose their next action.
struct Command {
    void clear(); // to an idle command of a new id; the goal stays
    void setTarget(Troop* troop);
    bool isTargetValide() const;

    static inline int m_idCreator = 1;

    int id = m_idCreator++;
    TroopOrder type = kTroopIdle;
    GridPos pos; // of a walk: the next cell
    GridPos goal; // of a walk: the last one; negative for none
    Troop* target = nullptr; // of an attack
    int targetTag = -1;
    float duration = 0; // seconds; only death ends by it
    float elapsed = 0;
    bool hasBegun = false; // the first frame's time passed before the command came
};
