#pragma once

#include "Game/Framework/UiTemplate.h"

/// One new hero, shown as a card.
class UiChangeCardSingleResultPanel : public UiTemplate {
public:
    void showSingleCard(int /*heroId*/, int) { }
};
