#pragma once

#include "Game/Framework/UiTemplate.h"

/// The login screen.
class UiLoginPanel : public UiTemplate {
public:
    /// Shows how far the resources have come.
    void checkUpdateRes() { }
};
