/*
 * Plays the contest from the hall through queue, deployment, fight and result, with a client and a
 * sample server in one process. ContestJourney takes him to the hall without a team; saveTeam
 * forms one, awaitTurn lets time pass until he heads the queue, and reachDeployment joins both
 * with the invitation. Tests then look at windows, at the client's ContendProcessor and at the
 * server's own sample::Battles, which can disagree while an answer is on its way. Tickets and the
 * queue are state that several steps share, so tests note the ticket count before queueing.
 */
#include "Game/Data/BuildingTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/VersusTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ContendPanel/ContendRules.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Cities.h"
#include "tests/Ui/DuplicateResultPanel/BattleJourney.h"

namespace {

// Numbers of the messages whose sending is counted with sentCount.
constexpr int kQueueRequest = 356, kInviteRequest = 364;

struct ContestJourney : BattleJourney {
    ContestJourney()
    {
        contest().requestContendSaveDeploy(0); // he begins without a team
        tap("node_building_contend");
    }
    static ContendProcessor& contest() { return *ContendProcessor::sharedContendProcessor(); }

    // Works only while no team is saved, since the same button queues him afterwards. List rows
    // count from 0 and places from 1, so row 0 goes to deployItem_1. A failed ASSERT leaves just
    // this helper, not the test that called it.
    void saveTeam()
    {
        tap("btn_join_battle"); // without a team it leads to the formation
        for (int i = 0; i < 4; ++i)
            drag(middleOf(row("list_heros", i, "txt_name")), middleOf(formatted("deployItem_%d,accepter", i + 1)));
        tap("layout_bottom,btn_action");
        ASSERT_TRUE(isOpen(kUiContendPanel));
    }
    // He must be in the queue already. Fights are skipped in strides of 30 seconds and pauses in
    // strides of 5, so that his turn is not passed by; after twenty strides it gives up without a
    // failure, and the caller's next step shows it.
    void awaitTurn()
    {
        for (int turns = 0; turns < 20 && contest().players.playerIds[0] != player().role.playerId; ++turns)
            skip(contest().state.state == kContendFighting ? 30 : 5);
    }
    // Needs a saved team, and ends in the placement window with its time running.
    void reachDeployment()
    {
        tap("btn_join_battle");
        awaitTurn();
        tap("btn_contend_invite");
        waitForPanel(kUiBattleBeforeDeployPanel);
    }
    // Builds the moment when the server has called him and the client does not know it yet.
    // Answers are held up, time runs in tenths of a second until the server's battle is the
    // contest, and then the button is pressed. He must be first in the queue, because the loop
    // waits ten seconds at most.
    void tapBeforeHeHearsOfTheCall(const char* name)
    {
        const sample::Battles& battles = *player().find<sample::Battles>();
        // Found before time moves on, so the touch lands on the button's place whatever happens to
        // the window meanwhile.
        const engine::Vec2 button = middleOf(name);
        server->onAnswer = [](const std::string&) { return sample::DirectServer::Fate::IsLate; };
        for (int tries = 0; tries < 100 && battles.getKind() != kContendBattle; ++tries)
            step(0.1);
        // Raw touches at the remembered point, without looking the button up again.
        touchDown(button);
        up(button);
        step(2);
        // Without this, later answers would be late too, and the placement window could not be
        // waited for.
        server->onAnswer = {};
        waitForPanel(kUiBattleBeforeDeployPanel);
    }
    std::string badge() { return picture("player_item,img_bg_frame"); }
};

TEST_F(ContestJourney, HeQueuesWatchesAFightAndLeavesTheQueue)
{
    EXPECT_EQ(text("player_item_a,txt_name"), "Ruben Clay");
    EXPECT_TRUE(isShown("combo_node_player_a,img_two") && isShown("contend_fire_effect"));
    saveTeam();
    // Four heroes were dragged, so the fourth place is filled and the fifth is empty.
    EXPECT_TRUE(isShown("selfDeploy_4,node_visual") && !isShown("selfDeploy_5,node_visual"));
    tap("btn_join_battle");
    EXPECT_EQ(text("txt_challent_rank_self"), "3");

    const int honour = player().attributes.honor;
    tap("btn_watch_battle");
    waitForPanel(kUiBattleWatchPanel);
    tap("btn_guwu"); // strangers are not cheered
    EXPECT_EQ(lastTip(), gameText(334));
    EXPECT_FALSE(findOpenPanel<UiBattleWatchPanel>()->isInspirable()) << "auto-play would try it again and again";
    fightUntil(kUiContendWatchBattleResultPanel);
    EXPECT_EQ(text("player_contend_item_1,txt_name"), "Piet Storm");
    EXPECT_EQ(text("txt_note_contend"), "Challengers waiting: 3. You are number 3");
    EXPECT_EQ(text("award_1,txt_award_name"), "Honour");
    EXPECT_GT(player().attributes.honor, honour);
    tap("btn_back");
    waitForPanel(kUiContendPanel);
    EXPECT_TRUE(isShown("img_player_a_lose") && isShown("img_player_b_win") && !isShown("img_bg_player_a_state"));
    // The same button that led to the fight now gives just a tip, as the stage is empty after the
    // result.
    tap("btn_watch_battle");
    EXPECT_EQ(lastTip(), "Nobody is fighting now");

    tap("btn_exit_contend_wait");
    tap("btn_sure");
    EXPECT_TRUE(isShown("btn_join_battle") && !isShown("txt_challent_rank_self"));
}

TEST_F(ContestJourney, HeWatchesTheFightThatBeginsWhileHeFormsHisTeam)
{
    contest().requestContendWatcherEnter();
    user().setCurrentBattleType(kContendBattle); // by its window, which he opens before the teams arrive
    EXPECT_TRUE(waitForPanel(kUiBattleWatchPanel));
}

TEST_F(ContestJourney, HeInvitesFightsAndRisesALevel)
{
    saveTeam();
    const int tickets = player().held(sample::prop(kContestTicket));
    const std::string firstBadge = badge();
    tap("btn_join_battle");
    awaitTurn();
    // The opponent's side stays empty until the invitation has been answered.
    EXPECT_FALSE(isShown("node_player_b_info"));
    tap("btn_contend_invite");
    EXPECT_EQ(sentCount(kInviteRequest), 1);
    // The question about leaving is left open on purpose: when the match begins it must vanish by
    // itself. The question about retreating, further down, must likewise be gone when the fight
    // ends.
    tap("btn_exit_contend_wait");
    EXPECT_TRUE(isOpen(kUiMessageBoxPanel));
    waitUntil([this] { return isOpen(kUiContendMatchingPanel); });
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel)) << "there is no queue to leave";
    waitForPanel(kUiBattleBeforeDeployPanel);
    tap("btn_fight");
    waitForPanel(kUiBattlePanel);
    tap("btn_retreat"); // he hesitates until it is over
    fightUntil(kUiContendBattleResultPanel);
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(text("player_contend_item_1,txt_name"), "Ilse Brook");
    const BattleHeroStat::Hero& hero
        = BattleProcessor::sharedBattleProcessor()->contendFinish.outcome.heroes[0].heroes[0];
    // The outcome has to name the hero of the first saved place with his grade and level, which
    // shows that the saved team did the fighting.
    EXPECT_EQ(std::tuple(hero.heroType, hero.grade, hero.level), std::tuple(contest().savedTeam.heroTypes[0], 8, 50));
    EXPECT_EQ(player().held(sample::prop(kContestTicket)), tickets - 1);

    tap("btn_back");
    EXPECT_TRUE(isShown("contend_levelup_effect"));
    // Right after the return the old badge is still there; it changes during the effect, within
    // three seconds. Opening the hall anew must not play the effect again.
    EXPECT_EQ(badge(), firstBadge);
    waitUntil([&] { return badge() != firstBadge; }, 3);
    EXPECT_EQ(text("txt_score_bar"), "220/399");
    EXPECT_EQ(text("fnt_contend_ranking"), "73");
    tap("btn_close");
    tap("node_building_contend");
    EXPECT_FALSE(isShown("contend_levelup_effect"));

    tap("btn_challenge_records");
    // His own victory is in row 0, and the older row carries the mark of a series of three.
    EXPECT_EQ(rowCount("list_items"), 2);
    EXPECT_TRUE(isShown(row("list_items", 0, "img_self_left")) && isShown(row("list_items", 0, "image_left_win")));
    EXPECT_EQ(picture(row("list_items", 1, "image_left_win_count")), "Contend_combo_3.png");
}

