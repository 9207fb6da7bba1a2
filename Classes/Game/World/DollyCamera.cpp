/*
 * Moves the world map's camera along a list of points, one small step per tick. The manager
 * collects the points, builds a camera node from them and hangs it on a parent, which starts the
 * ride. Points therefore have to be added before buildDollyCamera, which hands over a copy of the
 * list.
 */
#include "Game/World/DollyCamera.h"

#include "Game/World/CountryWarMap.h"
#include "engine/action/Action.h"

static constexpr float kTickSeconds = 0.0167f;
static constexpr int kRideTag = 1024;

DollyPoint* DollyPoint::create(engine::Vec2 position, float step)
{
    auto* point = engine::make<DollyPoint>();
    point->x = position.x;
    point->y = position.y;
    point->step = step;
    return point;
}

void DollyCamera::startCamera()
{
    engine::Action* ride = engine::repeatForever(
        engine::sequence(engine::delay(kTickSeconds), engine::call([this] { updateCamera(); })));
    ride->setTag(kRideTag);
    runAction(ride);
}

void DollyCamera::updateCamera()
{
    // An empty ride pauses at its first tick.
    if (current >= points.size())
        return pause();
    CountryWarMap& map = *CountryWarMap::getInstance();
    const DollyPoint& point = *points[current];
    const engine::Vec2 target { point.x, point.y };
    const engine::Vec2 way = target - map.getCameraPosition();
    // Dividing by the length makes the move one step long whatever the distance: 100 units away
    // with a step of 5, it covers 5% of the way. On the point itself the length is 0, and the
    // camera stays.
    const engine::Vec2 next = map.getCameraPosition() + way * (way.length() > 0 ? point.step / way.length() : 0);
    map.setCameraPosition(next);
    // From 12 units away with a step of 5, 7 and then 2 are left, and the next tick heads for the
    // following point. The camera need not stand exactly on a point.
    if (next.distance(target) < point.step)
        ++current;
}

DollyCameraManager* DollyCameraManager::getInstance()
{
    static auto* manager = new DollyCameraManager; // never destroyed: no node may die after the director
    return manager;
}

void DollyCameraManager::buildDollyCamera()
{
    // The former camera must leave its parent before the pointer to it is replaced.
    clearCamera();
    camera = DollyCamera::create();
    camera->addDollyPoints(points);
}

void DollyCameraManager::addDollyCameraTo(engine::Node* parent)
{
    // A camera that has a parent is already riding; a second start would run two rides at once.
    if (!camera || camera->getParent())
        return;
    parent->addChild(camera);
    camera->startCamera();
}

void DollyCameraManager::clearCamera()
{
    if (camera)
        camera->removeFromParent();
    camera = nullptr;
}

void DollyCameraManager::clearAll()
{
    // Unlike clearCamera alone, this also forgets the points, so the next ride is collected from
    // nothing.
    points.clear();
    clearCamera();
}
