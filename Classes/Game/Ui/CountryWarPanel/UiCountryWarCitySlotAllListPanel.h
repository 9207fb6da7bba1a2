#pragma once

#include "Game/Framework/UiTemplate.h"

struct S2CCountrySlotInfo;

/// All teams that defend a slot or are quartered there.
// Not built yet.
class UiCountryWarCitySlotAllListPanel : public UiTemplate {
public:
    void bindData(const S2CCountrySlotInfo& /*slot*/, int /*type*/) { }
};
