/*
 * Brings the client back to a state without a player and shows the first panel. The start clears
 * panels and guide, forgets the player and resets the connection flag and the listener before it
 * sets up the login. The end releases the sheet and the panels.
 */
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/ForgetPlayer.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/Net.h"
#include "Game/Ui/LoginPanel/Kinds.h"

static constexpr const char* kLoginSheet = "ui/loginAccount/loginAccount.plist";

/// Login and server choice.
class LoginStage : public GameStage {
public:
    void onStart(const void* data, int a, int b) override;
    void onEnd() override;

private:
    int starts = 0;
};

void LoginStage::onStart(const void*, int, int)
{
    UiManager::getInstance()->clearStack(true);
    NewGuideManager::sharedNewGuideManager()->hideNewGuide(); // a city that opened during the logout has shown it
    forgetPlayer();
    GameManager::getInstance()->setNetLosed(false);
    Net::sharedNet()->setListener(nullptr);
    ResourceManager::getInstance()->loadImage(kLoginSheet, false);
    LoginProcessor::sharedLoginProcessor()->init();
    // The counter lives in the stage object, so its first start shows the logo panel. A later
    // start, as after a logout, finds 1 or more and goes straight to the login panel.
    UiManager::getInstance()->openUi(starts++ == 0 ? kUiLogoPanel : kUiLoginPanel);
}

void LoginStage::onEnd()
{
    ResourceManager::getInstance()->unLoadImage(kLoginSheet);
    UiManager::getInstance()->clearStack(false);
    MessageCenter::sharedMessageCenter()->dumpAllObservers();
    ResourceManager::getInstance()->cleanup();
}

static const RegisterStage<LoginStage> kRegistration(kLoginStage);
