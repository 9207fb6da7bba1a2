/*
 * Checks a phone number before it requests a code, and runs the countdown on the button.
 * onCodeSent() starts the count, onSecond() has to be called once a second to move it, and end()
 * frees the button.
 */
#include "Game/Ui/LoginPanel/SecurityCode.h"

#include "Game/Data/GameOptions.h"
#include "Game/Runtime/SMSSDK.h"
#include "Game/Runtime/SteadyClock.h"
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
    seconds = GameOptions::GetInst()->smsSendInterval;
    endTime = steadyTime() + seconds;
    button->setEnabled(seconds <= 0);
}

void CodeCountdown::onSecond()
{
    if (seconds <= 0)
        return;
    // The smaller value wins, so ticks missed in the background are made up: at 50 with 30 seconds
    // left until endTime, the next tick gives min(49, 30) = 30.
    seconds = std::min(seconds - 1, endTime - steadyTime()); // he may have read the code in another app
    if (seconds <= 0)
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
