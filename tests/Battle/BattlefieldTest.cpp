/*
 * Checks a battle from the deployment of both sides to its end, by feeding in server messages and
 * then reading the board, the statistics and the panels. Lists 24 and 25 bring the own side, 0,
 * and the enemy, 1; the finish message then writes the life that is left into the statistics. The
 * last two fixtures need no server: one works the test stage through its buttons, the other moves
 * an Npc by hand.
 */
#include "Game/Battle/Npc.h"
#include "Game/Battle/TestBattlefield.h"
#include "Game/Framework/TestBattleStage.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "engine/widget/TextInputs.h"
#include "tests/Battle/BoardTest.h"

namespace {

using BattlefieldTest = BoardTest;

TEST_F(BattlefieldTest, DeploysColumnByColumnAndCountsTheLosses)
{
    std::string entered;
    for (const Message<Hero> message : { kOwnHeroEntered, kEnemyHeroEntered })
        whenPosted(message, [&](Hero* hero) { entered += std::to_string(hero->heroId); });
    DeployHeroItem hidden = item(4, kRiders, 1, 1);
    hidden.isRevived = 1;
    receiveList(24, { item(1, kSwords, 0, 0), item(2, kArchers, 0, 2), item(3, kSpears, 2, 2), hidden });
    receiveList(25, { item(5, kSwords, 2, 8), item(6, kArchers, 1, 10), item(7, 12345, 1, 9) });
    // The two sides take turns, each from its highest column down and within a column from the
    // highest row: 3, 6, 2, 5, 1. Hero 7 has an unknown type and gets no troop; hero 4, marked as
    // revived, gets one but is not announced. That makes 6 troops out of 7 items.
    EXPECT_EQ(entered, "36251");
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->battleRosterCount, 3);
    EXPECT_EQ(troops.getUsedCount(), 6);
    EXPECT_EQ(board().getTroopByPos({ 1, 10 })->side, 1);
    EXPECT_EQ(battle.statistics.getStatisticsItem(1, 7)->startValue, 1600) << "an unknown hero counts too";

    // The finish message carries no numbers here, so the 300 has to come from the troop itself.
    hurt(*troops.searchTroopById(2), 300);
    receive(S2CBattleFinish {});
    EXPECT_EQ(battle.statistics.getStatisticsItem(0, 2)->endValue, 300);
}

TEST_F(BattlefieldTest, ALaterListAddsWhoIsMissing)
{
    std::string entered;
    for (const Message<Hero> message : { kOwnHeroEntered, kEnemyHeroEntered })
        whenPosted(message, [&](Hero* hero) { entered += std::to_string(hero->heroId); });
    put(item(9, kSpears, 1, 4)); // summoned before anybody else stands there
    receiveList(24, { item(1, kSwords, 0, 2), item(2, kArchers, 0, 0) });
    receive(S2CCommonResult { .requestId = 183 }); // "ready", while the server knows one side
    ASSERT_TRUE(isOpen(kUiBattlePanel));
    hurt(*troops.searchTroopById(2), 300);
    // The enemy list comes twice and must add its heroes just once. Both sides have a hero 1 with
    // troop id 1, so he has to be told apart by side, or the enemy's would be taken for present.
    for (int times = 0; times < 2; ++times)
        receiveList(25, { item(1, kSwords, 2, 8), item(6, kArchers, 1, 10) });
    EXPECT_EQ(entered, "1261");
    // Two of each side and the summoned hero 9, who is not announced when he is put down.
    EXPECT_EQ(troops.getUsedCount(), 5);
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->battleRosterCount, 2);

    receive(S2CBattleFinish {});
    // Hero 2 keeps the 300 he had before the enemy list came.
    const std::tuple<int, int, int> kLeft[] = { { 0, 1, 1600 }, { 0, 2, 300 }, { 1, 1, 1600 }, { 1, 6, 1600 } };
    for (const auto& [side, hero, life] : kLeft)
        EXPECT_EQ(battle.statistics.getStatisticsItem(side, hero)->endValue, life) << side << ", hero " << hero;
}

TEST_F(BattlefieldTest, TheNextBattleDoesNotBeginOnTheBoardOfTheLast)
{
    receiveList(24, { item(1, kSwords, 0, 2) });
    receiveList(25, { item(2, kArchers, 1, 10) });
    order(*troops.searchTroopById(2), kTroopDeath);
    // Four seconds are enough for a fallen troop to leave the board.
    step(4);
    receive(S2CBattleFinish {});
    receive(S2CBattleNotice { .id = 142 }); // he watches that one too; its teams come later, and load its board
    EXPECT_FALSE(isOpen(kUiBattleWatchPanel));
    EXPECT_EQ(troops.getUsedCount(), 1) << "who has fallen stood there again";
}

