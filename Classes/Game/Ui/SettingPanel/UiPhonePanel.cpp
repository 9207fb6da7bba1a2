/*
 * Binds a phone number in two round trips: the SMS service first checks the typed code, then the
 * game server binds the number. The events observed in onShow drive the second half: a checked
 * code leads to requestBindPhone, and the server's answer of 0 closes the panel. The number under
 * check is kept apart from the edit box, so that both trips speak of the same one.
 */
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/SMSSDK.h"
#include "Game/Ui/LoginPanel/SecurityCode.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "engine/base/Log.h"
#include "engine/widget/TextInputs.h"

static constexpr int kWrongCodeText = 1317;
static constexpr int kResultTexts[] = { 522, kBadPhoneText, 510, 525 }; // by the server's result; 0 is bound

/// Binds a phone number to the account, once the player has typed the code that was sent to it.
class UiPhonePanel : public UiTemplate {
    void loadUiTypeConfiguration() override { setStyle({ .stack = false }); }
    void bindMembers() override;
    void onShow() override;

    void askForCode();
    void commitCode();
    void onGetCodeOK(const int& result) { countdown.onCodeSent(result); }
    void refreshTimer() { countdown.onSecond(); }
    void onCommitCodeOK(const int& result);
    void bindPhone(const S2CCommonResult& answer);

    engine::EditBox* editPhone = nullptr;
    engine::EditBox* editCode = nullptr;
    CodeCountdown countdown;
    std::string checkedPhone; // what the service is asked about: the box may change meanwhile
    // Checks that were sent and not yet answered. While there are some, checkedPhone must keep its
    // number.
    int openChecks = 0;
};

static const RegisterUi<UiPhonePanel> kRegistration(kUiPhonePanel);

void UiPhonePanel::bindMembers()
{
    bindClose();
    bindEditBox(editPhone, "edit_phone");
    bindEditBox(editCode, "edit_security");
    bindClick("btn_confirm", [this] { commitCode(); });
    countdown = { bindClick("btn_securityCode", [this] { askForCode(); }), getWidget<engine::Text>("txt_getCode") };
    countdown.end();
    // With an empty number onCommitCodeOK asks the server for nothing, until commitCode has stored
    // one.
    checkedPhone.clear();
    openChecks = 0;
}

void UiPhonePanel::onShow()
{
    observe(kCodeSent, &UiPhonePanel::onGetCodeOK);
    observe(kCodeChecked, &UiPhonePanel::onCommitCodeOK);
    observe(kSecondTick, &UiPhonePanel::refreshTimer);
    observeAnswer(kPhoneBindAnswered, &UiPhonePanel::bindPhone);
}

void UiPhonePanel::askForCode()
{
    if (!editPhone->getString().empty())
        askForSecurityCode(editPhone->getString());
}

void UiPhonePanel::commitCode()
{
    const std::string& phone = editPhone->getString();
    if (phone.empty() || editCode->getString().empty())
        return;
    if (!HelperUtils::isValidPhoneNumber(phone))
        return showMessageWarn(kBadPhoneText);
    // A second number has to wait for the open check, or the answer for the first would bind the
    // second. The same number may be sent again, for instance with a corrected code.
    if (openChecks > 0 && phone != checkedPhone)
        return; // an answer doesn't say which number it is about
    ++openChecks;
    checkedPhone = phone;
    SMSSDK::commitCode(checkedPhone, kCountryCode, editCode->getString());
}

void UiPhonePanel::onCommitCodeOK(const int& result)
{
    engine::log("UiPhonePanel::onCommitCodeOK %d", result);
    // Stops at 0, so that an answer without a counted check can't make the count negative and let
    // a later check pass for none.
    openChecks = std::max(openChecks - 1, 0);
    if (result < 1)
        return showMessageWarn(kWrongCodeText);
    if (checkedPhone.empty())
        return; // nobody asked
    beginWait();
    player().requestBindPhone(checkedPhone.c_str());
}

void UiPhonePanel::bindPhone(const S2CCommonResult& answer)
{
    // Result 2, for example, shows text 510; a result outside 0 to 3 has no text and shows
    // nothing.
    if (answer.result >= 0 && answer.result < std::ssize(kResultTexts))
        showMessageWarn(kResultTexts[answer.result]);
    // After a failure the panel stays open, so the player can try again.
    if (answer.result != 0)
        return;
    setField(LoginProcessor::sharedLoginProcessor()->identity.phone, "1"); // the client only asks whether there is one
    closeWithAniamtionIfPosssible();
}
