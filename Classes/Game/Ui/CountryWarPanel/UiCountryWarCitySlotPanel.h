#pragma once

#include "Game/Framework/UiTemplate.h"

struct S2CCountrySlotInfo;

/// One slot of a city: who holds it, and what the player can do there.
// Not built yet.
class UiCountryWarCitySlotPanel : public UiTemplate {
public:
    void getBindSlotInfo(S2CCountrySlotInfo& /*slot*/) const { }
};
