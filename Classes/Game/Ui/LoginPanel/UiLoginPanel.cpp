/*
 * Drives the login stage by events: a step ends in a request or a post, and the answer enters
 * through one of the methods observed in onShow(). A connection first asks for the version;
 * kLoginMayGoOn then starts the login of a channel, while own accounts wait for the start button.
 * New files pass through reloadConfigs() before they join that path, and the arriving zone list
 * shows the server part. zoneListShown records that this point was reached, until a new layout or
 * reconnect() clears it. Delayed steps carry tags so that a later attempt can cancel them.
 */
#include "Game/Ui/LoginPanel/UiLoginPanel.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/AutoNymPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/CommunityGroup.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/LoginPanel/AccountForms.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/ReturnToLogin.h"
#include "Game/Ui/LoginPanel/UiLoginAgreementPanel.h"
#include "Game/Ui/LoginPanel/UiLoginUserAccountListCompontent.h"
#include "Game/Ui/LoginPanel/UiLoginUserMobileLoginCompontent.h"
#include "Game/Ui/LoginPanel/UiLoginUserResourceDownload.h"
#include "Game/Ui/LoginPanel/UiLoginWelcomePanel.h"
#include "Game/Ui/LoginPanel/UiServerListComponent.h"
#include "Game/Ui/LoginPanel/WebPages.h"
#include "Game/Ui/Screen.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/store/Settings.h"

// Nothing here reads this object; it exists for what its constructor does at static
// initialisation.
static const RegisterUi<UiLoginPanel> kRegistration(kUiLoginPanel);

static constexpr const char* kEffectSheet = "ui/loginAccount/loginAccountEffect.plist";
static constexpr const char* kPatch = "patch.pkg";
static constexpr int kChannelBase = 2000;
static constexpr float kRetryDelay = 0.5f;
static constexpr float kBeforeConnecting = 0.1f; // the picture stands still meanwhile: first it shows why
static constexpr float kAnswerSeconds = 10; // for the version, and for the login of a channel
static constexpr int kVersionWaitTag = 1;
static constexpr int kChannelWaitTag = 2;
static constexpr int kConnectTag = 3;

static constexpr int kNoNetworkText = 126;
static constexpr int kNoGatewayText = 112;
static constexpr int kGuestText = 135;
static constexpr int kFixedText = 731;
static constexpr int kNoConsentText = 1528;
static constexpr int kDeleteAccountText = 1575;

static bool usesOwnAccounts() { return QuickSDK::getInstance()->getChannelType() == QuickSDK::kOwnAccounts; }

static bool hasAgreed() { return engine::settings::getInt(kConsentSetting) == 1; }

UiLoginPanel::UiLoginPanel() = default;
UiLoginPanel::~UiLoginPanel() = default;

// --- Binding

void UiLoginPanel::setUpSdks()
{
    if (std::exchange(sdksReady, true))
        return;
    PlatformUtils::registerThirdPartySdks();
    QuickSDKManager::getInstance()->setupQKSdk();
    VoiceChat::getInstance();
    VoiceChat::specialInit();
}

void UiLoginPanel::bindMembers()
{
    // A new layout starts with the server list hidden, so the flag must not survive from the old
    // one.
    zoneListShown = false;
    setUpSdks();
    bind(txtAccount, "txt_accountid");
    bind(txtVersion, "txt_version");
    bind(txtInfo, "txt_info");
    bind(consent, "CheckBox_1");
    consent->addEventListener([](engine::CheckBox*, engine::CheckBox::Event event) {
        // The comparison stores 1 for a tick and 0 for anything else, and hasAgreed() accepts only
        // 1.
        engine::settings::setInt(kConsentSetting, event == engine::CheckBox::kSelected);
    });
    bindLinks();
    createParts();
    bindButtons();
    txtVersion->setString(HelperUtils::getGameVersion());
}

void UiLoginPanel::bindLinks()
{
    bindClick("txt_publish_number", &openRecordPage, kNoSound);
    bindClick("layout_agreement", &openAgreementPage, kNoSound);
    bindClick("layout_private", &openPolicyPage, kNoSound);

    auto* background = getWidget<engine::ImageView>("bg");
    // The background is only ever enlarged: a window 1600 wide and a picture 1280 wide give a
    // scale of 1.25, while a narrower window leaves it as it is.
    const float wider = engine::Director::getInstance()->getWindowSize().width / background->getContentSize().width;
    if (wider > 1)
        background->setScale(wider);
    // The part is looked up at the click and not here, because createParts() runs after
    // bindLinks() and the entry is still empty now.
    const auto closeList
        = [this] { static_cast<UiLoginUserAccountListCompontent*>(parts[kAccountList].get())->closeArrow(true); };
    bindClick(background, closeList, kNoSound);
}

