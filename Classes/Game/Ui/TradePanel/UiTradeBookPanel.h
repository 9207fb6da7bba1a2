#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/TradeRecords.h"
#include "Game/Ui/TradePanel/TradeRules.h"

struct TradeOffer;

/// One line of the order book.
class UiTradeOfferItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/tradePanel/tradeMainItem.csb";

    void onInit() override;
    /// What the line is: of a buyer or a seller, its place from 0, its good.
    void showPlace(TradeOperation offerSide, int place, int type);
    /// From then on a tap answers the offer.
    void showOffer(const TradeOffer& offer);

private:
    void answer() const;

    TradeOperation side = kTradeBuy;
    int itemType = 0;
    int price = 0; // in thousandths; below 1: no offer
};

/// What the hall and a city's market share: a tab for each good, five offers of each side, and the ways to the orders.
class UiTradeBookPanel : public UiTemplate {
public:
    enum Button { kCloseButton, kBuyButton, kSellButton, kRevokeButton, kRecordButton };

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void onClickedButton(int button);

protected:
    void bindBook(const std::function<void(int type)>& onTab);
    void showPlaces();
    virtual void openOwnOrders() const = 0;

    UiTabs* tabs = nullptr;
    std::array<UiTradeOfferItem*, 5> buyers {};
    std::array<UiTradeOfferItem*, 5> sellers {};
};
