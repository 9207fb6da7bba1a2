#pragma once

#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/HeroRecords.h"
#include "sample/server/Fight.h"

// The power that the player is shown and that decides a fight.

namespace sample {

class Player;

/// Of a computer's hero.
constexpr int computersPowerAt(int level) { return 750 + 90 * level; }
/// The sum of his attributes, as the client shows it: without items, and with what he wears.
int sumOf(const HeroAttributes& attributes);
int barePowerOf(int heroType, int level, int grade);
int powerOf(const HeroEntry& hero);
/// The soldiers that a computer's hero leads.
int armyOf(int heroType, int level, int grade);
int powerOf(const Team& team);

/// What the fortune tree and the college add, at the places of "Your power".
void addFortune(const Player& player, S2CStateAttribute& state);
void addResearch(const Player& player, S2CStateAttribute& state);
/// All that fortune, college and buildings add, and the sums of it.
S2CStateAttribute bonusesOf(const Player& player);
/// One of these sums: `kTotalBuildSpeed`.
inline float bonusOf(const Player& player, int total) { return bonusesOf(player).total[total]; }

/// Adds to each troop's power what it gains beside its partners, as the formation does.
void addRelations(Team& team);

} // namespace sample
