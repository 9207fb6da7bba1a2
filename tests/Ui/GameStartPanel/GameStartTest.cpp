/*
 * Plays the opening of a new game, from the story through three questions to the creation of a
 * player, and checks the loading screen. openStory() puts the story over the question panel, so
 * closing the story uncovers the first question. The steps between the taps let timed changes run,
 * and some checks hold only before or after such a step.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Ui/CreatePlayerPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/UiStageLoadingPanel.h"
#include "engine/widget/Controls.h"
#include "tests/support/UiTest.h"

namespace {

struct GameStartTest : UiTest {
    void openStory()
    {
        open(kUiGameStartQuestion);
        open(kUiGameStartCG);
    }
};

TEST_F(GameStartTest, ATouchShowsTheWholeStoryFirst)
{
    openStory();
    tap("panel");
    step(1);
    EXPECT_TRUE(isOpen(kUiGameStartCG));
    tap("panel");
    step(0.5);
    EXPECT_FALSE(isOpen(kUiGameStartCG));
    EXPECT_EQ(text("txt_question"), "Answer me three questions before you choose your side.");
}

TEST_F(GameStartTest, AsksEveryQuestionOnce)
{
    openStory();
    UiManager::getInstance()->closeUi(kUiGameStartCG);
    tap("bg_touch");
    for (int question = 1; question <= 3; ++question) {
        step(0.7);
        // Hero 0 was marked as the right one in question 1, and that mark has to be gone when the
        // next question comes.
        EXPECT_FALSE(isShown("node_hero_0,img_state"));
        // Hero 1 is wrong each time, as the right ones are 0, 2 and 3, so this also shows that a
        // wrong answer reveals the right hero.
        tap("node_hero_1,layout_touch");
        tap("node_hero_2,layout_touch"); // too late
        const int right = question == 1 ? 0 : question == 2 ? 2 : 3;
        EXPECT_TRUE(isShown("node_hero_" + std::to_string(right) + ",img_state"));
        step(0.6);
    }
    EXPECT_FALSE(isOpen(kUiCreatePlayerPanel));
    step(0.5);
    tap("bg_touch");
    EXPECT_TRUE(isOpen(kUiCreatePlayerPanel));
    step(0.5);
    EXPECT_FALSE(isOpen(kUiGameStartQuestion));
}

TEST_F(GameStartTest, TheLoadingScreenHasATipForTheBattle)
{
    DuplicateProcessor::sharedDuplicateProcessor()->currentChapter = 2;
    DuplicateProcessor::sharedDuplicateProcessor()->currentStage = 10;
    GameManager::getInstance()->loadStage(kBattleStage, kManorStage);
    EXPECT_EQ(text("txt_loading"), "The end of an upgrade or a research costs no gold.");
    auto* panel = UiManager::getInstance()->getUi<UiStageLoadingPanel>(kUiStageLoadingPanel);
    panel->updateProgress(150);
    const auto* bar = find<engine::LoadingBar>("loading_progress");
    EXPECT_EQ(bar->getPercent(), 100);
    // 150 is cut to 100 percent, so the effect stands at the bar's full width plus its offset of
    // 4.
    EXPECT_EQ(find("stage_loading_effect")->getPositionX(), bar->getContentSize().width + 4);
}

} // namespace
