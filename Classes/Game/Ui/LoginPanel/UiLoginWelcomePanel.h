#pragma once

#include "Game/Framework/UiTemplate.h"

/// Greets the account after a login, and goes by itself.
class UiLoginWelcomePanel : public UiTemplate {
public:
    void setAccount(const char* name);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override { bind(txtWelcome, "txt_welcome_login_user"); }
    void onShow() override;

private:
    engine::Text* txtWelcome = nullptr;
};
