#pragma once

#include "Game/Protocol/HeroRecords.h"
#include "sample/server/Player.h"

namespace sample {

/// The team that the player has saved for a mission; empty when he has none.
std::vector<DeployedHero> savedTeam(const Player& player, int mission);
/// What the profile shows as the player's power.
int firstTeamsPower(const Player& player);
/// Anew, after something has changed them.
void tellAttributes(Player& player);

} // namespace sample
