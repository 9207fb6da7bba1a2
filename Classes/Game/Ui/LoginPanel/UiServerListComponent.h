#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/LoginPanel/ZoneView.h"

/// The chosen zone, and the way into it: from the gateway to its game server, and back when that fails.
class UiServerListComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/loginAccount/serverListPanel.csb";
    UiServerListComponent();
    void onInit() override;
    void onShow() override;
    void onZoneListResult();

    /// From the open game connection until the player's data are there, or it turns out that he has no role.
    bool isEntering() const;
    /// Back to the gateway, where the account is still logged in.
    void leaveGameServer();

private:
    void onClickSelectServer();
    void onClickEnter();
    void tryEnterGameServer();
    void onRecvClickZoneItem(int index);
    void onRecvEnter();
    void onConnetServerResult(int isOpen);
    void onPlayerLogonFail();
    void onPlayerCreateRole();

    const ZoneItem* getZone() const; // null when there is none
    void startGuard();
    void stopGuard();

    ZoneView view;
    int zoneIndex = 0; // in the zone list
    int accountId = -1; // whose choice it is
    bool isConnected = false; // to the game server
};
