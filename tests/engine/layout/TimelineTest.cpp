/*
 * Checks how a Timeline moves the nodes of a loaded layout and when it calls back. The fixture
 * writes a layout and a host that nests it twice; load puts a layout into the scene, and start
 * runs a timeline on a node and holds it at frame 0. From there the tests call play or
 * gotoFrameAndPause, pass time with step and run, and compare node properties, recorded events and
 * callback counts. One second is 60 frames, and the animations lie behind the still frames on one
 * common frame axis.
 */
#include "engine/layout/Timeline.h"
#include "engine/layout/LayoutFile.h"
#include "tests/support/EngineTest.h"

using namespace engine;

/// A layout with still frames 0 to 5 and the animations "a" (20 frames, events on 0 and 10) and "b" (30 frames).
class TimelineTest : public EngineTest {
protected:
    // Track and event times count from the start of their own animation: "hit" at 10 in "a", which
    // starts at frame 6, lies on frame 16 of the whole timeline.
    TimelineTest()
    {
        writeFile("ui/x.csb", R"(<layout size="10 10">
            <node name="hidden" hidden="true"/> <node name="moving" opacity="200" at="3 4"/>
            <frame at="5" show="hidden"/>
            <animation name="a" length="20">
                <track node="moving" opacity="0:0 20:100" at="0:0,0 10:10,20"/>
                <event at="0" text="begin"/> <event at="10" text="hit"/>
            </animation>
            <animation name="b" length="30"><track node="moving" scale="0:1 30:2"/></animation>
        </layout>)");
        writeFile("ui/host.csb", R"(<layout size="100 100">
            <use file="ui/x.csb" name="first"/> <use file="ui/x.csb" name="second"/>
            <frame at="1" hide="second"/>
        </layout>)");
    }
    Node* load(const char* path = "ui/x.csb")
    {
        Node* root = loadLayout(path);
        scene->addChild(root);
        step(0);
        return root;
    }
    /// Running on the node and paused at 0, as every panel does it.
    static Timeline* start(Node* node, const char* path = "ui/x.csb")
    {
        Timeline* timeline = loadTimeline(path);
        node->runAction(timeline);
        timeline->gotoFrameAndPause(0);
        return timeline;
    }
    // Texts pile up in events over the whole test; clear it before checking a later stretch alone.
    void record(Timeline* timeline)
    {
        timeline->setFrameEventCallback([this](const std::string& text) { events.push_back(text); });
    }
    std::vector<std::string> events;
};

using Texts = std::vector<std::string>;

TEST_F(TimelineTest, ActsOnOneNestedCopyOnly)
{
    for (const bool detached : { false, true }) {
        // The reference keeps the host alive in the round where no scene holds it. That round
        // shows that a paused pose reaches the nodes without a running scene.
        const RefPtr<Node> host = loadLayout("ui/host.csb");
        if (!detached)
            scene->addChild(host);
        Node* first = host->findByName("first");
        Node* second = host->findByName("second");
        Timeline* timeline = start(second);
        timeline->gotoFrameAndPause(5);
        EXPECT_TRUE(second->findByName("hidden")->isVisible());
        EXPECT_FALSE(first->findByName("hidden")->isVisible());
        // Going back to frame 0 undoes what the still frame 5 showed, because the rest pose has
        // the node hidden.
        timeline->gotoFrameAndPause(0);
        EXPECT_FALSE(second->findByName("hidden")->isVisible());

        second->stopAllActions();
        drainAutoreleasePool();
        timeline->gotoFrameAndPause(5); // the node kept it
        EXPECT_TRUE(second->findByName("hidden")->isVisible());

        // The host's own timeline speaks to the copy's root and sees nothing inside.
        start(host, "ui/host.csb")->gotoFrameAndPause(1);
        EXPECT_FALSE(second->isVisible());
        EXPECT_TRUE(first->isVisible());
    }
}

