/*
 * Implements what the order books share: tabs for the goods, lines for buyers and sellers, and
 * buttons to the other panels. showPlaces() gives each line its side, number and good; only
 * showOffer() gives it a price, and without one a tap does nothing.
 */
#include "Game/Ui/TradePanel/UiTradeBookPanel.h"

#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeOrderPanels.h"
#include "Game/Ui/TradePanel/TradeScreen.h"

// Gives null when the dialog did not open.
static UiTradeOrderPanel* openOrder(TradeOperation operation, int itemType)
{
    auto* dialog = openPanel<UiTradeOrderPanel>(operation == kTradeBuy ? kUiTradeBuyPanel : kUiTradeSellPanel);
    if (dialog)
        dialog->setTradeInfo(itemType);
    return dialog;
}

void UiTradeOfferItem::onInit()
{
    bindTouchArea("loyout_touch", [this] { answer(); });
    // Stays hidden until showPlace() has said what the line is.
    hide();
}

void UiTradeOfferItem::showPlace(TradeOperation offerSide, int place, int type)
{
    side = offerSide;
    itemType = type;
    if (type >= kTradeWood && type <= kTradeIron)
        HelperUtils::setImageIconByRes(kAwardMoney, kFirstMaterial + type, getWidget<engine::ImageView>("img_icon"), 0);
    getWidget("txt_trade_buy_title")->setVisible(side == kTradeBuy);
    getWidget("txt_trade_sell_title")->setVisible(side == kTradeSell);
    setText(getWidget<engine::Text>("txt_trade_number"), place + 1);
    show();
}

void UiTradeOfferItem::showOffer(const TradeOffer& offer)
{
    // Kept in thousandths of a coin for a unit, since answer() needs it later; below 1 the line
    // shows dashes and a count of 0.
    price = offer.price;
    setText(getWidget<engine::Text>("txt_trade_price"), price < 1 ? "--" : trade::priceText(price));
    setText(getWidget<engine::Text>("txt_trade_count"), price < 1 ? 0 : offer.count);
}

void UiTradeOfferItem::answer() const
{
    const TradeConfig* good = findTradeGood(itemType);
    if (price < 1 || !good)
        return;
    // An offer to buy is answered by selling, and the other way round. The price is set after
    // openOrder(), whose setTradeInfo() would otherwise put the base price over it.
    if (UiTradeOrderPanel* dialog = openOrder(side == kTradeBuy ? kTradeSell : kTradeBuy, itemType))
        dialog->setTradePrice(lotPriceOf(*good, price));
}

void UiTradeBookPanel::bindBook(const std::function<void(int)>& onTab)
{
    // The tabs stand in the order of the goods' numbers, as the selected tab is used as the good.
    bindTabs(tabs, { "btn_tab_wood", "btn_tab_stone", "btn_tab_iron" }, onTab);
    bindParts(buyers, "node_buy_item_%d");
    bindParts(sellers, "node_sell_item_%d");
    // The names must keep the order of the enum Button, because their position is the number
    // handed on. They are bound without a sound, as onClickedButton() plays it.
    for (int button = 0; const char* name : { "btn_close", "btn_buy", "btn_sell", "btn_revoke", "btn_record" }) {
        bindClick(name, [this, button] { onClickedButton(button); }, kNoSound);
        ++button;
    }
}

void UiTradeBookPanel::onClickedButton(int button)
{
    if (!getRootNode())
        return;
    playSound(kClickSound);
    if (button == kCloseButton)
        closeWithAniamtionIfPosssible();
    else if (button == kBuyButton || button == kSellButton)
        openOrder(button == kBuyButton ? kTradeBuy : kTradeSell, tabs->getSelected());
    else if (button == kRevokeButton)
        openOwnOrders();
    else if (button == kRecordButton)
        openPanel(kUiTradeRecordPanel);
}

void UiTradeBookPanel::showPlaces()
{
    // One index serves both sides, so the two arrays must stay equally long.
    for (int place = 0; place < std::ssize(buyers); ++place) {
        buyers[place]->showPlace(kTradeBuy, place, tabs->getSelected());
        sellers[place]->showPlace(kTradeSell, place, tabs->getSelected());
    }
}
