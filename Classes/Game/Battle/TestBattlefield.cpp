/*
 * Lets a developer put up one troop a side by hand and drive it without a server.
 * createTestTroop() has to come first: the enemy takes its row from the test troop, and moves,
 * attacks, skills and loops do nothing without it, while attack and skill need the enemy too. Each
 * creation goes through replaceTroop(), which takes the former troop off the board, fills in a
 * deploy record with fixed values and places the new troop from it.
 */
#include "Game/Battle/TestBattlefield.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Battle/Soldier.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Runtime/HelperUtils.h"

void TestBattlefield::startTest() { battle().battleRunning = true; }

void TestBattlefield::replaceTroop(Troop*& troop, int heroType, int side, int row, int column)
{
    if (troop) {
        getChessboard()->removeTroop(troop);
        // The member is emptied before the lookups below can fail, so an unknown hero type leaves
        // null there, which the tests check for.
        std::exchange(troop, nullptr)->lifeState = Troop::kReleased;
    }
    const auto* hero = findConfig<HeroConfig>(heroType);
    const auto* soldiers = hero ? findConfig<SoldierConfig>(hero->kind, 1) : nullptr;
    if (!soldiers)
        return;
    const DeployHeroItem item { .heroId = 1,
        .heroType = heroType,
        .level = 10,
        .soldierLevel = 1,
        .soldiers = soldiers->count,
        .maxLife = 1000,
        .life = 1000,
        .speed = soldiers->speed,
        .row = row,
        .column = column };
    troop = placeTroop(item, side);
    if (!troop)
        return;
    troop->setCurGridPos({ row, column });
    announce(*troop);
}

void TestBattlefield::createTestTroop(int heroType) { replaceTroop(testTroop, heroType, kOwnSide, 1, 1); }

void TestBattlefield::createEnemyTroop(int heroType)
{
    if (!testTroop)
        return;
    const bool shoots = testTroop->soldierConfig->kind == kArcherKind;
    const GridPos cell = testTroop->gridPos;
    // An archer gets his target in the fourth column from the last, anyone else in the very next
    // one: from column 1 that is column 2.
    replaceTroop(enemyTroop, heroType, kEnemySide, cell.row, shoots ? Chessboard::kColumns - 4 : cell.column + 1);
}

void TestBattlefield::testMove()
{
    if (!testTroop)
        return;
    testTroop->goalCell
        = { HelperUtils::Random(1, Chessboard::kRows) - 1, HelperUtils::Random(1, Chessboard::kColumns) - 1 };
    // This sets the troop on the new cell at once instead of walking it there; the soldiers follow
    // with the order from embattle().
    testTroop->setCurGridPos(testTroop->goalCell);
    testTroop->embattle();
}

void TestBattlefield::testAttack()
{
    if (!testTroop || !enemyTroop)
        return;
    testTroop->forEachSoldier([](Soldier& soldier) { soldier.endSkill(); });
    testTroop->goalCell = testTroop->gridPos;
    testTroop->attack(enemyTroop);
}

void TestBattlefield::testSkill()
{
    if (!testTroop || !enemyTroop)
        return;
    Hero& hero = *testTroop->hero;
    hero.addLauncherEffect();
    hero.setCastSkillPrepareTime(1);
    if (hero.config->clientCast > 0)
        SoundManager::getInstance()->playSoundInGame(hero.config->clientCast);
}

void TestBattlefield::loopAnimation(const char* word)
{
    if (!testTroop)
        return;
    testTroop->idle();
    testTroop->forEachSoldier([&](Soldier& soldier) {
        soldier.needAction = true;
        if (soldier.animation) {
            soldier.animation->stop();
            soldier.animation->setSpeed(speed);
        }
        soldier.playAnimationLoop(soldier.getAnimationName(word));
    });
}

void TestBattlefield::setSpeed(float factor)
{
    // Kept even without a test troop, since loopAnimation() gives it to the animations it starts
    // later.
    speed = factor;
    if (testTroop)
        testTroop->forEachSoldier([factor](Soldier& soldier) {
            if (soldier.animation)
                soldier.animation->setSpeed(factor);
        });
}
