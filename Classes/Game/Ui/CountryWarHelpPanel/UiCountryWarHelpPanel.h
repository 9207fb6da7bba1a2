#pragma once

#include "Game/Framework/UiTemplate.h"

/// Explains the actions of the country war, one tab each.
// Not built yet.
class UiCountryWarHelpPanel : public UiTemplate {
public:
    void setHelpType(int) { }
};
