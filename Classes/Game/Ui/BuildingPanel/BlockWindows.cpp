/*
 * Connects the league, embassy and trade windows to the shared upgrade block. Each window holds
 * one page, and the page binds the block and tells it the type of its building; a refresh then
 * runs from window to page to block.
 */
#include "Game/Ui/BuildingPanel/BlockWindows.h"

#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/UiBuildingUpgradeInfoComponent.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/UiTradeHallPanel.h"

static const RegisterUi<UiBuildingLeaguePanel> kLeagueRegistration(kUiBuildingLeaguePanel);
static const RegisterUi<UiBuildingEmbassyPanel> kEmbassyRegistration(kUiBuildingEmbassyPanel);
static const RegisterUi<UiBuildingTradePanel> kTradeRegistration(kUiBuildingTradePanel);

void UiBuildingBlockPage::bindBlock(int buildingType, std::string_view name)
{
    // The block must be bound first, as the type is set through the pointer that this fills.
    bindPart(block, name);
    block->setBuildingType(buildingType);
}

void UiBuildingBlockPage::refreshUi() { block->refreshUi(); }

void UiBuildingBlockWindow::loadUiTypeConfiguration() { setStyle(styleOverCity()); }

void UiBuildingBlockWindow::refresh()
{
    // The page pointer is null until bindMembers has run, so a refresh before the layout exists
    // does nothing.
    if (getRootNode())
        page->refreshUi();
}

void UiBuildingLeaguePage::onInit() { bindBlock(kLeagueHouse); }

void UiBuildingEmbassyPage::onInit() { bindBlock(kEmbassy); }

void UiBuildingTradePage::onInit()
{
    bindBlock(kTradeHouse);
    std::array<engine::Widget*, 3> goods {};
    // The place in the list of names is the tab that the hall opens with, so their order must
    // match the hall's tabs.
    bindClicks(goods, { "btn_trade_mu", "btn_trade_shi", "btn_trade_tie" }, [](int tab) {
        if (auto* hall = openPanel<UiTradeHallPanel>(kUiTradeHallPanel))
            hall->selectTab(tab);
    });
}

void UiBuildingTradePanel::loadUiTypeConfiguration()
{
    UiBuildingBlockWindow::loadUiTypeConfiguration();
    closeAniType = kClosePlain;
}
