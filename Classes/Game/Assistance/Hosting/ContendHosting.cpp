/*
 * Plays the contest from joining the queue to leaving the hall, as a state machine over the step
 * numbers. Each frame without a delay takeStep tries the steps in a fixed row until one acts; most
 * of them first ask for their own step number and panel. From the queue the way leads to watching
 * and back, to the own battle, or out again after waiting alone. After a battle checkContinue
 * queues once more until enough starts have been counted. Steps that open a new phase end in
 * moveOn, which restarts the clock that limits it.
 */
#include "Game/Assistance/Hosting/ContendHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Data/Features.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattleBeforeDeployPanel.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/ContendPanel/UiContendWatchBattleResultPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/UiContendBattleResultPanel.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "engine/widget/Widget.h"

using hosting::tap;

static constexpr int kCheckSeconds = 30;
static constexpr float kLoneWaitSeconds = 10, kBattleStartSeconds = 20;
static constexpr int kMostStarts = 4;

bool ContendHosting::checkCanContend()
{
    // Checks are 30 seconds apart, whether or not the last one found work: after one at 1000 the
    // next that counts is at 1030. forget sets the time to 0, so the first check after it is not
    // held back.
    if (serverNow() - lastCheckTime < kCheckSeconds)
        return false;
    lastCheckTime = serverNow();
    elapsed = 0;
    return beginIf(
        isFeatureOpen(kContestFeature) && contest().isInContendTime() && propBag().getItemCount(kContestTicket) >= 1);
}

void ContendHosting::takeStep(float dt)
{
    elapsed += dt;
    // This keeps the base's limit of 300 seconds from ending a run that spans several battles.
    // runTime still adds up while no step is taken, so a loading overlay that stays for 300
    // seconds ends the task all the same.
    runTime = 0; // each of its steps has a limit, and leaves the queue then
    // The order matters where steps share a number. For kQueued the formation panel is dealt with
    // before the queue is judged, and for kDeployed cancelBattle looks for a vanished opponent
    // before autoSkill looks for the battle.
    if (enterManorStage() || moveToContend() || openContendPanale() || requestChanllege() || leaveFormation()
        || cancelChanllege() || cancelConfirm() || cancelFinish() || requestWatcher() || watcherInspire()
        || watcherFinish() || startBattle() || cancelBattle() || autoSkill() || battleFinish() || checkContinue())
        return;
    const bool isOverdue = elapsed > kLongestWaitSeconds && !hosting::isInStage(kBattleStage);
    // The player may still stand in the queue on the server, and closing the panels alone would
    // not take him out of it.
    if (isOverdue)
        contest().requestContendCancelChallengeWaiting();
    if (isOverdue || step == kDone) {
        // The 30 seconds until the next check count from the end of the run, not from its
        // beginning.
        lastCheckTime = serverNow();
        giveUp(kStepSeconds);
    }
}

bool ContendHosting::moveOn(Step next)
{
    // goTo alone does not do this, so the steps up to the hall share one time limit.
    elapsed = 0;
    return goTo(next);
}

// --- Into the queue, and out of it

bool ContendHosting::moveToContend()
{
    static constexpr int kContestHall = 11;
    if (step != kAtHome)
        return false;
    Manor::getInstance()->fastMoveToManorStaticBuilding(kContestHall, true);
    return goTo(kAtTheBuilding);
}

bool ContendHosting::openContendPanale()
{
    if (step != kAtTheBuilding)
        return false;
    tap(Manor::getInstance()->getContendBuildingNode());
    return goTo(kInTheHall);
}

bool ContendHosting::requestChanllege()
{
    if (step != kInTheHall)
        return false;
    // A player who already waits must not press the join button again. If the tap fails, the
    // answer is false, the step stays, and it is tried again in the next frame.
    return contest().isWaittingContend() ? goTo(kQueued) : tap(kUiContendPanel, "btn_join_battle") && moveOn(kQueued);
}

/// It opens in place of the queue while the player has saved no team.
bool ContendHosting::leaveFormation()
{
    if (step != kQueued || !isPanelOpen(kUiHeroDeployPanel))
        return false;
    // checkCanContend does not ask for a saved team, so a later run could end at this same panel.
    // Hence the task is closed at the manager too, and not merely finished.
    HostingManager::getInstance()->closeHosting(kHostingContend);
    return giveUp(kStepSeconds);
}

