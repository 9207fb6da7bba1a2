#pragma once

#include "engine/base/Types.h"

#include <cstddef>
#include <vector>

/// The curve of roads, borders and fog: a uniform Catmull-Rom spline through every one of its points.
/// It is closed when the last point is the first.
class Spline {
public:
    Spline() = default;
    explicit Spline(std::vector<engine::Vec2> through)
        : points(std::move(through))
    {
    }

    void addPoint(engine::Vec2 point) { points.push_back(point); }
    void clear() { points.clear(); }
    bool isEmpty() const { return points.empty(); }
    const std::vector<engine::Vec2>& getPoints() const { return points; }

    /// The place at `t`, from 0 to 1, of the whole curve. Every span gets the same share of t, whatever its length.
    /// (0, 0) without points.
    engine::Vec2 interpolate(float t) const;
    /// The place at `t`, from 0 to 1, between the point `span` and the next one.
    engine::Vec2 interpolate(int span, float t) const;
    /// The curve does not leave it.
    engine::Rect getArea() const;

private:
    engine::Vec2 tangentAt(size_t index) const;

    std::vector<engine::Vec2> points;
};
