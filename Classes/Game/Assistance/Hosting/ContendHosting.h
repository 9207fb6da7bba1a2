#pragma once

#include "Game/Assistance/Hosting/CommonHosting.h"

/// Joins the contest's queue, watches while it waits, and fights when an opponent comes. It waits for a screen that
/// is not there, but five minutes at most.
class ContendHosting : public CommonHosting, public OneHosting<ContendHosting> {
public:
    bool checkCanContend();
    bool isFighting() const override
    {
        return step == kQueued || step == kWatching || (step >= kDeployed && step != kDone);
    }
    void forget() { lastCheckTime = startCount = 0; }

private:
    enum Step {
        kAtHome = 1,
        kAtTheBuilding = 2,
        kInTheHall = 3,
        kQueued = 4,
        kLeavingQueue = 5,
        kLeftQueue = 6,
        kWatching = 7,
        kDeployed = 10,
        kFighting = 11,
        kBack = 12,
        kDone = 13,
    };

    void takeStep(float dt) override;
    bool moveOn(Step next); // and begins to count its time

    bool enterManorStage() { return enterStage(checkJumpToManorStage, 3.5f); }
    bool moveToContend();
    bool openContendPanale();
    bool requestChanllege();
    bool leaveFormation();
    bool cancelChanllege();
    bool cancelConfirm();
    bool cancelFinish();
    bool requestWatcher();
    bool watcherInspire() { return step == kWatching && inspireWatchedBattle() && waitFor(); }
    bool watcherFinish();
    bool startBattle();
    bool cancelBattle();
    bool autoSkill() { return step == kDeployed && switchAutoSkillOn() && moveOn(kFighting); }
    bool battleFinish();
    bool checkContinue();
    bool closeHall();

    int lastCheckTime = 0; // server time; also of the last run's end
    float elapsed = 0; // seconds in the present step, without its delays
    int startCount = 0; // steps taken at the deployment, over all runs
};
