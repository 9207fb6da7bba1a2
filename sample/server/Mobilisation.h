#pragma once

namespace sample {

class Player;

/// Gives the sample's lord work for every war task of the auto-play: groups of five at the capital, next to it and
/// before the enemy's city at the front, strategies that name those two, and an invitation to watch a battle.
void mobilise(Player& player);

} // namespace sample
