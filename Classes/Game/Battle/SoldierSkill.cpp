/*
 * Times a soldier's blow and carries it out. SkillStatus counts from launch through execution and
 * cooldown to ready, while SoldierSkill sends a missile or makes a plain attack, by the row's
 * style.
 */
#include "Game/Battle/SoldierSkill.h"

#include "Game/Battle/Missile.h"
#include "Game/Battle/MissileContainer.h"
#include "Game/Battle/Soldier.h"
#include "Game/Data/BattleTables.h"

static constexpr int kMissileStyle = 2;

bool SkillStatus::init(SkillAttribute attribute)
{
    launchTime = attribute.launchTime;
    cooldown = attribute.cooldown;
    enter(kStopped, 0);
    return true;
}

void SkillStatus::enter(State next, float seconds)
{
    state = next;
    duration = seconds;
    elapsed = 0;
}

void SkillStatus::update(float dt)
{
    if (state == kStopped || state == kReady)
        return;
    elapsed += dt;
    if (elapsed < duration)
        return;
    // One call makes at most one change of state, however long dt is.
    if (state == kLaunch)
        doExecute();
    else if (state == kExecute)
        doCooldown();
    else
        doReady();
}

int SkillStatus::shadowPercentage() const
{
    if (state == kReady)
        return 0;
    // The shadow shrinks with the cooldown: 1 s into one of 4 s it is 75. Stopped, launching or
    // executing, it is 100.
    return state == kCooldown && duration > 0 ? 100 - static_cast<int>(elapsed * 100 / duration) : 100;
}

bool SoldierSkill::init(const SoldierSkillConfig* row)
{
    config = row;
    launcher = nullptr;
    return true;
}

void SoldierSkill::cast(Soldier* soldier)
{
    // A target who has gone since the strike began gets neither missile nor attack.
    if (!soldier->checkTarget(config))
        return;
    launcher = soldier;
    config->style == kMissileStyle ? castMissile() : castAttack();
}

void SoldierSkill::castMissile()
{
    if (!launcher || !launcher->target)
        return;
    if (Missile* missile = MissileContainer::sharedMissileContainer()->obtainMissile(config->missileType)) {
        missile->launchParabolaToTarget(launcher->getPosition(), launcher->target->getPosition(), 1);
        missile->setLaucher(launcher);
    }
}
