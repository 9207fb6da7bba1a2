#pragma once

namespace sample {

class Player;

/// Whoever goes to another battle loses his place in the queue.
void leaveContest(Player& player);

} // namespace sample
