#pragma once

#include "Game/Ui/ShopPanel/UiShopPanel.h"

/// The shop as the market building shows it: another layout, and another first tab.
class UiMarketPanel : public UiShopPanel {
private:
    Tab firstTab() const override { return kCrazyTab; }
};
