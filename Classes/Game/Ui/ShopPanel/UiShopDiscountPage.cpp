/*
 * Shows the day's free goods above a list of discount packs that can each be bought once. The list
 * is filled the first time the page is refreshed; after that, a change of the player's attributes
 * only has the rows reread their state. Whether something was bought or taken comes from the
 * player's counters, so nothing is marked here at the click itself.
 */
#include "Game/Ui/ShopPanel/UiShopDiscountPage.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

#include <numeric>

static constexpr int kTakeFreeText = 1005;
static constexpr int kWorthFormat = 404;
static constexpr int kOpenFrame = 0, kBoughtFrame = 10;

// --- A pack

void UiShopDiscountItem::onInit()
{
    bind(fntName, "fnt_name");
    bind(fntGold, "fnt_get");
    bindRichText(txtLimit, "txt_limit");
    bind(txtListPrice, "txt_origin_price");
    bind(txtPrice, "txt_new_price");
    bind(txtDiscount, "txt_discount");
    bind(txtWorth, "txt_extra");
    bind(imgWorth, "img_money_get");
    getWidget("img_disaccount")->setVisible(false);
    bindParts(awards, "award_%d");
    showAwards(awards, {});
    bindTouchArea(btnBuy, "btn_buy", [this] { payForTreasure(treasureId); }, kClickSound);
}

// Turns the place into a treasure id, which later refreshes and the buy button use, so they no
// longer depend on the order of the packs. An index out of range gives id 0.
void UiShopDiscountItem::updateItemIndex(int index)
{
    setItemIndex(index);
    const auto packs = treasuresOf(kTreasureDiscount);
    treasureId = index >= 0 && index < std::ssize(packs) ? packs[index]->id : 0;
    refreshItemInfo();
}

void UiShopDiscountItem::refreshItemInfo()
{
    const auto* pack = findConfig<TreasureConfig>(treasureId);
    // A pack needs both its own row and that of its contents; if either is missing, the row keeps
    // what it showed.
    const TreasureAwardConfig* contents = pack ? getTreasureAwardConfig(*pack) : nullptr;
    if (!contents)
        return;
    setText(fntName, pack->name);
    setText(fntGold, pack->treasureGold);
    showState(*pack, *contents);
    shop::showCurrency(imgWorth, contents->worthType);
    setText(txtWorth, formatText(kWorthFormat, contents->worth, shop::currencyName(contents->worthType)));
    showAwards(awards, shop::awardsIn(contents));
    engine::layOut(getRootNode());
}

void UiShopDiscountItem::showState(const TreasureConfig& pack, const TreasureAwardConfig& contents)
{
    const int bought = shop::counter(pack.counter);
    btnBuy->setEnabled(bought <= 0);
    gotoFrameAndPause(bought > 0 ? kBoughtFrame : kOpenFrame);
    // The pack sells once, so an untouched counter of 0 reads "1/1", and a bought pack reads none
    // left out of 1.
    txtLimit->setText(bought > 0 ? formatText(kNoneLeftFormat, 0, 1) : formatted("%d/%d", 1 - bought, 1));
    // The bought frame needs no prices, so they are left as they were.
    if (bought > 0)
        return;
    setText(txtListPrice, contents.price);
    setText(txtPrice, moneyText(pack.price));
    setText(txtDiscount, discountText(tenthsOf(pack.price, contents.price)));
}

// --- The page

void UiShopDiscountPage::onInit()
{
    // The button may be pressed with nothing to take; the gift is asked for only while the mall
    // reports one.
    const auto takeFreeGoods = [] {
        if (mall().getDiscountShopTips())
            shop::takeDayGift();
    };
    bind(txtFree, "txt_free");
    bindClick(btnFree, "btn_free", takeFreeGoods, kNoSound);
    bind(list, "listview");
    list->removeAllItems();
    list->setScrollBarEnabled(false);
}

void UiShopDiscountPage::onShow()
{
    observe(kPlayerAttributesChanged, &UiShopDiscountPage::refreshPageInfo);
    refreshPageInfo();
}

void UiShopDiscountPage::refreshPageInfo()
{
    showFreeGoods();
    if (list->getItemCount() == 0)
        return fillPacks();
    for (int place = 0; auto* row = rowAt<UiShopDiscountItem>(list, place); ++place)
        row->refreshItemInfo();
}

// Any counter other than 0 means taken: the button is disabled and the animation rests at frame 0
// instead of looping. Without the table's row, nothing is changed.
void UiShopDiscountPage::showFreeGoods()
{
    const auto* goods = findConfig<MallDayFreeConfig>(shop::kDayGift);
    if (!goods)
        return;
    const bool isTaken = shop::counter(goods->counter) != 0;
    btnFree->setEnabled(!isTaken);
    setText(txtFree, gameText(isTaken ? kReceivedText : kTakeFreeText));
    if (isTaken)
        gotoFrameAndPause(0);
    else
        playUiAnimation("animation0", true);
}

/// Sorted only now: a pack that is bought later keeps its place under the player's finger.
void UiShopDiscountPage::fillPacks()
{
    const auto packs = treasuresOf(kTreasureDiscount);
    // Holds indexes into the table's packs and not the packs themselves, because updateItemIndex
    // expects such an index. An order of 1, 2, 0 makes the first row show pack 1.
    std::vector<int> order(packs.size());
    std::iota(order.begin(), order.end(), 0);
    sortBy(order, [&packs](int index) { return shop::counter(packs[index]->counter) >= 1; });
    fillList<UiShopDiscountItem>(list, static_cast<int>(order.size()),
        [&order](UiShopDiscountItem* row, int place) { row->updateItemIndex(order[place]); });
}
