#pragma once

#include "Game/Protocol/CommonRecords.h"

#include <optional>
#include <string>

/// A row of one of the four tables of goods for the game's own money.
struct ShopGoods {
    std::string name;
    AwardTriple award {};
    int priceType = 0;
    int listPrice = 0;
    float discount = 100; // per cent of the list price
    int reducedPrice = 0;
    int vipLevel = 0;
};
/// The kind is one of MallProcessor::ShopKind.
std::optional<ShopGoods> findShopGoods(int listKind, int goodsId);

/// The lists as the refresh widget and the dialog for several units number them.
enum shop_refresh_type { kRefreshCommon = 0, kRefreshGuild = 1, kRefreshHonour = 2, kRefreshVip = 3 };
int listKindOf(int refreshKind); // -1 for none
/// In gold; it rises with each refresh of the day.
int refreshPriceOf(int refreshKind);
