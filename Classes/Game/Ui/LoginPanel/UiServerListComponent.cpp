/*
 * Holds the chosen zone and leads the player into it, one answer at a time. tryEnterGameServer()
 * asks the gateway to select the zone, kZoneSelected makes onRecvEnter() connect to the game
 * server, and kGameConnectionOpened makes onConnetServerResult() ask for entry and start the
 * guard. A refusal or an expired guard goes back through leaveGameServer(). The steps share only
 * zoneIndex and isConnected, and each looks the zone up again with getZone().
 */
#include "Game/Ui/LoginPanel/UiServerListComponent.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/AutoNymPanel/Kinds.h"
#include "Game/Ui/Common/Overlays/UiCircularLoading.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/UiLoginPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kEnterSound = 1158;
static constexpr int kClosedState = 2;
static constexpr int kZoneClosedText = 661;
// Both stopGuard() and isEntering() find the guard by this tag, so no other action on boundNode
// may use it.
static constexpr int kGuardTag = 32;
static constexpr float kGuardSeconds = 60;

// Observed from construction on, not from the first showing. A message can thus come before there
// is a node, which is why stopGuard() tests boundNode.
UiServerListComponent::UiServerListComponent()
{
    observe(kGameConnectionOpened, &UiServerListComponent::onConnetServerResult);
    observe(kZoneChosen, &UiServerListComponent::onRecvClickZoneItem);
    observe(kZoneSelected, &UiServerListComponent::onRecvEnter);
    observe(kPlayerRefused, &UiServerListComponent::onPlayerLogonFail);
    observe(kPlayerHasNoRole, &UiServerListComponent::onPlayerCreateRole);
}

void UiServerListComponent::onInit()
{
    // Silent here, because tryEnterGameServer() plays its own sound once the way in is free.
    bindClick("btn_enter", [this] { onClickEnter(); }, kNoSound);
    auto* select = getWidget<engine::Button>("btn_selectSever");
    select->setGrowsWhenPressed(false);
    bindClick(select, [this] { onClickSelectServer(); });
    bind(view.name, "txt_zoneName");
    bind(view.number, "txt_serverName");
    view.numberFormat = kZoneFormat;
    bindAll(view.states, "img_zoneState_%d");
}

void UiServerListComponent::onShow()
{
    UiBindComponent::onShow();
    isConnected = false;
    const int account = LoginProcessor::sharedLoginProcessor()->accountId;
    // Stores the current account and compares it with the previous one in a single step. The
    // initial -1 differs from an account such as 7, so the first showing takes the default zone;
    // the next one with 7 keeps the choice if its index is still in the list.
    if (std::exchange(accountId, account) == account && getZone())
        onRecvClickZoneItem(zoneIndex); // he keeps the one that he has chosen
    else
        onZoneListResult();
}

// --- The chosen zone

const ZoneItem* UiServerListComponent::getZone() const
{
    const LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    // With 5 zones the indices 0 to 4 are valid; -1, which stands for no default zone, gives null
    // like any other index outside.
    return zoneIndex >= 0 && zoneIndex < login->zoneCount ? &login->zones[zoneIndex] : nullptr;
}

void UiServerListComponent::onZoneListResult()
{
    const ZoneItem* zone = findDefaultZone();
    int index = zone ? LoginProcessor::sharedLoginProcessor()->getZoneIdxbyId(zone->iid) : -1;
    onRecvClickZoneItem(index);
    endWait();
}

void UiServerListComponent::onRecvClickZoneItem(int index)
{
    zoneIndex = index;
    if (const ZoneItem* zone = getZone())
        view.show(*zone);
    else
        view.clear();
}

void UiServerListComponent::onClickSelectServer() { openPanel(kUiLoginServerListPanel); }

// --- The way in

