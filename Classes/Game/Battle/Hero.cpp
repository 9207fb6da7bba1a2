/*
 * Keeps what a hero was deployed with and casts his skill when a countdown runs out. setAttribute
 * also forgets the target of an earlier use.
 */
#include "Game/Battle/Hero.h"

#include "Game/Protocol/DeployRecords.h"

Hero* Hero::create(const HeroConfig* row, const HeroSkillConfig* skillRow) { return engine::make<Hero>(row, skillRow); }

bool Hero::init(const HeroConfig* row, const HeroSkillConfig* skillRow)
{
    config = row;
    skillConfig = skillRow;
    skill = HeroSkill::create(skillRow);
    return true;
}

void Hero::setAttribute(const DeployHeroItem& item)
{
    heroId = item.heroId;
    heroType = item.heroType;
    grade = item.grade;
    level = item.level;
    soldierLevel = item.soldierLevel;
    fighting = item.fighting;
    focusIndex = item.tactic;
    attribute1 = item.attributes[0];
    attribute2 = item.attributes[1];
    attribute3 = item.attributes[2];
    troopId = item.troopId;
    soldierCount = item.soldiers;
    maxLife = item.maxLife;
    life = item.life;
    moveSpeed = item.speed;
    maskType = item.maskId;
    lockTargetId = 0;
    targetValid = false;
}

// A time of 0 or less means that nothing is pending. With 0.5 seconds set and frames of 0.2, the
// skill is cast in the third frame.
void Hero::update(float dt)
{
    if (prepareTime <= 0)
        return;
    prepareTime -= dt;
    if (prepareTime > 0)
        return;
    skillAttack();
    // Replaces the negative remainder, so that the getter reads 0 after the cast.
    prepareTime = 0;
}
