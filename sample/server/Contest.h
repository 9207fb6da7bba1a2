#pragma once

namespace sample {

class Player;

/// He waits for the contest no longer. A fight to which it has called him goes on.
void leaveQueue(Player& player);

/// Whoever goes to another battle loses his place in the queue, or his fight.
void leaveContest(Player& player);

} // namespace sample
