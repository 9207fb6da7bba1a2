#pragma once

#include "Game/Runtime/Message.h"
#include "engine/scene/Node.h"

#include <cstdint>
#include <string>

struct S2CCommonResult;

inline constexpr Message<char> kOutsidePaymentMade { 448 }; // text, the order's number
inline constexpr Message<> kChannelLoggedOut { 450 }; // nobody posts it

/// A payment through an outside service is credited by the game server, and only when it is asked. This keeps asking:
/// six times after each payment, and now and then while the player is in the city or on the map.
/// It runs by itself, outside any scene.
class PaymentDelivery : public engine::Node {
public:
    bool init() override;
    ~PaymentDelivery() override;

    void thirdPartySdkPaySuccess(const char* order);
    void thirdPartyCheckVerify();
    void thirdPartySdkRechargeVerifyResult(const S2CCommonResult* answer); // the common result
    void thirdPartySdkLoginOut();
    void thirdPartyPayResultNoOrder();

    /// Leaves the game server and goes back to the login, a moment later.
    static void returnToLogin(engine::Node* clock);

protected:
    virtual void checkDelivery(); // every 5 seconds
    static constexpr float kCheckInterval = 5;

    bool paying = false;
    int32_t payVerifyTimes = 0; // requests since the last payment
    int32_t failCount = 0; // refusals since the last payment
    int32_t nextCheckTime = 0; // server time
    int32_t checkCount = 0;
    std::string orderNo; // for the log
};
