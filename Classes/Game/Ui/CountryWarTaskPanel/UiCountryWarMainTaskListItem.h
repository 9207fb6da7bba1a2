#pragma once

#include "Game/Framework/UiComponent.h"

/// A row of the task panel.
class UiCountryWarMainTaskListItem : public UiComponent {
public:
    /// Shows the task at this place of the handler's list.
    virtual void refreshUi(int /*index*/) { }
};
