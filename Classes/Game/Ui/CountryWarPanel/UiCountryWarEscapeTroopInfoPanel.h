#pragma once

#include "Game/Ui/CountryWarPanel/MarchPanel.h"

/// A group on its flight to the capital. Nothing can be done about it.
class UiCountryWarEscapeTroopInfoPanel : public MarchPanel {
public:
    /// Its own member, since openPanel() finds the panel by the class of the setter.
    void refreshPanel(int id) { MarchPanel::refreshPanel(id); }

private:
    void refreshBaseInfo() override;
};
