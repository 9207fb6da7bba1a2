/*
 * Plays the server's account of a battle on the board. Each record is checked by readRecord or
 * copyEntries, its troop is looked up by id, and an event for a troop that is not there is
 * dropped. Single and batched commands meet in apply, which turns cells to the player's view
 * through toBoard, so mirrorSide must be settled before commands arrive. Events that concern the
 * screens rather than one troop are posted as messages.
 */
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Runtime/Post.h"

/// Null outside of a battle, and for a troop that has gone.
static Troop* findTroop(int troopId)
{
    const TroopContainer* troops = TroopContainer::sharedTroopContainer();
    return troops ? troops->searchTroopById(troopId) : nullptr;
}

// --- Commands ---

static void gatherOn(Troop& troop, GridPos cell)
{
    // A cell off the board falls back to the place where the troop stands, so goalCell and the
    // current place agree and are both usable.
    troop.goalCell = ChessUtils::isValideGridPos(cell) ? cell : troop.gridPos;
    troop.setCurGridPos(troop.goalCell);
}

GridPos BattleProcessor::transformCellpos(const GridPos& cell)
{
    // The mirroring works on a deploy item, so the cell travels in one and only its row and column
    // are taken back.
    DeployHeroItem item { .row = cell.row, .column = cell.column };
    mirror(item);
    return { item.row, item.column };
}

GridPos BattleProcessor::toBoard(BoardCell cell) const
{
    // Only 1 turns the board; 0 and the undecided -1 both leave the cell as the server sent it.
    const GridPos place { cell.row, cell.column };
    return mirrorSide == 1 ? transformCellpos(place) : place;
}

void BattleProcessor::processTroopCommand(unsigned, const void* record, unsigned length)
{
    // A command outside a running battle is dropped, not kept for later.
    if (const auto* command = readRecord<S2CTroopCommand>(record, length); command && battleRunning)
        apply(*command);
}

void BattleProcessor::processProtectTroopCommands(unsigned, const void* record, unsigned length)
{
    // The count stands at byte 8 and the commands begin behind a head of 12 bytes.
    std::vector<S2CTroopCommand> commands;
    if (copyEntries(record, length, commands, { .countAt = 8, .head = 12 }))
        processTroopCommands(commands);
}

void BattleProcessor::processTroopCommands(std::span<const S2CTroopCommand> commands)
{
    // The flag is raised for the batch and then put back as it was, so a batch that comes before
    // the battle's start does not open the way for single commands.
    const bool wasRunning = std::exchange(battleRunning, true);
    for (const S2CTroopCommand& command : commands)
        apply(command);
    battleRunning = wasRunning;
}

void BattleProcessor::apply(const S2CTroopCommand& command)
{
    Troop* troop = findTroop(command.troopId);
    if (!troop)
        return;
    // The lock follows every command, even when no troop with that target id is on the board.
    if (troop->hero)
        troop->hero->lockTargetId = command.targetId;
    switch (command.command) {
    case kTroopIdle:
        troop->setCurGridPos(troop->gridPos); // where skills measure from, also when it has not quite arrived
        troop->idle();
        break;
    case kTroopAssemble:
        troop->assemble();
        break;
    case kTroopWalk: {
        // A negative row or column means no goal. Such a goal goes on unmirrored, so that walkTo
        // still gets the negative values on a turned board.
        const bool hasGoal = command.goal.row >= 0 && command.goal.column >= 0;
        troop->walkTo(
            toBoard(command.next), hasGoal ? toBoard(command.goal) : GridPos { command.goal.row, command.goal.column });
        break;
    }
    case kTroopEmbattle:
        gatherOn(*troop, toBoard(command.current));
        troop->embattle();
        break;
    case kTroopAttack:
        // Without its target the troop neither moves to the cell nor attacks, though
        // kTroopCommanded is still posted below.
        if (Troop* target = findTroop(command.targetId)) {
            gatherOn(*troop, toBoard(command.current));
            troop->attack(target);
        }
        break;
    case kTroopDeath:
        troop->death();
        break;
    case kTroopWin:
        troop->win();
        break;
    }
    post(kTroopCommanded, troop);
}

// --- What happens to a troop ---

void BattleProcessor::processTroopDamage(unsigned, const void* record, unsigned length)
{
    const auto* hit = readRecord<S2CTroopDamage>(record, length);
    // Only 0 and 1 count as a critical flag; with a 2, say, the whole hit is dropped, damage
    // included.
    if (!hit || (hit->isCritical != 0 && hit->isCritical != 1))
        return;
    if (Troop* troop = findTroop(hit->troopId))
        troop->receiveDamage(hit->damage, hit->life, hit->isCritical);
}

void BattleProcessor::processTroopRemedy(unsigned, const void* record, unsigned length)
{
    const auto* remedy = readRecord<S2CTroopRemedy>(record, length);
    if (Troop* troop = remedy ? findTroop(remedy->troopId) : nullptr)
        troop->receiveRemedy(remedy->amount, remedy->life);
}

void BattleProcessor::processTroopBuff(unsigned, const void* record, unsigned length)
{
    static constexpr int kAdd = 0, kRemove = 1;
    const auto* buff = readRecord<S2CTroopBuff>(record, length);
    Troop* troop = buff ? findTroop(buff->troopId) : nullptr;
    // An operation other than these two changes nothing.
    if (troop && buff->operation == kAdd)
        troop->addBuff(buff->buffId);
    else if (troop && buff->operation == kRemove)
        troop->removeBuff(buff->buffId);
}

void BattleProcessor::processTroopPassive(unsigned, const void* record, unsigned length)
{
    const auto* skill = readRecord<S2CTroopSkill>(record, length);
    if (Troop* troop = skill ? findTroop(skill->troopId) : nullptr)
        troop->addPassive(skill->skillId);
}

void BattleProcessor::processTroopTactic(unsigned, const void* record, unsigned length)
{
    const auto* tactic = readRecord<S2CTroopSkill>(record, length);
    if (Troop* troop = tactic ? findTroop(tactic->troopId) : nullptr)
        troop->addTactic(tactic->skillId);
}

// --- What the battle's screens show ---

void BattleProcessor::processCastSkill(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CSkillCast>(record, length))
        post(kSkillCast, arrived);
}

void BattleProcessor::processSyncMorale(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CBattleValue>(record, length)) {
        morale = arrived->value;
        post(kMoraleChanged);
        // Set after the post: a listener that runs within it still finds false on the first sync
        // since init or finish, and can tell that one from later changes.
        moraleSynced = true;
    }
}

void BattleProcessor::processAutoSkillFlag(unsigned, const void* record, unsigned length)
{
    // The record is only checked for validity; its value is not used.
    if (readRecord<S2CBattleValue>(record, length))
        post(kAutoSkillConfirmed);
}

void BattleProcessor::processBattleSummonHero(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CBattleHero>(record, length))
        post(kHeroSummoned, arrived);
}

void BattleProcessor::processBattleReviveHero(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CBattleHero>(record, length))
        post(kHeroRevived, arrived);
}
