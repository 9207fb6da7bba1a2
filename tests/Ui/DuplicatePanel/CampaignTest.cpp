/*
 * Checks the rules of the campaign panels one at a time. The tests write the client's shared state
 * directly, open a panel, tap, and play the server themselves by handing in answers with
 * receive(). sentCount() tells what the client has asked for, and step() gives the panels time to
 * work off what has arrived. State has to be set before the panel opens, unless the test is about
 * a change beneath an open one.
 */
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateMainPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicatePreviewPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepRewardsPanel.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

/// The first chapter is won with all stars, and the team has one hero.
struct CampaignTest : UiTest {
    CampaignTest()
    {
        campaign().chapterCount = 2;
        for (ChapterEntry& chapter : std::span(campaign().chapters, 2))
            chapter.isOpen = 1;
        // The reference is bound already, as member initializers run before the constructor's
        // body. The ids start at 1, so stages[0] has id 1.
        for (int id = 0; StageEntry & stage : first.stages)
            stage = { .stageId = ++id, .status = kStageWon, .stars = kAllStars };
        campaign().chapters[1].stages[0].status = kStageOpen;
        attributes.chapter = 2;
        attributes.token = 60;
        User::sharedUser()->flushMission(0, { .heroIds = { 1 }, .count = 1 });
    }

    // Both members refer to the shared data of the client and are no copies: a write through them
    // is seen by whoever reads campaign() or the processor.
    ChapterEntry& first = campaign().chapters[0];
    S2CPlayerAttribute& attributes = PlayerProcessor::sharedPlayerProcessor()->attributes;
};

TEST(CampaignRules, TheStarBarReachesEachBoxAtItsMark)
{
    // The bar does not grow evenly. The first 5 stars bring 2 percent each, 10 stars stand at 27
    // and not at 33, and 30 fill it.
    constexpr std::pair<int, int> kPercents[] = { { 0, 0 }, { 3, 6 }, { 5, 10 }, { 6, 13 }, { 10, 27 }, { 11, 30 },
        { 20, 64 }, { 25, 81 }, { 29, 95 }, { 30, 100 } };
    for (const auto& [stars, percent] : kPercents)
        EXPECT_EQ(UiDuplicateMainPanel::calculateProgress(stars), percent) << stars;
}

TEST_F(CampaignTest, TheFirstReasonAgainstAFightIsTold)
{
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    ItemProcessor& items = *ItemProcessor::sharedItemProcessor();
    // Nothing is repaired between the rows, so each new reason has to win over those before it:
    // with 1 token the tip is 96, although the passes are used up too. The list thus runs against
    // the order of the checks, from the reason asked last to the empty team, asked first. A new
    // reason belongs at its rank, not simply at the end.
    const std::pair<std::function<void()>, int> kWorseAndWorse[] = {
        { [&] { first.stages[0].passes = 10; }, 558 },
        { [&] { attributes.token = 1; }, 96 },
        { [&] {
             // Filling until the bag calls itself full keeps its size out of the test.
             for (int id = 1; !items.isItemFull(); ++id)
                 items.items.append({ .itemId = id });
         },
            98 },
        { [&] {
             for (int id = 1; !heroes.isHeroFull(); ++id)
                 heroes.heroList.append({ .heroId = id });
         },
            97 },
        { [] { User::sharedUser()->flushMission(0, {}); }, 99 },
    };
    // Without this first success the refusals below could all come from a flaw in the setup.
    EXPECT_TRUE(UiDuplicatePreviewPanel::checkBattle());
    for (const auto& [spoil, textId] : kWorseAndWorse) {
        spoil();
        EXPECT_FALSE(UiDuplicatePreviewPanel::checkBattle());
        EXPECT_EQ(lastTip(), gameText(textId));
    }
}

TEST_F(CampaignTest, APlaceInTheContestIsGivenUpOnlyWhenThePlayerSaysSo)
{
    constexpr int kEnterStage = 4;
    ContendProcessor::sharedContendProcessor()->waiting.ownPlace = 1;
    open(kUiDuplicatePreviewPanel);
    // The refusal comes first because the consent closes the panel. The flag is also the expected
    // number of requests: 0 after cancelling, 1 after agreeing.
    for (const int isSure : { 0, 1 }) {
        tap("btn_fighting");
        step(0.5);
        tap(isSure ? "btn_sure" : "btn_cancel");
        step(0.5);
        EXPECT_EQ(sentCount(kEnterStage), isSure);
        EXPECT_EQ(isOpen(kUiDuplicatePreviewPanel), !isSure);
    }
}

