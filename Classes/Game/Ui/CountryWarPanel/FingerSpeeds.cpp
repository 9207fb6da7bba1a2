/*
 * Records where the fingers are and how far apart, while a timer compares this with the previous
 * sample and reports the speeds. Touch moves call neither callback; begin sets both speeds to zero
 * and restarts the timer, and the end of a touch stops it.
 */
#include "Game/Ui/CountryWarPanel/FingerSpeeds.h"

#include "engine/widget/Widget.h"

static constexpr float kSampleSeconds = 0.1f;
static constexpr float kDistancePerZoom = 100;

float distanceOfFingers(std::span<engine::Touch* const> touches)
{
    return touches[0]->getLocation().distance(touches[1]->getLocation());
}

FingerSpeeds::FingerSpeeds(
    engine::Node* node, std::string key, std::function<void(engine::Vec2)> pan, std::function<void(float)> zoom)
    : owner(node)
    , timerKey(std::move(key))
    , setSpeed(std::move(pan))
    , setScaleSpeed(std::move(zoom))
{
}

void FingerSpeeds::follow(std::span<engine::Touch* const> touches, engine::TouchPhase phase)
{
    if (phase == engine::TouchPhase::Began)
        return begin(touches);
    if (phase == engine::TouchPhase::Moved)
        return move(touches);
    twoFinger = false;
    owner->unschedule(timerKey);
}

void FingerSpeeds::begin(std::span<engine::Touch* const> touches)
{
    setSpeed({});
    setScaleSpeed(0);
    twoFinger = touches.size() >= 2;
    previousDistance = currentDistance = twoFinger ? distanceOfFingers(touches) : 0;
    if (touches.size() == 1)
        previousTouch = latestTouch = touches[0]->getLocation();
    owner->unschedule(timerKey);
    owner->schedule([this](float dt) { sample(dt); }, kSampleSeconds, timerKey);
}

void FingerSpeeds::move(std::span<engine::Touch* const> touches)
{
    if (touches.size() == 1)
        latestTouch = touches[0]->getLocation();
    if (touches.size() < 2)
        return;
    twoFinger = true;
    currentDistance = distanceOfFingers(touches);
    // A second finger that lands during a move has no earlier distance. Starting from the current
    // one avoids a jump: 0 to 200 within 0.1 seconds would give a zoom speed of 20.
    if (previousDistance <= 0)
        previousDistance = currentDistance;
}

void FingerSpeeds::sample(float dt)
{
    const float perSecond = dt > 0 ? 1 / dt : 0;
    // Previous minus latest makes the speed run against the finger: 20 units to the right in 0.1
    // seconds give -200.
    if (previousTouch != latestTouch && !twoFinger)
        setSpeed((previousTouch - latestTouch) * perSecond);
    previousTouch = latestTouch;
    if (currentDistance != previousDistance)
        setScaleSpeed((currentDistance - previousDistance) * perSecond / kDistancePerZoom);
    previousDistance = currentDistance;
}