void UiLoginPanel::createParts()
{
    bindPart(lightEffect, "node_lightEffect", "ui/loginAccount/logoLightEffect.csb");
    lightEffect->playUiAnimation("animation0", true);
    parts[kSelect] = bindPart<UiLoginUserSelectCompontent>("node_select");
    parts[kAccountList] = bindPart<UiLoginUserAccountListCompontent>("node_account_list");
    parts[kMobileLogin] = bindPart<UiLoginUserMobileLoginCompontent>("node_mobile_login");
    parts[kOrdinaryLogin] = bindPart<UiLoginUserOrdinaryLoginCompontent>("node_ordinary_login");
    parts[kOrdinaryRegister] = bindPart<UiLoginUserOrdinaryRegisterCompontent>("node_ordinary_register");
    parts[kTouristBind] = bindPart<UiLoginUserTouristBindCompontent>("node_tourist_bind");
    parts[kServerList] = bindPart<UiServerListComponent>("node_server");
    parts[kResourceDownload] = bindPart<UiLoginUserResourceDownload>("node_resource_download");
    parts[kServerList]->hide();
}

// Each row holds a reference to a member pointer, so the loop fills the members themselves. The
// method pointer is copied into the click handler because the table is gone when this function
// returns. All these buttons begin hidden, and the later steps show the ones they need.
void UiLoginPanel::bindButtons()
{
    const struct {
        engine::Widget*& button;
        const char* name;
        void (UiLoginPanel::*onClick)();
        int sound;
    } buttons[] = {
        { btnStartGame, "btn_start_game", &UiLoginPanel::onClickStart, kNoSound },
        { btnCadpa, "btn_cadpa", &UiLoginPanel::onClickCadpa, kClickSound },
        { btnNotice, "btn_notice", &UiLoginPanel::onClickNotice, kNoSound },
        { btnChangeAccount, "btn_change_account", &UiLoginPanel::onClickChangeAccount, kClickSound },
        { btnBindAccount, "btn_bind_account", &UiLoginPanel::onClickBindAccount, kClickSound },
        { btnDelAccount, "btn_del_account", &UiLoginPanel::onClickDelAccount, kClickSound },
        { btnFixVersion, "btn_fix_version", &UiLoginPanel::onClickFixVersion, kNoSound },
        { btnJoinGroup, "btn_join_qq", &UiLoginPanel::onClickJoinGroup, kNoSound },
    };
    for (const auto& [button, name, onClick, sound] : buttons) {
        button = bindClick(name, [this, act = onClick] { (this->*act)(); }, sound);
        button->setVisible(false);
    }
}

void UiLoginPanel::onLoadExternRes() { ResourceManager::getInstance()->loadImage(kEffectSheet, true); }
void UiLoginPanel::onUnLoadExternRes() { ResourceManager::getInstance()->unLoadImage(kEffectSheet, true); }

// --- Showing

void UiLoginPanel::onShow()
{
    // The observers are in place before reconnect() starts the chain of events, so no answer can
    // come before its handler.
    observe(kAccountAnswered, &UiLoginPanel::loginResult);
    observe(kLoginMayGoOn, &UiLoginPanel::setVersionStauts);
    observe(kZoneListArrived, &UiLoginPanel::showLoginServerList);
    observe(kNoticesArrived, &UiLoginPanel::showNotice);
    observe(kResourcesReady, &UiLoginPanel::checkUpdateOver);
    observe(kConfigsLoaded, &UiLoginPanel::handleCfgsLoaded);
    observe(kGatewayReplaced, &UiLoginPanel::reviewServerConnect);
    observe(kAccountFormLeft, &UiLoginPanel::showSelectUI);
    observe(kLoginKindsLeft, &UiLoginPanel::showOwnAccounts);
    observe(kMobileLoginChosen, &UiLoginPanel::showMobileLoginUI);
    observe(kAccountLoginChosen, &UiLoginPanel::showOrdinaryLoginUI);
    observe(kRegistrationChosen, &UiLoginPanel::showOrdinaryRegisterUI);
    syncConsent();
    SoundManager::getInstance()->playBGM(GameOptions::GetInst()->Music.c_str(), true);
    txtInfo->setVisible(false);
    reconnect();
    openPanel(kUiGameTouchEffect);
}

