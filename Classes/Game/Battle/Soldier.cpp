/*
 * Moves and animates a soldier through idling, walking, striking, winning and falling. Each frame,
 * update advances the clocks, asks AiServiceSoldier for an action if needAction is set, and runs
 * the handler of the current state. idle, walkTo and attack set the state and clear needAction; it
 * is set again when a pause or a walk is over. In a strike, skillStatus tells when the blow falls
 * and the end of the clip finishes it. kDeath has no handler, so a fallen soldier lies still until
 * standUp makes him idle.
 */
#include "Game/Battle/Soldier.h"

#include "Game/Battle/AiServiceSoldier.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Troop.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/FrameAnimationNode.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "engine/action/Action.h"

#include <algorithm>
#include <cmath>

static constexpr int kDustAnimation = 89;
static constexpr float kLegSeconds = 0.2f; // of a walk that a new command may interrupt
static constexpr float kFadeSeconds = 2;

// Two clips serve four facings: even ones use D, odd ones U, and flipOf mirrors those from
// kFaceAway up. So kFaceAway (2) is a mirrored D.
static char letterOf(int facing) { return facing % 2 == 0 ? 'D' : 'U'; }
static float flipOf(int facing) { return facing < Soldier::kFaceAway ? 1 : -1; }

/// 1.1 to 2 s, so that the soldiers of a troop don't move as one.
static float firstPause() { return static_cast<float>(std::rand() % 10 + 1) / 10 + 1; }

void SoldierAction::setTarget(Soldier* soldier)
{
    target = soldier;
    // The tag is kept beside the pointer, so that a soldier object in use again under another tag
    // isn't taken for the old target.
    targetTag = soldier ? soldier->getTag() : 0;
}

bool SoldierAction::isTargetValide() const { return target && target->isValideWithTag(targetTag); }

bool Soldier::init(const SoldierConfig* row)
{
    config = row;
    initSoldierView();
    setScale(GameOptions::GetInst()->soldierScale);
    action.clear();
    if (const auto* skillRow = config ? findConfig<SoldierSkillConfig>(config->skillType) : nullptr) {
        skillStatus = SkillStatus::create({ skillRow->prepareTime, skillRow->cooldown });
        skill = SoldierSkill::create(skillRow);
    }
    return true;
}

void Soldier::initSoldierView()
{
    if (!config)
        return;
    initAniamtion(config->animationID);
    if (auto* frames = dynamic_cast<FrameAnimationNode*>(animation.get()))
        frames->setSpriteAchorPoint({ 0.5f, 0.5f });
}

void Soldier::reset()
{
    validity = kReset;
    action.clear();
    target = nullptr;
    targetTag = 0;
}

void Soldier::enterBattlefield() { facing = side == kOwnSide ? kFaceLeft : kFaceRight; }

void Soldier::leaveBattlefield()
{
    if (animation)
        animation->stop();
    // reset writes validity too, so kLeft has to be set after it.
    reset();
    needAction = false;
    troop = nullptr;
    cell = {};
    formationIndex = -1;
    facing = kFaceLeft;
    moveSpeed = 0;
    side = kEnemySide;
    validity = kLeft;
}

void Soldier::start()
{
    validity = kOnBattlefield;
    if (skillStatus)
        skillStatus->start();
    faceEnemy();
    // A fallen soldier counts as valid here, but idle would replace his kDeath state and raise
    // him.
    if (isFallen())
        return;
    showFully();
    idle(user().getCurrentBattleType() == kWatchedBattle ? 0.1f : firstPause());
}

// --- Place and look ---

void Soldier::setPosition(engine::Vec2 point)
{
    EntityNode::setPosition(point);
    sortByDepth(*this);
}

void Soldier::faceEnemy() { facing = side == kEnemySide ? kFaceLeft : kFaceRight; }

void Soldier::setNextDirection(GridPos other)
{
    // A difference in columns goes before one in rows. Within his own cell he keeps his facing.
    if (other.column != cell.column)
        facing = other.column > cell.column ? kFaceRight : kFaceLeft;
    else if (other.row != cell.row)
        facing = other.row > cell.row ? kFaceAway : kFaceViewer;
}

