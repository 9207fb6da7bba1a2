#pragma once

#include "Game/Runtime/Message.h"

class AnimationNode;
class BloodTips;
class Hero;
class Missile;
class SkillName;

// What the things on the board ask of the battle scene.
inline constexpr Message<Missile> kMissileLaunched { 105 };
inline constexpr Message<Missile> kMissileVanished { 106 };
inline constexpr Message<AnimationNode> kTopEffect { 107 }; // over the units
inline constexpr Message<AnimationNode> kBottomEffect { 108 }; // under the units
inline constexpr Message<AnimationNode> kViewEffect { 109 }; // among the units
inline constexpr Message<BloodTips> kBloodTipsShown { 110 };
inline constexpr Message<SkillName> kSkillNameShown { 111 };
inline constexpr Message<SkillName> kSecondSkillNameShown { 112 };

// Between the scene and the battle's panels.
inline constexpr Message<Hero> kOwnHeroEntered { 116 };
inline constexpr Message<Hero> kEnemyHeroEntered { 117 };
inline constexpr Message<Hero> kSkillHeroPrepared { 122 }; // null: nobody any more
inline constexpr Message<Hero> kSupportHeroPrepared { 123 }; // likewise

inline constexpr Message<> kHegemonyCaptureFinished { 600 };
