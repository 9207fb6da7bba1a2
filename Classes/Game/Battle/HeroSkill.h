#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

class Hero;
class Troop;
struct HeroSkillConfig;

/// Makes a hero's cast visible: animations on him, and animations and a banner on his targets. What it does to them
/// comes in records of its own. A skill has a first effect (1) and may have a second (2).
class HeroSkill : public engine::Ref {
public:
    enum BufferType { kTargetEffect = 0, kLauncherEffect = 1 };

    static HeroSkill* create(const HeroSkillConfig* row) { return engine::make<HeroSkill>(row); }
    bool init(const HeroSkillConfig* row);

    void addLauncherEffect(Hero* hero); // when the cast begins
    void cast(Hero* hero);
    void castAttackToSelf(int effect) { castOn(true, effect); }
    void castAttackToEnemy(int effect) { castOn(false, effect); }
    void addTargetEffect(Troop* troop) { showOnTarget(troop, 1); }
    void addTargetEffectTwo(Troop* troop) { showOnTarget(troop, 2); }
    static void addTopEffect(
        engine::Vec2 position, int animationId, Troop* troop, BufferType type, engine::Vec2 offset);
    static void addBottomEffect(
        engine::Vec2 position, int animationId, Troop* troop, BufferType type, engine::Vec2 offset);

    // Set before every cast, from its record.
    int castTargetId = -1; // the locked troop
    int secondEffect = 0; // 1: the second effect plays too

private:
    void castOn(bool isOwnSide, int effect);
    void showOnTarget(Troop* troop, int effect);

    const HeroSkillConfig* config = nullptr;
    Hero* caster = nullptr; // owns the skill
};
