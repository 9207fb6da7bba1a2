/*
 * Judges by troopType whether a movement is over, and finds a convoy's place through its manager.
 * Each call looks the convoy up anew by troopId, so its live record outranks the times kept here.
 */
#include "Game/World/CountryWarMapTroopInfo.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/TroopTiming.h"

void CountryWarMapTroopInfo::setTroopType(int type)
{
    troopType = type;
    progress = 0;
}

static const ConvoyMovement* findConvoy(const CountryWarMapTroopInfo& troop)
{
    return troop.troopType == CountryWarMapTroopInfo::kConvoy ? countryWar().getConvoyMovementById(troop.troopId)
                                                              : nullptr;
}

bool CountryWarMapTroopInfo::isExpired() const
{
    if (troopType == kTimedByEnd)
        return secondsSince(endTime) > 0;
    if (const ConvoyMovement* convoy = findConvoy(*this))
        return convoySecondsLeft(*convoy) < 0;
    // A convoy without a record falls back on its own start and total time. A type outside the
    // enum does not expire.
    return (troopType == kConvoy || troopType == kOther) && secondsLeft(startTime, totalTime) < 0;
}

engine::Vec2 CountryWarMapTroopInfo::getTroopPosition() const
{
    const ConvoyMovement* convoy = findConvoy(*this);
    return convoy ? CountryWarConvoyTroopManager::getInstance()->calculateTroopPosition(*convoy) : engine::Vec2 {};
}