TEST_F(CampaignTest, AFullHeroBagIsToldBeforeAnExpedition)
{
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    for (int id = 1; id <= 300; ++id)
        heroes.heroList.append({ .heroId = id });
    open(kUiExpeditionPreviewPanel);
    tap("btn_fighting");
    step(0.5);
    // The full bag only delays an expedition: after the question is confirmed the deployment
    // opens. A campaign battle is refused outright in the same state.
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel));
    tap("btn_sure");
    EXPECT_TRUE(isOpen(kUiHeroDeployPanel));
}

TEST_F(CampaignTest, ALockTakesThePlaceOfTheSweepUntilItsPeerage)
{
    open(kUiDuplicateMainPanel);
    EXPECT_FALSE(isShown("btn_sweep_chapter"));
    tap("img_sweep_lock");
    EXPECT_EQ(lastTip(), gameText(559));
}

TEST_F(CampaignTest, ARefusedBoxAddsNothingToTheNextOne)
{
    first.boxes[0] = first.boxes[1] = kBoxReady;
    open(kUiDuplicateMainPanel);
    tap("node_reward_1");
    // A refusal must end the waiting, or the next box could not be tapped. It must also drop the
    // 1200 coins noted for box 1, since the second answer would otherwise show them beside the 200
    // of box 0.
    receive(S2CDuplicateOpenAward { .result = 1 });
    EXPECT_FALSE(isWaiting());
    tap("node_reward_0");
    receive(S2CDuplicateOpenAward {});
    step(1);
    EXPECT_EQ(picture("node_reward_1,img_bg"), "FB_Reward_Box_Finish.png");
    EXPECT_TRUE(showsText("200"));
    EXPECT_FALSE(showsText("1200"));
}

TEST_F(CampaignTest, ATargetTakesThePlaceOfTheFightMarkerUntilThePanelCloses)
{
    // The target is the same stage that would carry the fight marker, so a count of 0 shows that
    // the marker has given way. Closing the panel clears the target, and the marker is back at the
    // next opening.
    campaign().currentChapter = campaign().targetChapter = 2;
    campaign().targetStage = 1;
    open(kUiDuplicateMainPanel);
    EXPECT_EQ(countShown("spr_fight"), 0);
    EXPECT_FALSE(isShown("pageview_dup,#1,node_stage_0,node_extra_piece"));
    tap("btn_close");
    open(kUiDuplicateMainPanel);
    EXPECT_EQ(countShown("spr_fight"), 1);
    tap("btn_close");
    campaign().chapters[1].stages[0].status = kStageWon;
    open(kUiDuplicateMainPanel);
    EXPECT_TRUE(isShown("pageview_dup,#1,node_stage_0,node_extra_piece")) << "a rare hero waits there";
}

TEST_F(CampaignTest, EachQueuedResultKeepsItsOwnExperience)
{
    open(kUiDuplicatePreviewPanel);
    tap("btn_sweep");
    // Both results arrive before a single step, so they wait in a queue. With different values a
    // shared or overwritten number would show: the rows must keep 7 and 30, and the summary adds
    // them to 37.
    for (const int experience : { 7, 30 })
        receive(S2CBattleFinish { .kind = kStageBattle, .grade = 2, .roleExperience = experience });
    receive(S2CPlayerValue { .id = 150, .value = 4 });
    step(1);
    EXPECT_EQ(text(row("list_items", 0, "txt_exp")), "7");
    EXPECT_EQ(text(row("list_items", 2, "txt_exp")), "+37");
    EXPECT_FALSE(isShown("txt_used_up"));
}

