#pragma once

#include "Game/Assistance/Hosting/CommonHosting.h"

/// Accepts an invitation to a battle, inspires and sends soldiers while it lasts, and leaves its result.
class CountryWatcherHosting : public CommonHosting, public OneHosting<CountryWatcherHosting> {
public:
    bool checkCanWatcher();
    bool isFighting() const override { return true; }

private:
    void takeStep(float dt) override;
    bool checkWatcherInvide();
    bool checkWatcherCancel();
    bool checkWatcherInspire() { return inspireWatchedBattle() && waitFor(); }
    bool checkWatcherSupport();
    bool checkWatcherFinish();

    float elapsed = 0; // seconds since it accepted, without the delays
};
