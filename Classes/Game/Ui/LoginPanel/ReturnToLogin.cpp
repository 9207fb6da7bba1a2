#include "Game/Ui/LoginPanel/ReturnToLogin.h"

#include "Game/Framework/GameManager.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/Common/Boxes/MessageBox.h"
#include "engine/scene/Node.h"

static constexpr int kLogoutText = 1127;

void returnToLogin() { QuickSDKManager::returnToLogin(GameManager::getInstance()->getRootScene()); }

void askToReturnToLogin()
{
    showMessageBox(1, kLogoutText, nullptr, [](auto*, int button) {
        if (button == 0)
            returnToLogin();
    });
}