TEST_F(ContestJourney, HeWithdrawsFromHisDeploymentAndGivesTheNextFightUp)
{
    saveTeam();
    reachDeployment();
    tap("btn_cancel_battle");
    EXPECT_EQ(sentCount(358), 1);
    waitForPanel(kUiContendPanel);
    skip(10); // until he has left the stage

    reachDeployment();
    tap("btn_fight");
    // Giving up still leads to the result window, with a battleResult other than 0.
    giveUp(360);
    waitForPanel(kUiContendBattleResultPanel);
    EXPECT_NE(BattleProcessor::sharedBattleProcessor()->battleResult, 0);
}

TEST_F(ContestJourney, HisSavedOrderFightsWhenTheTimeToPlaceItIsOver)
{
    saveTeam();
    // First he lets the time run out, then he presses the button in its last moment. In both
    // rounds the saved order must fight, so moving his first hero to place 7 has no effect.
    for (const bool isReady : { false, true }) {
        reachDeployment();
        drag("selfDeploy_1", "selfDeploy_7");
        // Time runs in tenths to 59 seconds after the start and then 0.75 more, which leaves about
        // a quarter of a second of the minute: enough to tap, too little for the order to reach
        // the server in time.
        while (serverNow() < contest().begin.startTime + 59)
            step(0.1);
        step(0.75);
        if (isReady)
            tap("btn_fight"); // his new order arrives too late
        waitUntil([] { return battle().battleRunning; }, 3);
        EXPECT_EQ(heroBag().selfDeployList.getItem(0, 0)->heroType, contest().savedTeam.heroTypes[0]) << isReady;
        fightUntil(kUiContendBattleResultPanel);
        tap("btn_back");
        skip(10);
    }
}

