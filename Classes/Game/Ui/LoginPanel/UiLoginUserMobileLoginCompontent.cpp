/*
 * Logs in by phone in two steps that are separated by an answer from outside. onClickLogin()
 * checks the input and hands number and code to the SMSSDK; onCodeChecked() receives the verdict
 * and only then asks the LoginProcessor for the login. checkedPhone and checkedCode carry the pair
 * from the first step to the second.
 */
#include "Game/Ui/LoginPanel/UiLoginUserMobileLoginCompontent.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/SMSSDK.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/UiLoginPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr int kLongestCode = 31;

static constexpr int kWrongCodeText = 521;
static constexpr int kNoPhoneText = 527;
static constexpr int kNoCodeText = 528;

void UiLoginUserMobileLoginCompontent::onInit()
{
    bindEditBox(phone, "editor_phone");
    bindEditBox(code, "editor_security_code");
    for (engine::EditBox* box : { phone, code })
        box->setInputMode(engine::EditBox::InputMode::SingleLine);
    code->setMaxLength(kLongestCode);
    countdown = { bindClick("btn_securityCode", [this] { onClickGetCode(); }), getWidget<engine::Text>("txt_getCode") };
    bindClick("btn_login", [this] { onClickLogin(); });
    bindClick("btn_back", [] { post(kAccountLoginChosen); });
}

void UiLoginUserMobileLoginCompontent::onShow()
{
    UiBindComponent::onShow();
    // Each showing starts with empty boxes and an ended countdown, whatever the last one left
    // behind.
    phone->setString({});
    code->setString({});
    countdown.end();
    observe(kCodeSent, [this](const int& result) { countdown.onCodeSent(result); });
    observe(kCodeChecked, &UiLoginUserMobileLoginCompontent::onCodeChecked);
    observe(kSecondTick, [this] { countdown.onSecond(); });
}

void UiLoginUserMobileLoginCompontent::onHide()
{
    UiBindComponent::onHide();
    // onShow() registers its observers on each showing, so they have to go here; otherwise a
    // hidden form would still react to codes and ticks.
    stopObserving();
}

// --- The code

void UiLoginUserMobileLoginCompontent::onClickGetCode()
{
    if (phone->getString().empty())
        showMessageWarn(kNoPhoneText);
    else
        askForSecurityCode(phone->getString());
}

// --- The login

void UiLoginUserMobileLoginCompontent::onClickLogin()
{
    const auto* panel = UiManager::getInstance()->getUi<UiLoginPanel>(kUiLoginPanel);
    // The tests run from consent to the form of the number, and the first that fails ends the
    // click. Nothing is stored or sent before all have passed.
    if (!panel->checkConsent())
        return;
    if (phone->getString().empty())
        return showMessageWarn(kNoPhoneText);
    if (code->getString().empty())
        return showMessageWarn(kNoCodeText);
    if (!HelperUtils::isValidPhoneNumber(phone->getString()))
        return showMessageWarn(kBadPhoneText);
    checkedPhone = phone->getString();
    checkedCode = code->getString();
    SMSSDK::commitCode(checkedPhone, kCountryCode, checkedCode);
}

void UiLoginUserMobileLoginCompontent::onCodeChecked(int isRight)
{
    // Zero and negative results count as a wrong code; 1 and above let the login go on.
    if (isRight < 1)
        return showMessageWarn(kWrongCodeText);
    if (checkedPhone.empty())
        return; // nobody asked
    beginWait();
    LoginProcessor::sharedLoginProcessor()->requestLogonWithPhone(
        checkedPhone.c_str(), GameOptions::GetInst()->AppKey.c_str(), kCountryCode, checkedCode.c_str());
}
