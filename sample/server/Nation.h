#pragma once

#include "Game/Protocol/NationRecords.h"

namespace sample {

class Player;
struct Person;

/// How the eight countries stand at first: each has no more cantons than its level allows.
inline constexpr struct {
    int level;
    int cantons;
} kFirstStandings[] = { { 1, 1 }, { 2, 3 }, { 3, 5 }, { 1, 2 }, { 2, 4 }, { 4, 6 }, { 2, 3 }, { 1, 1 } };

/// The player takes a post of this type in his country: a vacant one, or else the first.
void givePost(Player& player, int officialType);
/// The type of the post that somebody holds now; 0 for none. Every record that tells a post takes it from here.
int postTypeOf(const Player& player, int playerId);
/// Somebody of a country who holds a post of this type: any number names one. Null while all are vacant.
const Person* officialOf(const Player& player, int camp, int officialType, int number);
/// As if a general had published it.
void setStrategy(Player& player, int slot, int strategyType, int cityId);
/// The city has changed sides: the call to attack it becomes one to defend it, and the other way round.
void turnStrategy(Player& player, int cityId, bool isOwn);
/// By which the rewards of a fight for this city grow.
float rewardFactorOf(const Player& player, int cityId);
/// What the level of his country, and one of its technologies, add for all its members, in per cent.
int bonusOfNation(const Player& player);
int bonusOfTechnology(const Player& player, int techId);
/// The level, the announcement and the targets of the country that he serves now.
void tellNation(Player& player);

} // namespace sample
