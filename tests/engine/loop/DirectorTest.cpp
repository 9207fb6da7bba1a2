/*
 * Checks the main loop from three sides: how Director measures time and orders the work of a
 * frame, how View fits a design size into a window, and how Scheduler calls timers and updates.
 * The Director tests drive mainLoop with a clock of their own or pass single frames. The Scheduler
 * tests feed exact frame lengths through frame and frames and compare the number, order or
 * reported times of the calls.
 */
#include "tests/support/SceneTest.h"

#include <thread>

namespace {

using namespace engine;
using DirectorTest = SceneTest;

// Lies outside the test because the clock lambda below captures nothing and can still read it.
double now = 0;

TEST_F(DirectorTest, TimeAwayDoesNotCount)
{
    std::vector<float> frameTimes;
    director->getScheduler()->scheduleUpdate(scene, [&](float dt) { frameTimes.push_back(dt); });
    director->setClock([] { return now; });
    now = 100;
    director->mainLoop(); // the first after the launch
    now += 0.25;
    director->mainLoop();
    director->stopAnimation();
    now += 3600;
    // The loop is stopped, so this gives no update and adds nothing to frameTimes.
    director->mainLoop();
    director->startAnimation();
    // The first frame after a restart reports 0, so neither the hour away nor this minute reaches
    // the game.
    now += 60;
    director->mainLoop();
    now += 0.5;
    // A start while running must not count as a restart, or the half second before it would be
    // lost.
    director->startAnimation(); // runs already
    director->mainLoop();
    EXPECT_EQ(frameTimes, (std::vector<float> { 0, 0.25f, 0, 0.5f }));
}

TEST_F(DirectorTest, PowerSavingHalvesThePaceOnce)
{
    EXPECT_EQ(director->getAnimationInterval(), 0.016666668f);
    director->setHighAnimationIntervalEnabled(false);
    const float slow = director->getAnimationInterval();
    EXPECT_NEAR(slow, 1 / 30., 1e-6);
    // Asking twice must not double the interval again, from 1/30 to 1/15 of a second.
    director->setHighAnimationIntervalEnabled(false);
    EXPECT_EQ(director->getAnimationInterval(), slow);
    director->setHighAnimationIntervalEnabled(true);
    EXPECT_EQ(director->getAnimationInterval(), kFrameInterval);
    director->setAnimationInterval(0.02f);
    director->setHighAnimationIntervalEnabled(true); // not slow enough to matter
    EXPECT_EQ(director->getAnimationInterval(), 0.02f);
}

TEST_F(DirectorTest, AFrameHasItsOrder)
{
    std::string steps;
    director->getScheduler()->schedule([&](float) { steps += "timer "; }, scene, 0, "key");
    director->getScheduler()->scheduleUpdate(scene, [&](float) { steps += "update "; });
    scene->runAction(call([&] { steps += "action "; }));
    // The layout callback captures nothing, so it reaches the local string through a static
    // pointer.
    static std::string* passes;
    passes = &steps;
    director->requestLayout(scene, [](Node*) { *passes += "layout "; });
    // Joining before the frame makes sure that the work from the other thread is queued when the
    // frame begins.
    std::thread([&] { Scheduler::performOnMainThread([&] { steps += "queue "; }); }).join();
    KeyListener* keys = KeyListener::create();
    keys->onPressed = [&](int) { steps += "input "; };
    director->getEventDispatcher()->addListener(keys, scene);
    director->getView()->injectKey(6, true);
    frame();
    EXPECT_EQ(steps, "input queue update timer action layout ");
}

TEST_F(DirectorTest, WorkAddedByWorkWaitsForTheNextFrame)
{
    int runs = 0;
    Scheduler* scheduler = director->getScheduler();
    scheduler->setTimeScale(0); // does not hold it
    Scheduler::performOnMainThread([&] {
        ++runs;
        Scheduler::performOnMainThread([&] { ++runs; });
    });
    // Work handed over on the main thread is queued too and does not run inside the call.
    EXPECT_EQ(runs, 0);
    frame();
    EXPECT_EQ(runs, 1);
    frame();
    EXPECT_EQ(runs, 2);
}

TEST(View, OneSideOfTheWindowHasTheDesignsLength)
{
    const RefPtr<View> view = View::create("test", { 2000, 1000 });
    view->setDesignResolution({ 1334, 750 }, FixedSide::Height);
    // Height 750 on 1000 pixels gives a scale of 4/3, and 2000 pixels divided by that are 1500
    // units.
    EXPECT_EQ(view->getWindowSize(), (Size { 1500, 750 }));
    EXPECT_NEAR(view->getScale(), 1000 / 750.f, 1e-6);
    view->setDesignResolution({ 1334, 750 }, FixedSide::Width);
    EXPECT_EQ(view->getWindowSize(), (Size { 1334, 667 }));

    // Once a scene runs only the scale follows the window, and bars fill the rest.
    view->fixWindowSize();
    view->setFrameSize({ 1334, 1334 });
    EXPECT_EQ(view->getWindowSize(), (Size { 1334, 667 }));
    // The scale is the smaller of 1334 / 1334 and 1334 / 667, so 1. The 667 rows left over are
    // shared by two bars, and 333.5 is cut to 333.
    EXPECT_EQ(view->getViewport(), Rect(0, 333, 1334, 667));
    EXPECT_EQ(view->getScale(), 1);
}

class SchedulerTest : public SceneTest {
protected:
    struct Thing : Ref {
        bool init() { return true; }
    };
    // Member initializers run after the base constructor and before the test body, so the director
    // must exist by then.
    Scheduler* scheduler = director->getScheduler();
    RefPtr<Thing> thing = make<Thing>();
    int calls = 0;
    std::function<void(float)> count = [this](float) { ++calls; };
};

TEST_F(SchedulerTest, AKeyHasOneTimerThatDiesWithItsTarget)
{
    scheduler->schedule(count, thing, 0, "key");
    scheduler->schedule(count, thing, 0, "key");
    scheduler->schedule(count, thing, 0, "other");
    frame();
    EXPECT_EQ(calls, 2);
    scheduler->unschedule(thing, "absent");
    scheduler->unschedule(thing, "other");
    frame();
    EXPECT_EQ(calls, 3);
    drainAutoreleasePool();
    // With the pool drained this is the last reference. The scheduler does not keep a target
    // alive, and the timer "key" ends with it.
    thing = nullptr;
    frame();
    EXPECT_EQ(calls, 3);
}

TEST_F(SchedulerTest, AnIntervalOfOneFrameCallsInEveryFrame)
{
    scheduler->schedule(count, thing, 1 / 60.f, "marquee");
    // The times are added up against whole intervals: after the fifth frame they are 8 ms behind,
    // and the sixth makes up for it. Short frames must still call, so a plain comparison with 1/60
    // would skip some.
    for (const float jitter : { 0.f, 0.0009f, -0.0009f, -0.004f, -0.004f, 0.008f })
        frame(kFrameInterval + jitter);
    EXPECT_EQ(calls, 6);
}

TEST_F(SchedulerTest, ALongFrameCallsOnceAndKeepsTheRhythm)
{
    std::vector<float> times;
    scheduler->schedule([&](float dt) { times.push_back(dt); }, thing, 1, "second");
    for (const float dt : { 0.75f, 0.5f, 0.5f, 0.25f, 3.25f, 0.5f, 0.25f })
        frame(dt);
    // Calls come at 1.25, 2, 5.25 and 6 seconds. Each reports the time since the call before, and
    // what goes beyond a full second counts towards the next one, while the seconds missed in the
    // long frame are not called for later.
    EXPECT_EQ(times, (std::vector<float> { 1.25f, 0.75f, 3.25f, 0.75f }));
}

TEST_F(SchedulerTest, TimeCountsFromTheCallThatSchedules)
{
    // An answer of the server starts a delay right after a frame that was slow.
    Scheduler::performOnMainThread([this] { scheduler->scheduleOnce(count, thing, 0.3f, "later"); });
    // The queue runs before the timers, so the timer exists when this frame's 0.5 seconds are
    // dealt out. They must not count, or the delay of 0.3 would be over at once.
    frame(0.5f);
    EXPECT_EQ(calls, 0);
    frame(0.2f);
    EXPECT_EQ(calls, 0);
    frame(0.1f);
    EXPECT_EQ(calls, 1);
}

TEST_F(SchedulerTest, OnceMayScheduleItselfAgain)
{
    std::function<void(float)> again = [&](float) {
        // Scheduling under the key that is just firing has to survive the end of that firing, and
        // the new timer waits for the next frame.
        if (++calls < 3)
            scheduler->scheduleOnce(again, thing, 0, "once");
    };
    scheduler->scheduleOnce(again, thing, 0.05f, "once");
    frame(0.04f);
    EXPECT_EQ(calls, 0);
    frame(0.01f);
    EXPECT_EQ(calls, 1);
    frames(5);
    EXPECT_EQ(calls, 3);
}

TEST_F(SchedulerTest, UpdatesRunByPriorityThenAge)
{
    std::string order;
    const RefPtr<Thing> others[] = { make<Thing>(), make<Thing>(), make<Thing>() };
    scheduler->scheduleUpdate(thing, [&](float) { order += "a"; }, 1);
    scheduler->scheduleUpdate(others[0], [&](float) { order += "b"; });
    scheduler->scheduleUpdate(others[1], [&](float) { order += "c"; }, -1);
    scheduler->scheduleUpdate(others[2], [&](float) {
        order += "d";
        scheduler->unscheduleUpdate(thing);
        scheduler->unscheduleUpdate(others[2]);
    });
    frames(2);
    // The first frame goes by priority -1, 0, 0, 1, the two zeros in the order of scheduling. "d"
    // removes "a" before its turn and also itself, which leaves "c" and "b" for the second frame.
    EXPECT_EQ(order, "cbdcb");
}

TEST_F(SchedulerTest, TimeScaleZeroStillCalls)
{
    // Starts at 1 so that a final 0 proves that the update was called.
    float last = 1;
    scheduler->scheduleUpdate(thing, [&](float dt) { last = dt; });
    scheduler->schedule(count, thing, 0.01f, "timer");
    Node* node = add();
    node->runAction(moveBy(0.1f, { 100, 0 }));
    scheduler->setTimeScale(0);
    frames(10, 1);
    EXPECT_EQ(last, 0);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(node->getPositionX(), 0);
}

TEST_F(SchedulerTest, ATimerMayRemoveItsOwnPanel)
{
    Node* panel = add();
    Node* node = add(0, panel);
    const RefPtr<Thing> captured = thing;
    node->schedule(
        [=](float) {
            panel->removeFromParent();
            EXPECT_GT(captured->getReferenceCount(), 1); // the closure lives on
        },
        0, "close");
    // Due in the same frame as "close" and scheduled after it, yet it must not run, nor must the
    // one on the panel.
    node->schedule(count, 0, "after");
    panel->schedule(count, 0, "panel");
    frames(2);
    EXPECT_EQ(calls, 0);
    node = add();
    node->schedule(count, 0, "stays");
    // Timers of a node are no actions and go on.
    node->stopAllActions();
    frame();
    EXPECT_EQ(calls, 1);
}

} // namespace
