/*
 * Shows six stocks with a tab for each, and lists the props that give the chosen one. A tab press
 * and setSelectedTab both end in handleTabBtnClick, which stores the resource, refreshes the
 * amounts and builds the rows anew. After onShow, a change in economy or city resources refreshes
 * the amounts alone, while the answer to a used prop refills the standing rows.
 */
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"

#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiResourcePropListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiResourceMultiGainPanel> kRegistration(kUiResourceMultiGainPanel);

namespace {
/// The props' table counts soldiers and forage among the currencies, where the player's stocks keep them apart.
struct Stock {
    int propParam;
    int type;
    int param;
};
}

// A row's index is its tab, so the order must match kTabNames and kAmountNames. The third row, for
// forage, finds its props under param 20 but its amount under type 2, param 0.
static constexpr Stock kStocks[] = { { 2, 1, 2 }, { 19, 2, 1 }, { 20, 2, 0 }, { 3, 1, 3 }, { 4, 1, 4 }, { 5, 1, 5 } };
static constexpr const char* kTabNames[]
    = { "tab_btn_coin", "tab_btn_soldier", "tab_btn_forage", "tab_btn_wood", "tab_btn_stone", "tab_btn_iron" };
static constexpr const char* kAmountNames[] = { "txt_coin_count", "txt_soldier_count", "txt_forage_count",
    "txt_wood_count", "txt_stone_count", "txt_iron_count" };

void UiResourceMultiGainPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiResourceMultiGainPanel::bindMembers()
{
    bindClose();
    bindTabs(tabs, kTabNames, [this](int tab) { handleTabBtnClick(kAwardMoney, kStocks[tab].propParam); });
    bindAll(amounts, kAmountNames);
    bind(list, "list_view");
    list->removeAllItems();
}

void UiResourceMultiGainPanel::onShow()
{
    observe({ kEconomyChanged, kCityResourcesChanged }, &UiResourceMultiGainPanel::refreshResourceCount);
    observeAnswer(kPropUsedAtOnce, &UiResourceMultiGainPanel::refreshListItems);
    refreshResourceCount();
}

void UiResourceMultiGainPanel::handleTabBtnClick(int type, int param)
{
    // The widgets used below come from bindMembers. Without a root node the call is dropped whole,
    // and the choice isn't stored either.
    if (!getRootNode())
        return;
    const Stock* stock = std::ranges::find(kStocks, param, &Stock::propParam);
    // The distance from the table's start is the tab: param 19 finds the second row and selects
    // tab 1.
    if (type == kAwardMoney && stock != std::end(kStocks))
        tabs->select(static_cast<int>(stock - kStocks));
    resType = type;
    resParam = param;
    refreshResourceCount();
    rebuildListItems();
}

void UiResourceMultiGainPanel::refreshResourceCount()
{
    for (int tab = 0; const Stock& stock : kStocks)
        setText(amounts[tab++], shortNumber(player().getEconomyByType(stock.type, stock.param)));
}

void UiResourceMultiGainPanel::rebuildListItems() { fillPropList(list, heldFirst(propsGiving(resType, resParam)), 0); }

void UiResourceMultiGainPanel::refreshListItems() { reorderPropList(list, heldFirst(propsGiving(resType, resParam))); }
