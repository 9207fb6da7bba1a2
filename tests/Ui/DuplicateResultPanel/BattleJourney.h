#pragma once

#include "Game/Protocol/BattleProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "sample/server/Battles.h"
#include "tests/support/Journey.h"

/// For journeys that pass through battles.
class BattleJourney : public Journey {
protected:
    using Journey::Journey;

    /// The battle begins, with the deployment before it if there is one.
    void startFight()
    {
        const bool& isRunning = battle().battleRunning;
        waitUntil([&] { return isRunning || isOpen(kUiBattleBeforeDeployPanel); });
        if (!isRunning)
            tap("btn_fight");
        waitUntil([&] { return isRunning; });
    }
    /// From there to this result panel.
    void fightUntil(int resultPanel)
    {
        constexpr int kLongestBattle = 60, kStride = 5;
        const bool& isRunning = battle().battleRunning;
        startFight();
        for (int spent = 0; isRunning && spent < kLongestBattle; spent += kStride) {
            GameTest::step(kStride); // the clocks jump: the board has tests of its own
            step(0.1);
        }
        waitForPanel(resultPanel);
    }
    /// Against all who defend a slot, one after the other.
    void fightForSlot()
    {
        fightUntil(kUiCaptureBattleResultSequencePanel);
        while (isShown("btn_next")) {
            tap("btn_next");
            fightUntil(kUiCaptureBattleResultSequencePanel);
        }
    }
    /// Leaves the battle that is about to begin: this request ends it on the server.
    void giveUp(int request)
    {
        const sample::Battles& battles = *player().find<sample::Battles>();
        waitForPanel(kUiBattlePanel);
        EXPECT_TRUE(battles.isFighting());
        tap("btn_retreat");
        tap("btn_sure");
        EXPECT_EQ(sentCount(request), 1);
        EXPECT_FALSE(battles.isFighting());
    }
};
