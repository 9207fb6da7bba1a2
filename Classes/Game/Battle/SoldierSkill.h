#pragma once

#include "engine/base/Ref.h"

class Soldier;
struct SoldierSkillConfig;

/// In seconds.
struct SkillAttribute {
    float launchTime;
    float cooldown;
};

/// The clock of a soldier's blows: ready, launch, execute, cooldown, and ready again.
class SkillStatus : public engine::Ref {
public:
    static SkillStatus* create(SkillAttribute attribute) { return engine::make<SkillStatus>(attribute); }
    bool init(SkillAttribute attribute);
    void update(float dt);

    void start() { enter(kReady, cooldown); }
    void reset() { enter(kStopped, cooldown); }
    void doReady() { state = kReady; }
    void doLaunch() { enter(kLaunch, launchTime); }
    void doExecute() { enter(kExecute, 2); }
    void doCooldown() { enter(kCooldown, cooldown * 0.3f); }

    bool isReady() const { return state == kReady; }
    bool canExecute() const { return state == kExecute; }
    int shadowPercentage() const; // of the wait that is left

private:
    enum State { kStopped, kReady, kLaunch, kExecute, kCooldown };
    void enter(State next, float seconds);

    float launchTime = 0;
    float cooldown = 0;
    float duration = 0; // of this state
    float elapsed = 0;
    State state = kStopped;
};

/// What a soldier's blow shows beside his own animation: a missile, or nothing.
class SoldierSkill : public engine::Ref {
public:
    static SoldierSkill* create(const SoldierSkillConfig* row) { return engine::make<SoldierSkill>(row); }
    bool init(const SoldierSkillConfig* row);
    void cast(Soldier* soldier);
    void castMissile();
    void castAttack() { }

    const SoldierSkillConfig* config = nullptr;

private:
    Soldier* launcher = nullptr; // owns the skill
};
