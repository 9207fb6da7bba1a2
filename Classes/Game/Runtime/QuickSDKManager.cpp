/*
 * Hands the channel SDK a set of listeners and turns its answers into login requests, returns to
 * the login and payment bookkeeping. The answers pass through later(), which logs them and moves
 * their work to the main thread. Failed payments are counted here; the pause they cause is run
 * down by checkDelivery() and read by QuickSDK::payWithOrderInfo() before it pays.
 */
#include "Game/Runtime/QuickSDKManager.h"

#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/UiManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/OnPayingInst.h"
#include "engine/base/Log.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"

QuickSDKManager* QuickSDKManager::m_pInstance = nullptr;

namespace {

/// The SDK calls from threads of its own.
void later(const char* what, std::function<void()> work)
{
    engine::log("quicksdk %s", what);
    // Answers that need no reaction pass null and leave just the log line.
    if (work)
        engine::Scheduler::performOnMainThread(std::move(work));
}

// Shared by a switched account, a logout and an SDK exit. The guide is cleared first, while the
// scene it belongs to is still running.
void leaveGame()
{
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    NewGuideManager::sharedNewGuideManager()->clear();
    PaymentDelivery::returnToLogin(engine::Director::getInstance()->getRunningScene());
}

/// Not before the gateway has told its version, nor on the game server, which takes that request for another, nor when
/// the player has chosen one of the game's own accounts meanwhile.
bool mayLogIn(int channelType)
{
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    if (login.gatewayIndex < 0 || login.loginState < 1)
        return false;
    // The last two conditions bind the game's own accounts alone: in login state 2, channel type
    // 24 is refused while another type may go on.
    return channelType != QuickSDK::kOwnAccounts
        || (login.loginState != 2 && !UiManager::getInstance()->isUiOpen(kUiCircularLoading));
}

struct LoginNotifierImpl : LoginNotifier {
    void onLoginSuccess(const std::string& userId, const std::string& userName, const std::string& token) override
    {
        // Captured by value: the SDK's strings may be gone by the time the main thread runs this.
        later("onLoginSuccess", [=] {
            PlatformUtils::quickSdkLoginSuccess();
            const int channelType = QuickSDK::getInstance()->getChannelType();
            // Asked here and not when the SDK called, since the login state may have changed in
            // between.
            if (!mayLogIn(channelType))
                return;
            constexpr int kBase = 2000;
            LoginProcessor::sharedLoginProcessor()->requestThirdPartyLogin(
                kBase, channelType, userId.c_str(), userName.c_str(), token.c_str());
            beginWait();
        });
    }
    void onLoginCancel() override
    {
        // Cancelling brings the login up again on every channel, whereas a failure does so just
        // for channels other than the game's own accounts.
        later("onLoginCancel", [] { QuickSDK::getInstance()->login(); });
    }
    void onLoginFailed(const std::string&) override
    {
        later("onLoginFailed", [] {
            if (QuickSDK::getInstance()->getChannelType() != QuickSDK::kOwnAccounts)
                QuickSDK::getInstance()->login();
        });
    }
};

struct SwitchAccountNotifierImpl : SwitchAccountNotifier {
    void onSwitchAccountSuccess(const std::string&, const std::string&, const std::string&) override
    {
        later("onSwitchAccountSuccess", leaveGame);
    }
    void onSwitchAccountCancel() override { later("onSwitchAccountCancel", nullptr); }
    void onSwitchAccountFailed(const std::string&) override { later("onSwitchAccountFailed", nullptr); }
};

struct InitNotifierImpl : InitNotifier {
    void onInitSuccess() override
    {
        later("onInitSuccess", [] {
            // Just the game's own accounts start their login from here; for other channels a
            // successful init triggers nothing more.
            if (QuickSDK::getInstance()->getChannelType() == QuickSDK::kOwnAccounts)
                QuickSDK::getInstance()->login();
        });
    }
    void onInitFailed(const std::string&) override { later("onInitFailed", &PlatformUtils::initQuickSdk); }
};

struct LogoutNotifierImpl : LogoutNotifier {
    void onLogoutSuccess() override { later("onLogoutSuccess", leaveGame); }
    void onLogoutFailed(const std::string&) override { later("onLogoutFailed", nullptr); }
};

struct ExitNotifierimpl : ExitNotifier {
    void onExitSuccess() override { later("onExitSuccess", leaveGame); }
    void onExitFailed(const std::string&) override { later("onExitFailed", nullptr); }
};

struct PayNotifierImpl : PayNotifier {
    void onPaySuccess(const std::string&, const std::string&, const std::string&) override
    {
        // The failure count and the pause change on the main thread, like the other work.
        later("onPaySuccess", [] { QuickSDKManager::getInstance()->onPaid(); });
    }
    void onPayCancel(const std::string&) override
    {
        later("onPayCancel", [] { QuickSDKManager::getInstance()->onNotPaid(); });
    }
    void onPayFailed(const std::string&) override
    {
        later("onPayFailed", [] { QuickSDKManager::getInstance()->onNotPaid(); });
    }
};

} // namespace

