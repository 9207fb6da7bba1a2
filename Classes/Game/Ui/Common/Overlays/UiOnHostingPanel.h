#pragma once

#include "engine/scene/Node.h"

/// Lies over the screen while the assistant plays.
class UiOnHostingPanel : public engine::Node {
public:
    static UiOnHostingPanel* create() { return engine::make<UiOnHostingPanel>(); }
};
