/*
 * Purges the player's data in one go: first the managers of guides, chat and tips, then the home
 * city and the world map, and the protocol processors after them. GameManager calls it when it is
 * purged, after its stages and panels have ended, so that no screen still reads what is deleted
 * here.
 */
#include "Game/Framework/ForgetPlayer.h"

#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Framework/BigEventManager.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Framework/Renewal.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TipsManager.h"
#include "Game/Ui/Common/Boxes/UiMessageBoxConsumeGoldPanel.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarCityCache.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/TroopManager.h"

void forgetPlayer()
{
    forgetTimes();
    HostingManager::purgeInstance();
    TaskGuideManager::purgeInstance();
    NewGuideManager::purgeManager();
    BigEventManager::purgeInstance();
    BigEventConfirmManager::purgeInstance();
    ChatManager::purgeInstance();
    TipsManager::purgeTipsManager();
    UiMessageBoxConsumeGoldPanel::resetShouldShowTodayFlag();

    Manor::purgeInstance();
    CountryWarMap::destroyInstance();
    purgeTroopManagers();
    CountryWarCityCache::purgeInstance();
    CountryCommandManager::purgeInstance();
    CountryManager::purgeInstance();

    // Has to be read before purgeAll, which deletes the processor that holds the role. An id of 0
    // means that nobody has entered the game, and then User stays.
    const bool hasPlayed = player().role.playerId != 0;
    ProtocolProcessor::purgeAll();
    if (hasPlayed) // else what its log tells of a failed update still waits for the server
        User::purgeManager();
}
