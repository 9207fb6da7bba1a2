#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/Net.h"

#include <array>

struct UserLoginItem;
class UiBindComponent;

/// The screen of the login stage: it holds the connection to the gateway, and shows one of its parts at a time: the
/// resource update, the forms of the client's own accounts, the server list.
class UiLoginPanel : public UiTemplate, public NetListener {
public:
    UiLoginPanel();
    ~UiLoginPanel() override;

    void tryToConnectToGateWay();
    void hideAllUI();
    /// The player lets an update come.
    void checkUpdateRes();
    void showResourceDownload() { checkUpdateRes(); }
    void purgePatchPkgAndReloadCfgs();

    /// Whether the player agreed to the terms; if not, a tip asks for it.
    bool checkConsent() const;

    void NetLoseConnected() override; // the gateway
    void NetHasConnected() override { }
    /// While the login stage still waits for the player's data, tells his story or makes his role.
    void onGameConnectionLost();

protected:
    void bindMembers() override;
    void onShow() override;
    void onClose() override;
    void onLoadExternRes() override;
    void onUnLoadExternRes() override;

private:
    enum Part {
        kSelect,
        kAccountList,
        kMobileLogin,
        kOrdinaryLogin,
        kOrdinaryRegister,
        kTouristBind,
        kServerList,
        kResourceDownload,
        kPartCount,
    };
    void setUpSdks();
    void createParts();
    void bindLinks();
    void bindButtons();
    void showOnly(Part part);
    void syncConsent();

    // The way in, step by step.
    void reconnect();
    void connectToGateway();
    void askToRetry(int textId);
    void reviewServerConnect();
    void onReviewStatusChanged();
    void checkUpdateOver();
    void handleCfgsLoaded();
    void setVersionStauts();
    void loginResult(const char (&account)[32]);
    void showLoginServerList();
    void showNotice();
    void showAccount();

    void onClickStart();
    void onClickNotice();
    void onClickCadpa();
    void onClickChangeAccount();
    void onClickBindAccount();
    void onClickDelAccount();
    void onClickJoinGroup();
    void onClickFixVersion();

    // Between the forms of the own accounts.
    void showOwnAccounts();
    void showAccountListUI();
    void showSelectUI();
    void showMobileLoginUI();
    void showOrdinaryLoginUI();
    void showOrdinaryRegisterUI();
    void showTouristBindUI(const UserLoginItem* login);

    engine::Widget* btnNotice = nullptr;
    engine::Widget* btnChangeAccount = nullptr;
    engine::Widget* btnBindAccount = nullptr;
    engine::Widget* btnDelAccount = nullptr;
    engine::Widget* btnFixVersion = nullptr;
    engine::Widget* btnJoinGroup = nullptr;
    engine::Widget* btnStartGame = nullptr;
    engine::Widget* btnCadpa = nullptr;
    engine::Text* txtAccount = nullptr;
    engine::Text* txtVersion = nullptr;
    engine::Text* txtInfo = nullptr; // while it connects
    engine::CheckBox* consent = nullptr;
    std::array<engine::RefPtr<UiBindComponent>, kPartCount> parts;
    UiBindComponent* lightEffect = nullptr;

    bool zoneListShown = false;
    bool patchPurged = false; // until the tables have been read again

    // Once in the life of the panel, however often its layout is built anew.
    bool sdksReady = false;
    bool noticesRequested = false;
};
