#pragma once

#include "Game/Framework/UiTemplate.h"

/// Exchanges, combines and steps back heroes and items.
// Not built yet.
class UiMilitaryPanel : public UiTemplate {
public:
    enum Category { kHeroCards = 0, kItemCards = 1 };
    void onSelectMilitaryType(int /*category*/) { }
    void clearDegradePage() { }
};
