/*
 * Turns outlines into lists of triangles on the CPU, either filled or as a line with soft edges.
 * Both ways first drop points that repeat their neighbour or are not finite, since an edge without
 * length has no direction. Filling tries a cheap fan and cuts ears only when the fan would fold
 * over itself. Stroking finds one sideways vector for each point, shared by the edges that meet
 * there, and lays three strips along every edge.
 */
#include "engine/draw/Outline.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {

static float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
/// Twice the area, positive when a, b, c turn to the left.
static float turn(Vec2 a, Vec2 b, Vec2 c) { return cross(b - a, c - a); }

// Only neighbours are compared, so a point that the outline visits again later stays.
static std::vector<Vec2> withoutRepeats(std::span<const Vec2> points, bool closed)
{
    std::vector<Vec2> result;
    for (const Vec2 point : points)
        if (std::isfinite(point.x) && std::isfinite(point.y) && (result.empty() || !(result.back() == point)))
            result.push_back(point);
    while (closed && result.size() > 1 && result.front() == result.back())
        result.pop_back();
    return result;
}

/// Cuts off one corner after the other that has no other point inside.
static std::vector<Vec2> clipEars(const std::vector<Vec2>& points)
{
    // Twice the signed area, negative when the outline turns right. Multiplied by side, the turn
    // at a convex corner is positive whichever way the outline runs.
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i)
        area += cross(points[i], points[(i + 1) % points.size()]);
    const float side = area < 0 ? -1.f : 1.f;

    std::vector<size_t> left(points.size());
    std::iota(left.begin(), left.end(), size_t(0));
    std::vector<Vec2> triangles;
    auto isEar = [&](size_t at) {
        const size_t count = left.size();
        const Vec2 a = points[left[(at + count - 1) % count]];
        const Vec2 b = points[left[at]];
        const Vec2 c = points[left[(at + 1) % count]];
        if (turn(a, b, c) * side <= 0)
            return false;
        // Points equal to a corner of the ear are passed over, or a place visited twice would
        // block it. Others on its edge count as inside.
        return std::ranges::none_of(left, [&](size_t other) {
            const Vec2 p = points[other];
            return !(p == a) && !(p == b) && !(p == c) && turn(a, b, p) * side >= 0 && turn(b, c, p) * side >= 0
                && turn(c, a, p) * side >= 0;
        });
    };
    // Each round takes away one point and adds one triangle, so n points give n - 2 triangles and
    // the loop ends.
    while (left.size() > 2) {
        size_t ear = 0;
        while (ear < left.size() && !isEar(ear))
            ++ear;
        if (ear == left.size())
            ear = 0; // it crosses itself, or its points lie on a line: any corner brings it to an end
        const size_t count = left.size();
        for (const size_t corner : { (ear + count - 1) % count, ear, (ear + 1) % count })
            triangles.push_back(points[left[corner]]);
        left.erase(left.begin() + static_cast<ptrdiff_t>(ear));
    }
    return triangles;
}

std::vector<Vec2> fillOutline(std::span<const Vec2> outline)
{
    const std::vector<Vec2> points = withoutRepeats(outline, true);
    if (points.size() < 3)
        return {};
    // A star around its first point, as charts are, needs no search.
    std::vector<Vec2> fan;
    bool left = false;
    bool right = false;
    // The square (0,0), (1,0), (1,1), (0,1) gives the turns 1 and 1, so its fan is kept. Turns of
    // both signs mean overlapping triangles; a turn of 0 decides nothing.
    for (size_t i = 2; i < points.size(); ++i) {
        const float side = turn(points[0], points[i - 1], points[i]);
        left |= side > 0;
        right |= side < 0;
        fan.insert(fan.end(), { points[0], points[i - 1], points[i] });
    }
    return left && right ? clipEars(points) : fan;
}

std::vector<SoftPoint> strokeOutline(std::span<const Vec2> outline, bool closed, float width)
{
    const std::vector<Vec2> points = withoutRepeats(outline, closed);
    if (points.empty() || !(width > 0))
        return {};
    if (points.size() == 1) { // a point is a dot
        const float half = width / 2;
        const Vec2 p = points[0];
        const SoftPoint corners[] = { { { p.x - half, p.y - half }, 1 }, { { p.x + half, p.y - half }, 1 },
            { { p.x - half, p.y + half }, 1 }, { { p.x + half, p.y + half }, 1 } };
        return { corners[0], corners[1], corners[2], corners[2], corners[1], corners[3] };
    }
    // Two points closed would run back over the same line and paint it twice.
    closed = closed && points.size() > 2;
    const size_t count = points.size();
    auto normal = [&](size_t from, size_t to) { // of length 1, to the left of the way
        const Vec2 way = points[to] - points[from];
        return Vec2 { -way.y, way.x } * (1 / way.length());
    };
    // At a bend both edges meet in one point; only a very sharp one is cut short.
    static constexpr float kLongestPoint = 3;
    std::vector<Vec2> sides(count);
    for (size_t i = 0; i < count; ++i) {
        const bool hasBefore = closed || i > 0;
        const bool hasAfter = closed || i + 1 < count;
        const Vec2 before = hasBefore ? normal((i + count - 1) % count, i) : normal(i, i + 1);
        const Vec2 after = hasAfter ? normal(i, (i + 1) % count) : before;
        const Vec2 sum = before + after;
        const float length = sum.length();
        // With a half bend h the sum is 2 cos h long and the side has to be 1 / cos h long, hence
        // the factor 2 / length². At a right angle the sum and the side are both 1.41 long.
        // Normals that cancel out, where the way turns right back, leave only the second one.
        sides[i] = length > 0 ? sum * std::min(2 / (length * length), kLongestPoint / length) : after;
    }

    // Width 4 gives core 1.5: the fade runs from 2.5 to 1.5, so its middle lies at 2, half the
    // width. Below width 1 the core is 0 and the line gets fainter instead of thinner.
    const float core = std::max(0.f, width / 2 - 0.5f);
    const float coverage = std::min(1.f, width);
    const struct {
        float from, to, coverageFrom, coverageTo;
    } kStrips[]
        = { { core + 1, core, 0, coverage }, { core, -core, coverage, coverage }, { -core, -core - 1, coverage, 0 } };
    std::vector<SoftPoint> triangles;
    for (size_t i = 0; i + (closed ? 0 : 1) < count; ++i) {
        const size_t next = (i + 1) % count;
        for (const auto& strip : kStrips) {
            const SoftPoint a { points[i] + sides[i] * strip.from, strip.coverageFrom };
            const SoftPoint b { points[i] + sides[i] * strip.to, strip.coverageTo };
            const SoftPoint c { points[next] + sides[next] * strip.from, strip.coverageFrom };
            const SoftPoint d { points[next] + sides[next] * strip.to, strip.coverageTo };
            triangles.insert(triangles.end(), { a, b, c, c, b, d });
        }
    }
    return triangles;
}

} // namespace engine
