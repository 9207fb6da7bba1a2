#pragma once

#include "Game/Framework/UiTemplate.h"

/// The college's window.
// Not built yet.
class UiBuildingColleagePanel : public UiTemplate {
public:
    void setBuildingType(int /*type*/) { }
};
