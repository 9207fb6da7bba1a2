/*
 * Keeps a record of the route and times for each convoy it is told of, and gives a figure to those
 * whose computed place is in view. Adding a convoy looks up its route, which convoys with the same
 * cities share, and splits the travel time over its segments. checkFreeOrCreateTroops() first
 * frees figures that are over or out of view, then goes through the handler's convoys to make new
 * figures and drop finished convoys. breate() only moves the figures that exist.
 */
#include "Game/World/CountryWarConvoyTroopManager.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/World/CountryManager.h"
#include "Game/World/RoadFounder.h"
#include "Game/World/TroopTiming.h"

CountryWarConvoyTroopManager::CountryWarConvoyTroopManager()
{
    static constexpr int kCheckFrames = 1; // a constant of the client
    // The client's value counts frames at 60 a second: 30 of them make 0.5 seconds.
    checkInterval = static_cast<float>(Figure::getInstance()->getClientInitValue(kCheckFrames)) / 60;
}

// --- Where the convoys are ---

const CountryWarConvoyPath& CountryWarConvoyTroopManager::getConvoyPath(
    const std::string& key, int origin, int destination, std::span<const int> route)
{
    // Makes an empty entry for a new key. It is filled on the first call that finds the origin
    // city, so a lookup on the wrong map doesn't spoil the route for later.
    CountryWarConvoyPath& path = paths[key];
    // On the way home from the versus map the graph is still that map's, and knows none of these cities.
    if (path.consumeTimes.empty() && CountryManager::getInstance()->getCityById(origin)) {
        path.key = key;
        path.cityIds = RoadFounder::insertForts(route);
        path.consumeTimes = convoyRoadTimes(path.cityIds);
        RoadFounder::buildPath(
            path.cityIds.data(), static_cast<int>(path.cityIds.size()), origin, destination, path.points);
    }
    return path;
}

void CountryWarConvoyTroopManager::onAddMovementInfo(const ConvoyMovement& convoy)
{
    const int id = convoy.movementId;
    if (convoy.convoyId < 1 || infos.contains(id))
        return;
    const std::span<const int> route = routeOf(convoy.path);
    std::string key;
    // The comma keeps routes apart: 1, 23 gives "1,23," and 12, 3 gives "12,3,".
    for (const int cityId : route)
        key += std::to_string(cityId) + ',';
    const CountryWarConvoyPath& path = getConvoyPath(key, convoy.startCity, convoy.targetCity, route);
    infos[id] = { .camp = convoy.camp,
        .troopType = CountryWarMapTroopInfo::kConvoy,
        .troopId = id,
        .startTime = convoy.startTime,
        .totalTime = convoy.duration,
        .pausedSeconds = convoy.pausedSeconds,
        .isRobbed = convoy.isRobbed,
        .points = path.points,
        .segmentDurations = shareTime<int>(path.consumeTimes, convoyTravelTime(convoy)),
        .cityPath = path.cityIds,
        .spline = Spline(path.points) };
}

void CountryWarConvoyTroopManager::onUpdateMovementInfo(const ConvoyMovement& convoy)
{
    // onAddMovementInfo() ignores an id that it knows, so without this the old times would stay.
    onRemoveMovementInfo(convoy.movementId);
    onAddMovementInfo(convoy);
}

CountryWarMapTroopInfo* CountryWarConvoyTroopManager::getCountryWarTroopInfo(int id)
{
    const auto found = infos.find(id);
    return found == infos.end() ? nullptr : &found->second;
}

engine::Vec2 CountryWarConvoyTroopManager::calculateTroopPosition(const ConvoyMovement& convoy)
{
    const CountryWarMapTroopInfo* info = getCountryWarTroopInfo(convoy.movementId);
    if (!info || info->segmentDurations.empty())
        return {};
    // The elapsed time leaves out pauses and the present robbery, so a robbed convoy without a
    // figure stays in its place too.
    const RoutePlace place = findRoutePlace(info->segmentDurations, convoyElapsed(convoy));
    buildConvoyCurve(curve, info->cityPath[place.segment], info->cityPath[place.segment + 1]);
    return curve.interpolate(place.share);
}

bool CountryWarConvoyTroopManager::isConvoyTroopExpired(const ConvoyMovement& convoy)
{
    return convoySecondsLeft(convoy) <= 0;
}

// --- The figures ---

CountryWarConvoyTroop* CountryWarConvoyTroopManager::createTroop(int id, const ConvoyMovement& convoy)
{
    // A figure that exists gets the new record and plate, but keeps the roads and segment times
    // from its active().
    if (CountryWarConvoyTroop* troop = getTroop(id)) {
        troop->setMovementData(convoy);
        troop->refresh();
        return troop;
    }
    CountryWarConvoyTroop* troop = takeTroop(id);
    troop->setMovementData(convoy);
    troop->joinTroopLayer();
    troop->active();
    // Registered under the pool and not the figure, so the answer can still be heard after the
    // tapped cart is freed, and freeAllTroop() can end it in one call.
    MessageCenter::sharedMessageCenter()->addObserver(
        pool, hearing<ConvoyInfo>(&CountryWarConvoyTroop::onRecieveDetailInfo), kConvoyDetailArrived);
    return troop;
}

void CountryWarConvoyTroopManager::freeAllTroop()
{
    freeTroopsAndPool();
    MessageCenter::sharedMessageCenter()->removeAllObservers(pool);
}

void CountryWarConvoyTroopManager::breate(float dt)
{
    forEachTroop([dt](CountryWarConvoyTroop& troop) { troop.breathe(dt); });
}

void CountryWarConvoyTroopManager::checkFreeOrCreateTroops(float passed)
{
    freeTroopsIf([this](const CountryWarConvoyTroop& troop) {
        return troop.isExpired() || !view.containsPoint(troop.getPosition());
    });
    // Gathered first, since removing a convoy inside the loop would change the list being walked.
    std::vector<int> over;
    for (const ConvoyMovement& convoy : countryWar().convoys)
        if (!checkConvoy(convoy, passed))
            over.push_back(convoy.movementId);
    for (const int id : over)
        countryWar().removeConvoyMovementGroup(id);
}

bool CountryWarConvoyTroopManager::checkConvoy(const ConvoyMovement& convoy, float passed)
{
    CountryWarMapTroopInfo* info = getCountryWarTroopInfo(convoy.movementId);
    if (!info)
        return !isConvoyTroopExpired(convoy);
    // progress holds the seconds since the last look, not a share of the way. With an interval of
    // 0.5 and calls 0.2 apart it grows to 0.2, 0.4 and 0.6, and the fourth call looks.
    if (info->progress < checkInterval) {
        info->progress += passed;
        return true;
    }
    info->progress = 0;
    // A convoy with a figure isn't ended here. The figure is freed once it has arrived, and a
    // later look then finds the convoy over.
    if (getTroop(convoy.movementId))
        return true;
    if (info->isExpired())
        return false;
    if (view.containsPoint(calculateTroopPosition(convoy)))
        createTroop(convoy.movementId, convoy);
    return true;
}
