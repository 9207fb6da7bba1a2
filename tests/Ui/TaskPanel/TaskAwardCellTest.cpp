/*
 * Checks the award cell of the task panel: which tips it opens while a finger rests on it, how a
 * click handler and the two switches change that, and what it shows for a currency it does not
 * know.
 */
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskAwardItem.h"
#include "tests/support/UiTest.h"

namespace {

struct TaskAwardCellTest : UiTest {
    bool showsTipsWhileHeld(int kind)
    {
        const engine::Vec2 middle = cell.getBoundNode()->toWorldSpace({ 50, 50 });
        touchDown(middle);
        step(0.5);
        // Noted while the finger is still down, because lifting it closes the tips again.
        const bool wasOpen = isOpen(kind);
        up(middle);
        step(0.5);
        EXPECT_FALSE(isOpen(kind));
        return wasOpen;
    }

    UiTaskAwardItem& cell = *makeCell<UiTaskAwardItem>();
};

TEST_F(TaskAwardCellTest, ExplainsItsAwardWhileAFingerRestsOnIt)
{
    cell.setAward(kAwardHero, 201, 1);
    EXPECT_TRUE(showsTipsWhileHeld(kUiHeroTipsPanel));
    cell.setAward(kAwardMoney, 1, 50);
    EXPECT_TRUE(showsTipsWhileHeld(kUiItemTipsPanel));

    cell.setClickedEvent([](UiAwardItem*) { ADD_FAILURE() << "the cell calls nobody"; });
    // Setting a click handler alone silences the tips; enabling the touch click brings them back.
    EXPECT_FALSE(showsTipsWhileHeld(kUiItemTipsPanel));
    cell.setEnableTouchClick(true);
    EXPECT_TRUE(showsTipsWhileHeld(kUiItemTipsPanel));
    cell.setEnableTips(false);
    EXPECT_FALSE(showsTipsWhileHeld(kUiItemTipsPanel));
}

TEST_F(TaskAwardCellTest, KnowsNoCurrencyBeyondJade)
{
    cell.setAward(kAwardMoney, 17, 5);
    EXPECT_TRUE(isShown("img_item"));
    // An unknown number loses icon and name, but the amount stays.
    cell.setAward(kAwardMoney, 21, 6);
    EXPECT_FALSE(isShown("img_item"));
    EXPECT_EQ(cell.getAwardName(), "");
    EXPECT_EQ(text("txt_num"), "6");
}

} // namespace
