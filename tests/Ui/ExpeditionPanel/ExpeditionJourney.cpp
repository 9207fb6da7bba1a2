/*
 * Plays the expedition from its building to the end of the day's attempts. The fixture opens the
 * panel, so the tests start with the stages on display. One test walks through the chapters and
 * the details of a stage, the other fights two stages in a row and is refused a third.
 */
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "tests/Ui/DuplicateResultPanel/BattleJourney.h"

namespace {

struct ExpeditionJourney : BattleJourney {
    ExpeditionJourney()
    {
        tap("node_building_expedition");
        wait(2); // the stages come one by one
    }
    // A stage's title is spread over four texts, which are joined here in the order of their
    // places.
    std::string title(int stage) const
    {
        std::string letters;
        for (const char* place : { "0", "1", "2", "3" })
            letters += text("stage_" + std::to_string(stage) + ",fnt_title_" + place);
        return letters;
    }
};

TEST_F(ExpeditionJourney, ThePanelOpensOnTheChapterThatWasChosenLast)
{
    EXPECT_EQ(title(9), "Keep");
    EXPECT_FALSE(canTap(row("listview_title", 2, "touchLayout")));
    EXPECT_TRUE(isShown(row("listview_title", 2, "img_lock")));
    tap(row("listview_title", 1, "touchLayout"));
    EXPECT_FALSE(isShown("stage_9"));
    tap("btn_close");
    tap("node_building_expedition");
    EXPECT_EQ(title(0), "Dune");

    tap("stage_0,touchLayout");
    // Seven enemies are delivered for the open stage, so its fifth place is filled. After
    // reopening, the fourth place is empty, which shows that the seven were not kept.
    receiveList<SpecialEnemyHero>(60, std::vector<SpecialEnemyHero>(7, { 201, 1, 9 }));
    look();
    EXPECT_EQ(text("txt_confirm_drop"), "Wilmot Ash");
    EXPECT_TRUE(isShown("node_enemy_4"));
    tap("btn_close");
    tap("stage_0,touchLayout");
    EXPECT_FALSE(isShown("node_enemy_3")) << "the last stage's enemies are gone";
    tap("node_enemy_1");
    EXPECT_TRUE(showsText("of Thornvale"));
}

TEST_F(ExpeditionJourney, EachVictoryOpensOneStageAndTheThirdAttemptIsRefused)
{
    for (const int stage : { 0, 1 }) {
        const auto touchArea = [](int index) { return "stage_" + std::to_string(index) + ",touchLayout"; };
        EXPECT_EQ(text("txt_today_times"), stage == 0 ? "2/2" : "1/2");
        EXPECT_FALSE(canTap(touchArea(stage + 1)));
        tap(touchArea(stage));
        tap("btn_fighting");
        // The second fight needs no deployment, as the team of the first is still in place.
        if (stage == 0)
            tap("btn_quick_deploy");
        tap("btn_teamCon");
        fightUntil(kUiDuplicateResultSuccessPanel);
        EXPECT_EQ(text("txt_name_0"), "Tobin Gale");
        tap("button_close");
        wait(2);
        EXPECT_EQ(UiManager::getInstance()->getTopUiKindInStack(), kUiExpeditionPanel);
    }
    // Two victories have opened stage 2, so the refusal comes from the attempts; message 40 went
    // out for the two fights alone.
    tap("stage_2,touchLayout");
    EXPECT_EQ(lastTip(), "No attempt is left in this chapter today");
    EXPECT_EQ(sentCount(40), 2);
}

} // namespace
