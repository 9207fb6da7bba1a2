#pragma once

#include "sample/server/Awards.h"

#include <span>

namespace sample {

class Player;

/// What the works of the home city take, by the tables' constants and the player's bonuses.
class WorkPrices {
public:
    explicit WorkPrices(const Player& owner);

    /// By one of the player's speeds: `kTotalBuildSpeed`.
    int withBonus(int seconds, int speed) const;
    /// For the time beyond the player's free seconds.
    int goldForBuilding(int seconds) const;
    int goldForResearch(int seconds) const;

    // Of the barracks or the hospital
    int secondsForSoldiers(int buildingType, int count) const;
    int goldForSoldiers(int buildingType, int seconds) const;
    Goods costOfSoldiers(int buildingType, int count) const;

private:
    const Player& player;
};

/// The "ConsumeType" and "ConsumeValue" columns of a row.
Goods costOf(std::span<const int> kinds, std::span<const int> amounts);
Goods withGold(Goods cost, int price);
/// What comes back when a work is given up.
Goods halfOf(Goods cost);

} // namespace sample
