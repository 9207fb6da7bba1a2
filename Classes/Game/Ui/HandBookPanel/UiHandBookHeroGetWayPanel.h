#pragma once

#include "Game/Framework/UiTemplate.h"

/// Where a hero and his souls can be got.
// Not built yet.
class UiHandBookHeroGetWayPanel : public UiTemplate {
public:
    void setSoulType(int /*heroType*/) { }
};
