#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

struct S2CCommonAwardResult;

inline constexpr Message<> kTradeInfoArrived { 471 };
inline constexpr Message<> kTradeOrdersArrived { 472 };
inline constexpr Message<> kTradesArrived { 473 };
inline constexpr Message<S2CCommonAwardResult> kTradeOrderRevoked { 544 };

enum trade_item_type : int32_t { kTradeWood = 0, kTradeStone = 1, kTradeIron = 2 };
enum TradeOperation : int32_t { kTradeBuy = 0, kTradeSell = 1, kTradeRevoke = 2 };

#pragma pack(push, 4)

struct TradeOffer {
    int32_t count;
    int32_t price; // in thousandths; below 1: no offer
};

struct S2CTradeGenreList {
    int32_t id = 212;
    int32_t itemType;
    int32_t totals[3]; // wood, stone, iron
    int32_t values[3]; // shown beside the totals
    TradeOffer buyOffers[5];
    TradeOffer sellOffers[5];
};
static_assert(sizeof(S2CTradeGenreList) == 112 && offsetof(S2CTradeGenreList, buyOffers) == 32);

struct TradeRecordItem {
    int32_t orderId;
    int32_t side; // 1 sell, else buy
    int32_t itemType;
    int32_t unused;
    int32_t price; // in thousandths
    int32_t count;
    char time[48];
    int32_t tax; // per cent
};
static_assert(sizeof(TradeRecordItem) == 76);

#pragma pack(pop)

/// The open orders of one city, in the record selection.
struct TradeCityEntry {
    int32_t cityId;
    int32_t buyCount;
    int32_t sellCount;
};
