/*
 * Sends touches and custom events through the event dispatcher and checks who hears them, and in
 * which order. Most tests attach listeners made by listen to nodes or to fixed numbers, then send
 * phases through touch. Those listeners append their letter and a phase digit to heard, and take
 * hands out that record and empties it, so a check covers what came since the last take. Injected
 * touches go through the view instead and need a frame to arrive.
 */
#include "tests/support/SceneTest.h"

namespace {

using namespace engine;

class EventDispatcherTest : public SceneTest {
protected:
    EventDispatcher* dispatcher = director->getEventDispatcher();
    std::string heard;

    /// Writes its letter at each phase: "a0 a1 a2".
    TouchListener* listen(char letter, bool swallow = false)
    {
        TouchListener* listener = TouchListener::create();
        // The callbacks below copy note, so they stay valid after listen returns, while the record
        // itself lives in the fixture.
        const auto note = [this, letter](int phase) { heard += { letter, static_cast<char>('0' + phase), ' ' }; };
        listener->onBegan = [=](Touch*) {
            note(0);
            return true;
        };
        listener->onMoved = [=](Touch*) { note(1); };
        listener->onEnded = [=](Touch*) { note(2); };
        listener->onCancelled = [=](Touch*) { note(3); };
        listener->swallowTouches = swallow;
        return listener;
    }
    void touch(TouchPhase phase, int id = 0, Vec2 point = {}) { dispatcher->dispatchTouch(phase, id, point, false); }
    std::string take() { return std::exchange(heard, {}); }
};

TEST_F(EventDispatcherTest, TopmostFirstAsItIsDrawn)
{
    Node* panel = add(1);
    Node* other = add(1);
    Node* below = add(-1, panel);
    Node* inside = add(0, panel);
    dispatcher->addListener(listen('p'), panel);
    dispatcher->addListener(listen('b'), below);
    dispatcher->addListener(listen('i'), inside);
    dispatcher->addListener(listen('o'), other);
    dispatcher->addListener(listen('s'), scene);
    dispatcher->addListener(listen('f'), -1);
    dispatcher->addListener(listen('l'), 1);
    touch(TouchPhase::Began);
    // The negative number comes before all nodes and the positive one after them. Among the nodes,
    // the one drawn last hears first: other was added after panel at the same order, inside lies
    // over panel, below with its -1 lies under it, and the scene is behind them all.
    EXPECT_EQ(take(), "f0 o0 i0 p0 b0 s0 l0 ");
    touch(TouchPhase::Ended);
    EXPECT_EQ(take(), "f2 o2 i2 p2 b2 s2 l2 ");

    panel->setLocalZOrder(2);
    panel->setLocalZOrder(1); // now in front of its equal
    touch(TouchPhase::Began);
    // The children move along with panel: i, p and b now all come before o.
    EXPECT_EQ(take(), "f0 i0 p0 b0 o0 s0 l0 ");
}

TEST_F(EventDispatcherTest, AShieldKeepsEverythingBelowItFromTheTouch)
{
    Node* map = add();
    Node* panel = add();
    dispatcher->addListener(listen('m'), map);
    TouchListener* shield = listen('s', true);
    dispatcher->addListener(shield, panel);
    dispatcher->addListener(listen('b'), add(0, panel));
    touch(TouchPhase::Began);
    touch(TouchPhase::Moved);
    touch(TouchPhase::Ended);
    // The child of the panel is in front of the shield and still hears the touch; only the map
    // behind it is cut off.
    EXPECT_EQ(take(), "b0 s0 b1 s1 b2 s2 ");

    panel->setVisible(false);
    touch(TouchPhase::Began);
    // A hidden panel silences its own listener and that of its child, so the map gets the touch.
    EXPECT_EQ(take(), "m0 ");
    panel->setVisible(true);
    touch(TouchPhase::Ended); // a shield that appeared later is not concerned
    EXPECT_EQ(take(), "m2 ");
}

TEST_F(EventDispatcherTest, ALostEndCancelsTheOldTouch)
{
    dispatcher->addListener(listen('a'), scene);
    touch(TouchPhase::Began, 4, { 1, 2 });
    touch(TouchPhase::Began, 4, { 5, 5 });
    // The second begin with id 4 first cancels the touch that never ended, a3, and then starts a
    // new one.
    EXPECT_EQ(take(), "a0 a3 a0 ");
    // No touch with id 7 has begun, so its later phases reach nobody.
    touch(TouchPhase::Moved, 7);
    touch(TouchPhase::Ended, 7);
    EXPECT_EQ(take(), "");
    EXPECT_EQ(dispatcher->getTouches(true).size(), 1u);
}

TEST_F(EventDispatcherTest, ListenersMayLeaveWhileTheyAreCalled)
{
    Node* panel = add();
    TouchListener* first = listen('a');
    TouchListener* second = listen('b');
    dispatcher->addListener(second, panel);
    dispatcher->addListener(first, add(0, panel));
    // Sits on a child of panel, so it is called before second. It removes its own listener and
    // then the node of second, which must not be called any more although the touch is still being
    // passed on. The lines after removeListener still use the captures, so the callback has to
    // outlive that removal.
    first->onBegan = [=, this](Touch*) {
        dispatcher->removeListener(first);
        panel->removeFromParent();
        heard += "gone ";
        return true;
    };
    touch(TouchPhase::Began);
    touch(TouchPhase::Ended);
    EXPECT_EQ(take(), "gone ");

    TouchListener* again = listen('c');
    dispatcher->addListener(again, scene);
    dispatcher->addListener(again, scene); // once is enough
    touch(TouchPhase::Began);
    dispatcher->removeListener(again);
    dispatcher->addListener(again, scene);
    touch(TouchPhase::Ended); // the new stay knows nothing of the old touch
    EXPECT_EQ(take(), "c0 ");
}

TEST_F(EventDispatcherTest, InjectedTouchesArriveInDesignUnitsInTheNextFrame)
{
    View* view = director->getView();
    view->setFrameSize({ 2668, 1500 });
    TouchListener* listener = TouchListener::create();
    Vec2 point;
    bool simulated = true;
    listener->onBegan = [&](Touch* touch) {
        point = touch->getLocation();
        simulated = touch->isSimulated();
        return true;
    };
    dispatcher->addListener(listener, scene);
    view->injectTouch(TouchPhase::Began, 0, 200, 300);
    // Nothing is delivered until the frame runs.
    EXPECT_EQ(point, (Vec2 {}));
    frame();
    // The frame is twice the design size, so x is 200 / 2 = 100. The injected y counts down from
    // the top and the design y up from the bottom: 1500 / 2 - 300 / 2 = 600.
    EXPECT_EQ(point, (Vec2 { 100, 600 }));
    EXPECT_FALSE(simulated);
    view->simulateTouch(TouchPhase::Began, 99999999, 0, 0);
    frame();
    EXPECT_TRUE(simulated);
    // With true the list includes simulated touches, with false it leaves them out.
    EXPECT_EQ(dispatcher->getTouches(true).size(), 2u);
    EXPECT_EQ(dispatcher->getTouches(false).size(), 1u);
}

TEST_F(EventDispatcherTest, EachEventMovesOneFinger)
{
    TouchListener* pinch = listen('p');
    Vec2 total;
    pinch->onMoved = [&](Touch*) {
        // Sums the deltas of all fingers at each move, so a delta left over from an earlier event
        // would be counted twice.
        for (const Touch* touch : dispatcher->getTouches(true))
            total = total + touch->getDelta();
    };
    dispatcher->addListener(pinch, scene);
    touch(TouchPhase::Began, 0, { 0, 0 });
    touch(TouchPhase::Began, 1, { 100, 0 });
    touch(TouchPhase::Moved, 0, { 10, 0 });
    touch(TouchPhase::Moved, 1, { 95, 0 });
    // The first move adds 10 + 0 and the second 0 - 5. If finger 0 kept its old delta, the total
    // would be 15.
    EXPECT_EQ(total, (Vec2 { 5, 0 }));
}

TEST_F(EventDispatcherTest, CustomEventsReachListenersByName)
{
    Node* hidden = add();
    hidden->setVisible(false);
    int value = 0;
    // The data arrives as a plain pointer and is cast back to int, so whoever sends this name here
    // has to pass an int.
    CustomListener* listener
        = CustomListener::create("renderer", [&](void* data) { value += *static_cast<int*>(data); });
    dispatcher->addListener(listener, hidden);
    int three = 3;
    dispatcher->dispatchCustom("renderer", &three);
    dispatcher->dispatchCustom("other", &three);
    // The hidden node does not keep its listener from custom events, and the event named other
    // adds nothing.
    EXPECT_EQ(value, 3);
    hidden->removeFromParent();
    drainAutoreleasePool();
    dispatcher->dispatchCustom("renderer", &three);
    EXPECT_EQ(value, 3);
}

} // namespace
