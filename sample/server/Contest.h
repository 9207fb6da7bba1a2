#pragma once

namespace sample {

class Player;

/// He waits for the contest no longer. False when it has called him: that fight goes on.
bool leaveQueue(Player& player);

/// Whoever goes to another battle loses his place in the queue, or his fight.
void leaveContest(Player& player);

} // namespace sample