TEST_F(TimelineTest, EndOfOneAnimationStartsTheNext)
{
    Timeline* timeline = start(load());
    record(timeline);
    std::vector<bool> playingAtEnd;
    // The timeline already counts as stopped when this callback runs, and a play from inside it
    // must last.
    timeline->setAnimationEndCallback("a", [&] {
        playingAtEnd.push_back(timeline->isPlaying());
        timeline->play("b", true);
    });
    int lastFrames = 0;
    timeline->setLastFrameCallback([&] { ++lastFrames; });
    // Playing "a" a second time before any frame starts it afresh, so "begin" is still told once.
    timeline->play("a", false);
    timeline->play("a", false);
    step();
    // 300 frames are far more than "a" has. The surplus is not handed on: "b" stands at its first
    // frame afterwards.
    step(5);
    EXPECT_EQ(events, (Texts { "begin", "hit" }));
    EXPECT_EQ(playingAtEnd, std::vector<bool> { false });
    EXPECT_TRUE(timeline->isPlaying());
    EXPECT_EQ(timeline->getCurrentFrame(), timeline->getStartFrame("b"));
    EXPECT_EQ(lastFrames, 0); // the next animation began before
    run(1);
    EXPECT_GE(lastFrames, 1);
}

TEST_F(TimelineTest, NumbersRunEvenlyAndTheRestPoseReturns)
{
    Node* root = load();
    Node* moving = root->findByName("moving");
    Timeline* timeline = start(root);
    EXPECT_EQ(moving->getOpacity(), 200);
    timeline->play("a", false);
    // play applies the first frame at once, without waiting for a step: the key at 0 replaces the
    // rest value of 200.
    EXPECT_EQ(moving->getOpacity(), 0);
    step(); // time counts from the frame after this one
    // Five frames into "a": opacity is 100 * 5 / 20 = 25 and y is 20 * 5 / 10 = 10.
    run(5 / 60.0f);
    EXPECT_EQ(moving->getOpacity(), 25);
    EXPECT_NEAR(moving->getPositionY(), 10, 0.01);
    run(1);
    EXPECT_EQ(moving->getOpacity(), 100);
    EXPECT_FALSE(timeline->isPlaying());
    moving->setOpacity(50); // code may change it now
    timeline->play("b", false); // which has no key for it
    run(1);
    // An animation leaves alone what it has no track for. Only the jump to frame 0 below brings
    // back the values of the file.
    EXPECT_EQ(moving->getOpacity(), 50);
    EXPECT_EQ(moving->getScaleX(), 2);
    timeline->gotoFrameAndPause(0);
    EXPECT_EQ(moving->getOpacity(), 200);
    EXPECT_EQ(moving->getScaleX(), 1);
    EXPECT_EQ(moving->getPosition(), (Vec2 { 3, 4 }));
}

TEST_F(TimelineTest, SlowFirstFrameDoesNotCount)
{
    Node* root = load();
    Timeline* timeline = start(root);
    timeline->play("a", false);
    // 30 frames would have carried the 20 frames of "a" past their end, yet it still stands at its
    // start.
    step(0.5f);
    EXPECT_EQ(root->findByName("moving")->getOpacity(), 0);
    EXPECT_TRUE(timeline->isPlaying());
}

TEST_F(TimelineTest, EveryPassOfALoopTellsItsEventsOnce)
{
    Timeline* timeline = start(load());
    record(timeline);
    int ends = 0;
    timeline->setAnimationEndCallback("a", [&] { ++ends; });
    timeline->play("a", true);
    step();
    EXPECT_EQ(events, Texts { "begin" });
    // From frame 0 it passes "hit" at 10, wraps at 20, tells "begin" again and stops at 10 of the
    // second pass, where "hit" is due once more.
    step(0.5f); // 30 frames: one pass and a half
    EXPECT_EQ(events, (Texts { "begin", "hit", "begin", "hit" }));
    EXPECT_EQ(ends, 1);
    // The first pass enters at frame 15, beyond "hit"; later passes begin at the start of the
    // range. Six frames on from 15 wrap at 20 and reach 1, which tells "begin" alone.
    timeline->playRange(
        timeline->getStartFrame("a"), timeline->getStartFrame("a") + 15, timeline->getEndFrame("a"), true);
    events.clear();
    step();
    step(0.1f); // over the end, and on from the start
    EXPECT_EQ(events, Texts { "begin" });
    EXPECT_EQ(ends, 2);
}

