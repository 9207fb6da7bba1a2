/*
 * Plays whole visits to the campaign through the client's panels, with the sample server
 * answering: turning chapters, opening star boxes, sweeping, fighting, losing and restarting. The
 * fixture opens the campaign map before each test body, so a test begins on the page the panel has
 * chosen itself. Steps are taps on node paths; results are read from the shown texts and from
 * player(), the server's side of the account. Tests that win stages directly on the server then
 * restart the client or request the data again, because the map shows what the client has loaded.
 */
#include "Game/Data/PlayerTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Campaign.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "tests/Ui/DuplicateResultPanel/BattleJourney.h"

namespace {

struct CampaignJourney : BattleJourney {
    CampaignJourney() { tap("node_building_dup"); }

    /// On the page in view.
    static std::string stage(int number, const std::string& part = "layout_touch")
    {
        // Callers count chapters and stages from one, the nodes from zero. With chapter 2 in view,
        // stage(3) gives "pageview_dup,#1,node_stage_2,layout_touch". After a turn of the page the
        // same call means another chapter, so build the path anew instead of keeping it.
        return formatted("pageview_dup,#%d,node_stage_%d,%s", campaign().currentChapter - 1, number - 1, part);
    }
    int countPasses(int number) const
    {
        // Counts from dot 0 to the first hidden one: with dots 0 to 3 shown the result is 4. The
        // bound ends the count when all are shown, before a dot beyond the last is looked for.
        int dots = 0;
        while (dots < kDailyPasses && isShown(stage(number, formatted("img_challenge_dot_%d", dots))))
            ++dots;
        return dots;
    }
    void tapAnywhere() { tap(engine::Vec2 { 200, 200 }); }
    // Needs the sweep panel to be open, as the pointer is used unchecked. Being static, it can be
    // handed to waitUntil by its address.
    static bool isSweepDone() { return findOpenPanel<UiDuplicateSweepPanel>()->isSweepDone(); }
};

TEST_F(CampaignJourney, TheRedDotLeadsBackToTheBoxesOfTheFirstChapter)
{
    EXPECT_EQ(text("fnt_title"), "Chapter 2  The burning mill");
    EXPECT_FALSE(isShown("btn_right"));
    EXPECT_FALSE(canTap(stage(3)));
    EXPECT_TRUE(isShown("img_tip_red"));
    tap("btn_left");
    EXPECT_EQ(text("txt_star_count"), "27/30 ");
    EXPECT_FALSE(isShown("btn_left"));

    // Read before the first box is opened. The 27 stars reach three boxes of 200, 1200 and 2200,
    // 3600 coins together, while the fourth asks for 30 stars.
    const int coins = player().attributes.coin;
    for (const char* box : { "node_reward_0", "node_reward_1", "node_reward_2" }) {
        tap(box);
        EXPECT_EQ(picture(std::string(box) + ",img_bg"), "FB_Reward_Box_Open.png");
        tapAnywhere();
    }
    EXPECT_EQ(player().attributes.coin, coins + 200 + 1200 + 2200);

    tap("node_reward_3");
    EXPECT_EQ(text("txt_tip"), "Opens with 30 stars in this chapter");
    // Three boxes, three requests: the tap on the fourth showed its tip and sent nothing.
    EXPECT_EQ(sentCount(29), 3);
    tap("node_reward_1");
    EXPECT_TRUE(isShown("award_2"));
    tap("node_reward_0");
    EXPECT_FALSE(isShown("award_2")) << "the tip keeps nothing of the box before";

    drag({ 1000, 410 }, { 100, 410 });
    EXPECT_FALSE(isShown("txt_tip"));
    EXPECT_EQ(campaign().currentChapter, 2);
    EXPECT_TRUE(isShown("img_tip_green")) << "stars are left there, but no box";
}

TEST_F(CampaignJourney, ALookAtTheChapterBeforeLeavesTheButtonsThere)
{
    const auto opacity = [this] { return find("btn_deploy")->getShownOpacity(); };
    // The finger pulls the page 300 to the right, which brings the chapter before into view and
    // hides the button. It then goes back past its start at 600 and lets go at 500, so the page
    // stays and the button has to return in full.
    touchDown({ 600, 410 });
    moveTo({ 900, 410 });
    step(0.5);
    EXPECT_EQ(opacity(), 0);
    moveTo({ 500, 410 });
    up({ 500, 410 });
    look();
    EXPECT_EQ(opacity(), 255);
}

TEST_F(CampaignJourney, ItsMusicEndsWithItHoweverItIsClosed)
{
    constexpr int kCampaignMusic = 1025;
    const SoundManager& sounds = *SoundManager::getInstance();
    EXPECT_EQ(sounds.getRequestedMusic(), kCampaignMusic);
    UiManager::getInstance()->handleBackPressed();
    look();
    EXPECT_FALSE(isOpen(kUiDuplicateMainPanel));
    EXPECT_NE(sounds.getRequestedMusic(), kCampaignMusic);

    // Here the panel opens over a stage that has its own music. The number is read before the
    // panel opens, because closing must ask for that same music again.
    for (const int map : { kCountryWarStage, kHegemonyStage }) {
        goToStage(map);
        const int music = sounds.getRequestedMusic();
        open(kUiDuplicateMainPanel); // from the ways to an item
        tap("btn_close");
        EXPECT_EQ(sounds.getRequestedMusic(), music);
    }
}

TEST_F(CampaignJourney, ThePreviewStepsIntoAnotherChapterAndTheMapFollows)
{
    tap(stage(2));
    EXPECT_EQ(text("fnt_title"), "2.Mill race");
    EXPECT_FALSE(isEnabled("btn_right"));
    tap("btn_sweep");
    EXPECT_EQ(lastTip(), "Win with all stars first");
    tap("node_hero_1");
    EXPECT_EQ(text("txt_hero_name"), "Ysolde Fenn");
    tapAnywhere();
    // From 2-2 the first step leads to 2-1 and the second across the border of the chapters to
    // 1-10. The next two taps lead on to 1-8.
    tap("btn_left");
    tap("btn_left");
    EXPECT_EQ(text("fnt_title"), "10.The stronghold");
    EXPECT_TRUE(isShown("node_hero_4"));
    EXPECT_EQ(text("txt_name_4"), "Coins");
    tap("btn_left");
    tap("btn_left");
    EXPECT_FALSE(isShown("txt_name_3")) << "the stronghold had more drops";
    tap("node_hero_0");
    EXPECT_EQ(text("txt_hero_name"), "Masked rider");
    tapAnywhere();
    tap("btn_close");
    // The preview was opened from chapter 2 and closed in chapter 1: the map beneath must have
    // turned its page along with it.
    EXPECT_EQ(text("fnt_title"), "Chapter 1  Border trouble");
}

TEST_F(CampaignJourney, SweepsAStageAndThenTheChapterUntilTheTokensRunOut)
{
    // A copy, so that the experience of the sweep can't reach it before the comparison.
    const HeroEntry before = *HeroProcessor::sharedHeroProcessor()->getHeroEntryById(1);
    tap("btn_left");
    tap(stage(3));
    tap("btn_sweep");
    EXPECT_GT(rowCount("list_items"), 0);
    EXPECT_LT(rowCount("list_items"), 9) << "one by one";
    tapAnywhere();
    wait(2);
    EXPECT_EQ(rowCount("list_items"), 9 + 1) << "the rest, and one summary";
    EXPECT_EQ(text(row("list_items", 8, "txt_title")), "Ninth battle");
    EXPECT_EQ(text(row("list_items", 9, "txt_exp")), "+900");
    EXPECT_EQ(text(row("list_items", 9, "award_0,txt_num")), "9");
    EXPECT_TRUE(isShown("txt_used_up"));
    const HeroEntry& after = *HeroProcessor::sharedHeroProcessor()->getHeroEntryById(1);
    // Pairs compare the level first and the experience only on a tie. A hero who rose a level and
    // has less experience in the new one still counts as grown.
    EXPECT_GT(std::pair(after.level, after.experience), std::pair(before.level, before.experience));
    tapAnywhere();
    // The chapter sweep below spends these 42 tokens to the last one: at 2 for a battle they pay
    // for 21.
    EXPECT_EQ(text("txt_token_count"), "2/42");
    EXPECT_EQ(text("txt_fighting_times"), "Battles left today: 0/10");
    EXPECT_TRUE(isShown("btn_sweep_reset"));
    tap("btn_close");

    tap("btn_sweep_chapter");
    waitUntil(&isSweepDone);
    wait(1);
    // Each swept stage has a heading and a row for each battle, and one summary ends the list.
    // Stages 1 and 2 have 9 battles each, stage 4 has the 3 that the tokens still pay for, which
    // makes 25 rows. Stage 3 is left out, as its battles are used up. So rows 0 and 10 are
    // headings, and row 20 is the one of stage 4.
    EXPECT_EQ(rowCount("list_items"), (1 + 9) + (1 + 9) + (1 + 3) + 1);
    EXPECT_EQ(text(row("list_items", 20, "font_dup_sweep_dup_name")), "1-4");
    EXPECT_EQ(text(row("list_items", 21, "txt_title")), "First battle");
    tapAnywhere();
    EXPECT_FALSE(isOpen(kUiDuplicateSweepPanel));
    EXPECT_EQ(player().attributes.token, 0);
    EXPECT_TRUE(text("res_bar,item0,txt_value").starts_with("0/"));
    EXPECT_EQ(countPasses(2), 10);
    // The three passes just swept and one from before. The tokens ended this stage, not the daily
    // limit of 10.
    EXPECT_EQ(countPasses(4), 4);
}

TEST_F(CampaignJourney, AResetBringsTheSweptPassesBack)
{
    tap("btn_sweep_chapter");
    waitUntil(&isSweepDone);
    tapAnywhere();
    // The chapter has nothing left to sweep today, so its button is gone until the reset is paid.
    EXPECT_FALSE(isShown("btn_sweep_chapter"));
    const int gold = player().attributes.gold;
    tap("btn_reset_chapter");
    tap("btn_sure");
    EXPECT_LT(player().attributes.gold, gold);
    EXPECT_TRUE(canTap("btn_sweep_chapter"));
    EXPECT_EQ(countPasses(1), 0);
}

TEST_F(CampaignJourney, WinsTwoStagesLosesTheThirdAndFollowsAnAdvice)
{
    const int coins = player().attributes.coin;
    tap(stage(2));
    tap("btn_fighting");
    fightUntil(kUiDuplicateResultSuccessPanel);
    // The stars light up one after the other, so this count has to come before the wait. Any pause
    // put in front of it could let all three appear.
    EXPECT_LT(countShown("spr_lit"), 3);
    wait(1.5);
    EXPECT_EQ(countShown("spr_lit"), 3);
    EXPECT_GT(percent("img_exp_0,loading_exp"), 0);
    EXPECT_EQ(text("txt_name_0"), "Oak spear");
    EXPECT_EQ(player().attributes.coin, coins + 2400);

    tap("button_next");
    fightUntil(kUiDuplicateResultSuccessPanel);
    tap("button_close");
    // Three stages with three stars each: one was won before the test, two just now. Nine stars
    // are enough for the first box, which changes its picture to show that it can be opened.
    EXPECT_EQ(text("txt_star_count"), "9/30 ");
    EXPECT_TRUE(canTap(stage(4)));
    EXPECT_EQ(picture("node_reward_0,img_bg"), "FB_Reward_Box_Finish.png");
    // The journey starts with 60 tokens, and the two battles took 2 each.
    EXPECT_EQ(player().attributes.token, 56);

    // The fourth is too strong for him, the more so with four heroes.
    DTOHeroMission team = User::sharedUser()->getMission(0);
    // Lowers the count first and then clears the slot at the new count: with five heroes the count
    // becomes 4 and heroIds[4] becomes 0. The team must have at least one hero, or the index would
    // be negative.
    team.heroIds[--team.count] = 0;
    User::sharedUser()->flushMission(0, team);
    tap(stage(4));
    tap("btn_fighting");
    fightUntil(kUiDuplicateResultFailPanel);
    tapText("Fill your team");
    EXPECT_TRUE(isOpen(kUiHeroDeployPanel));
    tap("btn_quick_deploy");
    tapText("Fight");
    tap("btn_close");
    EXPECT_TRUE(isInStage(kManorStage)) << "the team is saved: nobody asks";
}

TEST_F(CampaignJourney, ADefeatAdvisesTheFortuneTreeWhilePointsAreLeft)
{
    sample::winStages(player(), 2, 3);
    restartClient();
    table("failJump.csv", "TypeID,Category,Icon,Title\n1,11,fail_draw.png,Draw\n2,10,fail_fortune.png,Fortune\n");
    tap("node_building_dup");
    DTOHeroMission team = User::sharedUser()->getMission(0);
    team.heroIds[--team.count] = 0;
    User::sharedUser()->flushMission(0, team);
    tap(stage(4));
    tap("btn_fighting");
    fightUntil(kUiDuplicateResultFailPanel);
    // Earning the difference leaves exactly 1 token whatever was there: 58 would get -57. That is
    // too little for a battle of 2, so the retry is refused and the box for buying more opens.
    player().earn(kTokens, 1 - player().attributes.token);
    look();
    tap("button_retry");
    EXPECT_EQ(lastTip(), "You don't have enough tokens");
    EXPECT_TRUE(isOpen(kUiMessageVipBuyBoxPanel));
    tap("btn_cancel");
    tapText("Fortune");
    ASSERT_TRUE(isOpen(kUiFortunePanel));
    tap("=Force I,layoutTouch");
    tap("btn_upgrade_one");
    EXPECT_EQ(player().attributes.fortunePoints, 19);
}

TEST_F(CampaignJourney, WhoDressesHisHeroesAfterADefeatMeetsTheSameEnemiesAndBeatsThem)
{
    sample::winStages(player(), 2, 3);
    restartClient();
    tap("node_building_dup");
    tap(stage(4));
    tap("btn_fighting");
    waitForPanel(kUiBattleBeforeDeployPanel);
    // Kept as a string, since the panel is closed by the time the second battle shows its enemies.
    const std::string enemies = text("fnt_fighting_enemy");
    fightUntil(kUiDuplicateResultFailPanel);

    player().find<sample::Items>()->wear({ .heroId = 3, .itemIds = { 10, 20, 30 } });
    player().find<sample::Heroes>()->tellWearer(3);
    tap("button_retry");
    waitForPanel(kUiBattleBeforeDeployPanel);
    EXPECT_EQ(text("fnt_fighting_enemy"), enemies);
    fightUntil(kUiDuplicateResultSuccessPanel);
}

TEST_F(CampaignJourney, WhoWithdrawsBeforeTheBattleKeepsHisTokens)
{
    // Read before the stage is chosen, so the comparison covers the whole way to the deployment
    // and back.
    const int tokens = player().attributes.token;
    tap(stage(2));
    tap("btn_fighting");
    waitForPanel(kUiBattleBeforeDeployPanel);
    tap("btn_cancel_battle");
    waitForStage(kManorStage);
    EXPECT_EQ(player().attributes.token, tokens);
}

TEST_F(CampaignJourney, WhoHasSpentHisTokensBeforeTheBattleLoadsFightsAllTheSame)
{
    tap(stage(2));
    tap("btn_fighting");
    waitForPanel(kUiBattleBeforeDeployPanel);
    player().earn(kTokens, -player().attributes.token); // on a sweep, while the answer was long on its way
    // The balance is 0 by now. The battle must not be refused for its price when it loads, and its
    // win must still count.
    fightUntil(kUiDuplicateResultSuccessPanel);
}

TEST_F(CampaignJourney, TokensComeBackWithTimeUntilTheyAreFull)
{
    const int tokens = player().attributes.token;
    skip(900);
    // One token comes for each 300 of the time skipped. This needs a start at least 3 below the
    // limit.
    EXPECT_EQ(player().attributes.token, tokens + 3);
    skip(kDay);
    // Equality with the limit of the player's level shows that the growth stops there, however
    // long the wait.
    EXPECT_EQ(player().attributes.token, findConfig<RoleLevelConfig>(player().attributes.level)->token);
}

TEST_F(CampaignJourney, AStageIsWonAlsoWhenTheClientEndedInTheBattle)
{
    tap(stage(2));
    tap("btn_fighting");
    waitForPanel(kUiBattleBeforeDeployPanel);
    tap("btn_fight");
    waitForPanel(kUiBattlePanel);
    restartClient();
    // The client was restarted before any result panel, so it can know of the pass only from the
    // data it loads afterwards.
    EXPECT_EQ(campaign().getStagePassTime(2, 2), 1);
}

TEST_F(CampaignJourney, TheLastStageOfAChapterOpensTheNext)
{
    // The stages before it are won on the server alone.
    sample::Heroes& heroes = *player().find<sample::Heroes>();
    for (int id = 1; id <= 5; ++id)
        heroes.raise(*heroes.all().find(id), 60, 0);
    sample::winStages(player(), 2, kStagesPerChapter - 1);
    // The server has the new wins, but the client does not. It has to ask for them, and the panel
    // is closed and opened again before the last stage is tapped.
    campaign().requestDuplicateData();
    tap("btn_close");
    tap("node_building_dup");

    tap(stage(kStagesPerChapter));
    tap("btn_fighting");
    fightUntil(kUiDuplicateResultSuccessPanel);
    tap("button_close");
    tap("btn_right");
    EXPECT_EQ(text("fnt_title"), "Chapter 3  River of boats");
    // The arrow has changed the current chapter, so stage(1) now means the first stage of chapter
    // 3.
    EXPECT_TRUE(isShown("spr_fight") && canTap(stage(1)));
}

} // namespace
