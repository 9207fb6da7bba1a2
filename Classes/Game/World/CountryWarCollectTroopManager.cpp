/*
 * Keeps one figure per party id, and frees the expired ones before it moves the rest.
 */
#include "Game/World/CountryWarCollectTroopManager.h"

CountryWarCollectTroop* CountryWarCollectTroopManager::createTroop(int id, const GatherMarching& record)
{
    if (CountryWarCollectTroop* troop = getTroop(id)) {
        troop->setMovementData(record);
        troop->refresh();
        return troop;
    }
    // The record has to be in place before active(), which reads the start time and the leg from
    // it.
    CountryWarCollectTroop* troop = takeTroop(id);
    troop->setMovementData(record);
    troop->active(false);
    return troop;
}

void CountryWarCollectTroopManager::breate(float dt)
{
    freeTroopsIf([](const CountryWarCollectTroop& troop) { return troop.isExpired(); });
    forEachTroop([dt](CountryWarCollectTroop& troop) { troop.breathe(dt); });
}
