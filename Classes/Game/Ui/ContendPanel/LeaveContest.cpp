#include "Game/Ui/ContendPanel/LeaveContest.h"

#include "Game/Protocol/ContendProcessor.h"
#include "Game/Ui/Common/Boxes/Confirm.h"

void unlessInContest(std::function<void()> step)
{
    static constexpr int kLeaveContestText = 1221;
    if (contest().isWaittingContend())
        confirm(kLeaveContestText, std::move(step));
    else
        step();
}
