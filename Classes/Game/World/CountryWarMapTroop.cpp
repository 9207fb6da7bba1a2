/*
 * Walks a troop along its route of cities by elapsed time alone. buildRoads turns the route into a
 * duration for each segment. updateWalk finds the segment for the elapsed time, has buildPath lay
 * a new curve when the segment changes, and stands the figure on it. While a troop is out of view,
 * passUnseen only counts time, and catchUp later brings the figure to its place. Figures are
 * reused, so active() has to reset all of this state first.
 */
#include "Game/World/CountryWarMapTroop.h"

#include "Game/World/CountryManager.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/RoadFounder.h"
#include "Game/World/TroopTiming.h"
#include "engine/action/Action.h"

#include <cmath>

using engine::Vec2;

static constexpr int kMarchSound = 1145;

CountryWarMapTroop::CountryWarMapTroop()
    : TroopFigure(kMarchSound)
{
}

void CountryWarMapTroop::active()
{
    marchPercent = elapsed = 0;
    // No segment has this index, so the first updateWalk always builds a curve.
    segmentIndex = -1;
    isBehind = false;
    spline.clear();
    setPosition(0, 0); // one without a way does not show up where its figure was used last
    onBindUi();
    onCalculatePercent();
    onAfterActive();
}

void CountryWarMapTroop::breathe(float dt)
{
    elapsed += dt;
    onCalculatePercent();
}

void CountryWarMapTroop::setVisible(bool visible)
{
    // Compared before the base class changes the state, so the animation is paused or resumed only
    // on a real change.
    if (animation && visible != isVisible())
        visible ? animation->resume() : animation->pause();
    TroopFigure::setVisible(visible);
}

int CountryWarMapTroop::cityAt(int index) const
{
    return index >= 0 && index < std::ssize(cityPath) ? cityPath[index] : -1;
}

// --- The route ---

void CountryWarMapTroop::buildRoads(const int* path, int totalTime, int camp)
{
    const std::span<const int> route = routeOf(path);
    cityPath.assign(route.begin(), route.end());
    // Emptied before the checks, so a bad route leaves no durations and updateWalk does nothing.
    segmentDurations.clear();
    std::vector<int> roadTimes;
    for (size_t i = 0; i + 1 < route.size(); ++i) {
        if (!findConfig<CityConfig>(route[i]) || !findConfig<CityConfig>(route[i + 1]))
            return RoadFounder::reportBadRoute(route);
        if (const int time = CountryManager::getInstance()->getCityRoadConsume(route[i], route[i + 1], camp); time > 0)
            roadTimes.push_back(time);
    }
    segmentDurations = shareTime<float>(roadTimes, totalTime);
}

Vec2 CountryWarMapTroop::calculatePoint(const CityConfig* from, const CityConfig* to)
{
    static constexpr int kRadii[] = { 150, 280, 190, 150 }; // by the city's type
    static constexpr int kOtherRadius = 50;
    const int radius
        = from->cityType >= 0 && from->cityType < std::ssize(kRadii) ? kRadii[from->cityType] : kOtherRadius;
    const double dx = static_cast<double>(to->worldPosX) - from->worldPosX;
    const double dy = static_cast<double>(to->worldPosY) - from->worldPosY;
    const double distance = std::hypot(dx, dy);
    // The point lies on the straight line to the other city, at the edge of this one. With radius
    // 150 and an offset of (300, 400), the distance is 500 and the share 0.3, which gives (90,
    // 120). Two cities at one spot get share 0, not a division by zero.
    const double share = distance > 0 ? radius / distance : 0;
    return { static_cast<float>(from->worldPosX + dx * share), static_cast<float>(from->worldPosY + dy * share) };
}

static void addDrawnPoints(Spline& curve, const RoadDetailConfig& road, int fromCity)
{
    const size_t count = std::size(road.posX);
    // A road is stored once, from cityID1 to cityID2, and read backwards when walked the other
    // way. Slots 10, 20, 0 then give 20, 10, as an x of 0 marks an empty slot.
    for (size_t step = 0; step < count; ++step)
        if (const size_t i = road.cityID1 == fromCity ? step : count - 1 - step; road.posX[i] != 0)
            curve.addPoint(mapPoint(road.posX[i], road.posY[i]));
}

void CountryWarMapTroop::buildPath()
{
    const auto* from = findConfig<CityConfig>(getTroopCurCity());
    const auto* to = findConfig<CityConfig>(getTroopNextCity());
    if (!from || !to)
        return;
    const int fortId = RoadFounder::getFortBetweenCityQuicken(from->id, to->id);
    const auto* fort = fortId >= 1 ? findConfig<CityConfig>(fortId) : nullptr;
    const CityConfig* const stops[] = { from, fort ? fort : to, to };

    const RoadDetailConfig* details[2];
    int count = 0;
    for (int leg = 0; leg < (fort ? 2 : 1); ++leg)
        if (const auto* detail
            = CountryManager::getInstance()->getRoadDetailConfigBetweenCity(stops[leg]->id, stops[leg + 1]->id))
            details[count++] = detail;
    if (count == 0)
        return;

    spline.clear();
    for (int leg = 0; leg < count; ++leg) {
        spline.addPoint(calculatePoint(stops[leg], stops[leg + 1]));
        addDrawnPoints(spline, *details[leg], stops[leg]->id);
    }
    // Seen from the last stop back to the one before, so the walk ends at the edge of the city and
    // not at its centre.
    spline.addPoint(calculatePoint(stops[count], stops[count - 1]));
    roadArea = spline.getArea();
}

void CountryWarMapTroop::updateWalk()
{
    static constexpr std::string_view kClips[] = { "animation0", "animation1", "animation2", "animation3" };
    if (segmentDurations.empty())
        return;
    const RoutePlace place = findRoutePlace(segmentDurations, elapsed);
    segmentTime = place.time;
    // The elapsed time at which this segment ends. With durations 10 and 20 and 25 elapsed, 15 are
    // spent in the second: 25 - 15 + 20 = 30.
    roadEnd = elapsed - place.time + segmentDurations[place.segment];
    if (std::exchange(segmentIndex, place.segment) != place.segment)
        buildPath();
    if (spline.isEmpty())
        return;
    if (const auto facing = standOn(spline, place.share))
        playClip(kClips[*facing]);
    updateRunVolome();
}

bool CountryWarMapTroop::passUnseen(float dt, const engine::Rect& view)
{
    // The end of the road is left to updateWalk, because the next segment needs a new curve and a
    // new roadArea for this test. On false the time has not been advanced, so the caller still has
    // to do that.
    if (isVisible() || isSounding() || spline.isEmpty() || elapsed + dt >= roadEnd || view.intersectsRect(roadArea))
        return false;
    elapsed += dt;
    isBehind = true;
    return true;
}

void CountryWarMapTroop::catchUp()
{
    if (std::exchange(isBehind, false))
        updateWalk();
}

// --- Drawing the player's eye ---

engine::Node* CountryWarMapTroop::findFocusNode() const { return findWidget("node_anim"); }

void CountryWarMapTroop::showFocusEffect()
{
    if (engine::Node* figure = findFocusNode())
        figure->runAction(engine::repeat(engine::sequence(engine::fadeTo(0.3f, 120), engine::fadeTo(0.3f, 255)), 3));
}

void CountryWarMapTroop::endFocusEffect()
{
    if (engine::Node* figure = findFocusNode()) {
        // Stopping can catch the blink halfway, so full opacity has to be restored by hand.
        figure->stopAllActions();
        figure->setOpacity(255);
    }
}
