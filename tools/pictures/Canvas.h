#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// A colour whose parts go from 0 to 1.
struct Paint {
    float r = 0, g = 0, b = 0, a = 1;

    static Paint hex(uint32_t rgb, float alpha = 1);
    Paint mixed(Paint other, float way) const;
    Paint lighter(float amount) const { return mixed({ 1, 1, 1, a }, amount); }
    Paint darker(float amount) const { return mixed({ 0, 0, 0, a }, amount); }
    Paint faded(float alpha) const { return { r, g, b, a * alpha }; }
};

/// How well one colour is read on the other: from 1, not at all, to 21.
float contrast(Paint one, Paint other);

struct Point {
    float x, y;
};

// How far a point lies outside a shape, in pixels; negative inside.
float boxDistance(Point point, Point center, Point half, float radius);
float circleDistance(Point point, Point center, float radius);
float segmentDistance(Point point, Point from, Point to, float radius);
float polygonDistance(Point point, const std::vector<Point>& corners);

/// Pixels to draw on: y counts from the top, edges are smooth.
class Canvas {
public:
    Canvas(int width, int height)
        : width(width)
        , height(height)
        , pixels(static_cast<size_t>(width) * height, Paint { 0, 0, 0, 0 })
    {
    }

    Point middle() const { return { width / 2.0f, height / 2.0f }; }
    float side() const { return static_cast<float>(std::min(width, height)); }

    /// Fills where `distance(point)` is below 0, from the upper colour to the lower one. Far from the shape's edge it
    /// isn't asked for every pixel, so it must not tell much more than the true distance.
    template <class Distance> void fill(Distance distance, Paint upper, Paint lower)
    {
        for (int y = 0; y < height; ++y) {
            const Paint paint = upper.mixed(lower, height > 1 ? static_cast<float>(y) / (height - 1) : 0);
            for (int x = 0; x < width;) {
                const float away = distance(Point { x + 0.5f, y + 0.5f });
                const int end = std::min(x + std::max(static_cast<int>(std::min(std::abs(away), 96.0f) / 3), 1), width);
                if (away < 0.5f)
                    for (; x < end; ++x)
                        blend(x, y, paint, std::min(0.5f - away, 1.0f));
                x = end;
            }
        }
    }
    template <class Distance> void fill(Distance distance, Paint paint) { fill(distance, paint, paint); }
    /// Light that fades from the middle to the border.
    void glow(Paint paint, float strength = 1);
    void text(std::string_view utf8, Point center, float size, Paint paint, Paint outline);
    /// An outlined text, as large as fits into `room`.
    void fitText(std::string_view utf8, Point center, Point room, Paint paint);
    /// The coloured picture of a character such as "🏹"; false when it has none.
    bool pictogram(std::string_view utf8, Point center, float size);
    void turnGrey();

    void put(const Canvas& other, int x, int y);
    std::vector<uint8_t> toPng();

    const int width;
    const int height;

private:
    void blend(int x, int y, Paint paint, float cover);

    std::vector<Paint> pixels;
};

/// The canvas as a rectangle with round corners, `inset` from its edges; and the line around it.
inline auto box(const Canvas& canvas, float inset, float radius)
{
    const Point middle { canvas.width / 2.0f, canvas.height / 2.0f };
    const Point half { middle.x - inset, middle.y - inset };
    return [=](Point point) { return boxDistance(point, middle, half, std::min({ radius, half.x, half.y })); };
}

inline auto ring(const Canvas& canvas, float inset, float radius, float width)
{
    return [shape = box(canvas, inset + width / 2, radius), width](
               Point point) { return std::abs(shape(point)) - width / 2; };
}

/// Each thread opens them for itself.
void setFontFiles(std::string letters, std::string pictograms);
