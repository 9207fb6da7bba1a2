/*
 * Lists the player's open orders and finished trades in two panels that share one way of filling
 * rows. refreshList copies the valid entries out of the trade handler's record, and each row then
 * draws the entry at its index from that copy. The open orders are drawn from the stored record as
 * soon as the panel is bound, and again when new ones arrive; the finished trades are requested at
 * each showing. A row of the first panel can also ask to revoke its order.
 */
#include "Game/Ui/TradePanel/TradeListPanels.h"

#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeScreen.h"

static const RegisterUi<UiTradeRevokePanel> kRevokeRegistration(kUiTradeRevokePanel);
static const RegisterUi<UiTradeRecordPanel> kRecordRegistration(kUiTradeRecordPanel);

static constexpr int kCountFormat = 273;
static constexpr int kGoodsBackFormat = 399;
static constexpr int kCoinsBackFormat = 416;
static constexpr int kCapitalText = 966;

// Both picture tables are indexed by the good's id less one, so their order must follow the ids:
// id 1 takes the first picture.
static constexpr const char* g_TradeBuyItemTypeImageNames[] = { "tradepanel/trade_icon_buy_mucai.png",
    "tradepanel/trade_icon_buy_shicai.png", "tradepanel/trade_icon_buy_tiekuang.png" };
static constexpr const char* g_TradeSellItemTypeImageNames[] = { "tradepanel/trade_icon_sell_mucai.png",
    "tradepanel/trade_icon_sell_shicai.png", "tradepanel/trade_icon_sell_tiekuang.png" };

// Only the first `count` entries are valid. The span owns nothing and points into the record, so
// refreshList copies it at once.
static std::span<const TradeRecordItem> entriesOf(const TradeProcessor::Records& records)
{
    return std::span(records.entries).first(records.count);
}

// --- Rows

void UiTradeListItem::onInit()
{
    autoToRootSize();
    bind(fntNumber, "fnt_id");
    bind(imgBuy, "img_trade_type_buy");
    bind(imgSell, "img_trade_type_sell");
    bind(imgGood, "img_res_type");
    bind(txtCount, "txt_count");
    bind(txtPrice, "txt_price");
}

void UiTradeListItem::refreshUi(int index, const TradeRecordItem& entry)
{
    setText(fntNumber, index + 1);
    setText(txtCount, entry.count);
    setText(txtPrice, trade::priceText(entry.price));
    // Both signs are hidden first, so a row that showed a sale before does not keep that sign when
    // it now shows a purchase.
    setAllVisible({ imgBuy, imgSell }, false);
    const TradeConfig* good = findTradeGood(entry.itemType);
    imgGood->setVisible(good);
    // An entry of an unknown good keeps its number, count and price but shows no pictures.
    if (!good)
        return;
    HelperUtils::setImageIconByRes(good->resType, good->resParam, imgGood, 1);
    if (entry.side == kTradeSell)
        showFrame(imgSell, PictureTable(g_TradeSellItemTypeImageNames)[good->id - 1]);
    else
        showFrame(imgBuy, PictureTable(g_TradeBuyItemTypeImageNames)[good->id - 1]);
}

void UiTradeRevokeListItem::onInit()
{
    UiTradeListItem::onInit();
    // Reads orderId and itemType at the moment of the tap, so a row that was filled again revokes
    // the order it shows now. Until the first refreshUi the id is 0 and a tap does nothing.
    const auto revoke = [this] {
        if (orderId == 0)
            return;
        beginWait();
        trade::hall().requestTradeOperate(kTradeRevoke, orderId, itemType, 0, 0);
    };
    bindTouchArea("btn_revoke", revoke, kClickSound);
}

void UiTradeRevokeListItem::refreshUi(int index, const TradeRecordItem& entry)
{
    UiTradeListItem::refreshUi(index, entry);
    orderId = entry.orderId;
    itemType = entry.itemType;
}

