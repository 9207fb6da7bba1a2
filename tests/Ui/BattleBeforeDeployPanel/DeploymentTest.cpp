/*
 * Checks the screen on which the player orders his heroes before a battle: the hints between
 * opposing rows, the requests that confirm or withdraw, the deadline and the opponent's signals.
 * begin enters the battle stage for one battle type and opens the panel. A test then changes the
 * shared mission, enemy list or server time, and calls redraw or posts an event to make the panel
 * follow.
 */
#include "Game/Data/Figure.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/FriendRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattleBeforeDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/Battle/BoardTest.h"

namespace {

constexpr int kPanel = kUiBattleBeforeDeployPanel;

/// The player has a hero of each kind, whose id is his type.
struct DeploymentTest : BoardTest {
    User& user = *User::sharedUser();
    DeployHeroList& enemies = HeroProcessor::sharedHeroProcessor()->enemyDeployList;

    DeploymentTest()
    {
        PlayerProcessor::sharedPlayerProcessor()->attributes.level = 10;
        std::vector<HeroEntry> heroes;
        for (const int type : { kSwords, kArchers, kSpears, kRiders })
            heroes.push_back({ .heroId = type, .heroType = type });
        receiveList(36, heroes);
    }
    void begin(int type)
    {
        user.setCurrentBattleType(type);
        user.setIsCaptureConsecBattle(true);
        battle.countryFinish.deadline = user.getServerTime() + 30;
        GameManager::getInstance()->startStage(kBattleStage);
        openPanel(kPanel);
        forget();
    }
    void addEnemy(int heroType, int row, int column)
    {
        // The id is made from the cell, with eleven ids to a row, so enemies on different cells
        // differ: row 2, column 8 gives 1030.
        DeployHeroItem enemy = item(1000 + row * 11 + column, heroType, row, column);
        enemy.fighting = 100;
        enemies.store(enemy);
    }
    void redraw()
    {
        findOpenPanel<UiBattleBeforeDeployPanel>()->refresh();
        step(0.3);
    }
    // An unlit hint can still be shown, so its opacity decides and not isShown.
    bool isLit(const std::string& hint) const { return find(hint + ",node_hint")->getOpacity() > 0; }
};

TEST_F(DeploymentTest, TheForemostOfARowDecideWhoRestrains)
{
    // Swords restrain spears, spears restrain riders, and riders restrain swords; archers, equals
    // and an empty side give no hint.
    constexpr struct {
        int own, enemy;
        bool restrains, isRestrained;
    } kCases[] = { { kSwords, kSpears, true, false }, { kSpears, kRiders, true, false },
        { kRiders, kSwords, true, false }, { kSwords, kRiders, false, true }, { kSpears, kSpears, false, false },
        { kArchers, kSpears, false, false }, { kRiders, kArchers, false, false }, { 0, kSwords, false, false },
        { kRiders, 0, false, false } };
    begin(kStageBattle);
    for (const auto& [own, enemy, restrains, isRestrained] : kCases) {
        SCOPED_TRACE(formatted("%d against %d", own, enemy));
        user.clearMission(0);
        enemies.clear();
        if (own != 0) {
            // The player's front is the higher column, the enemy's the lower one: 1 stands before
            // 0, and 8 before 10. Those behind must not count, else in the case of spears against
            // spears the swords in column 10 would restrain the player.
            user.addMissionHeroIdAtPos(own == kSwords ? kRiders : kSwords, 2, 0); // he stands behind
            user.addMissionHeroIdAtPos(own, 2, 1);
        }
        if (enemy != 0) {
            addEnemy(kSwords, 2, 10);
            addEnemy(enemy, 2, 8);
        }
        redraw();
        // The widgets count from 1. Row 2 has hint 3, and its column 1 is selfDeploy_8 (2 * 3 + 1
        // + 1). The enemy's places count back from column 10, so column 8 is enemyDeploy_9 (2 * 3
        // + 2 + 1).
        EXPECT_EQ(isLit("selfrestain_3"), restrains);
        EXPECT_EQ(isShown("enemyDeploy_9,node_restainEffect"), restrains);
        EXPECT_EQ(isLit("enemyrestain_3"), isRestrained);
        EXPECT_EQ(isShown("selfDeploy_8,node_restainEffect"), isRestrained);
        EXPECT_FALSE(isLit("selfrestain_1") || isLit("enemyrestain_1"));
    }
}

TEST_F(DeploymentTest, ADuelLinesTheEnemiesUpAndGivesNoHints)
{
    begin(kArenaBattle);
    // Swords facing spears in one row would light a hint in a stage battle, so the dark hint below
    // is due to the duel.
    user.addMissionHeroIdAtPos(kSwords, 0, 2);
    addEnemy(kSpears, 0, 8);
    addEnemy(kRiders, 2, 9);
    redraw();
    EXPECT_EQ(find("enemyDeploy_3")->getPosition(), find("txt_pos1")->getPosition());
    EXPECT_EQ(find("enemyDeploy_8")->getPosition(), find("txt_pos2")->getPosition());
    EXPECT_FALSE(isLit("selfrestain_1") || isShown("enemyrestain_1"));
    EXPECT_EQ(text("fnt_fighting_enemy"), "Power 200");
}

TEST_F(DeploymentTest, TheNextFightOnTheVersusMapShowsWhereTheEnemiesStand)
{
    begin(kVersusBattle);
    addEnemy(kSpears, 0, 8);
    redraw();
    EXPECT_NE(find("enemyDeploy_3")->getPosition(), find("txt_pos1")->getPosition());
    EXPECT_TRUE(isShown("selfrestain_1") && isShown("enemyrestain_1"));
}

TEST_F(DeploymentTest, EachBattleSendsItsOrderOnceOrWithdrawsInItsOwnWay)
{
    constexpr struct {
        int type, finish, cancel;
        bool staysOpen;
    } kCases[] = { { kStageBattle, 6, 7, false }, { kSpecialStageBattle, 42, 43, false },
        { kArenaBattle, 36, 35, false }, { kFriendBattle, 26, 25, true }, { kContendBattle, 359, 358, true },
        { kCaptureBattle, 136, 138, false }, { kNationBattle, 439, 438, false }, { kVersusBattle, 415, 417, false } };
    // Every mission gets a hero, so no battle type starts with an empty team, whichever mission it
    // uses.
    for (int mission = 0; mission < User::kMissions; ++mission)
        user.flushMission(mission, { .heroIds = { kSwords }, .count = 1 });
    for (const auto& [type, finish, cancel, staysOpen] : kCases) {
        SCOPED_TRACE(type);
        begin(type);
        tap("btn_fight");
        tap("btn_fight");
        step(1);
        EXPECT_EQ(sentCount(finish), 1);
        EXPECT_EQ(isOpen(kPanel), staysOpen);
        // These types keep the panel open after the order, with no way back, until kBattleDeployed
        // closes it.
        if (staysOpen) {
            EXPECT_TRUE(isShown("img_self_ready") && !isEnabled("btn_cancel_battle"));
            post(kBattleDeployed);
            step(0.5);
            EXPECT_FALSE(isOpen(kPanel));
        }

        begin(type);
        tap("btn_cancel_battle");
        EXPECT_EQ(sentCount(cancel), 1);
        EXPECT_FALSE(GameManager::getInstance()->isInStage(kBattleStage));
    }
}

TEST_F(DeploymentTest, TheNextCaptureCannotBeFoughtAfterItsDeadline)
{
    begin(kCaptureBattle);
    // The clock is set relative to the deadline and old tips are forgotten, so a tip seen after a
    // tick came from that tick. The warning comes at 0 and is not repeated at -1.
    const auto tickAt = [&](int secondsLeft) {
        user.setServerTime(battle.countryFinish.deadline - secondsLeft);
        forget();
        post(kSecondTick);
    };
    tickAt(5);
    EXPECT_EQ(text("txt_capture_transition_timer"), "0:05");
    tickAt(0);
    EXPECT_EQ(lastTip(), gameText(1039));
    tickAt(-1);
    EXPECT_EQ(lastTip(), "");
    EXPECT_EQ(text("txt_capture_transition_timer"), gameText(1157));
    EXPECT_FALSE(isShown("btn_fight"));
}

TEST_F(DeploymentTest, TheOpponentOfADuelIsReadyOrWithdraws)
{
    constexpr int kDuelCancel = 25, kContestCancel = 358;
    const auto isInBattle = [] { return GameManager::getInstance()->isInStage(kBattleStage); };
    begin(kFriendBattle);
    post(kOpponentFinished);
    EXPECT_TRUE(isShown("img_enemy_ready") && !isShown("img_self_ready"));
    // A friend's withdrawal is answered with a cancel request of the player's own, whereas in the
    // contest below he leaves without sending one.
    post(kDuelCancelled);
    EXPECT_EQ(sentCount(kDuelCancel), 1);
    EXPECT_FALSE(isInBattle());

    begin(kContendBattle);
    post(kContendOpponentCancelled);
    EXPECT_EQ(sentCount(kContestCancel), 0);
    EXPECT_FALSE(isInBattle());

    begin(kContendBattle);
    ContendProcessor& contest = *ContendProcessor::sharedContendProcessor();
    // The countdown ends at startTime plus init value 56, so this start leaves 7 seconds.
    contest.begin.startTime = user.getServerTime() - Figure::getInstance()->getInitValue(56) + 7;
    post(kSecondTick);
    EXPECT_EQ(text("txt_capture_transition_timer"), "0:07");
    contest.isResultPending = true; // the battle was decided without him
    post(kSecondTick);
    EXPECT_EQ(sentCount(kContestCancel), 1);
}

TEST_F(DeploymentTest, APlaceThatWasLostWithTheLineIsNotKept)
{
    const DTOHeroMission saved { .heroIds = { kSwords }, .columns = { 1 }, .count = 1 };
    user.flushMission(kMainMission, saved);
    begin(kFriendBattle);
    user.flushMission(kMainMission, { .heroIds = { kSwords }, .columns = { 2 }, .count = 1 });
    tap("btn_fight");
    step(1);
    // The server still has column 1. Its record must win when the duel is called off, or the
    // player would keep an order, with column 2, that the server does not know.
    receive(S2CMissionData { .missions = { saved } }); // the order never arrived
    post(kDuelCancelled);
    EXPECT_EQ(user.getMission(kMainMission).columns[0], saved.columns[0]);
}

TEST_F(DeploymentTest, ANewPlayerWaitsForTheOpening)
{
    PlayerProcessor::sharedPlayerProcessor()->attributes.level = 5;
    begin(kStageBattle);
    // The buttons are still locked after 0.6 seconds, and btn_fight is free after 1.1. The level
    // has to be lowered before begin, since the fixture starts at 10.
    step(0.6);
    EXPECT_FALSE(isEnabled("btn_fight") || isEnabled("btn_cancel_battle"));
    step(0.5);
    EXPECT_TRUE(isEnabled("btn_fight"));
}

} // namespace
