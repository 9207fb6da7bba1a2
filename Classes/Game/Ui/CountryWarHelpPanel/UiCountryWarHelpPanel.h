#pragma once

#include "Game/Framework/UiTemplate.h"

/// Explains the actions of the country war, one tab each.
class UiCountryWarHelpPanel : public UiTemplate {
public:
    void setHelpType(int) { }
};
