/*
 * Fixes the byte layout of the server's shop and payment records and numbers the messages about
 * them. Fields sit at the offsets the server writes, so their order and sizes must not change on
 * one side alone. Packing to four bytes keeps padding out before 64-bit fields, and the static
 * asserts stop the build when a layout shifts.
 */
#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<> kBuyLinkArrived { 208 };
inline constexpr Message<> kPackGoodsArrived { 213 };
inline constexpr Message<> kCommonGoodsArrived { 214 };
inline constexpr Message<> kHonourGoodsArrived { 215 };
inline constexpr Message<> kGuildGoodsArrived { 216 };
inline constexpr Message<> kVipGoodsArrived { 217 };
inline constexpr Message<> kRechargeVerified { 314 };
inline constexpr Message<> kGrowthFundBought { 432 };
inline constexpr Message<S2CCommonResult> kReceiptAnswered { 449 };
inline constexpr Message<int> kTokenBuyAnswered { 475 }; // the request
inline constexpr Message<> kVipFreeTaken { 549 };
inline constexpr Message<> kVipPackBought { 550 };

#pragma pack(push, 4)

struct MallGoods {
    int32_t goodsId;
    int32_t isBought;
};
static_assert(sizeof(MallGoods) == 8);

struct PackGoods {
    int32_t goodsId;
    int32_t kind; // 0 limited goods
    int32_t unused;
    int32_t state; // 1 sold out
};
static_assert(sizeof(PackGoods) == 16);

struct S2CMallBuy {
    int32_t id = 96;
    int32_t shopKind;
    int32_t unused[3];
    int32_t count;
    AwardTriple awards[kMaxAwards]; // as many as counted
};
static_assert(offsetof(S2CMallBuy, awards) == 24);

// Without the packing, a compiler that aligns int64_t to eight bytes would move link from byte 4
// to byte 8 and grow the record from 12 to 16 bytes.
struct S2CMallBuyLink {
    int32_t id = 90;
    int64_t link;
};
static_assert(sizeof(S2CMallBuyLink) == 12);

struct S2CMallVerify {
    int32_t id = 91;
    int32_t result;
    int32_t count;
    char transactionIds[10][128];
    char productIds[10][128];
};
// Three ints take 12 bytes and the two text arrays 2 * 10 * 128 = 2560, together 2572.
static_assert(sizeof(S2CMallVerify) == 2572);

struct S2CManualReceive {
    int32_t id = 185;
    int32_t outcome;
    char unused[128];
};
static_assert(sizeof(S2CManualReceive) == 136);

/// Incoming 276 and 325: an order of the outside payment service.
struct S2CThirdPartyRecharge {
    int32_t id = 276;
    int32_t result;
    int32_t unused;
    int32_t timeStamp;
    char texts[4][64];
    char sign[512];
};
// sign starts after four ints and four texts: 16 + 4 * 64 = 272.
static_assert(sizeof(S2CThirdPartyRecharge) == 784 && offsetof(S2CThirdPartyRecharge, sign) == 272);

#pragma pack(pop)
