#pragma once

#include <cstddef>
#include <cstdint>

#pragma pack(push, 1)

/// A hero of a troop group or of a guard.
struct CountryGuardHero {
    int32_t heroId;
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t tactic;
    int32_t actionForce;
    int32_t armyCapacity;
    int32_t soldiers;
};
static_assert(sizeof(CountryGuardHero) == 32);

/// One of the player's own troop groups on the world map.
struct CountryEncampInfo {
    int32_t encampId; // 0: empty
    int32_t groupId; // the saved hero group it was made of
    int32_t unused8;
    int32_t ownerId;
    int32_t ownerPortrait;
    char ownerName[32];
    int32_t camp;
    int32_t cityId;
    int32_t slotIndex;
    int32_t march;
    int32_t fighting;
    int32_t leaderHeroType;
    int32_t unused76;
    int32_t heroCount; // 0 to 5
    CountryGuardHero heroes[5];
    int32_t encampState; // 0 encamped, 1 moving, 2 garrisoned, 3 defending, 4 gathering, 5 retreating, 6 fallen
    int32_t hasOtherPlayer;
    int32_t otherPlayerId;
    int32_t isNameSecond;
    int32_t groupValues[2]; // their sum is kept with the heroes
    int32_t unused268[3];
    int32_t shownNumber; // when above 0
};
static_assert(sizeof(CountryEncampInfo) == 284 && offsetof(CountryEncampInfo, heroes) == 84
    && offsetof(CountryEncampInfo, encampState) == 244 && offsetof(CountryEncampInfo, shownNumber) == 280);

#pragma pack(pop)
