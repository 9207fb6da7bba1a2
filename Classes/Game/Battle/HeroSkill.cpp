/*
 * Turns a hero's skill row into animations and banners on the troops it concerns. cast remembers
 * the hero and starts one or two effects by target side; castOn picks the targets for that hero,
 * and showOnTarget puts the pictures on a single troop. Finished nodes are not added to a scene
 * here but posted as messages. Nothing in this code changes a troop's life.
 */
#include "Game/Battle/HeroSkill.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Buffer.h"
#include "Game/Battle/FloatingLabels.h"
#include "Game/Battle/TargetStyles.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/HeroTables.h"
#include "Game/Runtime/Post.h"

namespace {

/// The columns of one of a skill's two effects.
struct Effect {
    int style;
    int targetStyle;
    int targetRange;
    int animationUp;
    int animationDown;
    engine::Vec2 offset;
    bool hasBanner;
};

// Every number but 1 selects the second set of columns, so callers have to rule out other values
// themselves, as castOn does.
Effect effectOf(const HeroSkillConfig& row, int effect)
{
    if (effect == 1)
        return { row.style, row.targetStyle, row.targetRange, row.targetEffectUp, row.targetEffectDown,
            toPoint(row.targetEffectPos), !row.icon.empty() };
    return { row.style2, row.targetStyle2, row.targetRange2, row.targetEffectUp2, row.targetEffectDown2,
        toPoint(row.targetEffectPos2), !row.icon2.empty() };
}

// The troop is looked up by id at each use instead of being stored, so the result must be checked
// for null each time.
Troop* troopOf(const Hero* hero)
{
    return hero ? TroopContainer::sharedTroopContainer()->searchTroopById(hero->troopId) : nullptr;
}

bool isAlive(const Troop* troop) { return troop && troop->life > 0; }

/// An animation that plays once and goes along with a living troop, or null.
AnimationNode* startEffect(
    engine::Vec2 position, int animationId, Troop* troop, const std::string& name, engine::Vec2 offset)
{
    AnimationNode* node = isAlive(troop) ? takeEffect(animationId, name, true) : nullptr;
    if (node) {
        node->setPosition(position + offset);
        node->playWithName(name, false, true, 1);
        // Following with the same offset keeps the animation at its starting distance when the
        // troop walks.
        troop->addFollowAnimation(node, offset);
    }
    return node;
}

} // namespace

bool HeroSkill::init(const HeroSkillConfig* row)
{
    config = row;
    caster = nullptr;
    return true;
}

void HeroSkill::addLauncherEffect(Hero* hero)
{
    Troop* troop = troopOf(hero);
    if (!config || !config->hasLauncherEffect() || !isAlive(troop))
        return;
    const engine::Vec2 offset = toPoint(config->launcherEffectPos);
    addTopEffect(troop->getCenterPosOnView(), config->launcherEffectUp, troop, kLauncherEffect, offset);
    addBottomEffect(troop->getCenterPosOnView(), config->launcherEffectDown, troop, kLauncherEffect, offset);
}

void HeroSkill::cast(Hero* hero)
{
    // Stored before the effects start, because castOn takes its caster from here and does nothing
    // without one.
    caster = hero;
    if (!config)
        return;
    const auto castEffect = [this](int targetSide, int effect) {
        if (targetSide == kOwnSide)
            castAttackToSelf(effect);
        else if (targetSide == kEnemySide)
            castAttackToEnemy(effect);
    };
    castEffect(config->targetSide, 1);
    // The second effect needs both a style in the row and secondEffect set to 1. It has a target
    // side of its own, so one skill can strike the enemy and help its own side.
    if (config->style2 > 0 && secondEffect == 1)
        castEffect(config->targetSide2, 2);
}

// isOwnSide is meant from the caster's view: for an enemy hero it stands for the enemy side.
void HeroSkill::castOn(bool isOwnSide, int effect)
{
    static constexpr int kStyleThatFallsBack = 2;
    Troop* troop = troopOf(caster);
    if (!config || !troop || (troop->side != kOwnSide && troop->side != kEnemySide) || (effect != 1 && effect != 2))
        return;
    const Effect columns = effectOf(*config, effect);
    const int style = columns.targetStyle;
    // Taking the side from 1 swaps the two sides, which works only because the check above lets no
    // other value through.
    std::vector<Troop*> targets
        = findTargets(*troop, { isOwnSide ? troop->side : 1 - troop->side, style, columns.targetRange, castTargetId });
    const bool beginsWithCaster = isOwnSide && (style == kTargetInRange || style == kTargetAll);
    // The caster leads the list when his own side is hit in range or as a whole. He also becomes
    // the only target when an ordering style finds nobody and the effect has style 2.
    if (beginsWithCaster || (targets.empty() && isOrderingStyle(style) && columns.style == kStyleThatFallsBack)) {
        // He may be among the targets already and must not be hit twice: A, caster, B becomes
        // caster, A, B.
        std::erase(targets, troop);
        targets.insert(targets.begin(), troop);
    }
    for (Troop* target : targets)
        effect == 1 ? addTargetEffect(target) : addTargetEffectTwo(target);
}

void HeroSkill::showOnTarget(Troop* troop, int effect)
{
    if (!config || !isAlive(troop) || !(effect == 1 ? config->hasTargetEffect() : config->hasTargetEffect2()))
        return;
    const Effect columns = effectOf(*config, effect);
    addTopEffect(troop->viewPos, columns.animationUp, troop, kTargetEffect, columns.offset);
    addBottomEffect(troop->viewPos, columns.animationDown, troop, kTargetEffect, columns.offset);
    if (!columns.hasBanner)
        return;
    SkillName* banner = SkillName::create();
    // The effect number doubles as the banner's kind, so 1 shows icon and 2 shows icon2.
    banner->build(troop->viewPos, config->id, effect);
    post(effect == 1 ? kSkillNameShown : kSecondSkillNameShown, banner);
}

void HeroSkill::addTopEffect(engine::Vec2 position, int animationId, Troop* troop, BufferType type, engine::Vec2 offset)
{
    const bool isOnTarget = type == kTargetEffect;
    if (AnimationNode* node
        = startEffect(position, animationId, troop, isOnTarget ? "TargetUp" : "LauncherUp", offset)) {
        // A launcher effect keeps its direction on the own side and is mirrored on the enemy's. On
        // a target it is the reverse, since an own troop that is hit gives -1 and an enemy one
        // gives 1.
        node->setScaleX(isOnTarget == (troop->side == kOwnSide) ? -1 : 1); // drawn as cast from left to right
        post(kTopEffect, node);
    }
}

void HeroSkill::addBottomEffect(
    engine::Vec2 position, int animationId, Troop* troop, BufferType type, engine::Vec2 offset)
{
    const char* name = type == kTargetEffect ? "TargetDown" : "LauncherDown";
    if (AnimationNode* node = startEffect(position, animationId, troop, name, offset)) {
        // Here the side alone decides, for launcher and target alike.
        node->setScaleX(troop->side == kOwnSide ? 1 : -1);
        post(kBottomEffect, node);
    }
}
