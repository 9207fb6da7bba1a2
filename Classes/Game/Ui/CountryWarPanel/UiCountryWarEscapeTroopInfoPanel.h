#pragma once

#include "Game/Ui/CountryWarPanel/MarchPanel.h"

/// A group on its flight to the capital. Nothing can be done about it.
class UiCountryWarEscapeTroopInfoPanel : public MarchPanel {
    void refreshBaseInfo() override;
};
