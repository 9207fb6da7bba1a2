#pragma once

#include <cstdint>

inline constexpr int kStallCountsArrived = 488;
inline constexpr int kStallGoodsArrived = 489;
inline constexpr int kOwnStallArrived = 491;
inline constexpr int kStallGoodsBought = 490; // payload: S2CCommonResult
inline constexpr int kStallGoodsPublished = 492; // payload: S2CCommonResult
inline constexpr int kStallGoodsTakenDown = 493; // payload: S2CCommonResult
inline constexpr int kStallGoodsRetrieved = 494; // payload: S2CCommonResult

inline constexpr int kMaxStallGoods = 200;

#pragma pack(push, 4)

struct S2CStallCounts {
    int32_t id = 196;
    int32_t counts[kMaxStallGoods];
};
static_assert(sizeof(S2CStallCounts) == 804);

struct StallGoods {
    int32_t words[7]; // the server's own
};
static_assert(sizeof(StallGoods) == 28);

#pragma pack(pop)
