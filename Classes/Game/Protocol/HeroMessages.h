/*
 * Names the notices that report changes to heroes, souls, groups and teams, each as a typed
 * constant with its own number. The type in the angle brackets is what a notice carries, and empty
 * brackets mean that listeners look up the new state themselves. The record types are only
 * declared here, so code that reads a carried record needs its full definition.
 */
#pragma once

#include "Game/Runtime/Message.h"

struct HeroEntry;
struct S2CCommonResult;
struct S2CDrawCardSet;
struct S2CDrawCardSingle;
struct S2CHeroEntry;

inline constexpr Message<> kHeroesChanged { 40 };
// Carries the record as it arrived. The follower mark and total fighting that the bag keeps are
// set on the stored hero, so read those from the bag.
inline constexpr Message<HeroEntry> kHeroChanged { 41 };
inline constexpr Message<S2CDrawCardSingle> kHeroDrawn { 43 };
inline constexpr Message<S2CDrawCardSet> kHeroesDrawn { 49 };
inline constexpr Message<HeroEntry> kHeroLevelUp { 68 }; // before it is stored
inline constexpr Message<> kHeroFlagsChanged { 69 };
inline constexpr Message<S2CHeroEntry> kHeroAdded { 70 };
inline constexpr Message<> kHeroStatesChanged { 71 };
inline constexpr Message<> kHeroGroupsArrived { 72 };
inline constexpr Message<> kHeroGroupChanged { 73 };
inline constexpr Message<> kHeroGroupRenamed { 74 };
inline constexpr Message<> kHeroGroupSaved { 75 };
inline constexpr Message<int> kSoulsChanged { 236 }; // the soul that was added, removed or is now complete, else -1
inline constexpr Message<> kPursueListChanged { 568 };
inline constexpr Message<> kTeamSaved { 240 };
inline constexpr Message<int> kHeroUpgraded { 44 }; // the hero
inline constexpr Message<int> kHeroAdvanced { 45 }; // the hero
inline constexpr Message<S2CCommonResult> kHeroesSold { 46 };
inline constexpr Message<S2CCommonResult> kHeroesLocked { 47 };
inline constexpr Message<> kHeroEquipped { 48 };
inline constexpr Message<S2CCommonResult> kHeroChangeAnswered { 54 };
inline constexpr Message<S2CCommonResult> kHeroRebornAnswered { 55 };
inline constexpr Message<S2CCommonResult> kHeroCompositeDone { 60 };
inline constexpr Message<S2CCommonResult> kNewHeroChangeAnswered { 602 };
inline constexpr Message<int> kSoulComposed { 237 }; // the new hero
inline constexpr Message<> kMissionsArrived { 483 };
