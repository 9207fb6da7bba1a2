#pragma once

#include "Game/Protocol/HeroRecords.h"
#include "sample/server/Player.h"

namespace sample {

/// The mission of the campaign's team, which also fights in the arena, in duels and for posts.
inline constexpr int kFirstTeam = 0;
/// The team that the player has saved for a mission; empty when he has none.
std::vector<DeployedHero> savedTeam(const Player& player, int mission);
/// The team stands as the request places it, and is saved so: its battle begins.
void deployTeam(Player& player, int mission, const Request& request);
/// What the profile shows as the player's power.
int firstTeamsPower(const Player& player);
int arenaRankOf(const Player& player);
/// Anew, after something has changed them.
void tellAttributes(Player& player);

} // namespace sample
