/*
 * Tests a component that is bound to an already loaded layout node: when its show and hide hooks
 * run, and how one animation gives way to the next. The fixture writes a layout with three
 * animations, loads it, puts it into the scene and binds a Part to it. The tests then step the
 * clock and look at the node's visibility, the wheel's angle and the hook counters.
 */
#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/GameManager.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "tests/support/UiTest.h"

namespace {

struct UiBindComponentTest : UiTest {
    struct Part : UiBindComponent {
        // The base hook runs first, then the call is counted; onHide() does the same.
        void onShow() override
        {
            UiBindComponent::onShow();
            ++shows;
        }
        void onHide() override
        {
            UiBindComponent::onHide();
            ++hides;
        }
        int getFrame() const { return timeline->getCurrentFrame(); }
        int shows = 0;
        int hides = 0;
    };

    UiBindComponentTest()
    {
        // The wheel's angle tells which animation runs: "turn" goes from 0 to 360 within a second,
        // "rest" stands at 10, and "still" has no length.
        file("ui/test/part.csb", R"(<layout size="100 100"><node name="wheel"/>
            <animation name="turn" length="60"><track node="wheel" rotate="0:0 60:360"/></animation>
            <animation name="rest" length="60"><track node="wheel" rotate="0:10 60:10"/></animation>
            <animation name="still" length="0"/></layout>)");
        node = engine::loadLayout("ui/test/part.csb");
        GameManager::getInstance()->getRootScene()->addChild(node);
        part = UiBindComponent::make<Part>(node, "ui/test/part.csb");
    }

    engine::RefPtr<engine::Node> node;
    engine::RefPtr<Part> part;
};

TEST_F(UiBindComponentTest, CallsItsHooksOnAChangeOnly)
{
    part->show();
    part->show();
    EXPECT_EQ(part->shows, 1);
    // Hides the node without the component's knowledge. The next show() makes it visible again,
    // yet runs no hook, because the component counted as shown all along.
    node->setVisible(false);
    part->show();
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(part->shows, 1);
    part->hide();
    part->hide();
    EXPECT_EQ(part->hides, 1);
    part->setShow(true);
    part->hide();
    EXPECT_EQ(part->hides, 2);

    // A second init() with another node is ignored, and the first binding stays.
    part->init(engine::Node::create(), "");
    EXPECT_EQ(part->getBoundNode(), node) << "it is bound once";
}

TEST_F(UiBindComponentTest, FollowsOneAnimationWithAnother)
{
    part->playUiAnimationOnceThenLoop("turn", "rest");
    // "turn" ends after 1 second, so at 1.5 the loop of "rest" holds the wheel at 10.
    step(1.5);
    EXPECT_EQ(node->findByName("wheel")->getRotation(), 10);
    EXPECT_TRUE(part->isPlayingAnimation());

    part->show();
    int calls = 0;
    part->playUiAnimationOnceThenHide("rest", [&] { ++calls; });
    // Just short of the one second that "rest" lasts; the next step crosses its end, which hides
    // the node and runs the callback once.
    step(0.9);
    EXPECT_TRUE(node->isVisible());
    step(0.2);
    EXPECT_FALSE(node->isVisible());
    EXPECT_EQ(part->hides, 1);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(part->getAnimationTime("turn"), 1);
}

TEST_F(UiBindComponentTest, ANewAnimationIsNotHiddenByTheOneBeforeIt)
{
    int calls = 0;
    part->show();
    part->playUiAnimationOnceThenHide("turn", [&] { ++calls; });
    step(0.5);
    part->playUiAnimationOnceThenHide("rest", [&] { ++calls; });
    // By now 1.2 seconds have passed since "turn" began but 0.7 since "rest" did, so a leftover
    // end of "turn" would already have hidden the node.
    step(0.7);
    EXPECT_TRUE(node->isVisible());
    // Starting a plain animation also drops the hide and the callback still waiting for "rest".
    part->playUiAnimation("turn", true);
    step(1);
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(calls, 0);
}

TEST_F(UiBindComponentTest, StartsSomewhereInALoop)
{
    std::vector<int> frames;
    for (int i = 0; i < 8; ++i) {
        part->playLoopAnimationWithRandStart("rest");
        frames.push_back(part->getFrame());
    }
    // Eight random starts must not all fall on one frame; some of them may well coincide.
    EXPECT_NE(std::ranges::min(frames), std::ranges::max(frames));
    part->playLoopAnimationWithRandStart("still"); // has no frame to choose from
    step(0.1);
}

TEST_F(UiBindComponentTest, MayEndWhileItsAnimationRuns)
{
    part->playUiAnimationOnceThenLoop("turn", "rest");
    // The component goes before the second is over, so this callback must not run.
    part->playUiAnimationOnceThenHide("turn", [] { FAIL(); });
    part = nullptr;
    step(2);

    part = UiBindComponent::make<Part>(node, "ui/test/part.csb");
    node->removeFromParent();
    // Lets go of the node while the component lives on; starting an animation and hiding must then
    // pass without calling the hook.
    node = nullptr;
    engine::drainAutoreleasePool();
    part->playUiAnimation("turn", true);
    part->hide();
    EXPECT_EQ(part->hides, 0);
}

} // namespace
