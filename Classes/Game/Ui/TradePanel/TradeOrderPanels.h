/*
 * Declares the order dialogs: the base keeps the price, the count and the flow of an order, and
 * its two subclasses fill in what differs between buying and selling. Their bindMembers() has to
 * run bindDialog() before other methods are used, since it binds the widgets these write to.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/TradeRecords.h"
#include "Game/Ui/TradePanel/TradeRules.h"

/// What the dialogs for buying and for selling share: a price and a count, each with a slider and two buttons.
class UiTradeOrderPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void onShow() override;
    void refresh() override;

    /// Nothing happens for a number that is no good.
    void setTradeInfo(int type);
    /// For one lot. The slider stays where it is.
    void setTradePrice(int lotPrice);
    // Limits the number first, so the count kept may differ from the one given. The ball is not
    // moved.
    void setTradeCount(int units);
    void refreshPanel();

protected:
    // The last argument is the text shown when an order with a count below 1 is confirmed.
    void bindDialog(TradeOperation kind, const char* confirmButton, int emptyOrderText);

    // Runs at each refresh(), before the price is applied.
    virtual void showGood(const TradeConfig& good) = 0;
    virtual void showOrder(const TradeConfig& good) = 0;
    // Runs between storing a price and placing the count's ball; when it returns, counts must fit
    // the new price.
    virtual void onPriceChosen(const TradeConfig&) { }
    virtual int limitCount(int units) const = 0;
    // What progress means is up to the subclass: units when buying, percent when selling.
    virtual int convertProgressToCount(int progress) const = 0;
    // The seller needs no test here, because limitSellCount() cuts his count to the allowance
    // anyway.
    virtual bool mayStepUpTo(int /*units*/) const { return true; }
    /// The text of what the player lacks for the order; 0 when he has it.
    virtual int findShortage(const TradeConfig& good) const = 0;

    engine::BitmapText* fntTitle = nullptr;
    engine::Text* txtLot = nullptr;
    engine::Text* txtTotal = nullptr;
    engine::Slider* sliderCount = nullptr;
    // Its lot is 0 until a good is chosen, which onSliderMoved() takes as the sign to do nothing.
    TradeCounts counts;
    int itemType = -1;
    // In coins for a whole lot, while count is in single units; a cost is therefore price times
    // count, divided by the lot size.
    int price = 0;
    int count = 0;

private:
    void choosePrice(int lotPrice);
    void stepPrice(int direction);
    void stepCount(int direction);
    void onSliderMoved(engine::Slider* slider);
    int findRefusal(const TradeConfig& good) const;
    void placeOrder();

    engine::Text* txtCount = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Text* txtAllowance = nullptr;
    engine::Slider* sliderPrice = nullptr;
    TradeOperation operation = kTradeBuy;
    int noCountText = 0;
};

class UiTradeBuyPanel : public UiTradeOrderPanel {
public:
    void bindMembers() override;

private:
    void showGood(const TradeConfig& good) override;
    void showOrder(const TradeConfig& good) override;
    void onPriceChosen(const TradeConfig& good) override { refreshSliderCounter(good); }
    int limitCount(int units) const override { return counts.limitBuyCount(units); }
    int convertProgressToCount(int units) const override { return counts.buyCountAt(units); }
    bool mayStepUpTo(int units) const override;
    int findShortage(const TradeConfig& good) const override;
    void refreshSliderCounter(const TradeConfig& good);
};

class UiTradeSellPanel : public UiTradeOrderPanel {
public:
    void bindMembers() override;

private:
    void showGood(const TradeConfig& good) override;
    void showOrder(const TradeConfig& good) override;
    int limitCount(int units) const override { return counts.limitSellCount(units); }
    int convertProgressToCount(int percent) const override { return counts.sellCountAt(percent); }
    int findShortage(const TradeConfig&) const override;
};
