/*
 * Shows the loading panel while the next stage fetches its data, then starts that stage. The start
 * notes the target id, and from then on the frame update moves the bar and polls the target. The
 * switch needs both a full bar and a ready target, so the slower of the two decides.
 */
#include "Game/Framework/LoadStage.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/UiManager.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "Game/Ui/StageLoadingPanel/UiStageLoadingPanel.h"

// At 3 per second the bar is full after a third of a second, the shortest time this screen stays.
static constexpr float kProgressPerSecond = 3;
static constexpr float kPreloadFrom = 0.1f;

void LoadStage::onStart(const void* data, int a, int)
{
    MessageCenter::sharedMessageCenter()->addObserver(this, &LoadStage::onReconnected, kReconnected);
    UiManager* panels = UiManager::getInstance();
    panels->closeUi(kUiFriendChallengePanel);
    if (!data)
        return; // goes on to where it was going before
    previousId = a;
    nextId = *static_cast<const int*>(data); // the caller's variable may be gone by the next frame
    progress = 0;
    panels->openUi(kUiStageLoadingPanel);
    panels->openUi(kUiGameTouchEffect);
    endWait();
    preloadStarted = false;
}

void LoadStage::onEnd()
{
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    UiManager::getInstance()->clearStack(false);
    MessageCenter::sharedMessageCenter()->dumpAllObservers();
}

void LoadStage::breathe(float dt)
{
    progress += dt * kProgressPerSecond;
    GameManager* game = GameManager::getInstance();
    UiManager* panels = UiManager::getInstance();
    if (auto* panel = panels->getUi<UiStageLoadingPanel>(kUiStageLoadingPanel); panel && panel->isOpen())
        panel->updateProgress(progress * 100);
    GameStage* next = game->getStage(nextId);
    if (!next)
        return;
    // With frames of 0.016 s the progress goes 0.048, 0.096, 0.144, so the third frame starts the
    // preload and the fourth is the first to poll it.
    if (!preloadStarted) {
        if (progress > kPreloadFrom) {
            next->startPreload();
            preloadStarted = true;
        }
        return;
    }
    const bool ready = next->preloadUpdate(dt);
    if (progress < 1)
        return;
    if (!ready) {
        // The answer that it waits for will not come over a lost connection.
        if (game->isNetLosed() && !panels->isUiOpen(kUiLoseConnectPanel))
            panels->openUi(kUiLoseConnectPanel);
        return;
    }
    panels->closeUi(kUiStageLoadingPanel);
    game->startStage(nextId);
    post(kStageStarted);
}

/// What the next stage waited for when the connection was lost is asked anew.
void LoadStage::onReconnected(const S2CPlayerValue& answer)
{
    GameStage* next = GameManager::getInstance()->getStage(nextId);
    // Before the preload has started there is nothing to repeat, since startPreload will send its
    // own request. An answer other than 0 is ignored.
    if (answer.value == 0 && next && preloadStarted)
        next->resumePreload();
}

static const RegisterStage<LoadStage> kRegistration(kLoadStage);