void UiLoginPanel::onClose()
{
    // Drops the references to the parts; whoever uses one after this has to expect an empty entry,
    // as onGameConnectionLost() does.
    parts = {};
    lightEffect = nullptr;
}

// The start button is not among these: showOnly() and reconnect() hide it themselves, while
// checkUpdateRes() leaves it as it is. The parts must have been created, since each entry is used
// without a check.
void UiLoginPanel::hideAllUI()
{
    for (engine::Widget* button :
        { btnNotice, btnChangeAccount, btnBindAccount, btnDelAccount, btnFixVersion, btnJoinGroup, btnCadpa })
        button->setVisible(false);
    for (const auto& part : parts)
        part->hide();
}

void UiLoginPanel::showOnly(Part part)
{
    hideAllUI();
    btnStartGame->setVisible(false);
    parts[part]->show();
}

void UiLoginPanel::syncConsent() { consent->setSelected(hasAgreed()); }

bool UiLoginPanel::checkConsent() const
{
    // Both the box and the stored setting have to say yes, so a box that is out of step with the
    // setting counts as no consent. A closed panel also gives false.
    if (isOpen() && consent->isSelected() && hasAgreed())
        return true;
    showMessageWarn(kNoConsentText);
    return false;
}

// --- The connection to the gateway

void UiLoginPanel::tryToConnectToGateWay()
{
    txtInfo->setVisible(true);
    // Checked before beginWait(), so that this way out leaves no wait behind.
    if (!PlatformUtils::isNetReachable())
        return askToRetry(kNoNetworkText);
    beginWait();
    // A second call within the delay replaces the first, and only one connection is opened.
    stopActionByTag(kConnectTag);
    performDelay(kBeforeConnecting, [this] { connectToGateway(); }, kConnectTag);
}

void UiLoginPanel::connectToGateway()
{
    const GameOptions* options = GameOptions::GetInst();
    const bool isOpen = Net::sharedNet()->open(
        options->intraGatewayServerIp.c_str(), static_cast<unsigned short>(options->intraGatewayServerPort), true);
    // Ends the wait of tryToConnectToGateWay() before the result is looked at, so that success and
    // failure both clear it.
    endWait();
    if (!isOpen)
        return askToRetry(kNoGatewayText);
    txtInfo->setVisible(false);
    LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    login->gatewayIndex = Net::sharedNet()->getCurrentNetIdx();
    // The panel listens only once the connection is open; a failed attempt is reported by
    // askToRetry() alone.
    Net::sharedNet()->setListener(this);
    // The channel type is sent on top of the base: type 7 would go out as 2007.
    login->requestVersion(QuickSDK::getInstance()->getChannelType() + kChannelBase, HelperUtils::getOaidCode().c_str());

    // Without the version nothing goes on, and there is nothing to press yet.
    stopActionByTag(kVersionWaitTag);
    // If loginState is still 0 after kAnswerSeconds, the silence is handled like a lost
    // connection. Any other state means that the login has moved on, and the timer does nothing.
    const auto giveUp = [this, login] {
        if (login->loginState == 0)
            NetLoseConnected();
    };
    performDelay(kAnswerSeconds, giveUp, kVersionWaitTag);
}

void UiLoginPanel::askToRetry(int textId)
{
    for (const int wait : { kVersionWaitTag, kChannelWaitTag }) // of the connection that ended
        stopActionByTag(wait);
    closePanel(kUiMessageBoxPanel); // what it asks, such as for an update, the next connection asks anew
    // Closing the message leads back to reconnect() after half a second, and a new failure leads
    // here again, so the player can repeat this without limit.
    showMessageBox(0, textId, nullptr, [this](auto*, int) { performDelay(kRetryDelay, [this] { reconnect(); }); });
}

/// A new connection knows no login: it begins with the version again.
void UiLoginPanel::reconnect()
{
    // The listener goes first, so that nothing close() may report can reach NetLoseConnected() and
    // ask for a retry of a connection that was ended on purpose.
    Net::sharedNet()->setListener(nullptr);
    Net::sharedNet()->close();
    zoneListShown = false;
    hideAllUI();
    btnStartGame->setVisible(false);
    tryToConnectToGateWay();
}

