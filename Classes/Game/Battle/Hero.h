#pragma once

#include "engine/base/Ref.h"

/// The hero of a troop on the board.
class Hero : public engine::Ref {
public:
    int lockTargetId = 0; // the troop that the last command named
};
