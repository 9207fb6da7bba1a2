#pragma once

#include "Game/Framework/UiTemplate.h"

/// The ways to get more of a currency or a resource.
// Not built yet.
class UiResourceMultiGainPanel : public UiTemplate {
public:
    void setSelectedTab(int /*type*/, int /*param*/) { }
};
