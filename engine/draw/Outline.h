#pragma once

#include "engine/base/Types.h"

#include <span>
#include <vector>

namespace engine {

/// Triangles, three corners each, that fill a simple outline. Concave ones and a repeated first point are fine.
std::vector<Vec2> fillOutline(std::span<const Vec2> points);

struct SoftPoint {
    Vec2 position;
    float coverage; // 0 at the outer edge: it fades over one unit, which looks smooth at any slant
};
/// Triangles along a line, without overlaps at its bends, so that a transparent colour stays even.
std::vector<SoftPoint> strokeOutline(std::span<const Vec2> points, bool closed, float width);

} // namespace engine
