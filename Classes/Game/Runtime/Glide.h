#pragma once

#include <algorithm>
#include <cmath>

/// Cameras glide a fifth of what is left in each frame. After a long frame: the share of the way that the frames would
/// have covered which it has cost.
inline float missedGlide(float seconds) { return 1 - std::pow(0.8f, std::max(std::round(seconds * 60) - 1, 0.0f)); }
