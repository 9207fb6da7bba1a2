/*
 * Holds the current channel SDK and the steps shared by all channels around it: the player's role
 * is gathered from the game's state and attached to each report and payment. What then happens is
 * up to the virtual methods of the installed object.
 */
#include "Game/Runtime/QuickSDK.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "engine/base/Utf8.h"
#include "engine/store/Settings.h"

static QuickSDK* installed = nullptr;

QuickSDK* QuickSDK::getInstance()
{
    // Spares callers a null check while nothing is installed. Listeners set on this object do not
    // move to an SDK installed later, so install first.
    static QuickSDK none;
    return installed ? installed : &none;
}

void QuickSDK::setInstance(QuickSDK* sdk) { installed = sdk; }

int QuickSDK::getChannelType() { return engine::settings::getInt("QUICKSDK_CHANNEL_TYPE", kOwnAccounts); }

void QuickSDK::exit() { PlatformUtils::exitGame(); }

static GameRoleInfo currentRole()
{
    constexpr int kCurrency = 1;
    constexpr int kGold = 1;
    GameRoleInfo role;
    role.setServerID(std::to_string(user().getServerID()));
    role.setServerName(user().getServerName());
    role.setGameRoleName(std::string(engine::fieldText(player().role.name)));
    role.setGameRoleID(std::to_string(player().role.playerId));
    role.setGameBalance(std::to_string(player().getEconomyByType(kCurrency, kGold)));
    role.setVipLevel(std::to_string(player().attributes.vipLevel));
    role.setGameUserLevel(std::to_string(player().attributes.level));
    role.setPartyName("");
    role.setRoleCreateTime("1615370551");
    return role;
}

void QuickSDK::updateRoleInfoWithAction(bool created)
{
    GameRoleInfo role = currentRole();
    updateRoleInfoWith(role, created);
}

void QuickSDK::payWithOrderInfo(OrderInfo& order)
{
    // A refused order never reaches pay(), so no pay listener will answer it: the wait has to end
    // here.
    if (QuickSDKManager::getInstance()->isCoolingDown()) {
        constexpr int kTooManyPayments = 654;
        showMessageWarn(kTooManyPayments);
        endWait();
        return;
    }
    GameRoleInfo role = currentRole();
    pay(order, role);
}
