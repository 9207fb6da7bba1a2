/*
 * Checks how the message center copes when its list of observers changes, above all in the middle
 * of a delivery. Listeners write their letters into one shared string, so the order of the calls
 * can be read off at the end. A closure in a listener lets a test add, remove or post from inside
 * a handler. The fixture purges the center before each test, so no registration carries over.
 */
#include "Game/Runtime/MessageCenter.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

constexpr Message<> kTick { 125 };

/// Writes its name down when called, then does what the test asks.
struct Listener : engine::Ref {
    Listener(char letter, std::string& list)
        : name(letter)
        , calls(list)
    {
    }
    ~Listener() override { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }
    void onMessage()
    {
        calls += name;
        if (then)
            then();
    }
    void onOther() { calls += '!'; }

    char name;
    std::string& calls;
    std::function<void()> then;
};

struct MessageCenterTest : testing::Test {
    MessageCenterTest() { MessageCenter::purgeMessageCenter(); }
    MessageCenter* center() { return MessageCenter::sharedMessageCenter(); }

    std::string calls;
    Listener a { 'a', calls };
    Listener b { 'b', calls };
};

TEST_F(MessageCenterTest, TheFirstHandlerOfAPairStays)
{
    // The second add for the same target and message is dropped, or the string would hold a '!'.
    center()->addObserver(&a, &Listener::onMessage, kTick);
    center()->addObserver(&a, &Listener::onOther, kTick);
    center()->postMessage(kTick);
    center()->removeObserver(&a, kTick);
    center()->postMessage(kTick);
    EXPECT_EQ(calls, "a");
    EXPECT_FALSE(center()->observerExisted(&a, kTick));
}

TEST_F(MessageCenterTest, AHandlerChangesTheListDuringTheDelivery)
{
    Listener late('l', calls);
    center()->addObserver(&a, &Listener::onMessage, kTick);
    center()->addObserver(&b, &Listener::onMessage, kTick);
    a.then = [&] {
        center()->removeAllObservers(&b);
        center()->addObserver(&late, &Listener::onMessage, kTick);
    };
    center()->postMessage(kTick);
    EXPECT_EQ(calls, "a"); // b is gone at once, the new one waits for the next post
    // a runs its closure again here: b is already out and the second add of late is dropped, so
    // this post writes "al".
    center()->postMessage(kTick);
    EXPECT_EQ(calls, "aal");
}

TEST_F(MessageCenterTest, AnEntryAddedAgainIsCalledWithItsOldHandler)
{
    center()->addObserver(&a, &Listener::onMessage, kTick);
    center()->addObserver(&b, &Listener::onMessage, kTick);
    a.then = [&] {
        center()->removeAllObservers(&b);
        center()->addObserver(&b, &Listener::onOther, kTick);
    };
    center()->postMessage(kTick);
    // "a!" would mean that the running delivery had picked up the new entry's handler.
    EXPECT_EQ(calls, "ab");
}

TEST_F(MessageCenterTest, ANestedPostRunsToItsEndFirst)
{
    center()->addObserver(&a, &Listener::onMessage, kTick);
    center()->addObserver(&b, &Listener::onMessage, kTick);
    a.then = [&] {
        a.then = nullptr;
        center()->postMessage(kTick);
    };
    // The outer post writes a, the nested one a and b, and then the outer one reaches b.
    center()->postMessage(kTick);
    EXPECT_EQ(calls, "aabb");
}

TEST_F(MessageCenterTest, ADeadTargetIsNeverCalled)
{
    // Unlike Listener, it has no destructor that takes its entry out of the center.
    struct Careless : engine::Ref {
        void onMessage() { ADD_FAILURE(); }
    };
    {
        Careless careless;
        center()->addObserver(&careless, &Careless::onMessage, kTick);
    }
    center()->postMessage(kTick);
}

} // namespace
