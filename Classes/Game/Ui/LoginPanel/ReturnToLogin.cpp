/*
 * Passes the root scene to QuickSDKManager to begin the login anew, at once or as the callback of
 * a confirmation.
 */
#include "Game/Ui/LoginPanel/ReturnToLogin.h"

#include "Game/Framework/GameManager.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/Common/Boxes/Confirm.h"

static constexpr int kLogoutText = 1127;

void returnToLogin() { QuickSDKManager::returnToLogin(GameManager::getInstance()->getRootScene()); }

void askToReturnToLogin() { confirm(kLogoutText, returnToLogin); }
