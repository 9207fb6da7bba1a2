#pragma once

#include "Game/Battle/EntityNode.h"
#include "Game/Runtime/Message.h"

#include <array>

inline constexpr Message<int> kNpcAwardOffered { 199 }; // the actor's award record

struct NpcConfig {
    enum Type { kWalker = 1, kAttacker = 2 };

    int type = 0;
    std::string name; // the beginning of its animations' names
    float speed = 0;
    int startPoint[2] = {};
    int pointA[2] = {};
    int pointB[2] = {};
    int idleChance = 0; // percent
    int minTime = 0; // seconds of an idle or an attack
    int maxTime = 0;
    int animationId = 0;
};

enum npc_action_state { kNpcNoAction = -1, kNpcIdle, kNpcGo, kNpcAttack, kNpcSleep };

/// A figure for any scene that plays a short script and ends: a walker goes somewhere, lingers and comes back; an
/// attacker strikes for a while and may offer a reward. Its scene updates it.
class Npc : public EntityNode {
public:
    enum State { kCreated = 0, kStarted = 1, kEnded = 2 };
    enum Direction { kUp = 0, kDown = 1, kLeft = 2, kRight = 3 };

    static Npc* create(const NpcConfig* row) { return engine::make<Npc>(row); }
    bool init(const NpcConfig* row);
    void start(const NpcConfig* row);
    void initQueueByType(int type);
    void update(float dt) override;
    void end();

    void idle();
    void go();
    void attack();
    void sleep(float seconds);
    void onAward(); // withdraws the offer
    Direction getDirection() const; // towards its destination
    bool isArriveDestination(engine::Vec2 point) const;
    void playAnimationLoopByAction(npc_action_state of);
    void playAnimationOnceByAction(npc_action_state of) { playAnimationLoopByAction(of); }
    void LoadNpcAnimation() { }
    void UnloadNpcAnimation() { }

    State npcState = kCreated;
    npc_action_state action = kNpcNoAction;
    int awardKind = -1; // the resource on offer
    bool awardPending = false;

private:
    using EntityNode::init;
    void resetWalk();
    void changeActionState();
    void begin(npc_action_state next);
    float drawDuration() const;
    void endWhenDue();
    void onIdle() { endWhenDue(); }
    void onGo();
    void onAttack();
    void onSleep() { endWhenDue(); }
    void award();

    const NpcConfig* config = nullptr; // null after the end
    float frameTime = 0;
    float speed = 0;
    engine::Vec2 destination;
    float duration = 0;
    float elapsed = 0;
    Direction direction = kDown;
    std::array<npc_action_state, 8> queue {}; // a ring
    size_t queueRead = 0;
    size_t queueWrite = 0;
    int awardRecord = -1;
};
