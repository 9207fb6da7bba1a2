#include "Game/Runtime/QuickSDK.h"

#include "Game/Runtime/PlatformUtils.h"
#include "engine/store/Settings.h"

static QuickSDK* installed = nullptr;

QuickSDK* QuickSDK::getInstance()
{
    static QuickSDK none;
    return installed ? installed : &none;
}

void QuickSDK::setInstance(QuickSDK* sdk) { installed = sdk; }

int QuickSDK::getChannelType() { return engine::settings::getInt("QUICKSDK_CHANNEL_TYPE", kOwnAccounts); }

void QuickSDK::exit() { PlatformUtils::exitGame(); }

void QuickSDK::updateRoleInfoWithAction(bool created)
{
    GameRoleInfo role;
    updateRoleInfoWith(role, created);
}

void QuickSDK::payWithOrderInfo(OrderInfo& order)
{
    GameRoleInfo role;
    pay(order, role);
}
