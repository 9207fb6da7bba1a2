// What the server's commands make of a troop, and how it moves from frame to frame.

#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Battle/Flag.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/Troop.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"

#include <algorithm>
#include <utility>

static constexpr float kDeathSeconds = 3.2f; // until its cell is free
static constexpr int kAttackSound = 1106, kAttackSoundPause = 3;

// All is set back except `goal`, which therefore outlives the walk that brought it until walkTo()
// writes another.
void Command::clear() { *this = { .goal = goal }; }

void Command::setTarget(Troop* troop)
{
    // The tag is noted beside the pointer because a troop object serves again after its death; a
    // different tag tells isTargetValide() that it is no longer the same opponent.
    target = troop;
    targetTag = troop ? troop->getTag() : 0;
}

bool Command::isTargetValide() const { return target && target->isValideWithID(targetTag); }

// --- Commands ---

void Troop::order(TroopOrder type, float duration)
{
    command.clear();
    command.type = type;
    command.duration = duration;
}

void Troop::startSoldier(Soldier& soldier) const
{
    const auto* scale = findConfig<SoldierLevelScaleConfig>(scaleLevel);
    soldier.setScale(scale ? scale->soldierScale : 1);
    soldier.start();
}

void Troop::start()
{
    const auto* scale = findConfig<SoldierLevelScaleConfig>(scaleLevel);
    flagNode->setScale(scale ? scale->flagScale : 1);
    forEachSoldier([this](Soldier& soldier) { startSoldier(soldier); });
    idle();
    lifeState = kActive;
}

void Troop::walkTo(GridPos next, GridPos goal)
{
    // A goal off the board, with -1 in it, means that the soldiers gather on the next cell.
    goalCell = goal.row >= 0 && goal.column >= 0 ? goal : next;
    chessboard->moveTroop(this, next); // the server is right even where the board has somebody else
    const ChessGrid* grid = chessboard->getChessGridByPos(next);
    if (!grid)
        return;
    // The troop counts as being on the new cell from now on, while worldPos stays behind and is
    // brought to destPos frame by frame.
    gridPos = next;
    viewPos = grid->viewPos;
    destPos = grid->centerPos;
    // Has to come before the two lines below, since order() clears the command.
    order(kTroopWalk);
    command.pos = next;
    command.goal = goal;
}

void Troop::setCurGridPos(const GridPos& cell)
{
    if (const ChessGrid* grid = chessboard->getChessGridByPos(cell)) {
        gridPos = cell;
        viewPos = grid->viewPos;
        // With both points equal the troop has arrived, and no remainder of an earlier walk is
        // left.
        worldPos = destPos = grid->centerPos;
    }
}

void Troop::embattle()
{
    order(kTroopEmbattle, kBrief);
    worldPos = ChessGrid::at(gridPos).centerPos;
}

void Troop::attack(Troop* target)
{
    order(kTroopAttack);
    command.setTarget(target);
}

void Troop::targetDeath()
{
    // Only an attack is broken off; a walk or the troop's own death goes on.
    if (command.type == kTroopAttack)
        idle();
}

void Troop::death()
{
    // With life at 0 no soldier may stand, so thinOut() below fells all who are left. lifeState
    // stays active until onDeath() releases the troop, but isDeath() is true from the order on.
    life = 0;
    flagNode->setVisible(false);
    order(kTroopDeath, kDeathSeconds);
    if (hero)
        SoundManager::getInstance()->playSoundInGame(hero->config->clientDeath);
    thinOut(&Soldier::death);
}

void Troop::win()
{
    order(kTroopWin);
    forEachSoldier([](Soldier& soldier) { soldier.win(); });
}

void Troop::playAttackSound()
{
    const int now = serverNow();
    // 0 means that it has not sounded yet. After a sound at 100, a blow at 102 is silent and one
    // at 103 is heard.
    if (lastAttackSoundTime > 0 && now - lastAttackSoundTime < kAttackSoundPause)
        return;
    lastAttackSoundTime = now;
    SoundManager::getInstance()->playSoundInGame(kAttackSound);
}

