/*
 * Runs the dialogs in which a player sets the price of a lot and a count of units, then sends the
 * order. setTradeInfo() has to come first: until it has found a good, no order can leave. A price
 * picked by slider or button goes through choosePrice(), which lets the subclass renew its counts,
 * moves the count's ball and ends in refreshPanel(). A new count goes to refreshPanel() without
 * touching the price. A price that makes the count too dear does not lower it: the count is marked
 * on the screen and placeOrder() refuses it.
 */
#include "Game/Ui/TradePanel/TradeOrderPanels.h"

#include "Game/Data/Columns.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeScreen.h"

static const RegisterUi<UiTradeBuyPanel> kBuyRegistration(kUiTradeBuyPanel);
static const RegisterUi<UiTradeSellPanel> kSellRegistration(kUiTradeSellPanel);

static constexpr int kClosedText = 899;
static constexpr int kBuyOneLotText = 969;
static constexpr int kSellOneLotText = 970;
static constexpr int kNoGoodsText = 971;
static constexpr int kAllowanceUsedText = 1066;
static constexpr int kBuyTitleFormat = 361;
static constexpr int kSellTitleFormat = 362;
static constexpr int kGoodFormat = 365;
static constexpr int kLotsHeldFormat = 366;
static constexpr int kPriceRangeFormat = 438;
static constexpr int kWeightFormat = 439;
static constexpr int kCityGoodFormat = 440;
static constexpr int kPriceTitleFormat = 441;
static constexpr int kPriceFormat = 442;

// --- Both

void UiTradeOrderPanel::bindDialog(TradeOperation kind, const char* confirmButton, int emptyOrderText)
{
    operation = kind;
    noCountText = emptyOrderText;
    // Stands for no good chosen yet; the handlers look the good up again and leave when there is
    // none.
    itemType = -1;
    price = count = 0;
    counts = {};
    bindClose();
    bindClick(confirmButton, [this] { placeOrder(); });
    bindClick("btn_add_price", [this] { stepPrice(1); });
    bindClick("btn_minus_price", [this] { stepPrice(-1); });
    bindClick("btn_add_count", [this] { stepCount(1); });
    bindClick("btn_minus_count", [this] { stepCount(-1); });
    bind(fntTitle, "fnt_title");
    bind(txtLot, "txt_trade_unit_min");
    bind(txtTotal, "txt_total_price");
    bind(txtCount, "txt_trade_count");
    bind(txtPrice, "txt_trade_price");
    bind(txtAllowance, "txt_trade_limit");
    bind(sliderPrice, "slider_trade_price");
    bind(sliderCount, "slider_trade_count");
    // Done before the listeners exist, so this reset cannot reach onSliderMoved().
    sliderCount->setPercent(0);
    for (engine::Slider* slider : { sliderPrice, sliderCount })
        slider->addEventListener([this](engine::Slider* moved, engine::Slider::Event event) {
            // Plus and minus move the count's ball alone: a touch may find the slider's value as it was.
            if (event == engine::Slider::kPercentChanged
                || (event == engine::Slider::kBallPressed && moved == sliderCount))
                onSliderMoved(moved);
        });
}

// The player's coins and goods can change while the dialog is open; refresh() then renews the
// bounds but keeps the chosen price and count.
void UiTradeOrderPanel::onShow() { observe(kEconomyChanged, &UiTradeOrderPanel::refresh); }

void UiTradeOrderPanel::setTradeInfo(int type)
{
    const TradeConfig* good = findTradeGood(type);
    if (!good || !getRootNode())
        return;
    itemType = type;
    // Starts at one lot, the lowest count an order may have.
    count = good->hand;
    setText(getWidget<engine::Text>("txt_trade_limit_tips"), formatText(kWeightFormat, good->name, good->weight));
    setText(getWidget<engine::Text>("txt_title_price"), formatText(kPriceTitleFormat, good->name));
    setText(getWidget<engine::Text>("txt_price"),
        formatText(kPriceRangeFormat, good->name, unitPriceOf(*good, basePriceOf(*good)),
            unitPriceOf(*good, lowestPriceOf(*good)), unitPriceOf(*good, highestPriceOf(*good))));
    sliderPrice->setPercent(convertPriceToProgress(*good, basePriceOf(*good)));
    price = basePriceOf(*good);
    // Comes last, because it works out the counts from the good, count and price set above.
    refresh();
}

