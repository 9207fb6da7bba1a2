#pragma once

#include "Game/Framework/UiTemplate.h"

/// Where players buy and sell wood, stone and iron.
// Not built yet.
class UiTradeHallPanel : public UiTemplate {
public:
    void selectTab(int /*resource*/) { }
};
