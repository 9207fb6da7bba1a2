/*
 * Runs the account forms of the login: the choice of a way in, login by name, registration, and
 * the binding of a guest to a new account. Buttons that only change the form post a message on the
 * bus; the others check the input and send a request through LoginProcessor. Registration and
 * binding share their fields and checks through NewAccountForm. Each request goes out through
 * requestWithWait, so input has to be checked before that call.
 */
#include "Game/Ui/LoginPanel/AccountForms.h"

#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr int kBadAccountText = 510;
static constexpr int kNoAccountText = 514;
static constexpr int kLongPasswordText = 515;
static constexpr int kNoPasswordText = 516;
static constexpr int kPasswordsDifferText = 518;

static constexpr size_t kFieldWidth = 32; // of names and passwords in the requests: one that is cut is another one

// The message is captured by value, since the click handler outlives this call.
static std::function<void()> poster(Message<> message)
{
    return [message] { post(message); };
}

// Starts the wait before the caller sends anything. Call it only when a request surely follows.
static LoginProcessor* requestWithWait()
{
    beginWait();
    return LoginProcessor::sharedLoginProcessor();
}

// --- The choice

void UiLoginUserSelectCompontent::onInit()
{
    bindClick("btn_mobile", poster(kMobileLoginChosen));
    bindClick("btn_ordinary", poster(kAccountLoginChosen));
    bindClick(btnBack, "btn_back", poster(kLoginKindsLeft));
    bindClick(btnTourist, "btn_tourist", [] {
        LoginProcessor* login = requestWithWait();
        UserLoginItem saved;
        // Walks the saved logins until getUserItem reports no more. The first guest found is
        // logged in again and the return skips the registration; only without a guest is a new one
        // registered.
        for (int i = 0; login->logins.getUserItem(i, &saved); ++i)
            if (saved.isGuest)
                return login->requestQuickLogin(
                    saved.accountId, std::string(engine::fieldText(saved.password)).c_str());
        login->requestQuickRegister();
    });
    btnTourist->setVisible(false);
}

void UiLoginUserSelectCompontent::onShow()
{
    UiBindComponent::onShow();
    // With no saved login there is nothing to go back to, so the guest button shows in place of
    // the back button.
    const bool isFirst = LoginProcessor::sharedLoginProcessor()->logins.isUserLoginItemsEmpty();
    btnTourist->setVisible(isFirst);
    btnBack->setVisible(!isFirst);
}

// --- Name and password

void UiLoginUserOrdinaryLoginCompontent::onInit()
{
    bindEditBox(account, "editor_account");
    account->setInputMode(engine::EditBox::InputMode::Email);
    bindEditBox(password, "editor_passport");
    bindClick("btn_login", [this] { onClickLogin(); });
    bindClick("btn_register", poster(kRegistrationChosen))->setVisible(false);
    bindClick("btn_back", poster(kAccountFormLeft));
}

void UiLoginUserOrdinaryLoginCompontent::onShow()
{
    UiBindComponent::onShow();
    // What was typed earlier, the password above all, must not reappear when the form is shown
    // again.
    account->setString({});
    password->setString({});
}

void UiLoginUserOrdinaryLoginCompontent::onClickLogin()
{
    const std::string& name = account->getString();
    const std::string& secret = password->getString();
    // The first fault found is the only one reported. Lengths are in bytes: 31 pass and 32 are
    // refused, which leaves room for the closing zero in a field of kFieldWidth.
    if (name.empty())
        showMessageWarn(kNoAccountText);
    else if (secret.empty())
        showMessageWarn(kNoPasswordText);
    else if (name.size() >= kFieldWidth)
        showMessageWarn(kBadAccountText);
    else if (secret.size() >= kFieldWidth)
        showMessageWarn(kLongPasswordText);
    else
        requestWithWait()->requestLoginAccount(name.c_str(), secret.c_str());
}

// --- A new account

void NewAccountForm::bindFields()
{
    bindEditBox(account, "editor_account");
    account->setInputMode(engine::EditBox::InputMode::Email);
    bindEditBox(password, "editor_passport");
    bindEditBox(repeated, "editor_confirm_passport");
}

void NewAccountForm::clearFields()
{
    for (engine::EditBox* box : { account, password, repeated })
        box->setString({});
}

// Tests run from the account to the repeated password and stop at the first fault, so one tip
// shows at a time. The repetition is compared only once the password itself is acceptable.
bool NewAccountForm::check()
{
    const std::string& secret = password->getString();
    int fault = 0;
    if (!HelperUtils::isAccountValid(account->getString().c_str()))
        fault = kBadAccountText;
    else if (secret.empty())
        fault = kNoPasswordText;
    else if (secret.size() >= kFieldWidth)
        fault = kLongPasswordText;
    else if (secret != repeated->getString())
        fault = kPasswordsDifferText;
    if (fault != 0)
        showMessageWarn(fault);
    // Only the repetition is emptied after a mismatch; the account and the first password stay for
    // another try.
    if (fault == kPasswordsDifferText)
        repeated->setString({});
    return fault == 0;
}

void UiLoginUserOrdinaryRegisterCompontent::onInit()
{
    bindFields();
    bindClick("btn_register", [this] { onClickRegister(); });
    bindClick("btn_back", poster(kAccountFormLeft));
}

void UiLoginUserOrdinaryRegisterCompontent::onShow()
{
    UiBindComponent::onShow();
    clearFields();
}

void UiLoginUserOrdinaryRegisterCompontent::onClickRegister()
{
    // check has already shown the tip when it fails, so nothing more is needed here.
    if (check())
        requestWithWait()->requestRegisterAccount(account->getString().c_str(), password->getString().c_str());
}

// --- A guest's new account

void UiLoginUserTouristBindCompontent::onInit()
{
    bindFields();
    bindClick("btn_bind", [this] { onClickBind(); });
    bindClick("btn_back", poster(kZoneListArrived)); // shows the server list again
}

void UiLoginUserTouristBindCompontent::onShow()
{
    UiBindComponent::onShow();
    // The guest to bind arrives by this message, which is listened for from here until onHide.
    observe(kBindGuest, &UiLoginUserTouristBindCompontent::setBindAccount);
}

void UiLoginUserTouristBindCompontent::onHide()
{
    UiBindComponent::onHide();
    stopObserving();
}

// Only the id is kept, because the request needs nothing else of the saved login.
void UiLoginUserTouristBindCompontent::setBindAccount(const UserLoginItem& login) { guestId = login.accountId; }

void UiLoginUserTouristBindCompontent::onClickBind()
{
    // The guest's id goes along with the new name and password, so the request names the account
    // that is to receive them.
    if (check())
        requestWithWait()->requestBindingAccount(guestId, account->getString().c_str(), password->getString().c_str());
}
