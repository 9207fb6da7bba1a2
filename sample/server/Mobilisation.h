#pragma once

namespace sample {

class Player;

/// Gives the sample's lord work for every war task of the auto-play: two groups of five at the capital and one before
/// the enemy's city at the front, strategies that name both cities, and an invitation to watch a battle.
void mobilise(Player& player);

} // namespace sample