void UiLoginPanel::NetLoseConnected()
{
    endWait();
    askToRetry(kNoGatewayText);
}

// Unlike reconnect(), this keeps the visible part and zoneListShown as they are and only changes
// the connection underneath. The group button is updated at once, while the new connection is
// still waiting for its delay.
void UiLoginPanel::reviewServerConnect()
{
    Net::sharedNet()->setListener(nullptr);
    Net::sharedNet()->close();
    tryToConnectToGateWay();
    onReviewStatusChanged();
}

void UiLoginPanel::onReviewStatusChanged() { btnJoinGroup->setVisible(GameOptions::GetInst()->groupEntryEnabled); }

void UiLoginPanel::onGameConnectionLost()
{
    endWait();
    auto* servers = static_cast<UiServerListComponent*>(parts[kServerList].get());
    // The pointer is empty once onClose() has dropped the parts. If the player was just entering a
    // server, only that server is left and he can choose again; otherwise the message leads back
    // to the login.
    if (servers && servers->isEntering()) { // the account is still logged in
        servers->leaveGameServer();
        showMessageBox(0, kNoServerText, nullptr, nullptr);
        return;
    }
    showMessageBox(0, kNoServerText, nullptr, [](auto*, int) { returnToLogin(); });
}

// --- Resources and tables

void UiLoginPanel::checkUpdateRes()
{
    txtInfo->setVisible(false);
    hideAllUI();
    parts[kResourceDownload]->show();
}

// Both branches end in kLoginMayGoOn: without new files it is posted here, with them
// handleCfgsLoaded() posts it after the tables have been read. For own accounts loginState then
// decides: at 2 the zone list is requested again, because showLoginServerList() turns away a list
// that arrives during a download; in any other state the start button appears.
void UiLoginPanel::checkUpdateOver()
{
    LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    if (login->hasNewFiles) {
        GameManager::getInstance()->reloadConfigs(); // ends with kConfigsLoaded
        login->hasNewFiles = false;
    } else {
        post(kLoginMayGoOn);
    }
    txtVersion->setString(HelperUtils::getGameVersion());
    if (!usesOwnAccounts())
        return;
    if (login->loginState == 2)
        login->requestZoneList();
    else
        btnStartGame->setVisible(true);
}

static void tellFixedVersion()
{
    endWait();
    showMessageBox(0, kFixedText, nullptr, [](auto*, int) { returnToLogin(); });
}

void UiLoginPanel::handleCfgsLoaded()
{
    // Both an update and the repair of the version end in kConfigsLoaded, and patchPurged tells
    // them apart. Reading it also clears it, so the next reload counts as an update again.
    if (std::exchange(patchPurged, false))
        tellFixedVersion();
    else
        post(kLoginMayGoOn);
}

void UiLoginPanel::onClickFixVersion()
{
    hideAllUI();
    beginWait();
    // The removal runs a moment later, so that the wait can appear before the work begins.
    performDelay(0.1f, [this] { purgePatchPkgAndReloadCfgs(); });
}

void UiLoginPanel::purgePatchPkgAndReloadCfgs()
{
    // Set before the reload, since handleCfgsLoaded() relies on it.
    patchPurged = true;
    engine::settings::setInt("localVersion", HelperUtils::getVersionCode());
    engine::settings::flush();
    txtVersion->setString(HelperUtils::getGameVersion());
    const std::string patch = engine::files::writablePath() + "res/" + kPatch;
    // A negative size is taken as no patch. Nothing has to be reloaded then, so no kConfigsLoaded
    // will follow: the flag is taken back and the message comes directly.
    if (engine::files::size(patch) < 0) {
        patchPurged = false;
        tellFixedVersion();
        return;
    }
    GameManager::getInstance()->unloadCommonResource();
    // The database is closed before its file is removed, and the tables are read again only after
    // that, so they no longer come from the patch.
    DBFileSystem::getInstance()->closeDB(kPatch);
    engine::files::removeFile(patch);
    GameManager::getInstance()->reloadConfigs();
}

// --- The login

void UiLoginPanel::setVersionStauts()
{
    txtInfo->setVisible(false);
    if (usesOwnAccounts())
        return;
    QuickSDK::getInstance()->login();
    // Refused, or never answered: the player may try again.
    stopActionByTag(kChannelWaitTag);
    performDelay(kAnswerSeconds, [this] { btnStartGame->setVisible(!zoneListShown); }, kChannelWaitTag);
}