void UiServerListComponent::onClickEnter()
{
    if (!UiManager::getInstance()->getUi<UiLoginPanel>(kUiLoginPanel)->checkConsent())
        return;
    const LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    const ZoneItem* zone = getZone();
    // The order matters: a closed zone is reported before the player is sent to another panel, and
    // only when neither case applies does the entry begin.
    if (zone && zone->state == kClosedState)
        showMessageBox(0, kZoneClosedText, nullptr, nullptr);
    else if (login->isOpenClientAvoidIndulge() && login->verifyIdCardInfo() == 0)
        openPanel(kUiAutoNymPanel);
    else
        tryEnterGameServer();
}

void UiServerListComponent::tryEnterGameServer()
{
    playSound(kEnterSound);
    const ZoneItem* zone = getZone();
    if (!zone)
        return;
    // The game server is already reached, so the gateway is not asked again. Without a player id
    // the request for entry is repeated; with one there is nothing left to send.
    if (isConnected) {
        if (player().role.playerId == 0)
            player().requestEnterGame(zone->serverId);
        else
            beginWait(); // for the rest of his data
        return;
    }
    UiCircularLoading::beginWithSpinner(); // connecting will hold up the frames
    user().setServerID(zone->serverId);
    user().setServerName(std::string(engine::fieldText(zone->name)));
    user().setServerIId(zone->iid);
    LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    login->requestSelectZone(login->accountId, zone->iid);
}

/// "1,0,1": one number a camp. Camps without one are open.
static void readCampFlags(std::string_view list)
{
    auto& flags = user().zoneFlags;
    // Set first, so that camps behind the end of the list keep the 1.
    std::ranges::fill(flags, 1);
    // For "1,0,1" the numbers start at 0, 2 and 4. The last has no comma, so its end is the size,
    // 5, and from becomes 6, which ends the loop. Numbers beyond the size of flags are ignored,
    // and an empty place between two commas reads as 0.
    for (size_t from = 0, camp = 0; from < list.size() && camp < std::size(flags); ++camp) {
        const size_t to = std::min(list.find(',', from), list.size());
        flags[camp] = std::atoi(std::string(list.substr(from, to - from)).c_str());
        from = to + 1;
    }
}

void UiServerListComponent::onRecvEnter()
{
    const ZoneItem* zone = getZone();
    if (!zone)
        return;
    readCampFlags(engine::fieldText(zone->flagList));
    const std::string host(engine::fieldText(zone->host));
    LoginProcessor::sharedLoginProcessor()->requestLoginGameServer(
        host.c_str(), static_cast<unsigned short>(zone->port));
}

void UiServerListComponent::onConnetServerResult(int isOpen)
{
    const ZoneItem* zone = getZone();
    isConnected = zone && isOpen > 0;
    // An older guard must not run on into this attempt, or it would cut the new connection short.
    stopGuard();
    if (!isConnected) {
        endWait();
        showMessageBox(0, kNoServerText, nullptr, nullptr);
        return;
    }
    player().requestEnterGame(zone->serverId);
    startGuard();
}

void UiServerListComponent::onPlayerLogonFail() { leaveGameServer(); }

// Creating a role may take longer than the guard allows, so it is stopped; the connection stays
// open.
void UiServerListComponent::onPlayerCreateRole() { stopGuard(); }

// The guard goes first, so that it cannot fire a second retreat. With isConnected false, the next
// click starts again at the gateway. A negative gatewayIndex after the reconnect means that no
// gateway was reached, and the login panel is told so.
void UiServerListComponent::leaveGameServer()
{
    stopGuard();
    endWait();
    isConnected = false;
    LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    login->reconnectGateway();
    if (login->gatewayIndex < 0)
        UiManager::getInstance()->getUi<UiLoginPanel>(kUiLoginPanel)->NetLoseConnected();
}

// --- The guard: a game server that takes too long is left

void UiServerListComponent::startGuard()
{
    HelperUtils::performFuntionDelay(boundNode, [this] { leaveGameServer(); }, kGuardSeconds, kGuardTag);
}

void UiServerListComponent::stopGuard()
{
    if (boundNode)
        boundNode->stopActionByTag(kGuardTag);
}

// There is no flag for this state: the guard action itself is the state, and it ends with
// stopGuard() or when its 60 seconds are over.
bool UiServerListComponent::isEntering() const { return boundNode && boundNode->getActionByTag(kGuardTag); }