// --- Every frame ---

void Troop::update(float dt)
{
    if (!battle().battleRunning)
        return;
    // Goes first, because it stores the `lastDt` with which walkForward() moves the troop in
    // updateSoldiers().
    processCommand(dt);
    updateSoldiers(dt);
    if (hero)
        hero->update(dt);
}

void Troop::processCommand(float dt)
{
    lastDt = dt;
    // The first frame of an order only marks it as begun: after three frames of 0.1 seconds, 0.2
    // have elapsed.
    if (std::exchange(command.hasBegun, true))
        command.elapsed += dt;
    if (command.type == kTroopDeath)
        onDeath();
}

void Troop::onDeath()
{
    if (command.elapsed < command.duration)
        return;
    chessboard->removeTroop(this);
    lifeState = kReleased;
}

void Troop::updateSoldiers(float dt)
{
    const bool walks = command.type == kTroopWalk;
    if (followSpeed > 0) {
        // On a walk the flag and the effects follow the middle of the standing soldiers; otherwise
        // they glide back to the cell, at no more than followSpeed.
        displayTarget = walks ? getCenterPosBySoldier() : viewPos;
        displayPos = stepTowards(displayPos, displayTarget, followSpeed * dt);
    }
    forEachSoldier([dt](Soldier& soldier) { soldier.update(dt); });
    placeNodes(displayPos);
    // Comes before the loop below, so that a node already back in its pool or playing for another
    // is not dragged along.
    std::erase_if(
        followList, [](const FollowEntry& entry) { return !entry.node->isInUse || entry.node->useCount != entry.use; });
    for (const FollowEntry& entry : followList)
        entry.node->setPosition(displayPos + entry.offset);
    if (walks && !isArriveDestination())
        walkForward();
}

void Troop::walkForward()
{
    // Within the arrival distance the troop snaps to the centre; otherwise a speed of 100 and a
    // frame of 0.05 seconds move it by up to 5 units.
    const bool isNear = worldPos.distance(destPos) < static_cast<float>(GameOptions::GetInst()->distancArrival);
    worldPos = isNear ? destPos : stepTowards(worldPos, destPos, static_cast<float>(moveSpeed) * lastDt);
}

bool Troop::isArriveDestination() const
{
    return worldPos.distance(destPos) <= static_cast<float>(GameOptions::GetInst()->distancArrival);
}

// --- The lines of a side ---

/// The least or the greatest row or column of a side's living troops; without any, the far end of the board.
static int findLine(const Chessboard& board, int side, int GridPos::* axis, bool isGreatest)
{
    // The search starts from the opposite end, so that the first living troop can only improve on
    // it.
    int line = isGreatest ? 0 : (axis == &GridPos::row ? Chessboard::kRows : Chessboard::kColumns) - 1;
    board.forEachTroop([&](const Troop& troop) {
        if (troop.side == side && !troop.isDeath())
            line = isGreatest ? std::max(line, troop.gridPos.*axis) : std::min(line, troop.gridPos.*axis);
    });
    return line;
}

int Troop::calculateFrontCol(int ofSide) const
{
    // The sides face each other, so the front is the greatest column on the own side and the least
    // on the enemy's. Own troops in columns 2 and 4 have their front at 4 and their back at 2.
    return findLine(*chessboard, ofSide, &GridPos::column, ofSide == kOwnSide);
}

int Troop::calculateBackCol(int ofSide) const
{
    return findLine(*chessboard, ofSide, &GridPos::column, ofSide != kOwnSide);
}

int Troop::calculateBackRow(int ofSide) const
{
    // Rows are mirrored too: the back row is the least one for the own side and the greatest for
    // the enemy.
    return findLine(*chessboard, ofSide, &GridPos::row, ofSide != kOwnSide);
}
