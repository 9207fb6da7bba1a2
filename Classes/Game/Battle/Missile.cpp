/*
 * Flies an arrow or stone to a fixed point and shows an explosion there. A launch works out start,
 * target and velocity and leaves the missile waiting unseen; update then drives it through flight,
 * explosion and vanishing, with each handler starting the next state. At the end it is idle again,
 * posts kMissileVanished and can be launched anew.
 */
#include "Game/Battle/Missile.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Soldier.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Runtime/Post.h"

#include <cmath>

static constexpr int kStraightFlight = 1, kParabolaFlight = 2;
static constexpr float kScale = 1.5f;

// Whole numbers from -8 to 8, so that missiles sent at one target don't all land on the same spot.
static float scatter() { return static_cast<float>(std::rand() % 17 - 8); }

Missile::Missile() = default;
Missile::~Missile() = default;

bool Missile::init(int missileType)
{
    config = findConfig<MissileConfig>(missileType);
    if (!config)
        return false;
    initAniamtion(config->animationID);
    setScale(kScale);
    return true;
}

void Missile::setPosition(engine::Vec2 point)
{
    EntityNode::setPosition(point);
    sortByDepth(*this, 6); // in front of the soldiers at its height
}

void Missile::setLaucher(Soldier* soldier) { launcher = soldier; }

void Missile::enter(State next, float seconds)
{
    state = next;
    duration = seconds;
    elapsed = 0;
}

void Missile::leaveBattlefield()
{
    flyTime = frameTime = 0;
    gravityScale = 1;
    enter(kIdle, 0);
}

void Missile::update(float dt)
{
    // Indexed by State, so the order must follow the enum. kIdle has no handler and returns before
    // the call.
    static constexpr void (Missile::* stateHandlers[])()
        = { nullptr, &Missile::onWait, &Missile::onFly, &Missile::onExplode, &Missile::onVanish };
    if (state == kIdle)
        return;
    frameTime = dt;
    elapsed += dt;
    std::invoke(stateHandlers[state], this);
}

// --- The launch ---

void Missile::launchParabolaToTarget(engine::Vec2 from, engine::Vec2 to, float gravityFactor)
{
    startPosition = from;
    targetPosition = to + engine::Vec2 { scatter(), scatter() };
    gravityScale = gravityFactor;
    // Comes before distance and direction are taken, because it moves the start.
    adjustOffsetByTargetPos(startPosition, targetPosition);
    const auto speed = static_cast<float>(config->speed);
    flyTime = speed > 0 ? startPosition.distance(targetPosition) / speed : 0;
    velocity = directionBetween(startPosition, targetPosition) * speed;
    // The flight takes gravity * flyTime from the vertical speed, so half of that is added up
    // front and the height evens out at the target. With a gravity of 100 and 2 s, the added part
    // goes from 100 to -100.
    velocity.y += gravityScale * static_cast<float>(config->gravity) * flyTime * 0.5f;
    if (velocity != engine::Vec2 {})
        turnToVelocity();
    launch();
}

void Missile::launchVerticalToTarget(engine::Vec2 from, engine::Vec2 to)
{
    startPosition = from;
    targetPosition = to;
    flyTime = 2;
    velocity = directionBetween(from, to) * static_cast<float>(config->speed);
    launch();
}

// Shifts the start towards the target only if that doesn't carry it past. With offsetX 20, a
// target 50 to the right moves it by 20, and one 10 to the right leaves x alone.
void Missile::adjustOffsetByTargetPos(engine::Vec2& start, engine::Vec2 target) const
{
    const auto reach = static_cast<float>(config->offsetX);
    start.y += static_cast<float>(config->offsetY);
    if (target.x - start.x > reach)
        start.x += reach;
    else if (start.x - target.x > reach)
        start.x -= reach;
}

void Missile::launch()
{
    enter(kWait, 0);
    setPosition(startPosition);
    setVisible(false);
    post(kMissileLaunched, this);
}

// --- The flight ---

void Missile::onWait()
{
    if (elapsed >= duration)
        doFly();
}

void Missile::doFly()
{
    enter(kFly, flyTime);
    setVisible(true);
    playAnimationLoop(config->animationName);
}

void Missile::onFly()
{
    if (config->flyStyle == kParabolaFlight)
        flyParabola();
    else if (config->flyStyle == kStraightFlight)
        flyVertical();
    // The time limit ends a flight that misses its target, or one whose style is neither of the
    // two and so doesn't move.
    if (checkArrivalTarget() || elapsed > duration)
        doExplode();
}

void Missile::flyVertical()
{
    const engine::Vec2 step = velocity * frameTime;
    // A step longer than the rest of the way would jump over the target, so it ends there.
    setPosition(step.length() > getPosition().distance(targetPosition) ? targetPosition : getPosition() + step);
}

void Missile::flyParabola()
{
    flyVertical();
    velocity.y -= gravityScale * static_cast<float>(config->gravity) * frameTime;
    turnToVelocity();
}

void Missile::turnToVelocity()
{
    if (animation)
        animation->setRotation(std::atan2(velocity.y, velocity.x) * -57.29578f);
}

bool Missile::checkArrivalTarget() const
{
    return getPosition().distance(targetPosition) < 2 * static_cast<float>(GameOptions::GetInst()->distancArrival);
}

// --- The end ---

void Missile::doExplode()
{
    // Set before the node is sought, so that the missile goes on to vanish even when there is no
    // explosion to show.
    state = kExplode;
    AnimationNode* explosion = AnimationManager::getInstance()->getFreeNode(config->bombAnimationID, true);
    if (!explosion)
        return;
    explosion->setPosition(targetPosition);
    post(kViewEffect, explosion);
    explosion->play(false, 0);
    if (launcher)
        explosion->setScale(launcher->side == kOwnSide ? -kScale : kScale, kScale);
}

void Missile::doVanish()
{
    enter(kVanish, 0.1f);
    setVisible(false);
}

void Missile::onVanish()
{
    if (elapsed < duration)
        return;
    state = kIdle;
    if (animation)
        animation->stop();
    post(kMissileVanished, this);
}
