/*
 * Declares the stall messages and the packed records for counts and goods. Four messages carry a
 * common result, the three about arrived data carry nothing.
 */
#pragma once

#include "Game/Runtime/Message.h"

#include <cstdint>

struct S2CCommonResult;

inline constexpr Message<> kStallCountsArrived { 488 };
inline constexpr Message<> kStallGoodsArrived { 489 };
inline constexpr Message<> kOwnStallArrived { 491 };
inline constexpr Message<S2CCommonResult> kStallGoodsBought { 490 };
inline constexpr Message<S2CCommonResult> kStallGoodsPublished { 492 };
inline constexpr Message<S2CCommonResult> kStallGoodsTakenDown { 493 };
inline constexpr Message<S2CCommonResult> kStallGoodsRetrieved { 494 };

inline constexpr int kMaxStallGoods = 200;

#pragma pack(push, 4)

struct S2CStallCounts {
    int32_t id = 196;
    // The length is part of the wire format: 4 + 200 * 4 = 804, so kMaxStallGoods cannot change
    // alone.
    int32_t counts[kMaxStallGoods];
};
static_assert(sizeof(S2CStallCounts) == 804);

struct StallGoods {
    int32_t words[7]; // the server's own
};
static_assert(sizeof(StallGoods) == 28);

#pragma pack(pop)
