#pragma once

#include <string>
#include <utility>

// The channel SDK: one interface to login and payment, whoever distributes the game.

/// Each kind of result has its own listener. They may be called on any thread.
struct LoginNotifier {
    virtual ~LoginNotifier() = default;
    virtual void onLoginSuccess(const std::string& userId, const std::string& userName, const std::string& token) = 0;
    virtual void onLoginCancel() = 0;
    virtual void onLoginFailed(const std::string& reason) = 0;
};
struct SwitchAccountNotifier {
    virtual ~SwitchAccountNotifier() = default;
    virtual void onSwitchAccountSuccess(
        const std::string& userId, const std::string& userName, const std::string& token)
        = 0;
    virtual void onSwitchAccountCancel() = 0;
    virtual void onSwitchAccountFailed(const std::string& reason) = 0;
};
struct InitNotifier {
    virtual ~InitNotifier() = default;
    virtual void onInitSuccess() = 0;
    virtual void onInitFailed(const std::string& reason) = 0;
};
struct LogoutNotifier {
    virtual ~LogoutNotifier() = default;
    virtual void onLogoutSuccess() = 0;
    virtual void onLogoutFailed(const std::string& reason) = 0;
};
struct ExitNotifier {
    virtual ~ExitNotifier() = default;
    virtual void onExitSuccess() = 0;
    virtual void onExitFailed(const std::string& reason) = 0;
};
struct PayNotifier {
    virtual ~PayNotifier() = default;
    virtual void onPaySuccess(const std::string& sdkOrder, const std::string& gameOrder, const std::string& extra) = 0;
    virtual void onPayCancel(const std::string& gameOrder) = 0;
    virtual void onPayFailed(const std::string& gameOrder) = 0;
};

/// Who plays, for the channel's records.
class GameRoleInfo {
public:
    void setServerID(std::string text) { serverId = std::move(text); }
    void setServerName(std::string text) { serverName = std::move(text); }
    void setGameRoleName(std::string text) { roleName = std::move(text); }
    void setGameRoleID(std::string text) { roleId = std::move(text); }
    void setGameBalance(std::string text) { balance = std::move(text); }
    void setVipLevel(std::string text) { vipLevel = std::move(text); }
    void setGameUserLevel(std::string text) { level = std::move(text); }
    void setPartyName(std::string text) { party = std::move(text); }
    void setRoleCreateTime(std::string text) { createTime = std::move(text); }

    std::string serverId, serverName, roleName, roleId, balance, vipLevel, level, party, createTime;
};

struct OrderInfo {
    std::string orderId;
    std::string productId;
    std::string productName;
    std::string description;
    float price = 0;
    int count = 1;
    std::string extra;
    std::string notifyUrl;
};

/// A build without a channel; the host or a channel's own SDK replaces it.
class QuickSDK {
public:
    static constexpr int kOwnAccounts = 24; // the channel type of the client's own account system

    static QuickSDK* getInstance();
    static void setInstance(QuickSDK* sdk); // borrowed; null takes it back
    virtual ~QuickSDK() = default;

    virtual int getChannelType();
    virtual bool channelHasExitDialog() { return false; }
    virtual void login() { }
    virtual void logout() { }
    virtual void exit();
    virtual void updateRoleInfoWith(GameRoleInfo&, bool /* created */) { }
    virtual void pay(OrderInfo&, GameRoleInfo&) { }

    void setLoginNotifier(LoginNotifier* notifier) { loginNotifier = notifier; }
    void setSwitchAccountNotifier(SwitchAccountNotifier* notifier) { switchAccountNotifier = notifier; }
    virtual void setInitNotifier(InitNotifier* notifier) { initNotifier = notifier; }
    void setLogoutNotifier(LogoutNotifier* notifier) { logoutNotifier = notifier; }
    void setExitNotifier(ExitNotifier* notifier) { exitNotifier = notifier; }
    void setPayNotifier(PayNotifier* notifier) { payNotifier = notifier; }

    /// Reports the player's role: `created` just now, or changed.
    void updateRoleInfoWithAction(bool created);
    /// Pays with the player's role attached, unless too many payments failed in a row.
    void payWithOrderInfo(OrderInfo& order);

protected:
    LoginNotifier* loginNotifier = nullptr;
    SwitchAccountNotifier* switchAccountNotifier = nullptr;
    InitNotifier* initNotifier = nullptr;
    LogoutNotifier* logoutNotifier = nullptr;
    ExitNotifier* exitNotifier = nullptr;
    PayNotifier* payNotifier = nullptr;
};