// With the server list on the screen a further press does nothing. For a channel the SDK call is
// the whole step, since showOwnAccounts() returns at once there.
void UiLoginPanel::onClickStart()
{
    if (zoneListShown)
        return;
    QuickSDK::getInstance()->login();
    showOwnAccounts();
}

void UiLoginPanel::loginResult(const char (&account)[32])
{
    endWait();
    const std::string name(engine::fieldText(account));
    // An empty name opens no welcome, but the wait has ended by then in either case.
    if (name.empty())
        return;
    openPanel(&UiLoginWelcomePanel::setAccount, name.c_str());
}

void UiLoginPanel::showLoginServerList()
{
    endWait();
    if (static_cast<UiLoginUserResourceDownload*>(parts[kResourceDownload].get())->isFetching())
        return; // whoever entered now would play with the old files; its end leads here again
    // Has to come before the buttons, because it hides them all.
    showOnly(kServerList);
    for (engine::Widget* button : { btnCadpa, btnNotice, btnFixVersion })
        button->setVisible(true);
    btnJoinGroup->setVisible(GameOptions::GetInst()->groupEntryEnabled);
    showAccount();
    zoneListShown = true;

    LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    // The check of the player's identity goes first. The flag is not touched in that case, so the
    // notices are still requested when the list is next shown; after one request they are not
    // asked for again.
    if (login->isOpenClientAvoidIndulge() && login->verifyIdCardInfo() == 0)
        openPanel(kUiAutoNymPanel);
    else if (!std::exchange(noticesRequested, true))
        login->requestNoticeContent();
}

void UiLoginPanel::showAccount()
{
    // Starts zeroed, so without a stored login isGuest is false and the bind button stays hidden,
    // while the account text keeps what it had. Entry 0 is the login that is shown.
    UserLoginItem last {};
    const bool isKnown = LoginProcessor::sharedLoginProcessor()->logins.getUserItem(0, &last);
    btnBindAccount->setVisible(last.isGuest);
    if (isKnown)
        txtAccount->setString(last.isGuest ? gameText(kGuestText) : engine::fieldText(last.account));
}

// --- Buttons

void UiLoginPanel::showNotice()
{
    // Notices that arrive by themselves open the panel only if there are some; the button opens it
    // even with none.
    if (LoginProcessor::sharedLoginProcessor()->noticeCount > 0)
        onClickNotice();
}

void UiLoginPanel::onClickNotice() { openPanel(kUiLoginNoticePanel); }

void UiLoginPanel::onClickCadpa() { openPanel(&UiLoginAgreementPanel::showType, UiLoginAgreementPanel::kAgeRating); }

void UiLoginPanel::onClickChangeAccount() { showAccountListUI(); }

void UiLoginPanel::onClickBindAccount()
{
    UserLoginItem guest {};
    LoginProcessor::sharedLoginProcessor()->logins.getUserItem(0, &guest);
    showTouristBindUI(&guest);
}

void UiLoginPanel::onClickDelAccount()
{
    confirm(kDeleteAccountText, [] {
        // The wait begins only after the player has confirmed, together with the request.
        beginWait();
        LoginProcessor::sharedLoginProcessor()->requestDelAccount();
    });
}

void UiLoginPanel::onClickJoinGroup() { joinCommunityGroup(); }

// --- The forms of the own accounts

void UiLoginPanel::showOwnAccounts()
{
    if (!usesOwnAccounts())
        return;
    // With stored logins the player picks from the list; without any he first chooses how to log
    // in.
    if (LoginProcessor::sharedLoginProcessor()->logins.isUserLoginItemsEmpty())
        showSelectUI();
    else
        showAccountListUI();
}

void UiLoginPanel::showSelectUI()
{
    syncConsent(); // leaving an account takes it back
    showOnly(kSelect);
}

void UiLoginPanel::showAccountListUI() { showOnly(kAccountList); }
void UiLoginPanel::showMobileLoginUI() { showOnly(kMobileLogin); }
void UiLoginPanel::showOrdinaryLoginUI() { showOnly(kOrdinaryLogin); }
void UiLoginPanel::showOrdinaryRegisterUI() { showOnly(kOrdinaryRegister); }

void UiLoginPanel::showTouristBindUI(const UserLoginItem* login)
{
    // The form is shown first and then receives the login to bind through the event.
    showOnly(kTouristBind);
    post(kBindGuest, login);
}
