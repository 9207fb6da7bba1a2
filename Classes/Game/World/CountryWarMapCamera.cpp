// The camera of the world map: the opening flight, glides, and the slide and zoom that follow the fingers.

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/User.h"
#include "Game/Runtime/Glide.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/Common/Overlays/EffectPanels.h"
#include "Game/World/CountryWarCityCache.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapMessages.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/MapTiles.h"
#include "engine/action/Action.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

#include <algorithm>
#include <utility>

using engine::Vec2;

// The move, the zoom and the landing call of playStartAnimation all take this time, so they end
// together.
static constexpr float kFlightSeconds = 2;
static constexpr float kFlightScale = 0.35f;
static constexpr float kReturnSeconds = 0.5f;
static constexpr float kGlideShare = 0.2f; // of the rest, in each frame
static constexpr float kGlideReach = 4;

static const GameOptions& options() { return *GameOptions::GetInst(); }

static engine::Size windowSize() { return engine::Director::getInstance()->getWindowSize(); }

// --- Where it is ---

float CountryWarMap::getCameraScale() const { return isLoaded() ? scene.mapNode->getScale() : 1; }

// The visible part of the world in map units, centred on the camera. A window 1000 wide shows 2000
// units at scale 0.5.
engine::Rect CountryWarMap::getViewRect() const
{
    const engine::Size window = windowSize();
    const engine::Size view { window.width / getCameraScale(), window.height / getCameraScale() };
    return { camera - Vec2 { view.width / 2, view.height / 2 }, view };
}

/// One axis of the camera. At the world's edge a slide ends, and so does a glide.
static void keepInside(float& centre, float view, float world, float& velocity, float& glideTarget)
{
    // Moving the target to the border as well lets a glide towards a place near the edge end. With
    // a view of 1000, a target at 100 becomes 500, which the camera can reach; otherwise glide()
    // would chase the rest forever.
    if (centre - view / 2 < 0)
        centre = view / 2;
    else if (centre + view / 2 > world)
        centre = world - view / 2;
    else
        return;
    velocity = 0;
    glideTarget = centre;
}

// Every move of the loaded map goes through here, because tiles, cities and troops are brought up
// to date for the new view only here.
void CountryWarMap::setCameraPosition(Vec2 position)
{
    if (!isLoaded())
        return;
    const engine::Size viewSize = getViewRect().size;
    camera = position;
    keepInside(camera.x, viewSize.width, worldSize.width, slideVelocity.x, fastMoveTarget.x);
    keepInside(camera.y, viewSize.height, worldSize.height, slideVelocity.y, fastMoveTarget.y);
    const engine::Size content = scene.mapNode->getContentSize();
    // The map is moved by its anchor, a fraction of its content: camera x 1000 on a width of 4000
    // gives 0.25. Scaling works around the anchor, so a zoom keeps the camera's point in place.
    scene.mapNode->setAnchorPoint({ camera.x / content.width, camera.y / content.height });
    post(kMapCameraMoved);

    const engine::Rect view = getViewRect();
    scene.tiles->updateByView(view);
    CountryWarCityCache::getInstance()->updateByView(view);
    updateTroops(view);
}

// Only the scale changes. Zooming out can push the view over the edge, so callers follow up with
// setCameraPosition.
void CountryWarMap::setCameraScale(float scale)
{
    if (isLoaded())
        scene.mapNode->setScale(std::max(options().MinScale, std::min(scale, options().MaxScale)));
}

void CountryWarMap::refreshPart(bool now)
{
    // The second argument tells whether the scale is in the upper half of its range: with limits
    // 0.5 and 1.5, from 1 upwards.
    if (isLoaded() && stageType != kVersusMap)
        scene.tiles->refresh(camera, getCameraScale() >= (options().MaxScale + options().MinScale) / 2, now);
    refreshMapDots();
}

