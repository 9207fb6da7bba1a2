/*
 * Evaluates a cubic Hermite curve through the stored points, with each tangent taken from the
 * neighbouring points. A share of the whole curve is first split into a span and a place within
 * it. The bounding box rests on the same tangents, so it fits the same curve.
 */
#include "Game/World/Spline.h"

#include <algorithm>

using engine::Vec2;

Vec2 Spline::interpolate(float t) const
{
    if (points.empty())
        return {};
    // With 5 points there are 4 spans: t = 0.6 gives 2.4, so span 2 at 0.4.
    const float along = (t > 0 ? std::min(t, 1.f) : 0) * static_cast<float>(points.size() - 1);
    const int span = static_cast<int>(along);
    return interpolate(span, along - static_cast<float>(span));
}

Vec2 Spline::interpolate(int span, float t) const
{
    if (points.empty())
        return {};
    const auto from = static_cast<size_t>(std::max(span, 0));
    // At t = 1 the span is the last point, which has no successor.
    if (from + 1 >= points.size())
        return points.back();
    const float square = t * t;
    const float cube = square * t;
    return points[from] * (2 * cube - 3 * square + 1) + points[from + 1] * (3 * square - 2 * cube)
        + tangentAt(from) * (cube - 2 * square + t) + tangentAt(from + 1) * (cube - square);
}

engine::Rect Spline::getArea() const
{
    if (points.empty())
        return {};
    Vec2 low = points.front(), high = low;
    const auto add = [&](Vec2 point) {
        low = { std::min(low.x, point.x), std::min(low.y, point.y) };
        high = { std::max(high.x, point.x), std::max(high.y, point.y) };
    };
    for (size_t i = 0; i < points.size(); ++i) // with the corners of the same curve as Béziers
        for (const float way : { -1 / 3.f, 0.f, 1 / 3.f })
            add(points[i] + tangentAt(i) * way);
    return { low, { high.x - low.x, high.y - low.y } };
}

Vec2 Spline::tangentAt(size_t index) const
{
    const size_t last = points.size() - 1;
    if ((index == 0 || index == last) && points.front() == points.back())
        return (points[1] - points[last - 1]) * 0.5f;
    // At an open end the point stands in for its missing neighbour, which halves the tangent's
    // reach.
    return (points[std::min(index + 1, last)] - points[index > 0 ? index - 1 : 0]) * 0.5f;
}
