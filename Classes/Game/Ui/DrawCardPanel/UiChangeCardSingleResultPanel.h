#pragma once

#include "Game/Framework/UiTemplate.h"

/// One new hero, shown as a card.
// Not built yet.
class UiChangeCardSingleResultPanel : public UiTemplate {
public:
    void showSingleCard(int /*heroId*/, int) { }
};
