#pragma once

#include "Game/Protocol/HeroRecords.h"

#include <vector>

/// An idle group of the player's heroes, as it is offered for a gathering or against bandits.
struct CityTroopItem {
    int cityId = 0;
    int distance = 0; // seconds from the target's city
    int power = 0; // of all its heroes
    int groupId = -1; // -1 for heroes who only share a city
    std::vector<HeroEntry> heroes;
};
