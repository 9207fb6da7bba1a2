/*
 * Sends off the player's convoy on the world map, collecting waiting awards first. The steps go
 * from the map to the group panel, from there to the awards and back, then create a group if there
 * is none, choose the convoy, confirm it and close the panel. Progress is read from the server's
 * data on the own group and convoy, not only from the step number. When no step can act, the task
 * gives up at once instead of waiting for a screen.
 */
#include "Game/Assistance/Hosting/CountryConvoyHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupAwardListPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMap.h"

using hosting::findShown;
using hosting::tap;

// Ids start at 1; anything lower means that there is no group, or below, no convoy.
static bool isInGroup() { return convoys().ownGroup.groupId >= 1; }
static bool isUnderWay() { return convoys().ownConvoy.convoyId >= 1; }

static bool mayConvoy()
{
    return CountryManager::getInstance()->isInConvoyTime() && propBag().getItemCount(kConvoyToken) >= 1;
}

// isCheckDue stands first so that it receives dt at every call. The other tests run only when it
// says that a check is due.
bool CountryConvoyHosting::checkCanConvoy(float dt) { return beginIf(isCheckDue(dt) && mayConvoy() && !isUnderWay()); }

void CountryConvoyHosting::takeStep(float)
{
    // The awards come before the convoy, so they are collected even if no convoy can be started
    // afterwards. The award tips have to be cleared before the list beneath them is closed.
    if (!(enterCountryStage() || checkOpenConvoyPanel() || checkOpenConvoyAwardPanel() || checkReceiveConvoyAward()
            || checkCloseAwardAllTipsPanel() || checkCloseAwardPanel() || checkCreateConvoyGroup()
            || checkStartCoinConvoy() || checkConfirmStartConvoy() || closeConvoyPanel() || moveToConvoyTroop()))
        giveUp();
}

bool CountryConvoyHosting::checkOpenConvoyPanel()
{
    engine::Node* button
        = step == kOnTheMap ? hosting::find(kUiCountryWarMainPanel, "countrywar_task_item,btn_convoy") : nullptr;
    if (!button)
        return false;
    // The group list is asked for before the panel opens, because the steps after it depend on the
    // own group.
    convoys().requestConvoyGroupList();
    return tap(button) && goTo(kAtTheGroup);
}

bool CountryConvoyHosting::checkOpenConvoyAwardPanel()
{
    return step == kAtTheGroup && RedDotManager::getInstance()->isConvoyAwardEnable()
        && tap(findShown(kUiConvoyGroupPanel, "btn_convoy_awards")) && goTo(kAtTheAwards);
}

bool CountryConvoyHosting::checkReceiveConvoyAward()
{
    // The step number does not change, so one award is taken per turn. Once a tap fails, the
    // following steps clear the tips and close the list.
    const auto* awards = findOpenPanel<UiConvoyGroupAwardListPanel>();
    return step == kAtTheAwards && awards && tap(findNodeByPath(awards->getReceivableListItem(), "btn_recieve"))
        && waitFor();
}

bool CountryConvoyHosting::checkCloseAwardPanel()
{
    return step == kAtTheAwards && tap(kUiConvoyGroupAwardListPanel, "btn_close") && goTo(kAtTheGroup);
}

bool CountryConvoyHosting::checkCreateConvoyGroup()
{
    // The step stays at kAtTheGroup. After the delay the server's answer shows in isInGroup, and
    // checkStartCoinConvoy takes over; without a group neither step acts, and the task gives up.
    return step == kAtTheGroup && !isInGroup() && tap(findShown(kUiConvoyGroupPanel, "btn_convoy_create_team"))
        && waitFor();
}

bool CountryConvoyHosting::checkStartCoinConvoy()
{
    if (step != kAtTheGroup)
        return false;
    // Time and token are tested again, since either may have run out since the task was chosen.
    // finish answers true, which keeps takeStep from giving up as well.
    if (!mayConvoy())
        return finish();
    return isInGroup() && !isUnderWay() && tap(kUiConvoyGroupPanel, "convoy_select_2,layout_touch") && goTo(kAsked);
}

bool CountryConvoyHosting::checkConfirmStartConvoy()
{
    // If the group has gone or a convoy is already on its way, the question is not confirmed, and
    // the task gives up with the box still unanswered.
    return step == kAsked && isInGroup() && !isUnderWay() && tap(kUiMessageBoxPanel, "btn_sure") && goTo(kSent);
}

bool CountryConvoyHosting::closeConvoyPanel()
{
    if (step != kSent)
        return false;
    if (tap(kUiMessageBoxPanel, "btn_sure")) // a notice had covered the question
        return waitFor();
    hosting::press(kUiConvoyGroupPanel, "btn_close");
    // The step moves on whatever the press did, so closing is tried once.
    return goTo(kClosed, 1);
}

bool CountryConvoyHosting::moveToConvoyTroop()
{
    // The convoy's id is needed to find its troop. If the server has reported no convoy by now, no
    // step acts and the task gives up.
    if (step != kClosed || !isUnderWay())
        return false;
    // The troop may not be on the map yet; then the view stays where it is, and the task finishes
    // all the same.
    if (const auto* troop
        = CountryWarConvoyTroopManager::getInstance()->getCountryWarTroopInfo(convoys().ownConvoy.convoyId))
        CountryWarMap::getInstance()->setFastMove(troop->getTroopPosition());
    return finish();
}
