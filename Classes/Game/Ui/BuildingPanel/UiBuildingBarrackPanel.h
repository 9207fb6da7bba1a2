#pragma once

#include "Game/Framework/UiTemplate.h"

/// The barrack, where soldiers are trained, and the hospital, where they are healed.
// Not built yet.
class UiBuildingBarrackPanel : public UiTemplate {
public:
    void setUiType(int /*type*/) { } // 0 barrack, 1 hospital
};
