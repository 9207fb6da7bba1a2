#pragma once

namespace sample {

class Player;

/// The first stages of a chapter count as won, without a battle.
void winStages(Player& player, int chapter, int count);

} // namespace sample
