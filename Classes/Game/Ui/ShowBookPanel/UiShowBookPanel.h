#pragma once

#include "Game/Framework/UiTemplate.h"

/// The catalogue of all heroes and items.
// Not built yet.
class UiShowBookPanel : public UiTemplate {
public:
    void showItemPage() { }
};
