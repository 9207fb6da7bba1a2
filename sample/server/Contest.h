#pragma once

namespace sample {

class Player;

/// Whoever goes to another battle loses his place in the queue, or the fight for which he places his team.
void leaveContest(Player& player);

} // namespace sample
