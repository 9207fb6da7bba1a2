/*
 * Plays the hall of fame, whose slots explain their honour in a tip while they are pressed. A
 * touch is therefore split into touchDown() and up(), with a look() between them before the tip is
 * read.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Ui/FramePanel/UiFramePanel.h"
#include "host/Screen.h"
#include "tests/support/Journey.h"

using HallOfFameJourney = Journey;

TEST_F(HallOfFameJourney, HisRankIsThatOfTheArenaAndOfTheRankingByStrength)
{
    tap("node_building_celebrity");
    for (const auto& [slot, rank] : { std::pair("slot_0,img_bg", "own rank 40"), { "slot_3,img_bg", "own rank 20" } }) {
        touchDown(middleOf(slot));
        look("pressed");
        EXPECT_TRUE(showsText(rank));
        up(middleOf(slot));
    }
}

TEST_F(HallOfFameJourney, AnHonourExplainsItselfWhilePressedAndAdmiringPaysOnce)
{
    tap("node_building_celebrity");
    EXPECT_EQ(text("slot_1,txt_playername"), "Tobin Hart");
    EXPECT_FALSE(isShown("slot_9,txt_playername"));
    for (const char* slot : { "slot_1,img_bg", "slot_9,img_bg" }) {
        touchDown(middleOf(slot));
        look("pressed");
        EXPECT_TRUE(isShown("img_tip"));
        // Index 5 is the digit after \"slot_\", so the record is expected for slot 1 and not for
        // slot 9, which has no holder but still shows a tip.
        EXPECT_EQ(showsText("Record 24500, your own rank 6"), slot[5] == '1');
        up(middleOf(slot));
        look();
        EXPECT_FALSE(isShown("img_tip"));
    }

    const int gold = player().attributes.gold;
    tap("btn_idmire");
    EXPECT_EQ(player().attributes.gold, gold + 20);
    EXPECT_FALSE(isEnabled("btn_idmire"));
}

TEST_F(HallOfFameJourney, InTheUpperLeftCornerTheTipStaysOnTheScreen)
{
    tap("node_building_celebrity");
    // Called directly to choose a point close to the corner; the tip has to stop at x = 0 instead
    // of leaving the screen.
    findOpenPanel<UiFramePanel>()->showTip(0, { 20, 740 });
    const engine::Rect tip = screen::areaOf(find("img_tip"));
    EXPECT_EQ(tip.origin.x, 0);
    EXPECT_LT(tip.origin.y + tip.size.height, kPlainFrame.height);
}
