#pragma once

#include "engine/scene/Node.h"

/// Lies over the screen while the assistant plays.
// Not built yet.
class UiOnHostingPanel : public engine::Node {
public:
    static UiOnHostingPanel* create() { return engine::make<UiOnHostingPanel>(); }
};
