/*
 * Opens the deploy screen, drags a hero from the list across two slots, and checks that one slot
 * at a time is lit and that the drop puts him there.
 */
#include "tests/support/Journey.h"

namespace {

using DragJourney = Journey;

TEST_F(DragJourney, TheSlotUnderTheFingerLightsUp)
{
    tap("btn_deploy");
    tap(row("list_deploys", 0, "btn_edit"));
    const std::string hero = text(row("list_heros", 1, "txt_name"));
    // Otherwise the last check would pass without a drop.
    EXPECT_NE(text("deployItem_5,txt_name"), hero);
    touchDown(middleOf(row("list_heros", 1)));
    step(0.3);
    for (const char* slot : { "deployItem_2", "deployItem_5" }) {
        moveTo(middleOf(slot));
        step(0.1);
        EXPECT_TRUE(isShown(std::string(slot) + ",img_enter"));
        EXPECT_EQ(countShown("img_enter"), 1);
    }
    look("over a slot");
    up(middleOf("deployItem_5"));
    look("dropped");
    EXPECT_EQ(countShown("img_enter"), 0);
    EXPECT_EQ(text("deployItem_5,txt_name"), hero);
}

}
