/*
 * Keeps the resource points, bandit points and barbarian state in step with the server and answers
 * where the player could gather or attack. For both kinds of point a list replaces the whole
 * store, while single records append, update or remove an entry, and messages pass the changes on.
 * Points have two ids: the stores remove by one, and the map's places and the listeners go by
 * pointId. The lookups at the end work on the stored points alone, together with gatherMarches for
 * whether a point is free.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/TeamRequests.h"
#include "Game/Runtime/Post.h"
#include "Game/World/CountryManager.h"

#include <cmath>

// --- Requests ---

void CountryWarProcessor::requestCountryResourceInfo(int resourceId, int) { sendWords(261, resourceId); }

void CountryWarProcessor::requestCountryResourceGather(int group)
{
    // The target is whatever point resourceInfo describes, so the answer to
    // requestCountryResourceInfo for the wanted point must have arrived first.
    C2SCountryResourceGatherRequest request { .gatherId = resourceInfo.gatherId, .group = group };
    request.count = copyTeam(kGatherMission, request.heroes);
    sendRecord(request);
}

// Names the gathering by the same stored gatherId as the request to gather.
void CountryWarProcessor::requestCountryResourceGatherRetreat() { sendWords(263, resourceInfo.gatherId); }

void CountryWarProcessor::requestCountryBanditInfo(int banditId) { sendWords(269, banditId); }

void CountryWarProcessor::requestCountryResourceTransferBack(int transferId) { sendWords(131, transferId); }

void CountryWarProcessor::requestCountryResourceTransferAccel(int transferId) { sendWords(132, transferId); }

// --- Resource points ---

void CountryWarProcessor::processCountryResourcePointList(unsigned, const void* record, unsigned length)
{
    if (!resourcePoints.replace(record, length))
        return;
    // Listeners first drop what they show of the old points and then build the new ones, so the
    // two messages must keep this order. The store holds the new list during both.
    post(kResourcePointsCleared);
    post(kResourcePointsArrived);
}

void CountryWarProcessor::processCountryResourcePointAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CResourcePoint>(record, length);
    // When append refuses the point, no message goes out, so listeners do not show one that is not
    // stored.
    if (!arrived || !resourcePoints.append(arrived->point))
        return;
    const int pointId = arrived->point.pointId;
    post(kResourcePointAdded, &pointId);
}

void CountryWarProcessor::processCountryResourcePointSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CResourcePoint>(record, length)) {
        // The result of the update is not consulted: the message follows for each readable record.
        resourcePoints.update(arrived->point);
        post(kResourcePointChanged, arrived);
    }
}

void CountryWarProcessor::processCountryResourcePointRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CRemoved>(record, length);
    if (!gone)
        return;
    // The point id must be read before removeAll takes the entry away, as listeners know the point
    // by pointId and not by removedId. If nothing is stored under that id they get -1.
    const ResourcePoint* point = resourcePoints.getById(gone->removedId);
    const int pointId = point ? point->pointId : -1;
    resourcePoints.removeAll(gone->removedId);
    post(kResourcePointRemoved, &pointId);
}

void CountryWarProcessor::processCountryResourcePointRemoveAll(unsigned, const void* record, unsigned length)
{
    if (!readRecord<S2CPointsCleared>(record, length))
        return;
    post(kResourcePointsCleared); // who listens still wants to see which ones
    resourcePoints.clear();
}

void CountryWarProcessor::processCountryResourceInfoResponse(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CResourceInfo>(record, length)) {
        resourceInfo = arrived->info;
        // Works on the stored copy, since the record itself is const, and before the message, so
        // listeners see the limited heroes.
        limitHeroes(resourceInfo);
        post(kResourceInfoArrived);
    }
}

void CountryWarProcessor::processCountryGatherTaskSelfList(unsigned, const void* record, unsigned length)
{
    ownGatherings.replace(record, length);
}

// --- Bandits and barbarians ---

void CountryWarProcessor::processBarbarianStateSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CBarbarianState>(record, length)) {
        barbarians = *arrived;
        post(kBarbariansChanged);
    }
}

void CountryWarProcessor::processCountryBanditPointList(unsigned, const void* record, unsigned length)
{
    if (!banditPoints.replace(record, length))
        return;
    post(kBanditPointsCleared);
    post(kBanditPointsArrived);
}

void CountryWarProcessor::processCountryBanditPointAdd(unsigned, const void* record, unsigned length)
{
    // As with resource points, a bandit that append refuses is not announced.
    if (const auto* arrived = readRecord<S2CBanditPoint>(record, length);
        arrived && banditPoints.append(arrived->point))
        post(kBanditPointAdded, arrived);
}

void CountryWarProcessor::processCountryBanditPointSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CBanditPoint>(record, length)) {
        banditPoints.update(arrived->point);
        post(kBanditPointChanged, arrived);
    }
}

void CountryWarProcessor::processCountryBanditPointRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CRemoved>(record, length);
    if (!gone)
        return;
    const BanditPoint* point = banditPoints.getById(gone->removedId);
    const int pointId = point ? point->pointId : -1;
    banditPoints.removeAll(gone->removedId);
    post(kBanditPointRemoved, &pointId);
}

void CountryWarProcessor::processCountryBanditPointRemoveAll(unsigned, const void* record, unsigned length)
{
    if (!readRecord<S2CPointsCleared>(record, length))
        return;
    // Posted before the store is emptied, so that a listener can still go through the bandits it
    // has to take off the map.
    post(kBanditPointsCleared);
    banditPoints.clear();
}

void CountryWarProcessor::processCountryBanditInfoResponse(unsigned, const void* record, unsigned length)
{
    // The hero ids follow the fixed part, hence the head of sizeof(S2CBanditInfo). The cast below
    // relies on this copy having accepted the record.
    if (!copyEntries(record, length, banditHeroIds, { offsetof(S2CBanditInfo, count), sizeof(S2CBanditInfo) }))
        return;
    banditInfo = static_cast<const S2CBanditInfo*>(record)->info;
    limitHeroes(banditInfo);
    // The null payload tells listeners that banditInfo and banditHeroIds are new; a battle report
    // uses the same message with a payload.
    post(kBanditInfoArrived, nullptr);
}

void CountryWarProcessor::processCountryBattleReport(unsigned, const void* record, unsigned length)
{
    // The report is only handed on and not stored, so a listener must copy what it wants to keep.
    if (const auto* arrived = readRecord<S2CCountryBattleReport>(record, length))
        post(kBanditInfoArrived, arrived);
}

// --- Lookups ---

template <class Points> static int findPoint(const Points& points, int pointId)
{
    // Searches by pointId, not by the id that getById takes, and works for whatever has a pointId,
    // marches included. The first match wins.
    const auto found
        = std::find_if(points.begin(), points.end(), [pointId](const auto& point) { return point.pointId == pointId; });
    return found == points.end() ? -1 : static_cast<int>(found - points.begin());
}

int CountryWarProcessor::getResourcePointIndexByPointId(int pointId) const
{
    return findPoint(resourcePoints, pointId);
}

int CountryWarProcessor::getBanditPointIndexByPointId(int pointId) const { return findPoint(banditPoints, pointId); }

/// Nobody gathers there, and nobody is on the way.
bool CountryWarProcessor::isFree(const ResourcePoint& point) const
{
    // The phase of a march is not looked at: a party on its way back still keeps its point from
    // being free for as long as it is listed.
    return point.pointState == 0 && findPoint(gatherMarches, point.pointId) < 0;
}

int CountryWarProcessor::getGatherablePointId() const
{
    // Starting at -1 lets a point of level 0 win.
    int best = -1, bestLevel = -1;
    for (const ResourcePoint& point : resourcePoints) {
        const auto* type = findConfig<ResourceTypeConfig>(point.resourceType);
        // Of equal levels the first point stays: free points of levels 2, 4, 4 give the second.
        // The level is tested before isFree, which has to search the marches.
        if (!type || type->level <= bestLevel || !isFree(point))
            continue;
        best = point.pointId;
        bestLevel = type->level;
    }
    return best;
}

/// The point nearest to the player's practice city, out of those that pass the test. Distances are compared with the
/// whole part of the best one so far.
template <class Place, class Points, class Test> static int findNearestPoint(const Points& points, Test isWanted)
{
    const auto* city = findConfig<CityConfig>(CountryManager::getInstance()->getMyPracticeCityID());
    int nearest = -1, best = 99'999'999;
    if (!city)
        return nearest;
    for (const auto& point : points) {
        // The position comes from the table row with the point's id; a point without a row cannot
        // be chosen.
        const auto* place = findConfig<Place>(point.pointId);
        if (!place || !isWanted(point))
            continue;
        const float x = static_cast<float>(city->worldPosX - place->posX);
        const float y = static_cast<float>(city->worldPosY - place->posY);
        const float distance = std::sqrt(x * x + y * y);
        if (distance < static_cast<float>(best)) {
            nearest = point.pointId;
            // Drops the fraction: after a distance of 10.9 the best is 10, so a later 10.5 does
            // not replace it but a 9.9 does.
            best = static_cast<int>(distance);
        }
    }
    return nearest;
}

int CountryWarProcessor::getGatherablePointIdNearCapital() const
{
    // The table type has to be named, as it cannot be deduced from the arguments. Level plays no
    // part here, unlike in getGatherablePointId.
    return findNearestPoint<ResourcePosConfig>(
        resourcePoints, [this](const ResourcePoint& point) { return isFree(point); });
}

int CountryWarProcessor::getAttackableBanditPointIdNearCapital() const
{
    // The test lets each bandit through, so distance alone decides.
    return findNearestPoint<BanditPosConfig>(banditPoints, [](const BanditPoint&) { return true; });
}
