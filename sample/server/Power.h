#pragma once

#include "Game/Protocol/HeroRecords.h"
#include "sample/server/Fight.h"

// The power that the player is shown, and the rating that decides a fight, which he never sees.

namespace sample {

class Player;

constexpr int ratingAt(int level) { return 500 + 60 * level; }
int ratingOf(const Team& team);

/// Of a computer's hero: about what one of the player's with that rating has.
constexpr int computersPowerAt(int level) { return ratingAt(level) * 3 / 2; }
/// The sum of his attributes, as the client shows it: without items, and with what he wears.
int barePowerOf(int heroType, int level, int grade);
int powerOf(const Player& player, const HeroEntry& hero);
int powerOf(const Team& team);

/// Adds to each troop's power what it gains beside its partners, as the formation does.
void addRelations(Team& team);
/// Where the side that looks stronger would lose, gives the computer's the power that its rating has on the other's
/// scale.
void fitPower(Team& computers, const Team& other);

} // namespace sample
