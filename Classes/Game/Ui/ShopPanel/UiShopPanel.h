#pragma once

#include "Game/Framework/UiTemplate.h"

/// All that a player can buy, one tab for each kind of offer.
// Not built yet.
class UiShopPanel : public UiTemplate {
public:
    enum Tab {
        kRechargeTab = 0,
        kDiscountTab = 1,
        kAmazingTab = 2, // limited offers
        kCrazyTab = 3, // common goods
        kGuildTab = 4,
        kHonorTab = 5,
        kNationTab = 6,
        kMonthCardTab = 7,
        kGrowthFundTab = 8,
    };
    void showShopByType(int /*tab*/, bool) { }
};
