#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/SMSSDK.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/WebPages.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

/// Asks for consent to the terms before anything else; without it the game ends.
class UiLoginPrivilegePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { bgType = kBgBlur; }
    void bindMembers() override;

private:
    enum Button { kAgree = 0, kRefuse = 1 };
    void onClickedBtn(int which);
};

static const RegisterUi<UiLoginPrivilegePanel> kRegistration(kUiLoginPrivilegePanel);

void UiLoginPrivilegePanel::bindMembers()
{
    bindClick("btn_agree", [this] { onClickedBtn(kAgree); });
    bindClick("btn_agree_no", [this] { onClickedBtn(kRefuse); });
    bindClick("layout_agreement", &openAgreementPage, kNoSound);
    bindClick("layout_private", &openPolicyPage, kNoSound);
}

/// What the player agrees to is kept by the box that he ticks on the login panel.
void UiLoginPrivilegePanel::onClickedBtn(int which)
{
    if (which == kRefuse)
        return PlatformUtils::exitGame();
    closePanel(kUiLogoPanel);
    openPanel(kUiLoginPanel);
    engine::settings::flush();
    PlatformUtils::initQuickSdk();
    SMSSDK::uploadPrivacyPermissionStatus();
}