TEST_F(ContestJourney, NobodyFightsForWhoLeavesWhileHePlacesHisTeam)
{
    const sample::Battles& battles = *player().find<sample::Battles>();
    saveTeam();
    reachDeployment();
    // Small steps stop just after the server has begun the fight, while the client still shows the
    // placement window. The limit of 70 seconds ends the loop if no fight comes, and the ASSERT
    // reports it.
    while (!battles.isFighting() && serverNow() < contest().begin.startTime + 70)
        step(0.1);
    ASSERT_TRUE(battles.isFighting());
    tap("btn_cancel_battle"); // the window is just closing
    EXPECT_FALSE(battles.isFighting());

    skip(10);
    reachDeployment();
    restartClient();
    // A little more than the minute for placing. The server must not start the fight on its own
    // for somebody whose client has restarted.
    wait(61);
    EXPECT_FALSE(battles.isFighting());
}

TEST_F(ContestJourney, WhoGivesUpHisPlaceForAStageIsNotCalled)
{
    saveTeam();
    const int tickets = player().held(sample::prop(kContestTicket));
    tap("btn_join_battle");
    tap("btn_close");
    tap("node_building_dup");
    tap("pageview_dup,#1,node_stage_1,layout_touch");
    tap("btn_fighting");
    tap("btn_sure"); // he leaves the queue
    waitForPanel(kUiBattleBeforeDeployPanel);
    // Two hundred seconds, during which the queue could have called him if he were still in it.
    // The battle stays the stage's and no ticket is taken.
    for (int turns = 0; turns < 20; ++turns)
        skip(10);
    EXPECT_EQ(user().getCurrentBattleType(), kStageBattle);
    EXPECT_EQ(player().held(sample::prop(kContestTicket)), tickets);
    EXPECT_FALSE(contest().isWaittingContend());
}

TEST_F(ContestJourney, WhoGivesUpHisPlaceForADuelIsNotCalledBeforeIt)
{
    saveTeam();
    const int tickets = player().held(sample::prop(kContestTicket));
    tap("btn_join_battle");
    // He waits until he is first, so that the call could come at once if the duel did not take him
    // out of the queue.
    awaitTurn();
    tap("btn_close");
    tap("node_building_friend");
    wait(4);
    tap("=Tobin Hart,btn_challenge");
    tap("btn_sure");
    EXPECT_FALSE(contest().isWaittingContend());
    waitUntil([] { return user().getCurrentBattleType() == kFriendBattle; });
    EXPECT_EQ(player().held(sample::prop(kContestTicket)), tickets);
    // Once the duel is cancelled, nothing of it may keep him from queueing again.
    tap("btn_cancel_battle");
    waitForStage(kManorStage);
    closeWindows();
    tap("node_building_contend");
    tap("btn_join_battle");
    EXPECT_TRUE(contest().isWaittingContend());
}

TEST_F(ContestJourney, WhomItHasCalledFightsThoughAFriendRefusesHisDuel)
{
    constexpr int kAgnes = 200'001;
    friends().requestFriendList();
    saveTeam();
    reachDeployment();
    friends().requestChallenge(friends().getFriendItemIndexById(kAgnes)); // as if a moment before the call
    // Time for the friend's refusal to arrive. It belongs to the duel and must not end the contest
    // he is placing his team for.
    wait(4);
    tap("btn_fight");
    fightUntil(kUiContendBattleResultPanel);
}

TEST_F(ContestJourney, TheMapRestsWhileHeFightsWhomItCalledWhileHeOpenedIt)
{
    saveTeam();
    tap("btn_join_battle");
    awaitTurn();
    tap("btn_close");
    tapBeforeHeHearsOfTheCall("btn_countrywar");
    tap("btn_fight");
    waitForPanel(kUiBattlePanel);
    EXPECT_FALSE(player().find<sample::Cities>()->isAlive()) << "a notice would be lost";
}

