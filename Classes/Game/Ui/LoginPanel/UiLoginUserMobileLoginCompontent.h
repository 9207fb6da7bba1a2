#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/LoginPanel/SecurityCode.h"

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
    void onCodeChecked(int isRight);

    engine::EditBox* phone = nullptr;
    engine::EditBox* code = nullptr;
    CodeCountdown countdown;

    std::string checkedPhone; // what the service is asked about: the boxes may change meanwhile
    std::string checkedCode;
};
