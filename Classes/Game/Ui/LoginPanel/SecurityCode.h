#pragma once

#include "engine/Forward.h"

#include <string>

// The code that proves a phone number: for the login, and for binding the number to an account.

inline constexpr const char* kCountryCode = "86";
inline constexpr int kBadPhoneText = 524;

/// Has a code sent to this number; a tip refuses what is none.
void askForSecurityCode(const std::string& phone);

/// The button that asks for a code rests for a while after one was sent.
class CodeCountdown {
public:
    CodeCountdown() = default;
    CodeCountdown(engine::Widget* button, engine::Text* label)
        : button(button)
        , label(label)
    {
    }
    void onCodeSent(int result);
    void onSecond();
    void end();

private:
    engine::Widget* button = nullptr;
    engine::Text* label = nullptr;
    int seconds = 0;
    int endTime = 0; // by steadyTime()
};