TEST_F(CampaignTest, AResultThatComesAfterTheLastTokensDoesNotStallTheSweep)
{
    open<UiDuplicateSweepPanel>(kUiDuplicateSweepPanel)->sweepDup();
    const S2CBattleFinish result { .kind = kStageBattle, .grade = 2 };
    const S2CPlayerValue sweepIsOver { .id = 150, .value = 4 };
    for (int i = 0; i < 3; ++i)
        receive(result);
    // The tokens are gone while the stage still owes a result. That alone must not end the stage:
    // a further result and the closing message follow before the sweep may finish.
    attributes.token = 0;
    step(0.2);
    EXPECT_EQ(sentCount(30), 1) << "a pass would count for the next stage";
    receive(result);
    receive(sweepIsOver);
    step(2);
    EXPECT_EQ(sentCount(30), 1) << "the next stage can't be paid";
    EXPECT_TRUE(findOpenPanel<UiDuplicateSweepPanel>()->isSweepDone());
}

TEST_F(CampaignTest, NoTapEndsTheAccountWhileAStagesAnswerTravels)
{
    open<UiDuplicateSweepPanel>(kUiDuplicateSweepPanel)->sweepDup();
    receive(S2CBattleFinish { .kind = kStageBattle, .grade = 2 });
    // Between two results the screen stays free, as there is something to read. Once the stage is
    // over, the request for the next one blocks it again until an answer comes.
    step(0.2);
    EXPECT_FALSE(isWaiting()) << "what has come is shown";
    receive(S2CPlayerValue { .id = 150, .value = 4 });
    step(0.2);
    EXPECT_EQ(sentCount(30), 2);
    EXPECT_TRUE(isWaiting());
}

TEST_F(CampaignTest, NoArrowLeadsBehindTheLastStage)
{
    for (StageEntry& stage : campaign().chapters[1].stages)
        stage.status = kStageWon;
    campaign().currentChapter = 2;
    campaign().currentStage = kStagesPerChapter;
    open(kUiDuplicatePreviewPanel);
    EXPECT_FALSE(isEnabled("btn_right"));
    tap("btn_left");
    // One step back frees the arrow, so it was the position that disabled it, not the state of the
    // stages.
    EXPECT_TRUE(isEnabled("btn_right"));
}

TEST_F(CampaignTest, TheSummaryPutsTheBestFirstAndLeavesGoldOut)
{
    // The input is shuffled on purpose. In the result souls go from the higher id to the lower,
    // and items and pieces share one group sorted by id: 110, 102, 101. Troops stand between two
    // kinds of money. Of 13 entries 11 remain: money 1 is left out, and so is money 4, whose
    // amount is 0.
    const std::vector<AwardTriple> gained = { { kAwardMoney, 3, 1 }, { kAwardMoney, 1, 1 }, { kAwardPiece, 101, 1 },
        { kAwardItem, 102, 1 }, { kAwardTroops, 0, 1 }, { kAwardPiece, 110, 1 }, { kAwardSoul, 104, 1 },
        { kAwardMoney, 4, 0 }, { kAwardSoul, 201, 1 }, { kAwardHero, 104, 1 }, { kAwardMoney, 2, 1 },
        { kAwardProp, 9, 1 }, { kAwardProp, 3, 1 } };
    std::string order;
    for (const AwardTriple& award : orderSweepSummary(gained))
        order += formatted("%d:%d ", award.type, award.awardId);
    EXPECT_EQ(order, "7:9 7:3 3:104 4:201 4:104 6:110 5:102 6:101 1:2 2:0 1:3 ");
}

TEST_F(CampaignTest, ThePanelWithoutAKindFillsItsCellsInTurn)
{
    const engine::RefPtr panel = UiTemplate::make<UiDuplicateAutoSweepFinishPanel>();
    // Gives back the reference that came with make(); the RefPtr holds its own. That one keeps the
    // panel alive for the isOpen() after it has been closed.
    panel->release();
    UiManager::getInstance()->getUiLayer()->addChild(panel);
    panel->open(UiDuplicateAutoSweepFinishPanel::kConfig);
    panel->setSweepTimes(4);
    panel->updateAwardItem(0, 0, 2, 5);
    // The leading 7 does not choose the cell: as the second call it fills node_goods_1, and the
    // cell after it stays hidden.
    panel->updateAwardItem(7, kAwardMoney, 2, 800);
    step();
    EXPECT_EQ(text("txt_sweep_times"), "4");
    EXPECT_EQ(text("node_goods_1,txt_num"), "800");
    EXPECT_FALSE(isShown("node_goods_2"));
    tap("btn_close");
    EXPECT_FALSE(panel->isOpen());
}

} // namespace
