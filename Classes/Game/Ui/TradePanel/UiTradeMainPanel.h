#pragma once

#include "Game/Framework/UiTemplate.h"

/// The trade of a city.
// Not built yet.
class UiTradeMainPanel : public UiTemplate {
public:
    void setTradeInfo(int /*type*/, int /*cityId*/, int /*resource*/) { }
};
