/*
 * Starts actions on nodes of a test scene, moves time on by frames of chosen length, and checks
 * what became of the node and how many actions still run. Starting an action carries nothing out
 * yet: the first frame with the node in the scene begins it with no time passed, which is why many
 * tests call frame(0) before they measure. After that the length of a frame counts, and an action
 * that has reached its end is no longer counted. The last test needs no scene and asks the easing
 * curves for their values directly.
 */
#include "tests/support/SceneTest.h"

#include <cmath>

namespace {

using namespace engine;
using ActionTest = SceneTest;

TEST_F(ActionTest, TimeCountsFromTheNextFrame)
{
    Node* node = add();
    node->runAction(moveTo(0.2f, { 100, 0 }));
    frame(0.5f); // the frame of the start was slow
    EXPECT_EQ(node->getPosition(), (Vec2 { 0, 0 }));
    // Half of the 0.2 s gives half of the way; had the slow first frame counted, the node would
    // have arrived already.
    frame(0.1f);
    EXPECT_NEAR(node->getPositionX(), 50, 0.01);
    frame(0.1f);
    EXPECT_EQ(node->getPosition(), (Vec2 { 100, 0 }));
    EXPECT_EQ(node->countActions(), 0);
}

TEST_F(ActionTest, LeftOverTimeGoesToTheNextMember)
{
    for (const int framesPerSecond : { 60, 30 }) {
        Node* node = add();
        int calls = 0;
        // A hundred passes of 0.03 s last 3 s, which is 180 frames at 60 a second or 90 at 30. If
        // a pass dropped the time beyond its end, it would take two of the short frames or one of
        // the long ones, and 200 or 100 frames would be needed.
        node->runAction(repeat(sequence(delay(0.03f), call([&] { ++calls; })), 100));
        frame(0);
        const float frameTime = framesPerSecond == 60 ? kFrameInterval : 2 * kFrameInterval;
        frames(3 * framesPerSecond - 1, frameTime);
        // One frame before the end 2.983 s have passed at 60 frames a second, enough for 99
        // passes, and 2.967 s at 30, enough for 98.
        EXPECT_GE(calls, 98);
        EXPECT_EQ(node->countActions(), 1);
        frame(frameTime);
        EXPECT_EQ(calls, 100) << framesPerSecond << " frames a second";
        EXPECT_EQ(node->countActions(), 0);
    }
}

TEST_F(ActionTest, RepeatMakesAtMostFourPassesInOneFrame)
{
    Node* node = add();
    int timed = 0;
    int instant = 0;
    node->runAction(repeatForever(sequence(delay(0.01f), call([&] { ++timed; }))));
    node->runAction(repeatForever(call([&] { ++instant; })));
    frame(0);
    EXPECT_EQ(timed, 0);
    EXPECT_EQ(instant, 1);
    // A second has room for 100 passes of 0.01 s, but the repeat stops at four. A pass without
    // length uses up no time, so it must end the frame's work after one, or the loop would go on
    // without end.
    frame(1);
    EXPECT_EQ(timed, 4);
    EXPECT_EQ(instant, 2); // once in every frame
    // Had the remaining 0.96 s been kept, this frame would make four more passes instead of one.
    frame(0.01f);
    EXPECT_EQ(timed, 5); // the rest was dropped
}

TEST_F(ActionTest, WithoutLengthItEndsInTheStepThatReachesIt)
{
    Node* node = add();
    node->setOpacity(0);
    bool called = false;
    // Zero, negative and NAN lengths all count as no length, so the whole sequence fits into a
    // frame of 0 s. The members still run in order: to (5, 5), then by (1, 1), which gives (6, 6).
    node->runAction(sequence(fadeIn(0), moveTo(-1, { 5, 5 }), moveBy(NAN, { 1, 1 }), call([&] { called = true; })));
    EXPECT_FALSE(called);
    frame(0);
    EXPECT_TRUE(called);
    EXPECT_EQ(node->getOpacity(), 255);
    EXPECT_EQ(node->getPosition(), (Vec2 { 6, 6 }));
}

TEST_F(ActionTest, DistancesAddUpAndEndsAreExact)
{
    Node* node = add();
    node->setScale(2);
    node->setRotation(10);
    // Actions that change the same value run side by side, so each may add only its own share and
    // not write a value reckoned from its start. The sums are 100 + 10 for x, 10 + 90 - 30 for the
    // rotation and 2 * 1.5 for the scale.
    node->runAction(moveBy(0.1f, { 100, 0 }));
    node->runAction(moveBy(0.2f, { 10, 50 }));
    node->runAction(rotateBy(0.2f, 90));
    node->runAction(rotateBy(0.1f, -30));
    node->runAction(scaleBy(0.1f, 1.5f));
    frames(20);
    EXPECT_NEAR(node->getPositionX(), 110, 0.001);
    EXPECT_NEAR(node->getPositionY(), 50, 0.001);
    EXPECT_NEAR(node->getRotation(), 70, 0.001);
    EXPECT_NEAR(node->getScale(), 3, 0.001);

    node->runAction(rotateTo(0.1f, 1305)); // the whole way round
    frame(0);
    frame(0.05f);
    // Halfway is 687.5 degrees: the angle is not shortened to the nearest equal one, which for
    // 1305 would be 225.
    EXPECT_NEAR(node->getRotation(), (70 + 1305) / 2.f, 0.01);
    frame(0.05f);
    EXPECT_EQ(node->getRotation(), 1305);
}

TEST_F(ActionTest, OnlyTheLongestOfAnEasedGroupPassItsEnd)
{
    Node* node = add();
    // The curve goes beyond 1 before it settles. The move lasts as long as the group and may
    // follow it past 100, but the scaling ends at half time and must stay at exactly 2.
    node->runAction(ease(Ease::BackOut, parallel(moveBy(1, { 100, 0 }), scaleTo(0.5f, 2), fadeOut(0))));
    float farthest = 0;
    float largest = 0;
    frame(0);
    EXPECT_EQ(node->getOpacity(), 0);
    // 59 frames stop just short of the second, so the peaks are taken while the group still runs.
    for (int i = 0; i < 59; ++i) {
        frame();
        farthest = std::max(farthest, node->getPositionX());
        largest = std::max(largest, node->getScale());
    }
    EXPECT_GT(farthest, 105);
    EXPECT_EQ(largest, 2);
    frame(0.1f);
    EXPECT_NEAR(node->getPositionX(), 100, 0.001);
    EXPECT_EQ(node->countActions(), 0);
}

TEST_F(ActionTest, BlinkEndsAsVisibleAsItBegan)
{
    Node* node = add();
    // Two blinks in 0.4 s take 0.2 s each, hidden in the first half and shown in the second.
    node->runAction(blink(0.4f, 2));
    frame(0);
    EXPECT_FALSE(node->isVisible());
    frame(0.1f);
    EXPECT_TRUE(node->isVisible());
    frame(0.1f);
    EXPECT_FALSE(node->isVisible());
    frame(0.2f);
    EXPECT_TRUE(node->isVisible());
}

TEST_F(ActionTest, TagsFindCountAndStop)
{
    Node* node = add();
    const auto tagged = [](int tag) {
        Action* action = delay(1);
        action->setTag(tag);
        return action;
    };
    for (const int tag : { 3, 3, 4, kNoTag })
        node->runAction(tagged(tag)); // a second one of the same tag runs beside the first
    EXPECT_EQ(node->countActions(), 4);
    // Both actions with tag 3 go in one call, which leaves two of the four.
    node->stopActionByTag(3);
    EXPECT_EQ(node->getActionByTag(3), nullptr);
    EXPECT_NE(node->getActionByTag(4), nullptr);
    EXPECT_EQ(node->countActions(), 2);
    node->stopAllActions();
    EXPECT_EQ(node->countActions(), 0);
    // Null is accepted by both calls, so a caller need not test for it.
    EXPECT_EQ(node->runAction(nullptr), nullptr);
    node->stopAction(nullptr);
}

TEST_F(ActionTest, NothingOfAStoppedActionRunsAfterTheCallThatStoppedIt)
{
    Node* node = add();
    int after = 0;
    // Makes a new sequence at each call, since the three starts below need separate objects. The
    // counter and the move behind the stopping call take no time and would otherwise follow in the
    // same frame.
    const auto stopping
        = [&] { return sequence(call([=] { node->stopAllActions(); }), call([&] { ++after; }), moveBy(0, { 1, 0 })); };
    node->runAction(stopping());
    node->runAction(repeatForever(stopping()));
    node->runAction(Speed::create(sequence(stopping(), call([&] { ++after; })), 2));
    frames(3);
    EXPECT_EQ(after, 0);
    EXPECT_EQ(node->getPosition(), (Vec2 { 0, 0 }));
}

TEST_F(ActionTest, ACallMayStartItsOwnSequenceAnew)
{
    Node* node = add();
    int starts = 0;
    int ends = 0;
    RefPtr<Action> action;
    // The first two passes start the sequence again before it gets to the delay, and only the
    // third goes on to the end: three starts, one end.
    action = sequence(call([&] {
        if (++starts < 3)
            node->runAction(action);
    }),
        delay(0.1f), call([&] { ++ends; }));
    node->runAction(action);
    node->runAction(action); // runs already
    EXPECT_EQ(node->countActions(), 1);
    frames(12);
    EXPECT_EQ(starts, 3);
    EXPECT_EQ(ends, 1);
    // The counter is already past 3, so this run does not start itself again and adds one end.
    node->runAction(action); // once more from its start
    frames(12);
    EXPECT_EQ(ends, 2);
    action = nullptr;
}

TEST_F(ActionTest, APausedNodeKeepsTheRestOfItsSequence)
{
    Node* node = add();
    int after = 0;
    // The second call takes no time, yet it must wait: the pause holds from within the frame that
    // is being worked off.
    node->runAction(sequence(call([=] { node->pause(); }), call([&] { ++after; })));
    frames(3);
    EXPECT_EQ(after, 0);
    node->resume();
    frame();
    EXPECT_EQ(after, 1);
}

TEST_F(ActionTest, SelfDestructionIsSafe)
{
    Node* panel = add();
    Node* sibling = add(0, panel);
    Node* node = add(0, panel);
    int after = 0;
    sibling->runAction(repeatForever(delay(0.01f)));
    // The call removes the parent of the node whose action is running, and with it a sibling that
    // has an action too, so the stepping must survive the loss of all three.
    node->runAction(sequence(call([=] { panel->removeFromParent(); }), call([&] { ++after; })));
    // Does not keep the panel alive, so it shows whether the panel was really freed.
    const WeakPtr<Node> weak = panel;
    frames(2);
    EXPECT_EQ(after, 0);
    EXPECT_EQ(weak.get(), nullptr);

    Node* other = add();
    other->runAction(sequence(removeSelf(), call([&] { ++after; })));
    frames(2);
    EXPECT_EQ(after, 0);
}

TEST_F(ActionTest, WaitsUntilTheNodeEntersTheScene)
{
    // Owned here because no parent holds the node until it is added, nor while it is taken out
    // again below.
    const RefPtr<Node> node = Node::create();
    node->runAction(moveTo(0.1f, { 10, 0 }));
    frames(20);
    EXPECT_EQ(node->getPositionX(), 0);
    scene->addChild(node);
    frame(1);
    EXPECT_EQ(node->getPositionX(), 0); // begins now
    frame(0.05f);
    EXPECT_NEAR(node->getPositionX(), 5, 0.01);
    // With false the node keeps its actions: the move stands still at half way outside the scene
    // and does its last 0.05 s once back. Without the argument, as at the end of this test, they
    // are dropped.
    node->removeFromParent(false);
    frames(20);
    EXPECT_NEAR(node->getPositionX(), 5, 0.01);
    scene->addChild(node);
    frames(5);
    EXPECT_EQ(node->getPositionX(), 10);
    node->runAction(delay(1));
    node->removeFromParent();
    EXPECT_EQ(node->countActions(), 0);
}

TEST_F(ActionTest, SpeedMayChangeOnTheWay)
{
    Node* node = add();
    Speed* speed = Speed::create(moveBy(1, { 100, 0 }), 2);
    node->runAction(speed);
    frame(0);
    // At double speed 0.25 s count as 0.5 s of the move. Speed 0 then holds it there, and at speed
    // 1 the other half takes 0.5 s.
    frame(0.25f);
    EXPECT_NEAR(node->getPositionX(), 50, 0.01);
    speed->setSpeed(0);
    frame(5);
    EXPECT_NEAR(node->getPositionX(), 50, 0.01);
    speed->setSpeed(1);
    frame(0.5f);
    EXPECT_EQ(node->getPositionX(), 100);
}

TEST(EaseValue, StartsAtZeroAndEndsAtOne)
{
    // Goes through the curves by number, so one placed after InOut in the enumeration would not be
    // tried.
    for (int i = 0; i <= static_cast<int>(Ease::InOut); ++i) {
        const auto curve = static_cast<Ease>(i);
        EXPECT_EQ(easeValue(curve, 0), 0) << i;
        EXPECT_EQ(easeValue(curve, 1), 1) << i;
        // A curve that is put right only at exactly 1 would jump here.
        EXPECT_NEAR(easeValue(curve, 0.999f), 1, 0.02) << i;
        // Progress a little outside 0 to 1 must still give a usable number; a negative base under
        // a broken power, for one, would give NAN.
        EXPECT_TRUE(std::isfinite(easeValue(curve, -0.1f, 3)) && std::isfinite(easeValue(curve, 1.1f, 3))) << i;
    }
    EXPECT_EQ(easeValue(Ease::SineOut, NAN), 0);
    // Out takes the root, 0.25 ^ (1 / 2) = 0.5. InOut takes the power in each half, (2 * 0.25) ^ 2
    // / 2 = 0.125, and with a rate of 1 is a straight line.
    EXPECT_NEAR(easeValue(Ease::Out, 0.25f, 2), 0.5, 1e-6);
    EXPECT_NEAR(easeValue(Ease::InOut, 0.25f, 2), 0.125, 1e-6);
    EXPECT_NEAR(easeValue(Ease::InOut, 0.3f, 1), 0.3, 1e-6);
    EXPECT_GT(easeValue(Ease::BackOut, 0.7f), 1);
}

} // namespace
