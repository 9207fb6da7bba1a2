#pragma once

#include "Game/Ui/TradePanel/UiTradeBookPanel.h"

/// The trade of a city. It leads to the orders, but asks for no offers and shows no prices.
class UiTradeMainPanel : public UiTradeBookPanel {
public:
    void bindMembers() override;
    void onShow() override;

    /// Mode 1 names the city. Tab -1 is the wood; 0 keeps the chosen one.
    void setTradeInfo(int mode, int cityId, int tab);
    void selectTab(int tab); // asks the server nothing

private:
    void openOwnOrders() const override;
    void refreshPanel();
};
