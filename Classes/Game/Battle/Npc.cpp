/*
 * Plays a figure's script: start fills a ring of actions by the row's type, and changeActionState
 * takes the next when one is over. Each frame, update calls the handler of the current action,
 * which moves the figure or waits for its time to run out. On an empty ring, end drops the row.
 * elapsed must be zero when changeActionState is called, since idle, attack and sleep count on
 * from it.
 */
#include "Game/Battle/Npc.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Data/GameOptions.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

#include <cmath>

// Indexed by Direction, and the next table by npc_action_state, so their orders must agree with
// the enums. An idle figure uses the walk clip.
static constexpr const char* directionToString[] = { "U", "D", "L", "R" };
static constexpr const char* npcActionToString[] = { "Walk", "Walk", "Attack", "" };
static constexpr size_t kLongestName = 31;

bool Npc::init(const NpcConfig* row)
{
    if (!row)
        return false;
    config = row;
    npcState = kCreated;
    resetWalk();
    initAniamtion(config->animationId);
    setPosition(toPoint(config->startPoint));
    const bool attacks = config->type == NpcConfig::kAttacker;
    direction = attacks ? kDown : getDirection();
    playAnimationLoopByAction(attacks ? kNpcAttack : kNpcGo);
    return true;
}

void Npc::resetWalk()
{
    frameTime = speed = duration = elapsed = 0;
    destination = {};
    action = kNpcNoAction;
    direction = kDown;
    onAward();
}

void Npc::start(const NpcConfig* row)
{
    if (!row)
        return;
    // end sets config to null, so a figure that has ended goes through init again even for the
    // same row.
    if (row != config)
        init(row);
    initQueueByType(row->type);
    npcState = kStarted;
    // Comes before the first action, because go takes its direction from where the figure stands.
    setPosition(toPoint(row->startPoint));
    changeActionState();
}

void Npc::initQueueByType(int type)
{
    resetWalk();
    const auto append = [this](std::initializer_list<npc_action_state> actions) {
        // Equal indexes mean an empty ring, so at most seven of the eight slots may be filled at
        // once.
        for (const npc_action_state each : actions)
            queue[std::exchange(queueWrite, (queueWrite + 1) % queue.size())] = each;
    };
    if (type == NpcConfig::kWalker)
        append({ kNpcGo, kNpcIdle, kNpcGo, kNpcSleep });
    else if (type == NpcConfig::kAttacker)
        append({ kNpcAttack, kNpcSleep });
}

void Npc::end()
{
    npcState = kEnded;
    resetWalk();
    queueRead = queueWrite = 0;
    config = nullptr;
    clear();
}

void Npc::update(float dt)
{
    static constexpr void (Npc::* stateHandlers[])() = { &Npc::onIdle, &Npc::onGo, &Npc::onAttack, &Npc::onSleep };
    frameTime = dt;
    elapsed += dt;
    // kNpcNoAction is -1 and must not reach the table.
    if (action != kNpcNoAction)
        std::invoke(stateHandlers[action], this);
}

void Npc::changeActionState()
{
    if (queueRead == queueWrite || !config)
        return end();
    switch (queue[std::exchange(queueRead, (queueRead + 1) % queue.size())]) {
    case kNpcIdle:
        return idle();
    case kNpcGo:
        return go();
    case kNpcAttack:
        return attack();
    default:
        return sleep(0.5f);
    }
}

// --- The actions ---

void Npc::playAnimationLoopByAction(npc_action_state of)
{
    // A row named "cart" walking left gives "cart_Walk_L". Longer names are cut to 31 characters.
    if (config && of != kNpcNoAction)
        playAnimationLoop(
            (config->name + "_" + npcActionToString[of] + "_" + directionToString[direction]).substr(0, kLongestName));
}

void Npc::begin(npc_action_state next)
{
    if (std::exchange(action, next) != next)
        playAnimationLoopByAction(next);
}

float Npc::drawDuration() const
{
    return static_cast<float>(HelperUtils::Random(config->minTime, std::max(config->minTime, config->maxTime)));
}

void Npc::idle()
{
    if (!config)
        return;
    // With an idleChance of 30, rolls of 31 to 100 skip the stop. The action is still set to
    // kNpcIdle: go reads it to choose the way back, and begin then sees a change and plays the
    // clip for the new direction.
    if (HelperUtils::Random(1, 100) > config->idleChance) {
        action = kNpcIdle;
        return changeActionState();
    }
    duration = drawDuration();
    begin(kNpcIdle);
}

void Npc::go()
{
    if (!config)
        return;
    // The first walk leads to pointB and the one after an idle to pointA. With an idleChance of 0
    // both lead to pointA.
    const bool goesOut = action != kNpcIdle && config->idleChance != 0;
    destination = toPoint(goesOut ? config->pointB : config->pointA)
        + toPoint({ HelperUtils::Random(-8, 8), HelperUtils::Random(-8, 8) });
    duration = 1;
    elapsed = 0;
    awardPending = false;
    direction = getDirection();
    speed = config->speed;
    setVisible(true);
    begin(kNpcGo);
}

void Npc::attack()
{
    if (!config)
        return;
    duration = drawDuration();
    setVisible(true);
    begin(kNpcAttack);
}

void Npc::sleep(float seconds)
{
    duration = seconds;
    action = kNpcSleep;
    setVisible(false);
}

Npc::Direction Npc::getDirection() const
{
    const engine::Vec2 way = destination - getPosition();
    // The longer axis decides, and a tie counts as horizontal: (3, -3) gives kRight.
    if (std::abs(way.x) >= std::abs(way.y))
        return way.x >= 0 ? kRight : kLeft;
    return way.y < 0 ? kDown : kUp;
}

bool Npc::isArriveDestination(engine::Vec2 point) const
{
    return getPosition().distance(point) <= static_cast<float>(GameOptions::GetInst()->distancArrival);
}

// --- Every frame ---

void Npc::endWhenDue()
{
    if (elapsed < duration)
        return;
    elapsed = 0;
    changeActionState();
}

void Npc::onGo()
{
    if (isArriveDestination(destination)) {
        elapsed = 0;
        changeActionState();
    }
    // After a change to another walk, this step already heads for the new destination.
    setPosition(stepTowards(getPosition(), destination, speed * frameTime));
}

void Npc::onAttack()
{
    endWhenDue();
    // True below 0.1 s and again from 60 to 60.1 s. Frames within that time roll anew until an
    // offer is pending.
    if (static_cast<int>(elapsed * 10) % 600 == 0) // at the start of a phase, and every minute
        award();
}

void Npc::award()
{
    if (!config || config->type != NpcConfig::kAttacker || awardPending || HelperUtils::Random(1, 100) <= 30)
        return;
    const int kind = HelperUtils::Random(3, 4);
    if (player().getResourceByType(kind) <= 0)
        return;
    awardKind = kind;
    awardPending = true;
    post(kNpcAwardOffered, &awardRecord);
}

void Npc::onAward()
{
    awardPending = false;
    awardKind = -1;
}