bool ContendHosting::cancelChanllege()
{
    const S2CContendWait& queue = contest().waiting;
    // He leaves only if he stands in the queue, at most one player waits, and this has lasted 10
    // seconds. elapsed leaves out the 2 second delay after joining, so about 12 seconds really
    // pass.
    if (step != kQueued || queue.waitingPlayers > 1 || queue.ownPlace == 0 || elapsed < kLoneWaitSeconds
        || !isPanelOpen(kUiContendPanel))
        return false;
    tap(kUiContendPanel, "btn_exit_contend_wait");
    return moveOn(kLeavingQueue);
}

bool ContendHosting::cancelConfirm()
{
    if (step != kLeavingQueue || !isPanelOpen(kUiMessageBoxPanel))
        return false;
    tap(kUiMessageBoxPanel, "btn_sure");
    return moveOn(kLeftQueue);
}

bool ContendHosting::cancelFinish()
{
    if (step != kLeftQueue || !isPanelOpen(kUiContendPanel))
        return false;
    return tap(kUiMessageBoxPanel, "btn_sure") ? waitFor() : closeHall(); // a notice had covered the question
}

bool ContendHosting::closeHall()
{
    tap(kUiContendPanel, "btn_close");
    lastCheckTime = serverNow();
    return moveOn(kDone);
}

// --- Watching others

bool ContendHosting::requestWatcher()
{
    static constexpr int kFarBack = 3, kBattleRuns = 2;
    // From the third place on there is time to watch a running battle; in the first or second he
    // stays in the hall. The tap precedes moveOn, so without the button the step remains kQueued.
    return step == kQueued && contest().waiting.ownPlace >= kFarBack && contest().state.state == kBattleRuns
        && tap(kUiContendPanel, "btn_watch_battle") && moveOn(kWatching);
}

bool ContendHosting::watcherFinish()
{
    const auto* result = hosting::findBattlePanel<UiContendWatchBattleResultPanel>(kUiContendWatchBattleResultPanel);
    if (step != kWatching || !result)
        return false;
    // The back button is left alone until the animation ends; the step stays the same and looks
    // again after the delay.
    if (result->isPlayingAnimation())
        return waitFor();
    tap(kUiContendWatchBattleResultPanel, "btn_back");
    // Back in the queue the clock starts anew, and with it the 10 seconds of waiting alone.
    return moveOn(kQueued);
}

// --- The own battle

bool ContendHosting::startBattle()
{
    const auto* deployment = findOpenPanel<UiBattleBeforeDeployPanel>();
    if ((step != kQueued && step != kWatching) || !deployment) // what it wanted to watch may have been over
        return false;
    // This counts visits to the step, not battles: a panel that is still animating at the first
    // visit and is pressed at the second adds 2. checkContinue compares the sum with kMostStarts.
    ++startCount;
    if (deployment->isPlayingAnimation())
        return waitFor();
    tap(kUiBattleBeforeDeployPanel, "btn_fight");
    return moveOn(kDeployed);
}

bool ContendHosting::cancelBattle()
{
    if (step != kDeployed)
        return false;
    if (hosting::isLastOpened(kUiContendPanel)) // the opponent has left
        return moveOn(kQueued);
    // autoSkill leaves this step as soon as the battle is there, so after more than 20 seconds
    // here it has not begun. Until then the answer has to be false, or autoSkill, later in the
    // row, would never get its turn.
    if (elapsed <= kBattleStartSeconds)
        return false;
    contest().requestContendCancelChallengeWaiting();
    return moveOn(kDone);
}

bool ContendHosting::battleFinish()
{
    const auto* result = hosting::findBattlePanel<UiContendBattleResultPanel>(kUiContendBattleResultPanel);
    if (step != kFighting || !result)
        return false;
    if (result->isPlayingAnimation())
        return waitFor();
    tap(kUiContendBattleResultPanel, "btn_back");
    return moveOn(kBack);
}

bool ContendHosting::checkContinue()
{
    if (step != kBack || !isPanelOpen(kUiContendPanel))
        return false;
    // A place other than 0 means that he is already queued, so the join button is not pressed.
    if (contest().waiting.ownPlace != 0)
        return moveOn(kQueued);
    // startCount is cleared only by forget, so starts of earlier runs count here as well.
    if (startCount >= kMostStarts)
        return closeHall();
    tap(kUiContendPanel, "btn_join_battle");
    return moveOn(kQueued);
}