TEST_F(ContestJourney, NoStageBeginsByItselfForWhomItCallsWhileHeEntersOne)
{
    const sample::Battles& battles = *player().find<sample::Battles>();
    saveTeam();
    tap("btn_join_battle");
    awaitTurn();
    tap("btn_close");
    tap("node_building_dup");
    tap("pageview_dup,#1,node_stage_1,layout_touch");
    tap("btn_fighting");
    tapBeforeHeHearsOfTheCall("btn_sure");
    // Longer than the time for placing, so a stage that started by itself would be running by now.
    // The tap on the fight button then leads back to the manor without a battle.
    wait(61);
    EXPECT_FALSE(battles.isFighting());
    tap("btn_fight");
    EXPECT_FALSE(battles.isFighting()) << "it would cost no tokens";
    waitForStage(kManorStage);
}

TEST_F(ContestJourney, WhoLosesHisLineAtTheDeploymentHasLostTheFight)
{
    saveTeam();
    reachDeployment();
    contest().requestContendBattleRetreat(); // as the window of the lost line does
    // The retreat is asked for directly, not through a button, and the stage has to be cooling
    // down afterwards instead of waiting for his team.
    look();
    EXPECT_EQ(contest().state.state, kContendCoolingDown);
}

TEST_F(ContestJourney, TheListsOpenFromTheHall)
{
    tap("btn_combat_records");
    EXPECT_EQ(text("fnt_title"), "All fights");
    EXPECT_EQ(rowCount("list_items"), 3);
    tap("btn_close");
    tap("btn_award_help");
    // The first places have a picture instead of a range, so row 1 shows img_place_2 and no text.
    EXPECT_TRUE(isShown(row("list_items", 1, "img_place_2")) && !isShown(row("list_items", 1, "txt_ranking_range")));
    drag("list_items", { 0, 400 });
    // Lets the list come to rest before its lower rows are read.
    wait(1);
    EXPECT_EQ(text(row("list_items", 5, "txt_ranking_range")), "51 - 100");
    EXPECT_FALSE(isShown(row("list_items", 5, "award_item_1")) || isShown(row("list_items", 5, "img_place_1")));
    tap("btn_close");
    tap("btn_combat_ranking");
    EXPECT_TRUE(showsText("Contest score"));
}

TEST_F(ContestJourney, ANewBandKeepsNoAwardOfTheOneBefore)
{
    // The number of awards falls from 3 to 2 to 0, so a cell left over from the band before would
    // be counted here.
    for (const auto& [ranking, cells] : { std::pair(1, 3), { 27, 2 }, { 0, 0 } }) {
        receive(14, { ranking });
        EXPECT_EQ(isShown("award_0") + isShown("award_1") + isShown("award_2"), cells) << ranking;
    }
    // Index 1 is the middle award. Its cell becomes empty and the third does not move up into it.
    findConfig<ContendRankingConfig>(1)->awardType[1] = 0; // the third award keeps its cell
    receive(14, { 1 });
    EXPECT_TRUE(isShown("award_0") && !isShown("award_1") && isShown("award_2"));
}

TEST_F(ContestJourney, HeCannotQueueWithoutATicketOrOutsideTheHours)
{
    saveTeam();
    ASSERT_TRUE(player().pay({ sample::prop(kContestTicket, player().held(sample::prop(kContestTicket))) }));
    // The server has taken the tickets; the client's window has to hear of it before the tap.
    look();
    tap("btn_join_battle");
    EXPECT_EQ(lastTip(), "You need a ticket for the contest");
    // Row 59 holds the closing hour, so with 12 the contest has just ended. Both refusals come
    // from the client: no queue request is sent.
    findConfig<InitValueConfig>(59)->value = 12; // it is just past noon
    wait(1);
    EXPECT_EQ(text("txt_contend_time"), "Open from 0 to 12 o'clock");
    EXPECT_FALSE(isShown("node_challent_info"));
    tap("btn_join_battle");
    EXPECT_EQ(lastTip(), "The contest is closed at this hour");
    EXPECT_EQ(sentCount(kQueueRequest), 0);
}

using ContendRulesTest = GameTest;

TEST_F(ContendRulesTest, ABandEndsAtItsRanking)
{
    // The column holds the last ranking of a band, and the first is one more than the end of the
    // band before: with 2 and then 10, the third band is "3 - 10".
    table("contendranking.csv", "AwardId,Ranking\n1,1\n2,2\n3,10\n4,50\n");
    // Both ends of the bands are tried. Ranking 0 has no band and gives an empty text, while 51,
    // beyond the last row, falls into the last band.
    const std::pair<int, const char*> kCases[] = { { 0, "" }, { 1, "1" }, { 2, "2" }, { 3, "3 - 10" }, { 10, "3 - 10" },
        { 11, "11 - 50" }, { 50, "11 - 50" }, { 51, "11 - 50" } };
    for (const auto& [ranking, range] : kCases) {
        const ContendRankingConfig* band = findRankingBand(ranking);
        EXPECT_EQ(band ? rankingRangeText(*band) : "", range) << ranking;
    }
}

} // namespace
