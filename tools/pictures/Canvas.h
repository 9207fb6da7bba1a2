#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <random>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// A colour whose parts go from 0 to 1.
struct Paint {
    float r = 0, g = 0, b = 0, a = 1;

    static constexpr Paint hex(uint32_t rgb, float alpha = 1)
    {
        return { ((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha };
    }
    Paint mixed(Paint other, float way) const;
    Paint lighter(float amount) const { return mixed({ 1, 1, 1, a }, amount); }
    Paint darker(float amount) const { return mixed({ 0, 0, 0, a }, amount); }
    Paint faded(float alpha) const { return { r, g, b, a * alpha }; }
};

// The colours that all pictures share.
constexpr Paint kNight = Paint::hex(0x14213a);
constexpr Paint kBlue = Paint::hex(0x2b4a78);
constexpr Paint kGold = Paint::hex(0xe6bd62);
constexpr Paint kBronze = Paint::hex(0x8a6530);
constexpr Paint kParchment = Paint::hex(0xf0e4c6);
constexpr Paint kInk = Paint::hex(0x2a2118);

/// How well one colour is read on the other: from 1, not at all, to 21.
float contrast(Paint one, Paint other);

constexpr float kPi = std::numbers::pi_v<float>;

struct Point {
    float x, y;
};

inline Point operator+(Point a, Point b) { return { a.x + b.x, a.y + b.y }; }
inline Point operator*(Point a, float factor) { return { a.x * factor, a.y * factor }; }
inline Point between(Point a, Point b, float way) { return { a.x + (b.x - a.x) * way, a.y + (b.y - a.y) * way }; }
/// The angle counts from straight up to the right.
inline Point around(Point middle, float angle, float radius)
{
    return { middle.x + std::sin(angle) * radius, middle.y - std::cos(angle) * radius };
}
inline float lengthOf(Point way) { return std::sqrt(way.x * way.x + way.y * way.y); } // much faster than hypot
inline float distance(Point a, Point b) { return lengthOf({ a.x - b.x, a.y - b.y }); }

/// From 0 to 1, and the same on every machine.
inline float dice(std::minstd_rand& random) { return (random() % 1000) / 1000.0f; }

// A shape tells how far a point lies outside it, in pixels; negative inside.
inline auto disc(Point center, float radius)
{
    return [=](Point p) { return distance(p, center) - radius; };
}
inline auto ellipse(Point center, float width, float height)
{
    return [=](Point p) { return (lengthOf({ (p.x - center.x) / width, (p.y - center.y) / height }) - 1) * height; };
}
inline auto box(Point center, Point half, float radius)
{
    return [=](Point p) {
        const float x = std::abs(p.x - center.x) - half.x + radius, y = std::abs(p.y - center.y) - half.y + radius;
        return lengthOf({ std::max(x, 0.0f), std::max(y, 0.0f) }) + std::min(std::max(x, y), 0.0f) - radius;
    };
}
inline auto line(Point from, Point to, float radius)
{
    return [=, way = Point { to.x - from.x, to.y - from.y }](Point p) {
        const float length = way.x * way.x + way.y * way.y; // squared
        const float part = ((p.x - from.x) * way.x + (p.y - from.y) * way.y) / std::max(length, 1e-9f);
        return distance(p, from + way * std::clamp(part, 0.0f, 1.0f)) - radius;
    };
}
float polygonDistance(Point point, const std::vector<Point>& corners);
inline auto polygon(std::vector<Point> corners)
{
    return [corners = std::move(corners)](Point p) { return polygonDistance(p, corners); };
}
/// The line around a shape.
template <class Shape> auto rim(Shape shape, float half)
{
    return [=](Point p) { return std::abs(shape(p)) - half; };
}

/// Pixels to draw on: y counts from the top, edges are smooth.
class Canvas {
public:
    Canvas(int width, int height)
        : width(width)
        , height(height)
        , pixels(static_cast<size_t>(width) * height, Paint { 0, 0, 0, 0 })
    {
    }

    /// In parts of its size.
    Point at(float x, float y) const { return { x * width, y * height }; }
    Point middle() const { return { width / 2.0f, height / 2.0f }; }
    float side() const { return static_cast<float>(std::min(width, height)); }

    /// Fills a shape from the upper colour to the lower one, with a border around it. Far from its edge it isn't asked
    /// for every pixel, so it must not tell much more than the true distance.
    template <class Shape> void fill(Shape shape, Paint upper, Paint lower, float border = 0, Paint borderPaint = kInk)
    {
        constexpr float kFar = 96; // the most pixels that it skips at once
        for (int y = 0; y < height;) {
            const Paint paint = upper.mixed(lower, height > 1 ? static_cast<float>(y) / (height - 1) : 0);
            float nearest = kFar; // to the shape, in this row
            for (int x = 0; x < width;) {
                const float away = shape(Point { x + 0.5f, y + 0.5f }), outside = away - border;
                const float same = std::min({ std::abs(away), std::abs(outside), kFar }) / 1.2f;
                const int end = std::min(x + std::max(static_cast<int>(same), 1), width);
                if (outside < 0.5f)
                    for (; x < end; ++x) {
                        if (border > 0 && away > -0.5f)
                            blend(x, y, borderPaint, std::min(0.5f - outside, 1.0f));
                        if (away < 0.5f)
                            blend(x, y, paint, std::min(0.5f - away, 1.0f));
                    }
                x = end;
                nearest = std::min(nearest, outside);
            }
            y += std::max(static_cast<int>(nearest / 4), 1);
        }
    }
    template <class Shape> void fill(Shape shape, Paint paint) { fill(shape, paint, paint); }
    /// Light that fades from the middle to the border.
    void glow(Paint paint, float strength = 1);
    void text(std::string_view utf8, Point center, float size, Paint paint);
    /// As large as fits into `room`.
    void fitText(std::string_view utf8, Point center, Point room, Paint paint);
    /// The picture of a character such as "🏹" in these tones, with a border of the first; false when it has none.
    bool pictogram(std::string_view utf8, Point center, float size, std::span<const Paint> tones, float border);
    void turnGrey();

    void put(const Canvas& other, int x, int y);
    /// Draws a picture over what is there, the middle of its lower edge at `foot`. The air before it colours it.
    void stand(const Canvas& other, Point foot, Paint air = { 0, 0, 0, 0 });
    std::vector<uint8_t> toPng();

    const int width;
    const int height;

private:
    void blend(int x, int y, Paint paint, float cover);
    Paint mean(Point middle, float side) const; // of a square

    std::vector<Paint> pixels;
};

/// The canvas as a rectangle with round corners, `inset` from its edges; and the line around it.
inline auto box(const Canvas& canvas, float inset, float radius)
{
    const Point middle = canvas.middle(), half { middle.x - inset, middle.y - inset };
    return box(middle, half, std::min({ radius, half.x, half.y }));
}
inline auto ring(const Canvas& canvas, float inset, float radius, float width)
{
    return rim(box(canvas, inset + width / 2, radius), width / 2);
}

/// Each thread opens them for itself.
void setFontFiles(std::string letters, std::string pictograms);
