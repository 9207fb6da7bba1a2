/*
 * Follows a battle from the notice to the result. Step 0 accepts; after that no step is tested,
 * and each turn tries to cancel, inspire, send soldiers and leave, in that order. A turn without
 * action is normal here and does not give up. Once accepted, the task ends when no battle is on
 * after the start time, or when passBattle() has pressed a button.
 */
#include "Game/Assistance/Hosting/CountryWatcherHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/BigEventPanel/UiBigEventPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"

static constexpr float kBattleStartSeconds = 3;

/// The button of a notice that invites to a battle; null while none shows.
static engine::Node* findInvitation()
{
    static constexpr int kEntering = 1, kShown = 2;
    const auto* notices = findOpenPanel<UiBigEventPanel>();
    if (!notices)
        return nullptr;
    const int type = notices->getConfirmNotifyType();
    const int state = notices->getConfirmNotifyStatus();
    const bool invites = type != 1 && type != 3 && (state == kEntering || state == kShown);
    return invites ? hosting::find(kUiBigEventPanel, "btn_confirm") : nullptr;
}

bool CountryWatcherHosting::checkCanWatcher() { return beginIf(findInvitation()); }

void CountryWatcherHosting::takeStep(float dt)
{
    elapsed += dt;
    // Else it waits for the battle's end: until then no task can do anything, and this one leaves the result.
    [[maybe_unused]] const bool hasActed = checkWatcherInvide() || checkWatcherCancel() || checkWatcherInspire()
        || checkWatcherSupport() || checkWatcherFinish();
}

bool CountryWatcherHosting::checkWatcherInvide()
{
    if (step != 0)
        return false;
    // The same instance serves later runs, so the old time must go. The notice is searched again
    // below, as it may have closed since the check.
    elapsed = 0;
    return hosting::tap(findInvitation()) ? goTo(1, 3) : finish(0);
}

bool CountryWatcherHosting::checkWatcherCancel()
{
    // Without the wait, the stage from before the battle would end the task at once.
    return elapsed >= kBattleStartSeconds && !hosting::isInStage(kBattleStage) && finish();
}

bool CountryWatcherHosting::checkWatcherSupport()
{
    const auto* watch = hosting::findBattlePanel<UiBattleWatchPanel>(kUiBattleWatchPanel);
    return watch && watch->isSupportable() && HelperUtils::Random(0, 99) <= 50
        && hosting::tap(kUiBattleWatchPanel, "btn_send_soldiers") && waitFor();
}

bool CountryWatcherHosting::checkWatcherFinish() { return hosting::passBattle() && finish(); }
