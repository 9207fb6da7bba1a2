/*
 * Lays out packets, supplies and guild tasks as rows of 32-bit words, with assertions that stop
 * the build if a field moves; the unused words only keep the later fields in place.
 */
#pragma once

#include <cstddef>
#include <cstdint>

#pragma pack(push, 4)

/// Gold that a member gives away to the guild.
struct PacketsEntry {
    int32_t packetId;
    int32_t unused4[13];
    int32_t takenCount;
    int32_t totalCount;
    int32_t unused64[17];
    int32_t order;
    int32_t state;
};
// 4 + 13 × 4 gives 56 for takenCount, and 64 + 17 × 4 gives 132 for order.
static_assert(
    sizeof(PacketsEntry) == 140 && offsetof(PacketsEntry, takenCount) == 56 && offsetof(PacketsEntry, order) == 132);

struct PacketRankEntry {
    int32_t values[18];
};
static_assert(sizeof(PacketRankEntry) == 72);

struct GuildSupplyEntry {
    int32_t supplyId;
    int32_t unused4[40];
    int32_t order;
    int32_t unused168[2];
    int32_t state; // 0 pending, 3 cancelled
};
// 4 + 40 × 4 gives 164 for order.
static_assert(sizeof(GuildSupplyEntry) == 180 && offsetof(GuildSupplyEntry, order) == 164
    && offsetof(GuildSupplyEntry, state) == 176);

struct GuildSupplyItem {
    int32_t first;
    int32_t second;
    int32_t third;
};
static_assert(sizeof(GuildSupplyItem) == 12);

// Holds four items by column, not as GuildSupplyItem rows.
struct RequestGuildSupply {
    int32_t id = 282;
    int32_t values[3];
    int32_t firsts[4];
    int32_t seconds[4];
    int32_t thirds[4];
};
static_assert(sizeof(RequestGuildSupply) == 64);

struct GuildTaskEntry {
    int32_t taskType;
    int32_t progress;
};
static_assert(sizeof(GuildTaskEntry) == 8);

#pragma pack(pop)
