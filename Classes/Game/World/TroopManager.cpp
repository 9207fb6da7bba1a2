/*
 * Ends the five troop managers one after another; by the shared template, a manager that exists
 * frees its figures before its instance goes.
 */
#include "Game/World/TroopManager.h"

#include "Game/World/CountryWarBarbarianTroopManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"

void purgeTroopManagers()
{
    CountryWarBarbarianTroopManager::purgeInstance();
    CountryWarCollectTroopManager::purgeInstance();
    CountryWarConvoyTroopManager::purgeInstance();
    CountryWarMapTroopManager::purgeInstance();
    CountryWarTocampTroopManager::purgeInstance();
}
