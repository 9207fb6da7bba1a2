#pragma once

#include "Game/Runtime/Message.h"

class AnimationNode;
class BloodTips;
class Hero;
class Missile;
struct S2CBanditDamagePlayerDamage;
struct S2CBattleFinish;
struct S2CBattleHero;
struct S2CBattleStart;
struct S2CContendBattleFinish;
struct S2CCountryBanditBattleFinish;
struct S2CCountryBattleFinish;
struct S2CCountryWatcherBattleFinish;
struct S2CSkillCast;
class SkillName;
class Troop;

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

// What the server's record tells of the battle
inline constexpr Message<> kBattleLoading { 100 };
inline constexpr Message<S2CBattleStart> kBattleStarted { 113 };
inline constexpr Message<> kBattleDeployed { 114 }; // both sides' lists are complete: the board can be built
inline constexpr Message<> kMoraleChanged { 115 };
inline constexpr Message<S2CBattleHero> kHeroSummoned { 118 };
inline constexpr Message<S2CBattleHero> kHeroRevived { 119 };
inline constexpr Message<Troop> kTroopCommanded { 120 };
inline constexpr Message<S2CSkillCast> kSkillCast { 121 };
inline constexpr Message<S2CBattleFinish> kBattleFinished { 124 };
inline constexpr Message<> kOpponentLeft { 127 };
inline constexpr Message<S2CCountryBattleFinish> kCaptureFinished { 128 };
inline constexpr Message<S2CCountryWatcherBattleFinish> kWatchedBattleFinished { 131 };
inline constexpr Message<> kAutoSkillConfirmed { 133 };
inline constexpr Message<S2CContendBattleFinish> kContendFinished { 137 };
inline constexpr Message<> kBanditPlayersChanged { 386 };
inline constexpr Message<> kBanditCampsChanged { 387 };
inline constexpr Message<S2CBanditDamagePlayerDamage> kBanditDamaged { 388 };
inline constexpr Message<> kPreparationArrived { 392 };
inline constexpr Message<> kPreparationCancelled { 393 };
inline constexpr Message<> kPreparedToWatch { 394 };
inline constexpr Message<> kPreparedToProtect { 395 };
inline constexpr Message<> kWatchEnded { 396 }; // the watched captures don't go on
inline constexpr Message<> kCaptureStopped { 397 }; // the player's captures don't go on
inline constexpr Message<> kWatcherAttached { 408 }; // a watcher joined the attack
inline constexpr Message<> kWatcherDetached { 409 };
inline constexpr Message<S2CCountryBanditBattleFinish> kBarbarianFinished { 480 };
