#pragma once

#include "engine/base/Types.h"

#include <span>
#include <vector>

namespace engine {

/// Triangles, three corners each, that fill a simple outline. Concave ones and a repeated first point are fine.
std::vector<Vec2> fillOutline(std::span<const Vec2> points);

/// Triangles along a line, without overlaps at its bends, so that a transparent colour stays even.
std::vector<Vec2> strokeOutline(std::span<const Vec2> points, bool closed, float width);

} // namespace engine
