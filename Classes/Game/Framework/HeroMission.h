#pragma once

#include <cstdint>

#pragma pack(push, 4)

/// A hero team: up to five heroes and where each stands on its own side of the board.
struct DTOHeroMission {
    int32_t heroIds[5]; // for mission 12 the keys of hired mercenaries
    int32_t rows[5];
    int32_t columns[5];
    int32_t count;
};
static_assert(sizeof(DTOHeroMission) == 64);

#pragma pack(pop)
