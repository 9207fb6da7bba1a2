#pragma once

#include "engine/scene/Node.h"

#include <cstdint>
#include <string>

inline constexpr int kOutsidePaymentMade = 448; // payload: a C text, the order's number
inline constexpr int kChannelLoggedOut = 450; // nobody posts it

/// A payment through an outside service is credited by the game server, and only when it is asked. This keeps asking:
/// six times after each payment, and now and then while the player is in the city or on the map.
/// It runs by itself, outside any scene.
class PaymentDelivery : public engine::Node {
public:
    bool init() override;
    ~PaymentDelivery() override;

    void thirdPartySdkPaySuccess(const void* order);
    void thirdPartyCheckVerify();
    void thirdPartySdkRechargeVerifyResult(const void* record); // the common result
    void thirdPartySdkLoginOut(const void*);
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
