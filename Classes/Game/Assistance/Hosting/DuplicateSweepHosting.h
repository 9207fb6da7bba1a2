#pragma once

#include "Game/Assistance/Hosting/CommonHosting.h"

/// Sweeps the campaign from the last chapter backwards. It counts no steps: the screen tells what is next.
class DuplicateSweepHosting : public CommonHosting, public OneHosting<DuplicateSweepHosting> {
public:
    bool checkCanDuplicateSweep();

private:
    void takeStep(float) override;
    bool finishWithoutWork();
    bool sweepDupCheckOpenDupPanel();
    bool sweepDupDoSweep();
    bool sweepDupCheckTurnLeft();
    bool sweepDupCheckCloseSweepPanel();
};
