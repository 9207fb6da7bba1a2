#pragma once

#include "sample/server/Feature.h"
#include "sample/server/People.h"

#include <array>

namespace sample {

/// The nine who meet the player in the versus event: five on the second side, and four on his own.
std::span<const Person* const> versusPlayers();
/// Any number names one who fights there for a side, 1 or 2. On the third are some who hold its cities.
const Person& versusPlayerOf(int side, int number);

/// The war on the versus map: while it lasts, the sides take the third camp's cities in turn, and all that somebody
/// does there counts for his side.
class VersusWar final : public Feature {
public:
    /// What the situation tells of each player, in its order.
    enum Figure { kCitiesTaken, kTroopsBeaten, kBanditsBeaten, kDefences, kVictories, kScore, kFigures };
    using Figures = std::array<int32_t, kFigures>;

    using Feature::Feature;
    void tick() override;

    /// The map, the player's groups there and the score are as new.
    void begin();
    void end() { nextTurn = 0; }
    void countVictory(int playerId, Figure deed = kTroopsBeaten);
    const Figures& figuresOf(int playerId) { return figures[playerId]; }

    void tellScore(); // the player's own

private:
    std::map<int, Figures> figures; // by player
    int start = 0;
    int nextTurn = 0; // when the next city falls; 0 while there is no war
    int turns = 0;
};

} // namespace sample
