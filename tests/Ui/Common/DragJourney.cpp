#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/Journey.h"

namespace {

using DragJourney = Journey;

TEST_F(DragJourney, TheSlotUnderTheFingerLightsUp)
{
    openPanel(&UiHeroDeployPanel::enableEditHeroGroupMode, 1);
    look();
    touchDown(middleOf(row("list_heros", 0)));
    step(0.3);
    for (const char* slot : { "deployItem_0", "deployItem_8" }) {
        moveTo(middleOf(slot));
        step();
        EXPECT_TRUE(isShown(std::string(slot) + ",img_enter"));
        EXPECT_EQ(countShown("img_enter"), 1);
    }
    look("over a slot");
    up(middleOf("deployItem_8"));
    look("dropped");
    EXPECT_EQ(countShown("img_enter"), 0);
    EXPECT_TRUE(isShown("deployItem_8,txt_name"));
}

}
