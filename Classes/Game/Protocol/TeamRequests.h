#pragma once

#include "Game/Protocol/HeroRecords.h"

#pragma pack(push, 4)

/// A team stands on the board. Sent with as many heroes as it has.
struct RequestDeploy {
    int32_t id;
    int32_t count;
    DeployedHero heroes[5];
};
static_assert(sizeof(RequestDeploy) == 68);

#pragma pack(pop)

/// Fills in the heroes of one of User's teams and returns how many there are.
int copyTeam(int mission, DeployedHero (&heroes)[5]);
void sendDeploy(int id, int mission);
