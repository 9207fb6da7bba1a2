#pragma once

namespace sample {

class Player;

/// Whoever goes to another battle loses his place in the queue, or his fight.
void leaveContest(Player& player);

} // namespace sample
