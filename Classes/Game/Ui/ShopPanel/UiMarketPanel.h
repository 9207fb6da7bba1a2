#pragma once

#include "Game/Ui/ShopPanel/UiShopPanel.h"

/// The shop as the market building shows it: another layout, and another first tab.
// Not built yet.
class UiMarketPanel : public UiShopPanel { };
