/*
 * Finds goods in the table of their shop and brings the four types of row to one ShopGoods. Two
 * numberings meet here: findShopGoods takes the kinds of MallProcessor, while the refresh price is
 * asked for by shop_refresh_type, and listKindOf leads from the second to the first.
 */
#include "Game/Ui/ShopPanel/ShopGoods.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

template <class Row> static std::optional<ShopGoods> goodsOf(int goodsId)
{
    const auto* row = findConfig<Row>(goodsId);
    if (!row)
        return std::nullopt;
    ShopGoods goods { .name = row->name,
        .award = { row->goodsType, row->goodsParam, row->goodsCount },
        .priceType = row->priceType,
        .listPrice = row->price,
        .reducedPrice = row->price };
    // Tables without a discount column skip this and keep 100 per cent, the full price and VIP
    // level 0. A table that has the column needs a vip column too, or this doesn't compile.
    if constexpr (requires { row->discount; }) {
        goods.discount = row->discount;
        goods.reducedPrice = discountedPrice(*row);
        goods.vipLevel = row->vip;
    }
    return goods;
}

std::optional<ShopGoods> findShopGoods(int listKind, int goodsId)
{
    switch (listKind) {
    case MallProcessor::kVipShop:
        return goodsOf<MallVipConfig>(goodsId);
    case MallProcessor::kCommonShop:
        return goodsOf<MallCommonConfig>(goodsId);
    case MallProcessor::kGuildShop:
        return goodsOf<MallGuildConfig>(goodsId);
    case MallProcessor::kHonourShop:
        return goodsOf<MallHornorConfig>(goodsId);
    default:
        return std::nullopt;
    }
}

int listKindOf(int refreshKind)
{
    // Indexed by shop_refresh_type, so the order here must follow that enum.
    static constexpr int kListKinds[] = { MallProcessor::kCommonShop, MallProcessor::kGuildShop,
        MallProcessor::kHonourShop, MallProcessor::kVipShop };
    return refreshKind >= 0 && refreshKind < std::ssize(kListKinds) ? kListKinds[refreshKind] : -1;
}

int refreshPriceOf(int refreshKind)
{
    const int listKind = listKindOf(refreshKind);
    // The row's id is the number of the coming refresh: with a counter of 2 the price is that of
    // row 3. An unknown kind takes row 1.
    const auto* row
        = findConfig<VipBuyPriceConfig>(listKind < 0 ? 1 : shop::counter(kCounterShopRefresh + listKind) + 1);
    // Beyond the table's end the price stays at that of the last row, whose number is the size of
    // the table.
    if (!row)
        row = findConfigByRow<VipBuyPriceConfig>(
            ConfigManager::sharedConfigManager()->getConfigSizeByGenre(VipBuyPriceConfig::kGenre));
    return row ? row->shopPrice : 0;
}