TEST(BattleResult, HasAPanelByTypeAndResult)
{
    // The result counts as well as the type: type 0 has panel 21 for result 0 but gives -1 for
    // result 2, and must not end up with panel 80, which even a type as far off as 2048 gets.
    const struct {
        int type, result, panel;
    } kCases[] = { { 0, 0, 21 }, { 3, 1, 22 }, { 0, 2, -1 }, { 1, 0, 70 }, { 2, 1, 70 }, { 5, 0, 70 }, { 14, 2, -1 },
        { 4, 2, 180 }, { 12, 0, 180 }, { 11, 1, 216 }, { 6, 0, 80 }, { 7, 1, 80 }, { 8, 0, 80 }, { 10, 2, 80 },
        { 13, 0, 80 }, { 2048, 1, 80 } };
    for (const auto& [type, result, panel] : kCases)
        EXPECT_EQ(resultPanelOf(type, result), panel) << type << " with " << result;
}

TEST_F(BattlefieldTest, GoesHomeWhenTheOpponentLeaves)
{
    // The strong reference keeps the hero alive after the stage has gone. The weak one does not
    // hold the soldier, so it tells whether he was freed.
    const engine::RefPtr<Hero> onACard = put(item(1, kSwords, 0, 0)).hero;
    const engine::WeakPtr<Soldier> soldier = troops.searchTroopById(1)->getSoldierByIndex(0);
    receive(S2CTroopBuff { .troopId = 1, .buffId = 1 });
    hurt(*troops.searchTroopById(1), 100);
    step(0.2);
    post(kOpponentLeft);
    EXPECT_TRUE(GameManager::getInstance()->isInStage(kLoadStage));
    // The soldiers are looked for a frame later, when the stage that was left has been taken down.
    step();
    EXPECT_EQ(soldier.get(), nullptr);
    // His troop is gone, so the attack must do nothing, not even announce the skill.
    onACard->skillAttack();
    EXPECT_EQ(posted(kSkillNameShown), 0);
}

using BattleHarnessTest = UiTest;

TEST_F(BattleHarnessTest, PlaysAHeroWithoutAServer)
{
    auto* stage = static_cast<TestBattleStage*>(GameManager::getInstance()->startStage(kTestBattleStage));
    const TestBattlefield& field = *stage->getBattlefield();
    step(0.1);
    tap("btn_attack");
    find<engine::TextField>("txt_createTroop")->setString("101");
    tap("btn_createTroop");
    ASSERT_NE(field.enemyTroop, nullptr);
    EXPECT_EQ(field.enemyTroop->gridPos, (GridPos { 1, 2 }));

    // Letters after the number are ignored. The new troop takes the place of the first enemy,
    // which is why just two troops are in use below.
    find<engine::TextField>("txt_createTroop")->setString("102abc");
    tap("btn_createTroop");
    EXPECT_EQ(field.enemyTroop->gridPos, (GridPos { 1, 7 })) << "archers shoot from afar";
    tap("btn_skill");
    tap("btn_attack");
    step(3);
    EXPECT_EQ(TroopContainer::sharedTroopContainer()->getUsedCount(), 2);
    // One missile for each of the 16 soldiers.
    EXPECT_EQ(posted(kMissileLaunched), 16);
    EXPECT_EQ(posted(kSkillNameShown), 1);

    tap("btn_move");
    step(25);
    const Troop& troop = *field.testTroop;
    // Everybody must have arrived, so each soldier's own cell is compared with that of his troop.
    EXPECT_EQ(BoardTest::count(troop, [&](const Soldier& one) { return one.cell == troop.gridPos; }), 16);
    tap("btn_win");
    step(1);
    EXPECT_TRUE(troop.getSoldierByIndex(0)->animation->getCurPlayingAnimaitonName().starts_with("win_B_"));
}

using NpcTest = UiTest;

TEST_F(NpcTest, PlaysItsScriptAndEnds)
{
    // Type 1 gets as far as the point at 300 with an idle chance of 100, but ends at 100 with a
    // chance of 0. Type 3 ends almost at once.
    const struct {
        int type, idleChance;
        float farthest, seconds;
    } kCases[] = { { 1, 100, 300, 7.5f }, { 1, 0, 100, 1.5f }, { 2, 0, 0, 2.5f }, { 3, 0, 0, 0 } };
    for (const auto& each : kCases) {
        const NpcConfig config { each.type, "guard", 100, { 0, 0 }, { 100, 0 }, { 300, 0 }, each.idleChance, 2, 2, 5 };
        const engine::RefPtr<Npc> npc = Npc::create(&config);
        npc->start(&config);
        float seconds = 0, farthest = 0;
        // The Npc is updated by hand in steps of 0.02 s. The limit of 20 s turns a script that
        // does not end into a failed check instead of an endless loop.
        for (; npc->npcState != Npc::kEnded && seconds < 20; seconds += 0.02f) {
            npc->update(0.02f);
            farthest = std::max(farthest, npc->getPositionX());
        }
        EXPECT_NEAR(farthest, each.farthest, 14) << each.type;
        EXPECT_NEAR(seconds, each.seconds, 0.45) << each.type;
        EXPECT_EQ(npc->animation, nullptr);
    }
}

} // namespace