TEST_F(TimelineTest, AnimationWithoutLengthMakesOnePassAFrame)
{
    writeFile("ui/still.csb", R"(<node><animation name="none" length="0"/></node>)");
    Timeline* timeline = start(load("ui/still.csb"), "ui/still.csb");
    int ends = 0;
    timeline->setAnimationEndCallback("none", [&] { ++ends; });
    // A loop over no frames must not spin inside one step: five steps give five ends.
    timeline->play("none", true);
    for (int i = 0; i < 5; ++i)
        step();
    EXPECT_EQ(ends, 5);
}

TEST_F(TimelineTest, PausesResumesAndRunsAgain)
{
    Node* root = load();
    Timeline* timeline = start(root);
    timeline->resume();
    EXPECT_FALSE(timeline->isPlaying()) << "paused at a frame, not interrupted";
    timeline->play("b", true);
    timeline->pause();
    EXPECT_FALSE(timeline->isPlaying());
    timeline->resume();
    EXPECT_TRUE(timeline->isPlaying());

    root->runAction(timeline);
    EXPECT_TRUE(timeline->isPlaying()) << "running what runs already changes nothing";
    EXPECT_EQ(root->countActions(), 1);
    // The tag is the timeline's own, so stopping by it takes this very action off the node.
    EXPECT_LT(timeline->getTag(), -1);
    root->stopActionByTag(timeline->getTag());
    EXPECT_EQ(root->countActions(), 0);
    EXPECT_FALSE(timeline->isPlaying());
    timeline->play("b", false); // starts it on its node again
    EXPECT_EQ(root->countActions(), 1);
    run(1);
    EXPECT_EQ(timeline->getCurrentFrame(), timeline->getEndFrame("b"));
    // An unknown name starts nothing, even with looping asked for.
    timeline->play("unknown", true);
    EXPECT_FALSE(timeline->isPlaying());
}

TEST_F(TimelineTest, PoseChosenBeforeTheFirstRunAppliesThen)
{
    Node* root = load();
    Timeline* timeline = loadTimeline("ui/x.csb");
    // With no node yet the frame is just remembered; runAction below applies it at once, before
    // any step.
    timeline->gotoFrameAndPause(5);
    EXPECT_FALSE(root->findByName("hidden")->isVisible());
    root->runAction(timeline);
    EXPECT_TRUE(root->findByName("hidden")->isVisible());
}

TEST_F(TimelineTest, NothingIsToldOnceTheNodeIsGone)
{
    Node* root = load();
    // The timeline needs an owner here, as the node that runs it is about to go.
    const RefPtr<Timeline> timeline = start(root);
    int calls = 0;
    timeline->setLastFrameCallback([&] { ++calls; });
    timeline->setFrameEventCallback([&](const std::string&) {
        ++calls;
        // This happens on "begin". Neither "hit" nor the last frame may be told after it, although
        // the next step runs far past both.
        root->removeFromParent();
    });
    timeline->play("a", false);
    step();
    step(5);
    EXPECT_EQ(calls, 1);
    timeline->play("a", false); // harmless
    timeline->gotoFrameAndPause(5);
}

TEST_F(TimelineTest, AnswersWhatTheFileSays)
{
    Timeline* timeline = loadTimeline("ui/x.csb");
    EXPECT_EQ(timeline->getAnimationCount(), 2);
    EXPECT_EQ(timeline->getAnimationName(1), "b");
    EXPECT_EQ(timeline->getAnimationName(9), "");
    EXPECT_EQ(timeline->getStartFrame("a"), 6); // after the still frames
    EXPECT_EQ(timeline->getEndFrame("a"), 26);
    EXPECT_EQ(timeline->getStartFrame("unknown"), 0);
    // Frames outside the timeline are clamped to its two ends.
    timeline->gotoFrameAndPause(999);
    EXPECT_EQ(timeline->getCurrentFrame(), timeline->getDurationInFrames());
    timeline->gotoFrameAndPause(-5);
    EXPECT_EQ(timeline->getCurrentFrame(), 0);
}
