#include "engine/base/Types.h"

#include <algorithm>
#include <cmath>

namespace engine {

float Vec2::length() const { return std::sqrt(x * x + y * y); }

Rect Transform::apply(const Rect& rect) const
{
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
    return { scale * d, -scale * b, -scale * c, scale * a, scale * (c * ty - d * tx), scale * (b * tx - a * ty) };
}

Transform operator*(const Transform& outer, const Transform& inner)
{
    return {
        outer.a * inner.a + outer.c * inner.b,
        outer.b * inner.a + outer.d * inner.b,
        outer.a * inner.c + outer.c * inner.d,
        outer.b * inner.c + outer.d * inner.d,
        outer.a * inner.tx + outer.c * inner.ty + outer.tx,
        outer.b * inner.tx + outer.d * inner.ty + outer.ty,
    };
}

} // namespace engine
