/*
 * Shows the shop's limited offers by tab: the day's offers stand in five fixed slots, those of the
 * other kinds in a list. Choosing a tab empties the list, and refreshPageInfo then fills it; while
 * rows stand there, the same call only has them look up their offers again, so a message about
 * goods or attributes doesn't rebuild the list. A row keeps the kind and index it was given, and a
 * copy of the offer it last found, which is what its buy button passes on. The remaining time runs
 * apart from this, on each row's own observer of the second's tick.
 */
#include "Game/Ui/ShopPanel/UiShopAmazingPage.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

static constexpr int kDiscountFrame = 0, kPlainFrame = 5, kCoinDiscountFrame = 10;
static constexpr const char* kTabButtons[]
    = { "btn_tab_limit", "btn_tab_grow", "btn_tab_accelerate", "btn_tab_other", "btn_tab_day", "btn_tab_week" };

static std::string moneyOrFree(int price) { return price == 0 ? gameText(kFreeText) : moneyText(price); }

// The discount is tested first, so an offer priced in coins but without a discount takes the plain
// frame like the others.
static int frameOf(const LimitedOffer& offer)
{
    if (offer.tenths >= kNoDiscount)
        return kPlainFrame;
    return offer.priceType == kCoins ? kCoinDiscountFrame : kDiscountFrame;
}

// --- A row

void UiShopAmazingItem::onInit()
{
    bind(fntName, "fnt_name");
    bind(txtTime, "txt_time");
    bind(txtDiscount, "txt_disaccount");
    bindAll(prices, { "txt_consume", "txt_discount_consume" });
    bindAll(moneyPrices, { "txt_consume_rmb", "txt_discount_consume_rmb" });
    bindAll(currencies, { "img_money_consume", "img_money_discount_consume" });
    bind(imgVip, "img_vip");
    bind(imgHot, "img_tag");
    bind(nodePrice, "node_price");
    bind(nodeMoneyPrice, "node_price_rmb");
    bind(nodeSoldOut, "node_empty");
    getWidget("img_disaccount")->setVisible(false);
    bindParts(awards, "award_%d");
    showAwards(awards, {});
    // The member is read at the click, not here, so the button buys the offer last shown, though
    // none is known yet while binding.
    bindTouchArea(btnBuy, "btn_buy", [this] { buyOffer(offer); }, kClickSound);
    observe(kSecondTick, &UiShopAmazingItem::refreshTimer);
}

void UiShopAmazingItem::updateItemInfo(int offerKind, int offerIndex)
{
    kind = offerKind;
    index = offerIndex;
    refreshItemInfo();
}

void UiShopAmazingItem::refreshItemInfo()
{
    // Comes before the lookup, so the time is set even when the offer is no longer found; the rest
    // of the row then stays as it was.
    refreshTimer();
    std::optional<LimitedOffer> found = findLimitedOffer(kind, index);
    if (!found)
        return;
    offer = std::move(*found);
    gotoFrameAndPause(frameOf(offer));
    setText(fntName, offer.name);
    showAwards(awards, offer.awards);
    // Hidden first because a row is refreshed in place: an offer without a level must not keep the
    // badge of the one before.
    imgVip->setVisible(false);
    if (offer.vipLevel > 0)
        showVipLevel(imgVip, offer.vipLevel);
    imgHot->setVisible(offer.isHot);
    showPrices();
    nodeSoldOut->setVisible(offer.isSoldOut);
    btnBuy->setEnabled(!offer.isSoldOut);
    engine::layOut(getRootNode());
}

// At most one of the two price nodes is visible, and neither once the offer is sold out. The texts
// of both are filled all the same, so only the visibility decides which is seen.
void UiShopAmazingItem::showPrices()
{
    nodePrice->setVisible(!offer.isSoldOut && !offer.isRealMoney());
    nodeMoneyPrice->setVisible(!offer.isSoldOut && offer.isRealMoney());
    setText(txtDiscount, discountText(offer.tenths));
    for (engine::ImageView* icon : currencies)
        shop::showCurrency(icon, offer.priceType);
    setText(prices[0], offer.listPrice);
    setText(prices[1], offer.price);
    setText(moneyPrices[0], moneyText(offer.listPrice));
    setText(moneyPrices[1], moneyOrFree(offer.price));
}

// The time depends on the kind alone, so all rows of a tab show the same one, and it can be set
// before an offer is found.
void UiShopAmazingItem::refreshTimer() { setText(txtTime, TimeUtils::formatTime(secondsLeftOf(kind, serverNow()))); }

// --- The day's offers

class UiShopAmazingDayItem::Slot : public UiBindComponent {
public:
    void bindSlot(int slot);
    /// Whether it can still be had.
    bool refresh();

private:
    engine::Widget* btnBuy = nullptr;
    engine::Node* nodePrice = nullptr;
    engine::Node* nodeSoldOut = nullptr;
    int number = 0;
};

