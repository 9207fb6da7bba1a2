#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/Forward.h"

struct UserLoginItem;

/// The logins that this device remembers: the last one ready to go on with, the others in a list that drops down.
class UiLoginUserAccountListCompontent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserAccountList.csb";
    void onInit() override;
    void onShow() override;
    /// Closes the list, or opens it.
    void closeArrow(bool close);
    /// Shows the first login.
    void updateUI();

private:
    void toggleList();
    void fillList();
    void onRowChosen();
    void onClickLogin();
    void onClickOther();
    void onDeleteLogin(const UserLoginItem& login);

    engine::ListView* list = nullptr;
    engine::Widget* btnLogin = nullptr;
    engine::Widget* btnOther = nullptr;
    engine::Widget* btnArrow = nullptr;
    engine::Text* txtAccount = nullptr;
    int selected = 0;
};
