#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/Forward.h"

/// Login with a phone number and the code that is sent to it.
class UiLoginUserMobileLoginCompontent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserMobileLogin.csb";
    void onInit() override;
    void onShow() override;
    void onHide() override;

private:
    void onClickGetCode();
    void onClickLogin();
    void onCodeSent(const void* result);
    void onCodeChecked(const void* result);
    void onSecond(const void*);
    void endCountdown();

    engine::EditBox* phone = nullptr;
    engine::EditBox* code = nullptr;
    engine::Widget* btnGetCode = nullptr;
    engine::Text* txtGetCode = nullptr;
    int countdown = 0; // seconds until the next code can be asked for

    std::string checkedPhone; // what the service is asked about: the boxes may change meanwhile
    std::string checkedCode;
};
