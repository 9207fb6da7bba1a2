/*
 * Registers openers for the shop and for the trade hall. Shop tabs share one template. The revoke
 * and record panels need orders of the player's own, so their prepare step places some through the
 * server, while the city selection is filled from a list written here. The remaining trade panels
 * are opened for a fixed good or for the capital.
 */
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopBuyPanel.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeListPanels.h"
#include "Game/Ui/TradePanel/TradeOrderPanels.h"
#include "Game/Ui/TradePanel/UiTradeMainPanel.h"
#include "Game/Ui/TradePanel/UiTradeRecordSelectPanel.h"
#include "sample/openings/Opening.h"

static constexpr int kCapital = 101;

static TradeProcessor& hall() { return *TradeProcessor::sharedTradeProcessor(); }

// The tab is a template parameter because the table stores plain function pointers without
// captures.
template <int Tab> static void showTab() { openPanel(&UiShopPanel::showShopByType, Tab, true); }

/// Two that meet offers, and two that stay open.
static void placeOrders()
{
    // Both entries that use this step send all four orders, so preparing both panels places eight.
    // Wood appears on both sides, once to buy and once to sell, and it is the good the revoke
    // panel is opened for.
    hall().requestTradeOperate(kTradeBuy, 0, kTradeWood, 540, 5000);
    hall().requestTradeOperate(kTradeSell, 0, kTradeIron, 880, 2000);
    hall().requestTradeOperate(kTradeBuy, 0, kTradeStone, 450, 8000);
    hall().requestTradeOperate(kTradeSell, 0, kTradeWood, 800, 12'000);
}

// Replaces the whole city list without a request, then opens the panel that draws from it. The
// order is needed, as refreshPanel takes no arguments.
static void showCities()
{
    // The rows differ on purpose in their zeros: 102 has one in the second place, 103 in the
    // third, and the last row has city 0.
    hall().cities = { { kCapital, 2, 1 }, { 102, 0, 3 }, { 103, 1, 0 }, { 104, 4, 2 }, { 105, 1, 1 }, { 0, 0, 1 } };
    openPanel(&UiTradeRecordSelectPanel::refreshPanel);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiShopPanel, .open = showTab<UiShopPanel::kRechargeTab> },
    { .kind = kUiShopPanel, .name = "discounts", .open = showTab<UiShopPanel::kDiscountTab> },
    { .kind = kUiShopPanel, .name = "offers", .open = showTab<UiShopPanel::kAmazingTab> },
    { .kind = kUiShopBuyPanel,
        .prepare = [] { MallProcessor::sharedMallProcessor()->requestMallGuildList(); },
        .open = [] { openPanel(&UiShopBuyPanel::bindData, MallProcessor::kGuildShop, 1); } },
    { .kind = kUiShopBuyMultiPanel, .open = [] { openPanel(&UiShopBuyMultiPanel::bindData, kRefreshVip, 0, 1, 20); } },
    { .kind = kUiTradeMainPanel, .open = [] { openPanel(&UiTradeMainPanel::setTradeInfo, 1, kCapital, -1); } },
    { .kind = kUiTradeBuyPanel, .open = [] { openPanel<UiTradeBuyPanel>()->setTradeInfo(kTradeWood); } },
    { .kind = kUiTradeSellPanel, .open = [] { openPanel<UiTradeSellPanel>()->setTradeInfo(kTradeIron); } },
    { .kind = kUiTradeRevokePanel,
        .prepare = placeOrders,
        .open = [] { openPanel(&UiTradeRevokePanel::setTradeInfo, kTradeWood); } },
    { .kind = kUiTradeRecordPanel, .prepare = placeOrders, .open = [] { openPanel(kUiTradeRecordPanel); } },
    { .kind = kUiTradeRecordSelectPanel, .open = showCities },
};
