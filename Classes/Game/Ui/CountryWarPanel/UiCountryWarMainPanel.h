#pragma once

#include "Game/Framework/UiTemplate.h"

/// The controls that lie over the world map.
// Not built yet.
class UiCountryWarMainPanel : public UiTemplate {
public:
    void showChatBig(bool /*big*/) { }
};
