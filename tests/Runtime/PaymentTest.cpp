/*
 * Follows payments and logins from the channel's callbacks to what the game sends or calls. The
 * tests fire the channel's notifiers by hand or post message 448 themselves, then step simulated
 * time with run(), since the effects show up in later frames. The delivery tests count records
 * with id 199 per stretch of time; the others count pay and login calls, posted messages or login
 * records.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Runtime/TvWechatPaySdk.h"
#include "engine/loop/Director.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace {

constexpr int kAskForDelivery = 199;

/// A channel that does what the test says.
struct Channel : QuickSDK {
    int type = 7;
    int logins = 0;
    int payments = 0;
    GameRoleInfo role;
    int getChannelType() override { return type; }
    void login() override { ++logins; }
    void pay(OrderInfo&, GameRoleInfo& payer) override
    {
        ++payments;
        // Copied, because the payer is only a reference and the test reads the role after the
        // call.
        role = payer;
    }
    using QuickSDK::initNotifier, QuickSDK::loginNotifier, QuickSDK::logoutNotifier, QuickSDK::payNotifier;
};

struct EmptyStage : GameStage {
    void onStart(const void*, int, int) override { }
    void onEnd() override { }
};

struct PaymentTest : GameTest {
    Channel channel;

    PaymentTest()
    {
        QuickSDK::setInstance(&channel);
        for (const int id : { kLoginStage, kLoadStage, kManorStage }) {
            GameStage* stage = new EmptyStage;
            GameManager::getInstance()->addStage(id, stage);
            // Gives up the reference that came with new, which leaves the stage to the manager.
            stage->release();
        }
        GameManager::getInstance()->startStage(1, nullptr, -1, -1);
        // A player id other than 0 counts as being in the game; AsksOnlyInTheGame sets it to 0 for
        // a logout.
        player().role.playerId = 1;
    }
    ~PaymentTest() override
    {
        // The channel is a member and dies after this body, so the SDK must let go of its pointer
        // first.
        QuickSDK::setInstance(nullptr);
        GameManager::purgeInstance();
        engine::Director::purgeInstance();
    }
    void run(double seconds)
    {
        constexpr double kFrame = 0.02;
        // Runs as long as some time is left, so a span is rounded up to whole frames: 0.125 s
        // takes 7 frames of 0.02 s.
        for (; seconds > 0; seconds -= kFrame) {
            step(kFrame);
            engine::Director::getInstance()->step(float(kFrame));
        }
    }
    int askedWithin(double seconds)
    {
        const int before = sentCount(kAskForDelivery);
        run(seconds);
        return sentCount(kAskForDelivery) - before;
    }
};

TEST_F(PaymentTest, AsksSixTimesAfterAPayment)
{
    // The result is dropped: the call is there so that the object exists before the message is
    // posted.
    TvWechatPaySdk::getInstance();
    MessageCenter::sharedMessageCenter()->postMessage(448, "111");
    run(0.25); // the first frame does not count
    std::vector<int> seconds;
    for (int second = 1; second <= 30; ++second)
        if (askedWithin(1))
            seconds.push_back(second);
    // The gaps grow by one second each time (1, 2, 3, 4, 5), and nothing follows the sixth request
    // in the rest of the 30 seconds.
    EXPECT_THAT(seconds, testing::ElementsAre(1, 2, 4, 7, 11, 16));
}

TEST_F(PaymentTest, AsksOnlyInTheGame)
{
    TvWechatPaySdk::getInstance();
    MessageCenter::sharedMessageCenter()->postMessage(448, "111");
    EXPECT_EQ(askedWithin(3), 2);
    player().role.playerId = 0; // he has logged out
    EXPECT_EQ(askedWithin(60), 0);
    player().role.playerId = 1;
    // Two of the six requests went out before the logout. The 60 seconds without a player used up
    // none of the other four.
    EXPECT_EQ(askedWithin(60), 4);
}

TEST_F(PaymentTest, AsksLessAndLessOftenInTheCity)
{
    TvWechatPaySdk::getInstance();
    EXPECT_EQ(askedWithin(21), 0) << "not in the city";
    GameManager::getInstance()->startStage(2, nullptr, -1, -1);
    // Counted from the start of this stage, the requests fall within 0 to 5, 13 to 16 and 33 to 36
    // seconds, so the second gap is longer than the first.
    EXPECT_EQ(askedWithin(5), 1);
    EXPECT_EQ(askedWithin(8), 0);
    EXPECT_EQ(askedWithin(3), 1);
    EXPECT_EQ(askedWithin(17), 0);
    EXPECT_EQ(askedWithin(3), 1);
}

TEST_F(PaymentTest, ManyFailedPaymentsMakeThePlayerWait)
{
    QuickSDKManager::getInstance()->setupQKSdk();
    OrderInfo order;
    const auto fail = [&](int times) {
        for (int i = 0; i < times; ++i)
            channel.payNotifier->onPayCancel("");
        run(0.125);
    };
    // Five failures still let a payment through; the sixth one blocks it. The block holds after 30
    // seconds and is gone after another 35.
    fail(5);
    channel.payWithOrderInfo(order);
    EXPECT_EQ(channel.payments, 1);
    EXPECT_EQ(channel.role.createTime, "1615370551");
    fail(1);
    channel.payWithOrderInfo(order);
    run(30);
    channel.payWithOrderInfo(order);
    EXPECT_EQ(channel.payments, 1);
    run(35);
    channel.payWithOrderInfo(order);
    EXPECT_EQ(channel.payments, 2);

    channel.payNotifier->onPaySuccess("", "", "");
    EXPECT_EQ(posted(448), 0) << "never on the SDK's thread";
    run(0.125);
    // 448 is the message that starts the six delivery requests. It is posted in a frame, not
    // inside the callback.
    EXPECT_EQ(posted(448), 1);
}

TEST_F(PaymentTest, TheChannelsLoginBecomesTheGames)
{
    QuickSDKManager::getInstance()->setupQKSdk();
    channel.initNotifier->onInitSuccess();
    run(0.125);
    EXPECT_EQ(channel.logins, 0) << "the login panel starts it";
    channel.loginNotifier->onLoginCancel();
    channel.loginNotifier->onLoginFailed("");
    run(0.125);
    // The cancel and the failure each lead to a new login call.
    EXPECT_EQ(channel.logins, 2);

    const auto succeed = [this] {
        channel.loginNotifier->onLoginSuccess("id", "name", "token");
        run(0.125);
    };
    LoginProcessor::sharedLoginProcessor()->gatewayIndex = 0;
    LoginProcessor::sharedLoginProcessor()->loginState = 1;
    succeed();
    EXPECT_EQ(sentCount(13), 1);
    LoginProcessor::sharedLoginProcessor()->gatewayIndex = -1;
    succeed();
    EXPECT_EQ(sentCount(13), 1) << "the game server would take it for another request";
    channel.type = QuickSDK::kOwnAccounts;
    channel.initNotifier->onInitSuccess();
    channel.loginNotifier->onLoginFailed("");
    run(0.125);
    // With this channel type, the init and the failure together add one login call.
    EXPECT_EQ(channel.logins, 3);
}

} // namespace