/// What he holds, and how much he can trade with it.
void UiTradeOrderPanel::refresh()
{
    const TradeConfig* good = findTradeGood(itemType);
    if (!good)
        return;
    setText(getWidget<engine::Text>("txt_coin"), trade::coins());
    // Must precede choosePrice(): when selling, showGood() fills the counts by which the ball is
    // placed. When buying they depend on the price, so onPriceChosen() fills them.
    showGood(*good);
    choosePrice(price);
}

// Takes the price as it is, even one that lies between two steps of the slider, as the price of an
// offer may.
void UiTradeOrderPanel::setTradePrice(int lotPrice)
{
    price = lotPrice;
    refreshPanel();
}

void UiTradeOrderPanel::setTradeCount(int units)
{
    count = limitCount(units);
    refreshPanel();
}

void UiTradeOrderPanel::refreshPanel()
{
    const TradeConfig* good = findTradeGood(itemType);
    if (!good || !getRootNode())
        return;
    const long long limit = truncate(player().getTradeLimit());
    // Counts the order as if it were already made, by weight. With a limit of 1000, 900 used and
    // 200 units of weight 1 this is 1100; the text is cut to 1000/1000 and marked. Reaching the
    // limit exactly is marked too.
    const long long usedAfter = player().getTradedAmount() + static_cast<long long>(count) * good->weight;
    setText(txtAllowance, formatted("%d/%d", std::min(limit, usedAfter), limit));
    markShortage(txtAllowance, usedAfter >= limit, kPaleBlue);
    setText(txtLot, good->hand);
    setText(txtPrice, formatText(kPriceFormat, good->name, unitPriceOf(*good, price)));
    setText(txtCount, formatted("%d/%d", count, counts.highest));
    // A buyer's count is never limited below one lot, so it exceeds the highest when the coins do
    // not pay for a single lot.
    markShortage(txtCount, counts.highest < count, kPaleBlue);
    showOrder(*good);
}

// The good is used without a test for null, so callers make sure of it first. The count stays, but
// its ball may move, as its place depends on the highest count: with lots of 1000, a count of 3000
// stands at 0.4 when 6000 is the highest and at 0.5 when a dearer price leaves 5000.
void UiTradeOrderPanel::choosePrice(int lotPrice)
{
    price = lotPrice;
    onPriceChosen(*findTradeGood(itemType));
    sliderCount->setBallPosition(counts.ballPositionOf(count));
    refreshPanel();
}

void UiTradeOrderPanel::stepPrice(int direction)
{
    const TradeConfig* good = findTradeGood(itemType);
    // An unchanged price means that the bound is reached.
    if (!good || steppedPrice(*good, price, direction) == price)
        return;
    choosePrice(steppedPrice(*good, price, direction));
    sliderPrice->setPercent(convertPriceToProgress(*good, price));
}

void UiTradeOrderPanel::stepCount(int direction)
{
    // Up needs room for a whole lot, down must leave at least one. With lots of 100 and a highest
    // count of 300, 200 may still go up to 300 and down to 100, while 300 cannot rise and 100
    // cannot fall.
    const bool isAtEnd = direction > 0 ? count > counts.highest - counts.lot : count - counts.lot < counts.lot;
    if (isAtEnd || (direction > 0 && !mayStepUpTo(count + counts.lot)))
        return;
    const int wanted = count + direction * counts.lot;
    sliderCount->setBallPosition(counts.ballPositionOf(wanted));
    setTradeCount(wanted);
}

void UiTradeOrderPanel::onSliderMoved(engine::Slider* slider)
{
    const TradeConfig* good = findTradeGood(itemType);
    if (!good || counts.lot == 0) // before setTradeInfo()
        return;
    if (slider == sliderPrice)
        return choosePrice(convertProgressToPrice(*good, slider->getPercent()));
    // The conversion already keeps the count within its limits, so setTradeCount() is not needed
    // here.
    count = convertProgressToCount(slider->getPercent());
    refreshPanel();
}

// Gives the text of the first reason against the order, or 0 when there is none. The count is
// tested first, as a seller's can be 0 once the allowance is used up.
int UiTradeOrderPanel::findRefusal(const TradeConfig& good) const
{
    if (count < 1)
        return noCountText;
    if (const int shortage = findShortage(good))
        return shortage;
    return trade::hall().getRemainAmount() < count ? kAllowanceUsedText : 0;
}

