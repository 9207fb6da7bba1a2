#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/Forward.h"

struct UserLoginItem;

// The forms of the client's own accounts. The login panel shows one at a time; the answers come to the gateway's
// handler, which tells what went wrong.

/// By phone, by name and password, or as a guest.
class UiLoginUserSelectCompontent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserSelect.csb";
    void onInit() override;
    void onShow() override;

private:
    engine::Widget* btnTourist = nullptr;
    engine::Widget* btnBack = nullptr;
};

class UiLoginUserOrdinaryLoginCompontent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserOrdinaryLogin.csb";
    void onInit() override;
    void onShow() override;

private:
    void onClickLogin();

    engine::EditBox* account = nullptr;
    engine::EditBox* password = nullptr;
};

/// A new name with its password, typed twice.
class NewAccountForm : public UiBindComponent {
protected:
    void bindFields();
    void clearFields();
    /// False when something is wrong with it; a tip says what.
    bool check();

    engine::EditBox* account = nullptr;
    engine::EditBox* password = nullptr;
    engine::EditBox* repeated = nullptr;
};

class UiLoginUserOrdinaryRegisterCompontent : public NewAccountForm {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserOrdinaryRegister.csb";
    void onInit() override;
    void onShow() override;

private:
    void onClickRegister();
};

/// A guest gets a name and a password.
class UiLoginUserTouristBindCompontent : public NewAccountForm {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserTouristBind.csb";
    void onInit() override;
    void onShow() override;
    void onHide() override;

private:
    void setBindAccount(const UserLoginItem& login);
    void onClickBind();

    int guestId = 0;
};
