/*
 * Carries out a notice that the player has agreed to. followNotice() first asks whether the
 * present stage lets him go, leaving a watched battle if need be, then turns the kind of notice
 * into a request to the server. User and CountryWarProcessor carry the chosen battle over to what
 * comes next, so their fields are set before the request is sent.
 */
#include "Game/Ui/BigEventPanel/ConfirmedNotice.h"

#include "Game/Framework/CountryWarStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/NoticeRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static constexpr int kMarchSound = 1144;
static constexpr int kConvoyInvitation = 0, kTransferRobbed = 3, kBattleFought = 5; // kinds of notices
static constexpr int kDevelopmentBattle = 9;

static bool isOnMap(int stage) { return stage == kCountryWarStage || stage == kVersusStage; }

static void followConvoy(int convoyId, bool mayProtect)
{
    // The right to protect isn't enough: the request to defend goes out just for the captain of
    // the player's own group, and anybody else becomes a watcher.
    const int captain = convoys().getCaptainIdInMembers(convoys().ownGroup.members);
    if (mayProtect && captain == player().role.playerId)
        battle().requestConvoyProtect(convoyId);
    else
        countryWar().requestWatcherEnterConvoyBattle(convoyId);
}

/// The player's own city is defended, another one's battle is watched.
static void followBattle(const ConfirmNoticeEvent& notice)
{
    CountryWarProcessor* war = CountryWarProcessor::sharedCountryWarProcessor();
    // Such a battle is found by its own id, so neither city nor slot is recorded.
    if (notice.subKind == kDevelopmentBattle) {
        war->requestWatcherEnterDevelopBattle(notice.battleId);
        return;
    }
    // Both ways below concern this city and slot, so they are noted before the branch.
    war->currentCityId = notice.targetId;
    war->currentSlot = notice.secondValue;
    if (notice.ownerId == player().role.playerId) {
        // The type and the protect flag are in place before the requests, so that an answer finds
        // the player as a defender.
        user().setCurrentBattleType(kCaptureBattle);
        user().setIsCaptureProtect(true);
        war->requestSlotInfo(notice.targetId, notice.secondValue);
        battle().requestCaptureRobProtect();
        return;
    }
    user().setCurrentBattleType(kWatchedBattle);
    user().setWatcherType(0);
    war->requestWatcherEnterCaptureBattle(notice.targetId, notice.secondValue);
}

static void answerCall(const ConfirmNoticeEvent& notice)
{
    switch (notice.kind) {
    case 1:
    case 2:
        // Kinds 1 and 2 both lead to a convoy, but kind 1 alone allows its defence.
        return followConvoy(notice.targetId, notice.kind == 1);
    case kTransferRobbed:
        return battle().requestTransferRobProtect(notice.targetId);
    case 4:
        return battle().requestResourceGatherRobProtect(notice.targetId);
    case kBattleFought:
        return followBattle(notice);
    default:
        return;
    }
}

/// False when the present battle is the player's own.
static bool leaveWatchedBattle()
{
    if (user().getCurrentBattleType() != kCaptureBattle && user().getWatcherType() != 0)
        return false;
    countryWar().requestWatcherLeaveBattle();
    if (auto* map = dynamic_cast<CountryWarStage*>(GameManager::getInstance()->getStage(kCountryWarStage)))
        map->setRevertStack(true, true);
    closePanel(kUiBattleWatchPanel);
    closePanel(kUiCountryWarCityPanel);
    return true;
}

void followNotice(const ConfirmNoticeEvent& notice)
{
    const int stage = GameManager::getInstance()->getcurrStage();
    // From the manor and the hegemony stage he sets out with a sound, from a map without one. On
    // the battle stage leaveWatchedBattle() runs as part of the test and must succeed; from any
    // other stage the notice is ignored.
    if (stage == kManorStage || stage == kHegemonyStage)
        playSound(kMarchSound);
    else if (!isOnMap(stage) && (stage != kBattleStage || !leaveWatchedBattle()))
        return;
    // An invitation ends with the list of groups: no request is sent and no wait begins.
    if (notice.kind == kConvoyInvitation) {
        openPanel(kUiConvoyGroupListPanel);
        return;
    }
    // Kinds above 5 have nothing to follow, and a robbed transfer can be answered from a map
    // alone.
    if (notice.kind > kBattleFought || (notice.kind == kTransferRobbed && !isOnMap(stage)))
        return; // it only tells
    if (stage != kBattleStage) {
        // After the fight his windows would come back without their subject, and so would one that he opens while he
        // waits. The one in which he waits for a battle tells the server that he leaves: that must come first.
        UiManager::getInstance()->closeNormalPanels();
        beginWait();
    }
    // Comes after the windows are closed and the wait has begun.
    answerCall(notice);
}
