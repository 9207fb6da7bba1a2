/*
 * Checks how the frame rate drops while nobody touches the screen and returns with a touch. Time
 * is simulated: each message 125 counts as one second, so the tests need not wait. Touches enter
 * through the view and reach the helper, which posts messages of its own; an observer collects the
 * numbers of all posts. The helper, the message centre and the options are shared objects, so the
 * fixture builds and dismantles them in a fixed order.
 */
#include "Game/Runtime/FpsHelper.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/MessageCenter.h"
#include "engine/input/EventDispatcher.h"
#include "engine/store/Settings.h"
#include "tests/support/EngineTest.h"

#include <gmock/gmock.h>

namespace {

using namespace engine;

struct FpsHelperTest : EngineTest {
    std::vector<int> posts;
    FpsHelper* helper = nullptr;

    FpsHelperTest()
    {
        MessageCenter::purgeMessageCenter();
        MessageCenter::sharedMessageCenter()->setPostObserver([this](int type, const void*) { posts.push_back(type); });
        // Starts at 1 so that a test can see power saving turn it off and give it back.
        GameOptions::GetInst()->enableUiAnimtion = 1;
        GameManager::getInstance()->startStage(2, nullptr, -1, -1);
        helper = FpsHelper::getInstance();
        helper->init(scene);
        helper->enablePowerSave(false);
    }
    ~FpsHelperTest() override
    {
        // The helper goes before the message centre that it works with.
        FpsHelper::purge();
        MessageCenter::purgeMessageCenter();
        GameManager::getInstance()->startStage(0, nullptr, -1, -1);
    }
    void secondsPass(int count)
    {
        while (count-- > 0)
            MessageCenter::sharedMessageCenter()->postMessage(125);
    }
    // The limit lies between the intervals of 60 and 30 frames a second, about 0.017 and 0.033.
    static bool isFast() { return Director::getInstance()->getAnimationInterval() < 0.028f; }
};

TEST_F(FpsHelperTest, HalvesTheFramesWhenNobodyTouches)
{
    // These ten seconds stay counted while saving is off, which is why a single further second
    // slows the frames below.
    secondsPass(10);
    EXPECT_TRUE(isFast()) << "power saving is off";
    helper->enablePowerSave(true);
    EXPECT_TRUE(settings::getBool("KEY_POWER_SAVE_STATUS"));
    EXPECT_EQ(GameOptions::GetInst()->enableUiAnimtion, 0);
    EXPECT_TRUE(isFast()) << "until the next idle second";
    secondsPass(1);
    EXPECT_FALSE(isFast());
    tap(100, 100);
    EXPECT_TRUE(isFast());
    // The tap began the count anew: three idle seconds are still fast, the fourth is not.
    secondsPass(3);
    EXPECT_TRUE(isFast());
    secondsPass(1);
    EXPECT_FALSE(isFast());
    // The file says 1, but the reload must not undo power saving. Once that is off, the value is 1
    // again.
    writeFile("config/common.ini", "[Ui]\nenableUiAnimtion=1\n");
    GameOptions::GetInst()->Reload(); // after a patch
    EXPECT_EQ(GameOptions::GetInst()->enableUiAnimtion, 0);
    helper->enablePowerSave(false);
    EXPECT_TRUE(isFast());
    EXPECT_EQ(GameOptions::GetInst()->enableUiAnimtion, 1);
}

TEST_F(FpsHelperTest, TellsPanelsOfEveryTouchAndCountsOnlyThePlayers)
{
    int ended = 0;
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create(kTopTouchEndEvent, [&](void*) { ++ended; }), 1);
    secondsPass(5);
    posts.clear();
    // A touch with this id is reported to panels by message 13 and resets the waiting time, but
    // the device's idle time stays at 5. It does not pass for the player's.
    Director::getInstance()->getView()->simulateTouch(TouchPhase::Began, 199999999, 10, 10);
    step();
    EXPECT_THAT(posts, testing::ElementsAre(13));
    EXPECT_EQ(helper->getDeviceIdleTime(), 5);
    EXPECT_EQ(helper->getWattingTime(), 0);
    Director::getInstance()->getView()->simulateTouch(TouchPhase::Ended, 199999999, 10, 10);
    run(0.1f);
    EXPECT_EQ(ended, 1);

    posts.clear();
    touchDown(10, 10);
    // The player's own touch posts two more messages before 13, in this order, and sets the idle
    // time to 0.
    EXPECT_THAT(posts, testing::ElementsAre(574, 12, 13));
    EXPECT_EQ(helper->getDeviceIdleTime(), 0);
}

} // namespace
