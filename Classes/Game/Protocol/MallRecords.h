#pragma once

#include "Game/Protocol/CommonRecords.h"

inline constexpr int kBuyLinkArrived = 208;
inline constexpr int kPackGoodsArrived = 213;
inline constexpr int kCommonGoodsArrived = 214;
inline constexpr int kHonourGoodsArrived = 215;
inline constexpr int kGuildGoodsArrived = 216;
inline constexpr int kVipGoodsArrived = 217;
inline constexpr int kRechargeVerified = 314;
inline constexpr int kGrowthFundBought = 432;
inline constexpr int kReceiptAnswered = 449; // payload: S2CCommonResult
inline constexpr int kTokenBuyAnswered = 475; // payload: int, the request
inline constexpr int kVipFreeTaken = 549;
inline constexpr int kVipPackBought = 550;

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
static_assert(sizeof(S2CThirdPartyRecharge) == 784 && offsetof(S2CThirdPartyRecharge, sign) == 272);

#pragma pack(pop)
