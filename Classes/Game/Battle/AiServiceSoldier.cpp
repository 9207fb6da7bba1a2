/*
 * Chooses what a soldier does next from the command of his troop. buildAction picks the branch by
 * command type, and each branch starts at most one action: idle, walk or attack. Progress within a
 * march is kept on the soldier, so the shared service itself has no state.
 */
#include "Game/Battle/AiServiceSoldier.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/Troop.h"
#include "Game/Data/HeroTables.h"

#include <utility>

static constexpr float kShortPause = 0.1f;

AiServiceSoldier* AiServiceSoldier::sharedAiService()
{
    if (!s_pAiServiceSoldier)
        s_pAiServiceSoldier = new AiServiceSoldier;
    return s_pAiServiceSoldier;
}

void AiServiceSoldier::purgeAiService()
{
    // The pointer is cleared before the release, so a later sharedAiService makes a new one.
    if (s_pAiServiceSoldier)
        std::exchange(s_pAiServiceSoldier, nullptr)->release();
}

// From 0.1 to 1.6 seconds: a remainder of 0 gives 0.1 and one of 15 gives 1.6.
static float anyPause() { return static_cast<float>(std::rand() % 16 + 1) / 10; }

static void standOn(Soldier& soldier, GridPos cell, float seconds)
{
    soldier.cell == cell ? soldier.idle(seconds) : soldier.walkTo(cell, true);
}

/// First to the cell that the troop has moved to, then on towards its goal in legs that the next command interrupts.
static void march(Soldier& soldier, const Command& command)
{
    // A new command id starts the march over; under the same id the flag keeps the soldier from
    // turning back to pos.
    if (std::exchange(soldier.lastCommandId, command.id) != command.id)
        soldier.reachedDestination = false;
    if (soldier.cell != command.pos && !soldier.reachedDestination)
        return soldier.walkTo(command.pos, true);
    if (command.goal.row < 0 || command.goal.column < 0)
        return soldier.idle(kShortPause);
    soldier.reachedDestination = true;
    soldier.walkTo(command.goal, false);
}

static void fight(Soldier& soldier, Troop& troop)
{
    if (soldier.cell != troop.goalCell)
        return soldier.walkTo(troop.goalCell, true);
    // The troop handles the lost target, and the soldier gets no action in this call.
    if (!troop.command.isTargetValide())
        return troop.targetDeath();
    if (troop.hero->config->kind != kArcherKind)
        troop.playAttackSound();
    soldier.attack(troop.command.target->randSoldier());
}

void AiServiceSoldier::buildAction(Soldier* soldier)
{
    Troop* troop = soldier->troop;
    if (!troop)
        return;
    switch (troop->command.type) {
    case kTroopIdle:
        return standOn(*soldier, troop->gridPos, kShortPause);
    case kTroopAssemble:
        return standOn(*soldier, troop->gridPos, anyPause());
    case kTroopWalk:
        return march(*soldier, troop->command);
    case kTroopEmbattle:
        return standOn(*soldier, troop->goalCell, anyPause());
    case kTroopAttack:
        return fight(*soldier, *troop);
    case kTroopDeath:
    case kTroopWin:
        return;
    }
}
