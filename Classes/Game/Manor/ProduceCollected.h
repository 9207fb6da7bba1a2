#pragma once

#include "Game/Runtime/Message.h"
#include "engine/base/Types.h"

#include <cstdint>

struct ProduceCollected;

inline constexpr Message<ProduceCollected> kProduceCollected { 560 };

/// What a building of the home city has just given.
struct ProduceCollected {
    engine::Vec2 position; // in the window
    int32_t economyType;
    int32_t economyParam;
    int32_t amount;
};
