#pragma once

#include "Game/Ui/TradePanel/UiTradeBookPanel.h"

/// Where players buy and sell wood, stone and iron.
class UiTradeHallPanel : public UiTradeBookPanel {
public:
    void bindMembers() override;
    void onShow() override;

    void selectTab(int type);
    void refreshUi();

private:
    void openOwnOrders() const override;
    void askForTrades() const;
    void refreshTradesItem();
    void onRecvTradeInfo() { refreshUi(); }

    std::array<engine::Text*, 3> traded {}; // wood, stone, iron
    std::array<engine::Text*, 3> stocks {};
    engine::Text* txtCoins = nullptr;
    engine::Text* txtGood = nullptr;
    engine::Text* txtStocksTitle = nullptr;
};
