/*
 * Tests how the panel manager stacks panels, covers and uncovers them, hands out backgrounds and
 * answers the back key. Fixture panels of the kinds kA, kB and kC are registered with add(), where
 * their options are set before they open. Opening puts a panel on the stack, popping closes the
 * top one and reveals what lies below, and the stack can be put aside and restored. Results are
 * read from visibility, child counts, the log of life cycle hooks and the recorded messages.
 */
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "tests/Framework/PanelFixture.h"

namespace {

using UiManagerTest = PanelTest;

TEST_F(UiManagerTest, StacksPanels)
{
    add(kA, "a");
    Panel* second = add(kB, "b");
    // Drops the messages recorded so far, so that the next check sees those of the opening alone.
    forget();
    panels->openUi(kA);
    EXPECT_EQ(allPosted(), (std::vector { 2, 575 }));
    panels->openUi(kB);
    EXPECT_FALSE(isOpen(kA)) << "the panel above covers it";
    EXPECT_EQ(panels->getStackUi(-1), second);
    // Negative positions count from the top and others from the bottom: with two panels, -2 and 0
    // are both the lower one, while 2 and -3 lie outside and give null.
    EXPECT_EQ(panels->getStackUi(-2), panels->getUi(kA));
    EXPECT_EQ(panels->getStackUi(0), panels->getUi(kA));
    EXPECT_EQ(panels->getStackUi(2), nullptr);
    EXPECT_EQ(panels->getStackUi(-3), nullptr);
    EXPECT_TRUE(panels->isUiInStack(kA));

    heard();
    forget();
    // The result is the panel that comes back into view, not the one that was closed, and null
    // once the stack has run empty.
    EXPECT_EQ(panels->popUi(), panels->getUi(kA));
    EXPECT_EQ(posted(2), 1);
    EXPECT_TRUE(isOpen(kA));
    EXPECT_EQ(panels->popUi(), nullptr);
    EXPECT_EQ(allPosted().back(), 3);
    forget();
    // Popping an empty stack changes nothing and posts nothing.
    EXPECT_EQ(panels->popUi(), nullptr);
    EXPECT_TRUE(allPosted().empty());
    EXPECT_TRUE(panels->isUiStackEmpty());
}

TEST_F(UiManagerTest, APanelThatLayCoveredIsInFrontWhenItIsOpenedAgain)
{
    // The panel that had covered it got the background, and blurred it away.
    add(kA)->bgType = kBgDim;
    add(kB)->bgType = kBgDim;
    // Panel A ends up on the stack twice, as A, B, A, so the first pop leads to B and the second
    // to A again.
    for (const int kind : { kA, kB, kA })
        panels->openUi(kind);
    EXPECT_EQ(panels->getLastOpenedUi(), panels->getUi(kA));
    EXPECT_EQ(panels->getUi(kA)->countChildren(), 2) << "with its background";

    // Below the one that had covered it, it lies once more: the way back leads there.
    panels->popUi();
    EXPECT_EQ(panels->getLastOpenedUi(), panels->getUi(kB));
    panels->popUi();
    EXPECT_EQ(panels->getLastOpenedUi(), panels->getUi(kA));
    EXPECT_EQ(panels->getUi(kA)->countChildren(), 2);
}

TEST_F(UiManagerTest, APanelThatWasBlurredIsSeenWhenItIsOpenedAgain)
{
    add(kA)->bgType = kBgBlurScene;
    add(kB)->bgType = kBgBlur;
    panels->openUi(kA);
    panels->openUi(kB);
    // The covered panel itself is hidden because the blurred background stands in for it; opening
    // it again has to undo that.
    EXPECT_FALSE(panels->getUi(kA)->isVisible()) << "the blur shows it";
    panels->openUi(kA);
    EXPECT_TRUE(panels->getUi(kA)->isVisible());
}

TEST_F(UiManagerTest, LeavesAPanelVisibleThatWantsToBe)
{
    add(kA)->hideWhenCovered = false;
    add(kB);
    panels->openUi(kA);
    panels->openUi(kB);
    EXPECT_TRUE(isOpen(kA));
    panels->closeUi(kB);
    EXPECT_EQ(panels->getTopUiKindInStack(), kB) << "closing alone takes no panel off the stack";
}

TEST_F(UiManagerTest, OpensOnlyWhatExists)
{
    // Valid kinds run from 0 up to but not including kUiKindCount, and a number within that range
    // may still have no panel.
    for (const int kind : { -1, 135, 136, 141, kUiKindCount, 10'000 })
        EXPECT_EQ(panels->openUi(kind), nullptr) << kind;
    EXPECT_EQ(panels->getUi(kUiKindCount), nullptr);
    panels->closeUi(-1);
    EXPECT_NE(panels->getUi(7), panels->getUi(8)) << "two tips of one class";
}

TEST_F(UiManagerTest, BringsTheStackBackAfterAStageSwitch)
{
    add(kA, "a");
    add(kB, "b");
    panels->openUi(kA);
    panels->openUi(kB);
    heard();
    // With true the stack is put aside for revertStack(). Both panels save their state first, from
    // the top down, and only then does the closing begin.
    panels->clearStack(true);
    EXPECT_EQ(heard(), "bsave asave bclose bunload aclose aunload");
    // Clearing the empty stack with false must not wipe what was put aside before.
    panels->clearStack(false); // of the loading stage and of a battle
    panels->revertStack();
    const std::string life = heard();
    // The lower panel is restored before the upper one is shown, and the upper one's own restoring
    // comes last.
    EXPECT_LT(life.find("arevert"), life.find("bshow"));
    EXPECT_TRUE(life.ends_with("brevert"));
    EXPECT_TRUE(isOpen(kB));
    EXPECT_EQ(panels->getStackUi(0), panels->getUi(kA));
    // The first revert used up what was put aside, so this one finds nothing.
    panels->clearStack(false);
    panels->revertStack();
    EXPECT_TRUE(panels->isUiStackEmpty()) << "it comes back once";
}

TEST_F(UiManagerTest, ClosesOrdinaryPanelsForTheGuides)
{
    add(kA);
    add(kB)->stackUi = false;
    panels->openUi(kA);
    panels->openUi(kB);
    open(kUiMessageBoxPanel)->stackUi = false; // stands in a higher layer
    forget();
    // Closes the stacked panel and the unstacked one alike, but leaves the message box in its
    // higher layer open.
    panels->closeNormalPanels();
    EXPECT_EQ(allPosted().front(), 1);
    EXPECT_EQ(allPosted().back(), 3);
    EXPECT_FALSE(isOpen(kA) || isOpen(kB));
    EXPECT_TRUE(isOpen(kUiMessageBoxPanel));
}

TEST_F(UiManagerTest, TakesTheBackKey)
{
    EXPECT_FALSE(panels->handleBackPressed());
    add(kA);
    Panel* stubborn = add(kB);
    add(kC)->stackUi = false;
    // C stands in front without being on the stack, so the first press of the key closes it before
    // the stacked ones.
    for (const int kind : { kA, kB, kC })
        panels->openUi(kind);
    EXPECT_TRUE(panels->handleBackPressed());
    EXPECT_FALSE(isOpen(kC));
    // A panel that refuses the key stays open, yet the press counts as handled, so it does not go
    // on to the panel below.
    stubborn->takesBackKey = false;
    EXPECT_TRUE(panels->handleBackPressed());
    EXPECT_TRUE(isOpen(kB));
    stubborn->takesBackKey = true;
    EXPECT_TRUE(panels->handleBackPressed());
    EXPECT_FALSE(isOpen(kB));
    EXPECT_TRUE(isOpen(kA));
    // While the guide panel is visible the press is not taken, although A is still open.
    panels->setNewbieGuidePanelVisible(true);
    EXPECT_FALSE(panels->handleBackPressed());
}

TEST_F(UiManagerTest, GivesEachPanelItsOwnDimLayer)
{
    // Each close of a dialog used to darken the panel below once more.
    Panel* page = add(kA);
    page->bgType = kBgDim;
    page->hideWhenCovered = false;
    add(kB)->bgType = kBgDim;
    panels->openUi(kA);
    // Taken before the rounds of opening and popping: the dim layer has to come back to the page,
    // but not pile up there.
    const int children = page->countChildren();
    for (int i = 0; i < 3; ++i) {
        panels->openUi(kB);
        EXPECT_EQ(panels->getUi(kB)->countChildren(), 2);
        panels->popUi();
    }
    EXPECT_EQ(page->countChildren(), children);

    // And a transparent panel that was opened last got the layer of the one below it.
    add(kC)->bgType = kBgTransparent;
    panels->openUi(kB);
    panels->openUi(kC);
    // Closing B below must not pass its dim layer on to C, which keeps its layout as the sole
    // child.
    panels->closeUi(kB);
    EXPECT_EQ(panels->getUi(kC)->countChildren(), 1);
}

TEST_F(UiManagerTest, HidesABackgroundWithItsPanel)
{
    Panel* page = add(kA);
    page->bgType = kBgDim;
    add(kB)->bgType = kBgTransparent;
    panels->openUi(kA);
    engine::Node* dim = page->getChildren().front();
    panels->openUi(kB);
    EXPECT_FALSE(dim->isVisible());
    panels->popUi();
    // Fetches the background from the page again, since it need not be the same node as before B
    // was opened.
    EXPECT_TRUE(page->getChildren().front()->isVisible());
}

} // namespace