bool CountryWarMap::isCityInScreenView(int cityId) const
{
    const engine::Widget* button = getCountryWarCityButton(cityId);
    if (!button)
        return false;
    // Only one point, the button's local origin, is tested, so a city that is partly on screen can
    // count as outside.
    const Vec2 point = button->toWorldSpace({});
    return point.x > 0 && point.x < windowSize().width && point.y > 0 && point.y < windowSize().height;
}

Vec2 CountryWarMap::convertFromWorldToMap(Vec2 point) const
{
    return isLoaded() ? scene.rootNode->toNodeSpace(point) : Vec2();
}

bool CountryWarMap::checkBound() const
{
    const engine::Rect view = getViewRect();
    return view.minX() < 0 || view.minY() < 0 || view.maxX() > worldSize.width || view.maxY() > worldSize.height;
}

// --- Every frame ---

void CountryWarMap::moveCamera(float dt)
{
    if (startAnimation) {
        followFlight();
    } else if (fastMove) {
        // Set directly, since glide() calls setCameraPosition on either of its paths and updates
        // the views once for both steps.
        camera = camera + (fastMoveTarget - camera) * missedGlide(dt);
        glide();
    } else {
        updateCamera(dt);
        showWaitingEffects();
    }
}

void CountryWarMap::followFlight()
{
    setCameraPosition(scene.cameraNode->getPosition());
    // Set on the node itself, so the flight is not held to the limits of setCameraScale.
    scene.mapNode->setScale(scene.cameraNode->getScale());
}

void CountryWarMap::glide()
{
    // Covers a fifth of the rest per frame, so it slows down as it nears: from 100 away it goes to
    // 80, then 64. That alone would never arrive, hence the jump to the target once the rest is 4
    // or less.
    const Vec2 rest = fastMoveTarget - camera;
    if (rest.length() > kGlideReach)
        return setCameraPosition(camera + rest * kGlideShare);
    setCameraPosition(fastMoveTarget);
    fastMove = false;
    refreshPart(true);
}

void CountryWarMap::updateCamera(float dt)
{
    // Zoom comes first, so the slide is held to the edges of the view at its new scale.
    if (scaleSpeed != 0)
        zoom(dt);
    if (slideVelocity != Vec2())
        slide(dt);
}

void CountryWarMap::zoom(float dt)
{
    setCameraScale(getCameraScale() + scaleSpeed * dt);
    setCameraPosition(camera);
    const float loss = options().ScaleDeceleration * dt;
    // Braking works on the size of the speed and keeps its sign. With a loss of 0.3, a speed of -1
    // goes to -0.7, -0.4, -0.1 and then 0, where the tiles are refreshed once.
    if (std::abs(scaleSpeed) > loss) {
        scaleSpeed -= std::copysign(loss, scaleSpeed);
    } else {
        scaleSpeed = 0;
        refreshPart(true);
    }
}

void CountryWarMap::slide(float dt)
{
    setCameraPosition(camera + slideVelocity * dt);
    const float loss = options().CountryWarSlideDeceleration * dt;
    // setCameraPosition may just have zeroed the velocity at an edge. The speed is then 0, the
    // else branch ends the slide in this same frame, and nothing is divided by zero.
    if (const float speed = slideVelocity.length(); speed > loss) {
        slideVelocity = slideVelocity * ((speed - loss) / speed);
    } else {
        slideVelocity = {};
        refreshPart(true);
    }
}

// --- What moves it ---

void CountryWarMap::setSpeed(Vec2 speed)
{
    // The limit applies to the speed on screen, before it is turned into map units. With a limit
    // of 1000, (3000, 4000) becomes (600, 800), and at scale 0.5 the map slides by (1200, 1600).
    const float limit = options().CountryWarSlideMaxSpeed;
    if (const float length = speed.length(); length > limit)
        speed = speed * (limit / length);
    slideVelocity = speed * (1 / getCameraScale());
}

void CountryWarMap::setScaleSpeed(float speed)
{
    const float limit = options().ScaleMaxSpeed;
    // The mean of the old speed and the clamped new one, which smooths uneven finger input. From
    // rest, with a limit of 2, a speed of 3 gives 1.
    scaleSpeed = (scaleSpeed + std::max(-limit, std::min(speed, limit))) / 2;
}

