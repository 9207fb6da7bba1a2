/*
 * Lays out the server's camp records, a recommendation with its award, the terms of a change and
 * its result, along with the messages about camps.
 */
#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

struct S2CCampChangeFees;
struct S2CCampChanged;

inline constexpr Message<> kCampRecommended { 35 };
inline constexpr Message<S2CCampChanged> kCampChanged { 38 };
inline constexpr Message<S2CCampChangeFees> kCampChangeFees { 39 };
inline constexpr Message<> kPlayerCampChanged { 564 };

#pragma pack(push, 4)

struct S2CCampRecommend {
    int32_t id = 167;
    int32_t camp; // 0 none
    int32_t awardEconomyType;
    int32_t awardCount;
};
static_assert(sizeof(S2CCampRecommend) == 16);

struct S2CCampChangeFees {
    int32_t id = 287;
    int32_t unused[8];
    // Camp 3 is at index 2, here and in the economy types and prices, which belong together.
    int32_t isFull[8]; // camps 1 to 8
    int32_t economyTypes[8];
    int32_t prices[8];
};
static_assert(sizeof(S2CCampChangeFees) == 132);

struct S2CCampChanged {
    int32_t id = 288;
    int32_t result;
    int32_t camp;
};
static_assert(sizeof(S2CCampChanged) == 12);

#pragma pack(pop)
