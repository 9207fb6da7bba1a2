#pragma once

#include "engine/base/Types.h"

#include <cstdint>

inline constexpr int kProduceCollected = 560; // bus message; payload: ProduceCollected

/// What a building of the home city has just given.
struct ProduceCollected {
    engine::Vec2 position; // in the window
    int32_t economyType;
    int32_t economyParam;
    int32_t amount;
};