void UiTradeOrderPanel::placeOrder()
{
    if (!trade::hall().isInTradeCountryState())
        return showMessageWarn(kClosedText);
    const TradeConfig* good = findTradeGood(itemType);
    if (!good)
        return;
    if (const int refusal = findRefusal(*good))
        return showMessageWarn(refusal);
    // The dialog holds the price of a lot, but the request carries thousandths of a coin for one
    // unit. The panel closes right after, without waiting for an answer.
    trade::hall().requestTradeOperate(operation, 0, itemType, thousandthsOf(*good, price), count);
    close();
}

// --- Buying

void UiTradeBuyPanel::bindMembers() { bindDialog(kTradeBuy, "btn_buy", kBuyOneLotText); }

// Shows the stock in whole lots: 2500 units in lots of 1000 are 2. A lot size of 0 shows 0 instead
// of dividing by it.
void UiTradeBuyPanel::showGood(const TradeConfig& good)
{
    const std::string name = trade::nameOf(itemType);
    const int lots = good.hand == 0 ? 0 : trade::held(itemType) / good.hand;
    setText(fntTitle, formatText(kBuyTitleFormat, name));
    setText(getWidget<engine::Text>("txt_title_item"), formatText(kGoodFormat, name));
    setText(getWidget<engine::Text>("txt_forage"), formatText(kLotsHeldFormat, lots, good.hand, name));
}

/// This slider counts units, as many as the coins pay for at the price.
void UiTradeBuyPanel::refreshSliderCounter(const TradeConfig& good)
{
    counts = TradeCounts::toBuy(good, price, trade::coins(), trade::hall().getRemainAmount());
    sliderCount->setMaxPercent(counts.highest);
    sliderCount->setDragLimit(counts.buyDragLimit());
    // choosePrice() then puts the ball where the kept count stands on the new scale.
    sliderCount->setPercent(0);
}

void UiTradeBuyPanel::showOrder(const TradeConfig& good)
{
    setText(txtTotal, formatted("%d/%d", totalOf(good, price, count), trade::coins()));
}

// Asked before a step up only, so that plus stops at what is left of the allowance.
bool UiTradeBuyPanel::mayStepUpTo(int units) const { return units <= trade::hall().getRemainAmount(); }

// Compares price times count with coins times lot size. At 15 coins for a lot of 1000, 500 units
// cost 7.5: the total shows 7, yet 7 coins are refused, since 7500 is more than 7000. The 64-bit
// products cannot overflow.
int UiTradeBuyPanel::findShortage(const TradeConfig& good) const
{
    // Undivided, so that a fraction of a coin counts too.
    return int64_t { price } * count > int64_t { trade::coins() } * good.hand ? kNoCoinsText : 0;
}

// --- Selling

void UiTradeSellPanel::bindMembers() { bindDialog(kTradeSell, "btn_sell", kSellOneLotText); }

void UiTradeSellPanel::showGood(const TradeConfig& good)
{
    const std::string name = trade::nameOf(itemType);
    const CityConfig* capital = trade::findCapital();
    setText(fntTitle, formatText(kSellTitleFormat, name));
    setText(getWidget<engine::Text>("txt_title_res"),
        capital ? formatText(kCityGoodFormat, capital->name, good.name) : formatText(kGoodFormat, name));
    setText(getWidget<engine::Text>("txt_res_value"), trade::held(itemType));
    setText(
        getWidget<engine::Text>("txt_tax"), formatted("%d%%", truncate(player().getTotalAttribute(kTotalTradeTax))));
    // A seller's bounds do not depend on the price, so they are renewed here and not at each price
    // change. The slider keeps counting in percent.
    counts = TradeCounts::toSell(good, trade::held(itemType), trade::hall().getRemainAmount());
    sliderCount->setDragLimit(counts.sellDragLimit());
}

void UiTradeSellPanel::showOrder(const TradeConfig& good)
{
    setText(txtTotal, totalOf(good, price, count));
    // Marks the lot size when the player holds less than one lot and so has nothing he can sell.
    markShortage(txtLot, trade::held(itemType) < good.hand, kPaleBlue);
}

// The highest count is the stock in whole lots, so a player with 900 units and lots of 1000 has a
// highest count of 0 and is refused even one lot.
int UiTradeSellPanel::findShortage(const TradeConfig&) const { return counts.highest < count ? kNoGoodsText : 0; }
