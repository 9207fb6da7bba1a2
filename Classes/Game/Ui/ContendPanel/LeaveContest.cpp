/*
 * Runs a step at once, or leaves it to a confirm box while the player waits.
 */
#include "Game/Ui/ContendPanel/LeaveContest.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Ui/Common/Boxes/Confirm.h"

void unlessInContest(std::function<void()> step)
{
    if (contest().isWaittingContend())
        confirm(kLeaveContestText, std::move(step));
    else
        step();
}
