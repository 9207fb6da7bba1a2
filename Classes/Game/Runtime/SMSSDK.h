#pragma once

#include "Game/Runtime/Message.h"

#include <string>

inline constexpr Message<int> kCodeSent { 436 }; // 1 or 0
inline constexpr Message<int> kCodeChecked { 437 }; // 1 or 0

/// Verification codes by text message. An outside service sends and checks them; the results come back on the bus.
class SMSSDK {
public:
    /// `kind`: 0 text message, 1 voice call. False when there is no service.
    static bool getCode(int kind, const std::string& phone, const std::string& zone, const std::string& templateCode);
    static void commitCode(const std::string& phone, const std::string& zone, const std::string& code);
    static void uploadPrivacyPermissionStatus() { }
};

namespace smssdk {

enum class SMSSDKActionType { GetCode = 1, CommitCode = 2 };

/// Hears the service's results, on any thread.
class SMSSDKHandler {
public:
    virtual ~SMSSDKHandler() = default;
    virtual void onComplete(SMSSDKActionType action, const std::string& result) = 0;
    virtual void onError(SMSSDKActionType action, const std::string& result) = 0;
};

/// Brings the results to the bus.
class SMSSDKCallBack : public SMSSDKHandler {
public:
    static SMSSDKCallBack* getInstance();
    void onComplete(SMSSDKActionType action, const std::string& result) override;
    void onError(SMSSDKActionType action, const std::string& result) override;
};

/// The service itself; the host brings one.
class Service {
public:
    virtual ~Service() = default;
    virtual void getCode(int kind, const std::string& phone, const std::string& zone, const std::string& templateCode)
        = 0;
    virtual void commitCode(const std::string& phone, const std::string& zone, const std::string& code) = 0;
    void setHandler(SMSSDKHandler* newHandler) { handler = newHandler; }

protected:
    SMSSDKHandler* handler = nullptr; // without one a result is dropped
};
void setService(Service* service); // borrowed; installs the handler in it

} // namespace smssdk
