#include "Game/Ui/LoginPanel/SecurityCode.h"

#include "Game/Data/GameOptions.h"
#include "Game/Runtime/SMSSDK.h"
#include "Game/Ui/Screen.h"

static constexpr int kTextMessage = 0; // the code comes as one
static constexpr int kGetCodeText = 520;
static constexpr int kCountdownFormat = 147;

void askForSecurityCode(const std::string& phone)
{
    if (!HelperUtils::isValidPhoneNumber(phone))
        return showMessageWarn(kBadPhoneText);
    SMSSDK::getCode(kTextMessage, phone, kCountryCode, GameOptions::GetInst()->TemplateCode);
}

void CodeCountdown::onCodeSent(int result)
{
    if (result < 1)
        return;
    endWait();
    button->setEnabled(false);
    seconds = GameOptions::GetInst()->smsSendInterval;
}

void CodeCountdown::onSecond()
{
    if (seconds <= 0)
        return;
    if (--seconds == 0)
        end();
    else
        setText(label, formatText(kCountdownFormat, seconds));
}

void CodeCountdown::end()
{
    seconds = 0;
    button->setEnabled(true);
    setText(label, gameText(kGetCodeText));
}