void UiTradeRecordListItem::onInit()
{
    UiTradeListItem::onInit();
    bind(txtSum, "txt_price_sum");
    bind(txtTax, "txt_taxes");
    bind(txtTime, "txt_time");
}

void UiTradeRecordListItem::refreshUi(int index, const TradeRecordItem& entry)
{
    UiTradeListItem::refreshUi(index, entry);
    // Multiplied in 64 bits, since a price of 1500 and a count of 2,000,000 make 3,000,000,000,
    // more than a 32-bit int holds. The division drops the rest: 1500 * 3 / 1000 gives 4.
    const int64_t coins = int64_t { entry.price } * entry.count / 1000;
    setText(txtSum, HelperUtils::strFromFloat(static_cast<float>(coins), 0));
    setText(txtTax, entry.side == kTradeBuy ? "-" : formatted("%d%%", entry.tax));
    setText(txtTime, entry.time);
}

// --- Panels

template <class Row> void UiTradeListPanel::bindEntries()
{
    UiList<Row>* list = nullptr;
    const auto fill = [this](Row* row, int index) { row->refreshUi(index, entries[index]); };
    bindList(list, "list_items", fill, { .touchScale = 0.98f, .emptyNote = "txt_trade_empty" });
    // Kept without its row type, so refreshList can serve both kinds of row.
    hold(rows, list);
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bind(txtCount, "txt_list_count");
}

void UiTradeListPanel::refreshList(std::span<const TradeRecordItem> list)
{
    // The copy is replaced before the rows are counted anew, because the fill callback reads
    // entries[index]; the other way round, a longer list would read past the end of the old copy.
    entries.assign(list.begin(), list.end());
    setText(txtCount, formatText(kCountFormat, entries.size()));
    rows->setCountFromTop(static_cast<int>(entries.size()));
}

void UiTradeRevokePanel::bindMembers()
{
    bindEntries<UiTradeRevokeListItem>();
    bindClick("btn_close", [] {
        // The panel goes first, so the hall is no longer covered when the two messages are posted.
        popPanel();
        post(kTradeInfoArrived); // the hall heard nothing while it was covered
        post(kTradeOrdersLeft);
    });
    refreshList(entriesOf(trade::hall().openOrders));
}

void UiTradeRevokePanel::onShow()
{
    observeAnswer(kTradeOrdersArrived, &UiTradeRevokePanel::onRecvRecordList);
    observe(kTradeOrderRevoked, &UiTradeRevokePanel::onRecvRevokeSuccess);
}

void UiTradeRevokePanel::onRecvRecordList() { refreshList(entriesOf(trade::hall().openOrders)); }

void UiTradeRevokePanel::setTradeInfo(int) { trade::hall().requestTradingRecordList(); }

// Only the first award is read. A revoked purchase reports its count as coins; otherwise the first
// type is looked up as a good, and an unknown one brings no message. The list itself is not
// redrawn here.
void UiTradeRevokePanel::onRecvRevokeSuccess(const S2CCommonAwardResult& result)
{
    const int count = result.awards.counts[0];
    if (result.value == kTradeBuy)
        showMessageWarnFormat(kCoinsBackFormat, count);
    else if (const TradeConfig* good = findTradeGood(result.awards.types[0]))
        showMessageWarnFormat(kGoodsBackFormat, count, good->name, gameText(kCapitalText));
}

void UiTradeRecordPanel::bindMembers()
{
    bindClose();
    bindEntries<UiTradeRecordListItem>();
}

void UiTradeRecordPanel::onShow()
{
    // The listener is in place before the request is sent, and the wait begins only after that.
    observeAnswer(kTradesArrived, &UiTradeRecordPanel::onRecvRecordList);
    trade::hall().requestTradedRecordList();
    beginWait();
}

void UiTradeRecordPanel::onRecvRecordList() { refreshList(entriesOf(trade::hall().finishedTrades)); }