QuickSDKManager* QuickSDKManager::getInstance()
{
    if (!m_pInstance) {
        // The extra reference belongs to m_pInstance; purge() gives it back.
        m_pInstance = engine::make<QuickSDKManager>();
        m_pInstance->retain();
    }
    return m_pInstance;
}

void QuickSDKManager::purge()
{
    // The pointer is emptied before the release, so code run by the destructor cannot get the
    // dying object from getInstance().
    if (QuickSDKManager* old = std::exchange(m_pInstance, nullptr))
        old->release();
}

bool QuickSDKManager::init()
{
    if (!PaymentDelivery::init())
        return false;
    engine::KeyListener* keys = engine::KeyListener::create();
    constexpr int kBackKey = 6;
    keys->onReleased = [](int code) {
        if (code == kBackKey)
            onBackKey();
    };
    // The listener is tied to the root scene. Without one at this moment init() still succeeds,
    // but the back key stays unconnected, so create the root scene first.
    if (engine::Node* root = GameManager::getInstance()->getRootScene())
        engine::Director::getInstance()->getEventDispatcher()->addListener(keys, root);
    return true;
}

void QuickSDKManager::setupQKSdk()
{
    // Static because the SDK stores bare pointers and may call them at any time until the process
    // ends.
    static LoginNotifierImpl login;
    static SwitchAccountNotifierImpl switchAccount;
    static InitNotifierImpl init;
    static LogoutNotifierImpl logout;
    static ExitNotifierimpl exit;
    static PayNotifierImpl pay;
    QuickSDK* sdk = QuickSDK::getInstance();
    sdk->setLoginNotifier(&login);
    sdk->setSwitchAccountNotifier(&switchAccount);
    sdk->setInitNotifier(&init);
    sdk->setLogoutNotifier(&logout);
    sdk->setExitNotifier(&exit);
    sdk->setPayNotifier(&pay);
}

void QuickSDKManager::checkDelivery()
{
    // May fall below zero, which counts as no pause; the next one is set outright and not added,
    // so nothing carries over.
    payCooldown -= int32_t(kCheckInterval);
    PaymentDelivery::checkDelivery();
}

void QuickSDKManager::onPaid()
{
    post(kOutsidePaymentMade, "111");
    // Ends the row of failures but leaves a pause that is already running.
    payFailCount = 0;
}

void QuickSDKManager::onNotPaid()
{
    endWait();
    OnPayingInst::GetInst()->DelLoading();
    constexpr int kTooMany = 6;
    // The sixth failure in a row starts a pause of 60 seconds. The count is not reset by it, so a
    // seventh failure after the pause starts another at once; a successful payment sets it back to
    // 0.
    if (++payFailCount >= kTooMany)
        payCooldown = 60;
}

void QuickSDKManager::onBackKey()
{
    // The channel asks the player itself, so the game's own question would be a second one.
    if (QuickSDK::getInstance()->channelHasExitDialog())
        return QuickSDK::getInstance()->exit();
    HostingManager::getInstance()->stopHosting(); // it presses the box's "OK"
    showMessageBoxWithText(1, "您确定要退出游戏吗？", [](auto*, int button) {
        // Closing the box with another button leaves the game running.
        if (button == 0)
            QuickSDK::getInstance()->exit();
    });
}