void CountryWarMap::setFastMove(Vec2 target)
{
    if (!isLoaded())
        return;
    fastMoveTarget = target;
    fastMove = true;
    setScaleSpeed(0);
    // Otherwise an old slide would go on once the glide has ended, as updateCamera does not run
    // meanwhile.
    slideVelocity = {};
}

void CountryWarMap::fastMoveTo(Vec2 place, bool marker)
{
    setFastMove(place);
    if (engine::Node* hand = marker && isLoaded() ? scene.targetMarker->getBoundNode() : nullptr) {
        hand->setPosition(place);
        scene.targetMarker->show();
        scene.targetMarker->playUiAnimation("animation_build", true);
    }
}

void CountryWarMap::fastMoveToCity(int cityId, bool marker)
{
    // An id without a place leaves the camera and any running glide alone.
    if (const auto place = findPlace<CityConfig>(cityId))
        fastMoveTo(*place, marker);
}

void CountryWarMap::fastMoveToResPoint(int pointId, bool marker)
{
    if (const auto place = findPlace<ResourcePosConfig>(pointId))
        fastMoveTo(*place, marker);
}

void CountryWarMap::fastMoveToBandit(int pointId)
{
    if (const auto place = findPlace<BanditPosConfig>(pointId))
        fastMoveTo(*place, true);
}

bool CountryWarMap::isTargetMarkerVisible() const { return isLoaded() && scene.targetMarker->getShow(); }

// --- Coming and going ---

void CountryWarMap::playStartAnimation(Vec2 target)
{
    if (!isLoaded())
        return;
    // After revertPositionInfo the camera is already where the player left it, so there is no
    // flight and the target is ignored.
    if (reverted || !scene.cameraNode) {
        startAnimation = false;
        refreshPart(true);
        refreshFogAync();
        post(kMapOpeningOver);
        // The delay runs on the root scene, which can outlive this map, hence the weak pointer and
        // the second check.
        const auto settle = [map = engine::WeakPtr(this)] {
            if (!map || !map->isLoaded())
                return;
            map->refreshMapData();
            map->loadMapExtra();
        };
        // Not on the map, which stands still below the windows that have opened again.
        return HelperUtils::performFuntionDelay(GameManager::getInstance()->getRootScene(), settle, kReturnSeconds);
    }

    startAnimation = true;
    scene.cameraNode->stopAllActions();
    scene.cameraNode->runAction(engine::ease(engine::Ease::CubicInOut, engine::moveTo(kFlightSeconds, target)));
    scene.cameraNode->runAction(engine::ease(engine::Ease::CubicInOut, engine::scaleTo(kFlightSeconds, kFlightScale)));
    // refreshPart reads the camera member, so the target is put there just for that call.
    // setCameraPosition would visibly move the map.
    const Vec2 start = std::exchange(camera, target); // the tiles of the destination are read on the way
    refreshPart(true);
    camera = start;
    const auto land = [this] {
        followFlight(); // the last frame may have been a long one
        startAnimation = false;
        refreshFogAync();
        loadMapExtra();
        refreshPart(true);
        post(kMapOpeningOver);
    };
    HelperUtils::performFuntionDelay(scene.cameraNode, land, kFlightSeconds);
}

void CountryWarMap::cachePositionInfo()
{
    if (!isLoaded())
        return;
    savedCamera = camera;
    savedScale = getCameraScale();
}

void CountryWarMap::revertPositionInfo()
{
    // Zero means nothing is saved, and each value is used up by the exchange. The scale goes
    // first, because the position is clamped to the view at that scale.
    if (savedScale != 0)
        setCameraScale(std::exchange(savedScale, 0.f));
    if (savedCamera != Vec2())
        setCameraPosition(std::exchange(savedCamera, {}));
    // Set even if nothing was saved; it makes playStartAnimation skip the flight until
    // clearPositionInfo is called.
    reverted = true;
}

void CountryWarMap::clearPositionInfo()
{
    savedCamera = {};
    savedScale = 0;
    reverted = false;
}
