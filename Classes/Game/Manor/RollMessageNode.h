#pragma once

#include "engine/scene/Node.h"

/// The scrolling announcements.
class RollMessageNode : public engine::Node {
public:
    static RollMessageNode* create() { return engine::make<RollMessageNode>(); }
};
