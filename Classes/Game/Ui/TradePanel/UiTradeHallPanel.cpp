/*
 * Shows the hall's market for one good at a time, beside the player's own stocks. Showing the
 * panel or choosing another tab sends a request, and the answer comes back through refreshUi(),
 * which reads the market kept by the trade processor. A change in the player's goods or coins
 * redraws from that same market without asking again.
 */
#include "Game/Ui/TradePanel/UiTradeHallPanel.h"

#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeListPanels.h"
#include "Game/Ui/TradePanel/TradeScreen.h"

static const RegisterUi<UiTradeHallPanel> kRegistration(kUiTradeHallPanel);

static constexpr int kStocksTitleFormat = 419;

void UiTradeHallPanel::bindMembers()
{
    bindBook([this](int type) { selectTab(type); });
    bindAll(traded, { "txt_trade_wood", "txt_trade_stone", "txt_trade_iron" });
    bindAll(stocks, { "txt_my_wood", "txt_my_stone", "txt_my_iron" });
    bind(txtCoins, "txt_my_coin");
    bind(txtGood, "txt_title_item_type_name");
    bind(txtStocksTitle, "txt_title_my_res_info");
    // Selected before onShow(), which asks for the trades of the selected tab.
    tabs->select(kTradeWood);
}

void UiTradeHallPanel::onShow()
{
    observeAnswer(kTradeInfoArrived, &UiTradeHallPanel::onRecvTradeInfo);
    observe(kEconomyChanged, &UiTradeHallPanel::refreshUi);
    askForTrades();
}

void UiTradeHallPanel::openOwnOrders() const { openPanel(&UiTradeRevokePanel::setTradeInfo, tabs->getSelected()); }

void UiTradeHallPanel::selectTab(int type)
{
    // Tapping the chosen tab again sends no second request.
    if (!getRootNode() || type == tabs->getSelected() || type < kTradeWood || type > kTradeIron)
        return;
    tabs->select(type);
    askForTrades();
}

void UiTradeHallPanel::askForTrades() const
{
    trade::hall().requestTradeInfo(tabs->getSelected());
    beginWait();
}

void UiTradeHallPanel::refreshUi()
{
    if (!getRootNode())
        return;
    const S2CTradeGenreList& market = trade::hall().market;
    // The sums of all three goods are drawn whichever tab is chosen; only the offers below belong
    // to a single good.
    for (int type = kTradeWood; type <= kTradeIron; ++type) {
        setText(traded[type], formatted("%d/%d", market.values[type], market.totals[type]));
        setText(stocks[type], shortNumber(trade::held(type)));
    }
    setText(txtCoins, shortNumber(trade::coins()));
    setText(txtGood, trade::nameOf(tabs->getSelected()));
    if (const CityConfig* capital = trade::findCapital())
        setText(txtStocksTitle, formatText(kStocksTitleFormat, capital->name));
    // If wood's answer arrives after a change to stone, the sums are renewed but the lines wait
    // for stone's answer.
    if (market.itemType == tabs->getSelected()) // else the player chose another tab while this answer travelled
        refreshTradesItem();
}

void UiTradeHallPanel::refreshTradesItem()
{
    if (!findTradeGood(tabs->getSelected()))
        return;
    // Gives the lines their side and good before the offers fill in price and count. Both lists of
    // offers must have an entry for each line; a price below 1 leaves its line empty.
    showPlaces();
    for (size_t place = 0; place < buyers.size(); ++place) {
        buyers[place]->showOffer(trade::hall().market.buyOffers[place]);
        sellers[place]->showOffer(trade::hall().market.sellOffers[place]);
    }
}