// The mirroring happens here, so facing must be set before the name is asked for. An own soldier
// who faces right gets "run_B_D" for "run".
std::string Soldier::getAnimationName(std::string_view word)
{
    if (animation)
        animation->setScaleX(flipOf(facing));
    std::string name(word);
    name += { '_', side == kOwnSide ? 'B' : 'R', '_', letterOf(facing) };
    return name;
}

void Soldier::setAnimationSpeed(float speed)
{
    animationSpeed = speed;
    if (animation)
        animation->setSpeed(speed);
}

void Soldier::showFully()
{
    setVisible(true);
    if (animation) {
        animation->setOpacity(255);
        animation->setVisible(true);
    }
}

// --- Every frame ---

void Soldier::update(float dt)
{
    if (!battle().battleRunning)
        return;
    frameTime = dt;
    action.elapsed += dt;
    // Updated before the action runs, so that onSkill sees in the same frame that the blow is due.
    if (skillStatus)
        skillStatus->update(dt);
    processAi();
    processAction();
}

void Soldier::processAi()
{
    if (needAction)
        AiServiceSoldier::sharedAiService()->buildAction(this);
}

void Soldier::processAction()
{
    // Indexed by SoldierAction::State, so the order must follow it. States with null need no work
    // per frame.
    static constexpr void (Soldier::* stateHandlers[])()
        = { nullptr, &Soldier::onIdle, &Soldier::onWalk, &Soldier::onSkill, nullptr, nullptr };
    if (const auto handler = stateHandlers[action.state])
        (this->*handler)();
}

// --- Standing and walking ---

void Soldier::idle(float seconds)
{
    // Tested before clear, which resets the state. A soldier who is already idle keeps his running
    // clip instead of starting it over.
    if (action.state != SoldierAction::kIdle) {
        playAnimationLoop(getAnimationName("idle"));
        setAnimationSpeed(playSpeed);
    }
    needAction = false;
    action.clear();
    action.duration = seconds;
    action.state = SoldierAction::kIdle;
}

void Soldier::onIdle()
{
    if (action.elapsed < action.duration)
        return;
    action.elapsed = 0;
    needAction = true;
}

void Soldier::walkTo(GridPos destination, bool mustArrive)
{
    if (!isValide() || !troop)
        return;
    setNextDirection(destination);
    playAnimationLoop(getAnimationName("run"));

    // Adds some hundredths at random, so that a troop doesn't walk in step. With a haste of 5, a
    // play speed of 1 and an attack command, speed is 2.1; a troop's moveSpeed of 40 then makes 84
    // units a second, before the slant.
    const int haste = HelperUtils::Random(1, std::max(GameOptions::GetInst()->soldierRandSpeed, 1));
    float speed = playSpeed + static_cast<float>(haste) / 100;
    if (troop->command.type == kTroopAttack)
        speed *= 2;
    if (const float slant = ChessUtils::viewScale(cell, destination); std::isfinite(slant)) // not within one cell
        speed *= slant;
    setAnimationSpeed(speed);
    moveSpeed = speed * static_cast<float>(troop->moveSpeed);

    smokeTimer = 0;
    needAction = false;
    // Replaces the whole action, so elapsed starts at 0 and an old target is dropped.
    action = { .mustArrive = mustArrive,
        .state = SoldierAction::kWalk,
        .targetCell = destination,
        .targetPosition = ChessUtils::worldToView(
            Troop::getServerWorldCornerPos(destination) + troop->getSoldierOffset(formationIndex)),
        .duration = kLegSeconds };
}

bool Soldier::isArriveDestination(engine::Vec2 point) const
{
    return getPosition().distance(point) <= static_cast<float>(GameOptions::GetInst()->distancArrival);
}

void Soldier::onWalk()
{
    if (isArriveDestination(action.targetPosition)) {
        cell = action.targetCell;
        return endWalk();
    }
    // A leg broken off here leaves cell as it was, since he hasn't reached the new one.
    if (!action.mustArrive && action.elapsed >= action.duration)
        return endWalk();
    walkForward();
    if (config->kind == kCavalryKind)
        updateRunSmoke();
}

