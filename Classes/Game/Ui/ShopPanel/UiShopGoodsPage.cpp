/*
 * Drives the shop pages whose goods come from the server: common, guild, honour and VIP lists
 * share one table of requests and messages, chosen by refresh kind. A page binds its grid and
 * refresh button once, asks for its list whenever it is shown, and sets the number of cells when
 * the answer arrives. Cells read the mall's list by index and differ only in how they show their
 * state and what they check before the purchase panel opens.
 */
#include "Game/Ui/ShopPanel/UiShopGoodsPage.h"

#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"
#include "Game/Ui/ShopPanel/UiShopBuyPanel.h"

static constexpr int kVipTooLowText = 93;

/// By refresh kind.
static constexpr struct List {
    // Asked for each time a page is shown, while requestRefresh is sent by the refresh button. The
    // rows below must stand in the order of the refresh kinds, since the kind is used directly as
    // the index.
    void (MallProcessor::*request)();
    void (MallProcessor::*requestRefresh)();
    Message<> message;
} kLists[] = {
    { &MallProcessor::requestMallGoodsList, &MallProcessor::requestRefreshMallGoodsList, kCommonGoodsArrived },
    { &MallProcessor::requestMallGuildList, &MallProcessor::requestRefreshMallGuildList, kGuildGoodsArrived },
    { &MallProcessor::requestMallHornorList, &MallProcessor::requestRefreshMallHornorList, kHonourGoodsArrived },
    { &MallProcessor::requestMallVipList, &MallProcessor::requestRefreshMallVipList, kVipGoodsArrived },
};

// --- A new assortment

void UiShopRefreshTypeComponent::onInit()
{
    bind(txtPrice, "txt_value_refresh_consume");
    bindClick("btn_refresh", [this] { onClickRefresh(); }, kNoSound);
}

void UiShopRefreshTypeComponent::setShopType(shop_refresh_type type)
{
    kind = type;
    refreshUi();
}

void UiShopRefreshTypeComponent::refreshUi()
{
    // Kept as well as shown, so onClickRefresh checks the player's gold against the very price on
    // the button.
    price = refreshPriceOf(kind);
    setText(txtPrice, price);
}

void UiShopRefreshTypeComponent::onClickRefresh()
{
    if (!shop::requireMoney(kGold, price))
        return;
    beginWait();
    // The request is a pointer to a member function, hence std::invoke with the mall as its
    // object.
    std::invoke(kLists[kind].requestRefresh, mall());
}

// --- Cells

void UiShopGoodsItem::onInit()
{
    bind(txtName, "txt_name");
    bind(txtListPrice, "txt_consume");
    bind(imgCurrency, "img_money_consume");
    bindPart(award, "awardItem");
    bindClick(btnBuy, "btn_buy", [this] { buy(); });
}

// The index is turned into a goods id, with -1 for a place beyond the list's count. A cell whose
// good isn't found hides itself. Whether it was bought comes from the server's list, everything
// else from the good.
void UiShopGoodsItem::refreshItemInfo(int kindOfList, int index)
{
    const MallProcessor::Shop& list = mall().shops[kindOfList];
    listKind = kindOfList;
    goodsId = index >= 0 && index < list.count ? list.goods[index].goodsId : -1;
    const std::optional<ShopGoods> goods = findShopGoods(listKind, goodsId);
    if (!goods)
        return hide();
    const bool isBought = list.goods[index].isBought != 0;
    showState(*goods, isBought);
    setText(txtName, goods->name);
    setText(txtListPrice, goods->listPrice);
    shop::showCurrency(imgCurrency, goods->priceType);
    showAward(award, goods->award);
    btnBuy->setEnabled(!isBought);
    engine::layOut(getBoundNode());
}

// The good is found again at the click, and mayBuy is asked only if there is one. Nothing is
// bought here: the panel receives list and id and sends the request.
void UiShopGoodsItem::buy()
{
    if (const std::optional<ShopGoods> goods = findShopGoods(listKind, goodsId); goods && mayBuy(*goods))
        openPanel(&UiShopBuyPanel::bindData, listKind, goodsId);
}

