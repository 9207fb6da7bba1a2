/*
 * Gives the battle tests a running battle and short ways to act on it. put(), order() and hurt()
 * send the message that the server would send, so a test takes the same path as the game; count()
 * and its kin then look at the soldiers that result. The constructor starts the stage before the
 * battle, because the board is reached through that stage.
 */
#pragma once

#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Battle/Flag.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Framework/BattleStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "tests/support/UiTest.h"

/// The battle stage with an empty board, on which a battle runs.
struct BoardTest : UiTest {
    static constexpr int kSwords = 101, kArchers = 102, kSpears = 103, kRiders = 104; // heroes of camp 1

    BattleProcessor& battle = *BattleProcessor::sharedBattleProcessor();
    TroopContainer& troops = *TroopContainer::sharedTroopContainer();

    BoardTest()
    {
        User::sharedUser()->setCurrentBattleType(kBanditBattle); // nobody is deployed by hand there
        GameManager::getInstance()->startStage(kBattleStage);
        receive(S2CBattleStart { .kind = kBanditBattle });
    }

    static Battlefield& field()
    {
        return *static_cast<BattleStage*>(GameManager::getInstance()->getStage(kBattleStage))->getBattlefield();
    }
    static Chessboard& board() { return *field().getChessboard(); }

    /// The hero has the id of his troop.
    static DeployHeroItem item(int id, int heroType, int row, int column)
    {
        // This makes 100 life for each soldier, so life divided by 100 is the number who stand.
        return { .heroId = id,
            .heroType = heroType,
            .soldierLevel = 1,
            .troopId = id,
            .soldiers = 16,
            .maxLife = 1600,
            .life = 1600,
            .speed = 110,
            .row = row,
            .column = column };
    }
    // Only for heroes who do get a troop, since the result of the search is dereferenced. The
    // container may give the same object to another hero after the troop has died.
    Troop& put(const DeployHeroItem& hero, int side = 0)
    {
        receive(S2CBattleHero { .side = side, .hero = hero });
        return *troops.searchTroopById(hero.troopId);
    }
    // Names the troop's own cell as the current one, so that the order does not move it. A
    // BoardCell has the column first, a GridPos the row.
    void order(const Troop& troop, TroopOrder command, int targetId = 0)
    {
        const BoardCell cell { troop.gridPos.column, troop.gridPos.row };
        receive(
            S2CTroopCommand { .troopId = troop.troopId, .command = command, .current = cell, .targetId = targetId });
    }
    // The life is what remains, not what is lost.
    void hurt(const Troop& troop, int life) { receive(S2CTroopDamage { .troopId = troop.troopId, .life = life }); }

    template <class Fits> static int count(const Troop& troop, Fits fits)
    {
        int found = 0;
        troop.forEachSoldier([&](Soldier& soldier) { found += fits(soldier); });
        return found;
    }
    // A soldier who fades counts until he is fully transparent.
    static int seen(const Troop& troop)
    {
        return count(
            troop, [](const Soldier& one) { return one.isVisibleInTree() && one.animation->getOpacity() > 0; });
    }
    static int playing(const Troop& troop, std::string_view clip)
    {
        return count(troop, [=](const Soldier& one) { return one.animation->getCurPlayingAnimaitonName() == clip; });
    }
};
