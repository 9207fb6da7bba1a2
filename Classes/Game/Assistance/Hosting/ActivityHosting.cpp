// The award tasks that work in the activity window.

#include "Game/Assistance/Hosting/AwardHosting.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Tips/Kinds.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/ActivityPanel/UiActivityStartWishPanel.h"

using hosting::press;
using hosting::tap;

static const RedDotManager& dots() { return *RedDotManager::getInstance(); }
static const UiActivityPanel* window() { return findOpenPanel<UiActivityPanel>(); }

// Needs a screen without open panels; otherwise the task falls through its chain and gives up.
bool AwardHosting::openActivityPanel() { return getLastOpenedUi() == -1 && openFromMainScreen("btn_award"); }

bool AwardHosting::switchActivityPage(int category)
{
    // With the window missing at step 2, no later method of the wish or online chain answers
    // either, so takeStep gives up.
    if (step != 2 || !window())
        return false;
    // Set before the page is compared: if the right page is already shown, false lets the next
    // method of the chain work at step 3 in the same turn. Otherwise the row is pressed and the
    // turn ends.
    step = 3;
    const std::string row = formatted("activity_category_%d", category);
    if (window()->getSelectedActivityTypeName() == row)
        return false;
    press(kUiActivityPanel, row);
    return waitFor();
}

// --- Signing in. The window opens with its calendar.

bool AwardSignHosting::checkCanAwardSign() { return beginIf(dots().isSignAwardTipsActived()); }

// The steps run from 1 to 4. If no announcement shows at step 3, closeAwardAllPanel still moves on
// to 4 and the window is closed in the same turn.
bool AwardSignHosting::collect()
{
    return (checkJumpToManorStage() && waitFor()) || openActivityPanel() || recieveAwardSign()
        || closeAwardAllPanel(3, 4) || closeActivityPanel();
}

bool AwardSignHosting::recieveAwardSign()
{
    if (step != 2 || getLastOpenedUi() != kUiActivityPanel)
        return false;
    // With the window on top but no award reported, the task waits at step 2 instead of pressing.
    if (!dots().isSignAwardTipsActived() || !window())
        return waitFor();
    // Pressed directly and not through receiveIn, so it is not counted as a refusal and this task
    // never rests.
    press(kUiActivityPanel, window()->getSignAwardRecieveAbleItemName());
    return goTo(3);
}

bool AwardSignHosting::closeActivityPanel() { return leave(kUiActivityPanel, 4); }

// --- Wishes

static const WishEntry* wishIn(int slot) { return window() ? window()->getWishEntry(slot) : nullptr; }

// The button has the same name in each slot, so the slot's node comes first, as in
// "wishGiftItem2,btnStartWish".
static bool tapInSlot(int slot, const char* button)
{
    return tap(kUiActivityPanel, formatted("wishGiftItem%d,%s", slot, button));
}

bool AwardWishHosting::checkCanAwardWish() { return beginIf(dots().isWishGiftTipsActived()); }

bool AwardWishHosting::collect()
{
    if (openActivityPanel() || switchWishPage())
        return true;
    // The first method that acts ends the turn, and the next turn starts again at slot 0. While a
    // gift is being chosen the step alone decides, which is why two of the methods ignore their
    // slot. The record is created only for the length of its array.
    for (int slot = 0; slot < std::ssize(S2CWishes {}.wishes); ++slot)
        if (checkReceiveWishAward(slot) || closeAwardAllPanel(kReceived, kAtTheSlots) || checkBeginWishSelectOpen(slot)
            || checkBeginWishSelectSet(slot) || checkBeginWishSelectConfirm(slot))
            return true;
    return closeActivityPanel();
}

bool AwardWishHosting::switchWishPage() { return switchActivityPage(kCategoryWish); }

bool AwardWishHosting::checkReceiveWishAward(int slot)
{
    const WishEntry* wish = step == kAtTheSlots ? wishIn(slot) : nullptr;
    return wish && wish->state == kWishMade && daysUntil(*wish) == 0 && tapInSlot(slot, "btnReceiveWish")
        && goTo(kReceived);
}

bool AwardWishHosting::checkBeginWishSelectOpen(int slot)
{
    const WishEntry* wish = step == kAtTheSlots ? wishIn(slot) : nullptr;
    // Leaves out only wishes still to come: one made with 2 days to go is skipped, while an unmade
    // one or one with 0 days left passes. A due wish is tried by checkReceiveWishAward first.
    return wish && !(wish->state == kWishMade && daysUntil(*wish) > 0) && tapInSlot(slot, "btnStartWish")
        && goTo(kChoosing);
}

bool AwardWishHosting::checkBeginWishSelectSet(int)
{
    const auto* gifts = step == kChoosing ? findOpenPanel<UiActivityStartWishPanel>() : nullptr;
    if (!gifts)
        return false;
    // Moves on before it looks at the selection: if a gift is selected already, false lets
    // checkBeginWishSelectConfirm press in the same turn. Otherwise the first gift is tapped and
    // confirmed in a later turn.
    step = kChosen;
    return gifts->getSelectedCount() == 0 && tap(kUiActivityStartWishPanel, "awardItem_0") && waitFor();
}

bool AwardWishHosting::checkBeginWishSelectConfirm(int)
{
    engine::Node* button = step == kChosen ? hosting::find(kUiActivityStartWishPanel, "btn_startWish") : nullptr;
    if (!button)
        return false;
    // The tap on the gift has opened its tips, which would swallow the next touch.
    for (const int tips : { kUiHeroTipsPanel, kUiItemTipsPanel, kUiPropTipsPanel })
        closePanel(tips);
    return tap(button) && goTo(kAtTheSlots);
}

// Reached only when no slot had anything to do, so the window stays open until all are served.
bool AwardWishHosting::closeActivityPanel() { return leave(kUiActivityPanel, kAtTheSlots); }

// --- The time online

static bool isOnlineAwardWaiting() { return dots().isActivityTipsActived(kActivityOnline); }

bool AwardOnlineHosting::checkCanAwardOnline() { return beginIf(isOnlineAwardWaiting()); }

bool AwardOnlineHosting::collect()
{
    return openActivityPanel() || switchOnlinePage() || recieveAwardOnline() || closeAwardAllPanel(4, 5)
        || closeActivityPanel();
}

bool AwardOnlineHosting::switchOnlinePage() { return switchActivityPage(kActivityOnline); }

bool AwardOnlineHosting::recieveAwardOnline()
{
    // Step 5 follows a closed announcement, so awards are taken in a circle of 4 and 5 until none
    // is waiting. Without an announcement, closeAwardAllPanel returns false at step 5 and the
    // window is closed in that same turn.
    return (step == 3 || step == 5) && isOnlineAwardWaiting() && receiveIn(kUiActivityPanel, "btn_receive");
}

bool AwardOnlineHosting::closeActivityPanel() { return leave(kUiActivityPanel, 5); }
