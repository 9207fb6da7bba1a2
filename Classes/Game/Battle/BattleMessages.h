#pragma once

// What the things on the board ask of the battle scene.
inline constexpr int kMissileLaunched = 105; // payload: Missile
inline constexpr int kMissileVanished = 106; // payload: Missile
inline constexpr int kTopEffect = 107; // over the units; payload: AnimationNode
inline constexpr int kBottomEffect = 108; // under the units; payload: AnimationNode
inline constexpr int kViewEffect = 109; // among the units; payload: AnimationNode
inline constexpr int kBloodTipsShown = 110; // payload: BloodTips
inline constexpr int kSkillNameShown = 111; // payload: SkillName
inline constexpr int kSecondSkillNameShown = 112; // payload: SkillName

// Between the scene and the battle's panels. The payload is a Hero.
inline constexpr int kOwnHeroEntered = 116;
inline constexpr int kEnemyHeroEntered = 117;
inline constexpr int kSkillHeroPrepared = 122; // null: nobody any more
inline constexpr int kSupportHeroPrepared = 123; // likewise

inline constexpr int kHegemonyCaptureFinished = 600;

/// The object that a message carries, for an observer who may change it.
template <class T> T* payloadAs(const void* payload) { return const_cast<T*>(static_cast<const T*>(payload)); }
