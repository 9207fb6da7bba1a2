#pragma once

#include "Game/Runtime/PaymentDelivery.h"

/// Joins the channel SDK to the game: its logins and logouts, its payments, and the phone's back key.
class QuickSDKManager : public PaymentDelivery {
public:
    static QuickSDKManager* getInstance();
    static void purge();
    bool init() override;

    /// Once per process. The SDK may answer at once.
    void setupQKSdk();
    void onKeyBackClicked(const void*) { }

    void onPaid();
    /// Cancelled or failed: too many in a row make the player wait.
    void onNotPaid();
    bool isCoolingDown() const { return payCooldown > 0; }

private:
    void checkDelivery() override;
    static void onBackKey();

    static QuickSDKManager* m_pInstance; // lives to the end of the process
    int32_t payFailCount = 0; // since the last payment that went through
    int32_t payCooldown = 0; // seconds
};
