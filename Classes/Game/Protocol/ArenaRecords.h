#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

inline constexpr Message<> kArenaRankChanged { 138 };
inline constexpr Message<> kArenaOpponentsArrived { 139 };
inline constexpr Message<> kArenaTopListArrived { 140 };
inline constexpr Message<> kArenaCoolDownReset { 141 };

#pragma pack(push, 4)

struct ArenaOpponent {
    int32_t playerId; // above 0: there is one in this place
    char name[32];
    int32_t portrait;
    int32_t fighting;
    int32_t level;
    int32_t unused48;
    int32_t rank;
};
static_assert(sizeof(ArenaOpponent) == 56);

/// Incoming 54 (the own rank) and 107 (server time of the next challenge).
struct S2CArenaValue {
    int32_t id = 54;
    int32_t value;
};
static_assert(sizeof(S2CArenaValue) == 8);

#pragma pack(pop)