void Soldier::endWalk()
{
    // Asks for the next action at once instead of waiting a frame, so that one leg follows another
    // closely.
    needAction = true;
    processAi();
}

void Soldier::walkForward() { setPosition(stepTowards(getPosition(), action.targetPosition, moveSpeed * frameTime)); }

void Soldier::updateRunSmoke()
{
    smokeTimer -= frameTime;
    if (smokeTimer > 0)
        return;
    // Faster legs raise dust more often: an interval of 0.6 s at speed 2 becomes 0.3 s. The test
    // avoids a division by zero.
    smokeTimer = animationSpeed > 0 ? GameOptions::GetInst()->soldierSmokeInterval / animationSpeed : 0;
    AnimationNode* dust = AnimationManager::getInstance()->getFreeNode(kDustAnimation, true);
    if (!dust)
        return;
    dust->setPosition(getPosition() - engine::Vec2 { 0, 3 });
    post(kViewEffect, dust);
    dust->setScaleX(flipOf(facing));
    dust->playWithName(std::string("animation_") + letterOf(facing), false, true, 1);
}

// --- Fighting ---

void Soldier::setTarget(Soldier* enemy)
{
    target = enemy;
    targetTag = enemy ? enemy->getTag() : 0;
}

bool Soldier::checkTarget(const SoldierSkillConfig*)
{
    if (target && !target->isValideWithTag(targetTag))
        target = nullptr;
    return target;
}

void Soldier::attack(Soldier* enemy)
{
    if (!enemy || !skillStatus || !skillStatus->isReady())
        return;
    setTarget(enemy);
    setAnimationSpeed(playSpeed);
    setNextDirection(enemy->cell);
    // The name depends on facing, so he has been turned first. The end of the clip only sets a
    // flag, which onSkill reads in an update.
    playAnimationOnce(getAnimationName("attack"), [this] { playFinish(); });
    skillStatus->doLaunch();
    needAction = false;
    action.state = SoldierAction::kSkill;
    action.setTarget(enemy);
    action.animationDone = false;
}

void Soldier::onSkill()
{
    // A clip that ends before the blow is due finishes the strike without a cast. doCooldown
    // follows the cast so that the next frame doesn't repeat it.
    if (action.animationDone) {
        endSkill();
    } else if (skillStatus->canExecute()) {
        skill->cast(this);
        skillStatus->doCooldown();
    }
}

void Soldier::endSkill()
{
    if (!skill || isFallen())
        return;
    // A cooldown of 1.5 s gives a pause of 1.5 to 1.7 s. The idling holds the next blow back, as
    // the status is made ready at once.
    idle(static_cast<float>(HelperUtils::Random(0, 20)) / 100 + skill->config->cooldown);
    skillStatus->doReady();
}

void Soldier::win()
{
    if (isFallen())
        return;
    setAnimationSpeed(playSpeed);
    playAnimationLoop(getAnimationName("win"));
    needAction = false;
    action.state = SoldierAction::kWin;
}

// --- Falling ---

void Soldier::death()
{
    setAnimationSpeed(playSpeed);
    // Any of the four facings, 0 to 3, so that the fallen don't all lie alike.
    facing = HelperUtils::Random(1, 4) - 1;
    playAnimationOnce(getAnimationName("death"), [this] { onDeath(); });
    needAction = action.animationDone = false;
    action.state = SoldierAction::kDeath;
}

void Soldier::onDeath()
{
    animation->setCascadeOpacityEnabled(true);
    // The fade lasts as long as the delay below, so he is hidden just when he has become
    // transparent.
    animation->runAction(engine::fadeOut(kFadeSeconds));
    HelperUtils::performFuntionDelay(this, [this] { endDeath(); }, kFadeSeconds);
}

void Soldier::endDeath()
{
    setVisible(false);
    needAction = false;
    action.state = SoldierAction::kDeath;
}

void Soldier::standUp()
{
    // What still runs from the fall is stopped first, or the fade would go on dimming him after
    // showFully. idle then replaces kDeath.
    stopAllActions();
    if (animation) {
        animation->stopAllActions();
        animation->reset();
    }
    showFully();
    idle(firstPause());
}
