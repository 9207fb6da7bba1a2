/*
 * Answers in the place of a phone's login channel and text message service, within the same call
 * and without a network. The game reaches both through the instances that installStandIns sets,
 * and hears the results through its usual notifiers and handler. Only a payment may go further, as
 * a request to the game server.
 */
#include "host/StandIns.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/SMSSDK.h"
#include "engine/device/Device.h"
#include "engine/device/MessageBox.h"

#include <SDL.h>
#include <random>

namespace {

class Channel : public QuickSDK {
public:
    // Success is reported as soon as somebody listens, after the base class has stored the
    // notifier.
    void setInitNotifier(InitNotifier* notifier) override
    {
        QuickSDK::setInitNotifier(notifier);
        if (notifier)
            notifier->onInitSuccess();
    }
    void login() override
    {
        if (getChannelType() != kOwnAccounts && loginNotifier)
            loginNotifier->onLoginSuccess("desktop", "Desktop player", engine::device::getDeviceID());
    }
    void logout() override
    {
        if (logoutNotifier)
            logoutNotifier->onLogoutSuccess();
    }
    void exit() override
    {
        // Window::pump meets this event and returns false, so the game ends as if the window had
        // been closed.
        SDL_Event event {};
        event.type = SDL_QUIT;
        SDL_PushEvent(&event);
    }
    void pay(OrderInfo& order, GameRoleInfo&) override
    {
        if (hasStandInServer)
            tellServer(order);
        if (payNotifier)
            payNotifier->onPaySuccess("desktop", order.orderId, order.extra);
    }

    bool hasStandInServer = false;

private:
    /// In the place of the notice that a real channel sends to the payment service.
    static void tellServer(const OrderInfo& order)
    {
        // An order may name the product or the treasure's number: "7" fits the treasure with id 7.
        // The first match is sent; without one the server hears nothing.
        for (const TreasureConfig* treasure : allConfigs<TreasureConfig>())
            if (order.productId == treasure->productId || order.productId == std::to_string(treasure->id))
                return MallProcessor::sharedMallProcessor()->requestMallRechargeSkipApple(treasure->id);
    }
};

class CodeSender : public smssdk::Service {
public:
    void getCode(int, const std::string& phone, const std::string&, const std::string&) override
    {
        code = std::to_string(std::uniform_int_distribution(1000, 9999)(random));
        sentTo = phone;
        // The handler hears of it before the box opens, because a box can hold up the program
        // until it is closed.
        handler->onComplete(smssdk::SMSSDKActionType::GetCode, "");
        engine::showNativeBox(code, "Code for " + phone);
    }
    void commitCode(const std::string& phone, const std::string&, const std::string& typed) override
    {
        constexpr auto kCheck = smssdk::SMSSDKActionType::CommitCode;
        // The check for an empty code refuses everything until a code has been asked for.
        if (!code.empty() && phone == sentTo && typed == code)
            handler->onComplete(kCheck, "");
        else
            handler->onError(kCheck, "");
    }

private:
    std::random_device random;
    std::string code;
    std::string sentTo;
};

} // namespace

void installStandIns(std::string_view gateway)
{
    static Channel channel;
    static CodeSender codes;
    channel.hasStandInServer = gateway.empty() || gateway.starts_with("127.0.0.1:");
    QuickSDK::setInstance(&channel);
    smssdk::setService(&codes);
}