// Writes what stays the same while the page lives: name, price and awards. Sold-out state is left
// to refresh, so an offer replaced later does not change these texts.
void UiShopAmazingDayItem::Slot::bindSlot(int slot)
{
    static constexpr int kFirstTag = 10'000;
    static constexpr int kLetteredSlot = 4; // its name and price stand in the layout
    number = slot;
    bind(nodePrice, "node_price_rmb");
    bind(nodeSoldOut, "node_empty");
    // Looks the offer up again at the click instead of keeping the one found below. If there is
    // none by then, an empty LimitedOffer is passed on.
    bindClick(btnBuy, "btn_buy", [slot] { buyOffer(findDayOffer(slot).value_or(LimitedOffer())); });
    btnBuy->setTag(kFirstTag + slot);
    const std::optional<LimitedOffer> offer = findDayOffer(slot);
    if (offer && slot != kLetteredSlot) {
        setText(getWidget<engine::BitmapText>("fnt_name"), offer->name);
        setText(getWidget<engine::Text>("txt_discount_consume_rmb"), moneyOrFree(offer->price));
    }
    // Slot 0 gets no award cells. In the others a missing award becomes an empty triple: with two
    // awards, cells 0 and 1 are filled and cell 2 is given the empty one.
    if (slot > 0) {
        std::array<UiAwardItem*, 3> awards {};
        bindParts(awards, "award_%d");
        for (size_t i = 0; i < awards.size(); ++i) // unlike in the list's rows, each keeps its place
            showAward(awards[i], offer && i < offer->awards.size() ? offer->awards[i] : AwardTriple {});
    }
}

// A missing offer counts as sold out: the button is disabled and the sold-out node takes the place
// of the price.
bool UiShopAmazingDayItem::Slot::refresh()
{
    const std::optional<LimitedOffer> offer = findDayOffer(number);
    const bool isOnSale = offer && !offer->isSoldOut;
    btnBuy->setEnabled(isOnSale);
    nodePrice->setVisible(isOnSale);
    nodeSoldOut->setVisible(!isOnSale);
    return isOnSale;
}

void UiShopAmazingDayItem::onInit()
{
    bindPart(shine, "spr_effect", shop::kShineLayout);
    shine->playUiAnimation("animation0", true);
    bindParts(slots, "nod_%d", 0, "");
    for (int number = 0; Slot * slot : slots)
        slot->bindSlot(number++);
    refreshList();
}

void UiShopAmazingDayItem::refreshList()
{
    // Refreshes slot 0 and uses its answer for the shine, which shows only while that slot can
    // still be had. The loop below therefore starts at slot 1.
    shine->getBoundNode()->setVisible(slots[0]->refresh());
    for (Slot* slot : std::span(slots).subspan(1))
        slot->refresh();
}

// --- The page

void UiShopAmazingPage::onInit()
{
    bindTabs(tabs, kTabButtons, [this](int kind) { selectTab(kind); });
    for (int kind = 0; kind < kOfferKinds; ++kind) {
        // A tab button may have an effect node of its own; otherwise the page's node of that name
        // carries the effect.
        engine::Node* node = tabs->getButton(kind)->findByName("node_effect_sellect");
        tabEffects[kind] = keep(
            UiBindComponent::create(node ? node : getWidget("node_effect_sellect"), "ui/shopPanel/shopIconEffect.csb"));
    }
    bind(imgGiftDot, "img_tips_limit");
    bind(list, "listview");
    list->setScrollBarEnabled(false);
    bindPart(dayOffers, "dayItem");
    // Must stay last: it uses the tabs, their effects, the list, the day's offers and, through
    // refreshPageInfo, the dot.
    selectTab(kDayOffer);
}

void UiShopAmazingPage::onShow()
{
    observe({ kPackGoodsArrived, kPlayerAttributesChanged }, &UiShopAmazingPage::onProcessGoodsList);
}

void UiShopAmazingPage::selectTab(int kind)
{
    // The kind indexes tabEffects below, so anything outside the array is ignored and the present
    // tab stays.
    if (kind < 0 || kind >= kOfferKinds)
        return;
    tabs->select(kind);
    showOneOf(tabEffects, kind);
    tabEffects[kind]->playUiAnimation("animation0", true);
    dayOffers->setVisible(kind == kDayOffer);
    // Rows keep their own kind, so leftovers would be refreshed as offers of the former tab. An
    // empty list is also what makes refreshPageInfo fill it anew.
    list->removeAllItems();
    refreshPageInfo();
}

void UiShopAmazingPage::refreshPageInfo()
{
    const int kind = tabs->getSelected();
    showDot(imgGiftDot, RedDotManager::getInstance()->isDiscountShopEnable());
    if (kind == kDayOffer)
        return dayOffers->refreshList();
    // Ends at the first place without a row. Rows are neither added nor removed here, so a change
    // in the set of offers shows only after a tab is selected again.
    for (int place = 0; auto* row = rowAt<UiShopAmazingItem>(list, place); ++place)
        row->refreshItemInfo();
    if (list->getItemCount() > 0)
        return;
    const std::vector<int> indexes = offerIndexesOf(kind);
    fillList<UiShopAmazingItem>(list, static_cast<int>(indexes.size()),
        [&](UiShopAmazingItem* row, int place) { row->updateItemInfo(kind, indexes[place]); });
}
