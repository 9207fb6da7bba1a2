/*
 * The parts of the geometry types that need square roots, minima or a division.
 */
#include "engine/base/Types.h"

#include <algorithm>
#include <cmath>

namespace engine {

float Vec2::length() const { return std::sqrt(x * x + y * y); }

Rect Transform::apply(const Rect& rect) const
{
    // Rotation can make any corner the outermost, so all four are compared.
    const Vec2 corners[] = { apply(rect.origin), apply(Vec2 { rect.maxX(), rect.minY() }),
        apply(Vec2 { rect.minX(), rect.maxY() }), apply(Vec2 { rect.maxX(), rect.maxY() }) };
    const auto [left, right] = std::minmax({ corners[0].x, corners[1].x, corners[2].x, corners[3].x });
    const auto [bottom, top] = std::minmax({ corners[0].y, corners[1].y, corners[2].y, corners[3].y });
    return { left, bottom, right - left, top - bottom };
}

Transform Transform::inverted() const
{
    const float determinant = a * d - b * c;
    if (determinant == 0 || !std::isfinite(determinant))
        return {};
    const float scale = 1 / determinant;
    // The offset is undone after the scaling: scale 2 with tx 10 becomes scale 0.5 with tx -5.
    return { scale * d, -scale * b, -scale * c, scale * a, scale * (c * ty - d * tx), scale * (b * tx - a * ty) };
}

} // namespace engine