void UiShopCrazyItem::onInit()
{
    // Binds the common parts first; the rest exist only in this cell's layout.
    UiShopGoodsItem::onInit();
    bind(txtPrice, "txt_discount_consume");
    bind(txtDiscount, "txt_disaccount");
    bind(imgDiscount, "img_disaccount");
    bind(nodeVip, "node_limit_vip");
    bind(imgVip, "img_vip");
}

void UiShopCrazyItem::showState(const ShopGoods& goods, bool isBought)
{
    static constexpr int kDiscountFrame = 0, kPlainFrame = 5, kBoughtFrame = 10;
    // The discount is stored as ten times the tenths: 80 becomes 8, which is what discountText and
    // the comparison with kNoDiscount take.
    const float tenths = goods.discount / 10;
    imgDiscount->setVisible(tenths < kNoDiscount);
    // Bought outranks the discount, so a reduced good that is already bought takes the bought
    // frame.
    gotoFrameAndPause(isBought ? kBoughtFrame : tenths < kNoDiscount ? kDiscountFrame : kPlainFrame);
    setText(txtDiscount, discountText(tenths));
    setText(txtPrice, goods.reducedPrice);
    nodeVip->setVisible(goods.vipLevel != 0);
    showVipLevel(imgVip, goods.vipLevel);
}

// The level is checked before the money, so a player short of both is told about the level. Money
// is measured against the reduced price, the one UiShopBuyPanel charges for the common shop.
bool UiShopCrazyItem::mayBuy(const ShopGoods& goods) const
{
    if (shop::vipLevel() >= goods.vipLevel)
        return shop::requireMoney(goods.priceType, goods.reducedPrice);
    showMessageWarn(kVipTooLowText);
    return false;
}

void UiShopGuildItem::showState(const ShopGoods&, bool isBought)
{
    static constexpr int kOpenFrame = 0, kBoughtFrame = 5;
    gotoFrameAndPause(isBought ? kBoughtFrame : kOpenFrame);
}

void UiShopHornorItem::onInit()
{
    UiShopGoodsItem::onInit();
    bind(txtSoldOut, "txt_sold_out");
}

// The two texts take turns: the sold-out note replaces the list price.
void UiShopHornorItem::showState(const ShopGoods&, bool isBought)
{
    txtListPrice->setVisible(!isBought);
    txtSoldOut->setVisible(isBought);
}

// --- Pages

template <class Row> void UiShopGoodsPage::bindPage(shop_refresh_type type)
{
    // Stored for onShow and refreshPageInfo, which pick the request and the list by it; each
    // page's onInit must therefore call bindPage.
    kind = type;
    UiList<Row>* rows = nullptr;
    bindGrid(
        rows, "listview", [type](UiShopGoodsItem* cell, int index) { cell->refreshItemInfo(listKindOf(type), index); });
    // The row type is known only inside this template; the member serves the code that all pages
    // share.
    grid = rows;
    grid->getListView()->setScrollEnabled(false);
    grid->getListView()->setScrollBarEnabled(false);
    bindPart(refresher, "shop_page_refresh_component");
    refresher->setShopType(type);
}

void UiShopCrazyPage::onInit() { bindPage<UiShopCrazyListtem>(kRefreshCommon); }
void UiShopGuildPage::onInit() { bindPage<UiShopGuildListItem>(kRefreshGuild); }
void UiShopHornorPage::onInit() { bindPage<UiShopHornorListItem>(kRefreshHonour); }

void UiShopGoodsPage::onShow()
{
    const List& list = kLists[kind];
    // Observers are set before the request is sent, so the answer finds them in place.
    observeAnswer(list.message, &UiShopGoodsPage::refreshPageInfo);
    observe(kPlayerAttributesChanged, [this] { refresher->refreshUi(); }); // each refresh raises the price
    std::invoke(list.request, mall());
    // The common list is requested without a wait; the other kinds begin one.
    if (kind != kRefreshCommon)
        beginWait();
}

// Runs when the list has arrived: the grid takes its count, and the refresh price is read again.
void UiShopGoodsPage::refreshPageInfo()
{
    grid->setCount(mall().shops[listKindOf(kind)].count);
    refresher->refreshUi();
}
