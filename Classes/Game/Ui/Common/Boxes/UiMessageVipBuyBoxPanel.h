#pragma once

#include "Game/Framework/UiTemplate.h"

/// Offers what VIPs can buy a few times a day.
// Not built yet.
class UiMessageVipBuyBoxPanel : public UiTemplate {
public:
    void showBuyTokenBox() { }
};
