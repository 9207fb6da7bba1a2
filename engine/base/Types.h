#pragma once

#include <cstdint>

namespace engine {

struct Vec2 {
    float x = 0;
    float y = 0;

    friend Vec2 operator+(Vec2 a, Vec2 b) { return { a.x + b.x, a.y + b.y }; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return { a.x - b.x, a.y - b.y }; }
    friend Vec2 operator*(Vec2 a, float factor) { return { a.x * factor, a.y * factor }; }
    friend bool operator==(const Vec2&, const Vec2&) = default;
    float length() const;
    float distance(Vec2 other) const { return (*this - other).length(); }
};

struct Size {
    float width = 0;
    float height = 0;

    friend bool operator==(const Size&, const Size&) = default;
};

struct Rect {
    Vec2 origin;
    Size size;

    Rect() = default;
    Rect(Vec2 corner, Size extent)
        : origin(corner)
        , size(extent)
    {
    }
    Rect(float x, float y, float width, float height)
        : origin { x, y }
        , size { width, height }
    {
    }
    float minX() const { return origin.x; }
    float midX() const { return origin.x + size.width / 2; }
    float maxX() const { return origin.x + size.width; }
    float minY() const { return origin.y; }
    float midY() const { return origin.y + size.height / 2; }
    float maxY() const { return origin.y + size.height; }
    /// All four edges belong to the rectangle.
    bool containsPoint(Vec2 point) const
    {
        return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY();
    }
    /// True also when only the edges touch.
    bool intersectsRect(const Rect& other) const
    {
        return maxX() >= other.minX() && other.maxX() >= minX() && maxY() >= other.minY() && other.maxY() >= minY();
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Color {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;

    friend bool operator==(const Color&, const Color&) = default;
};

/// x' = a·x + c·y + tx, y' = b·x + d·y + ty
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 point) const { return { a * point.x + c * point.y + tx, b * point.x + d * point.y + ty }; }
    /// The smallest upright rectangle around the transformed one.
    Rect apply(const Rect& rect) const;
    /// The identity when this one cannot be inverted (a scale of 0).
    Transform inverted() const;
    /// First `inner`, then `outer`.
    friend Transform operator*(const Transform& outer, const Transform& inner)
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
    friend bool operator==(const Transform&, const Transform&) = default;
};

/// Alignment inside a rectangle; vertical: Left is the top, Right the bottom.
enum class Align { Left, Center, Right };

struct BlendFunc {
    unsigned source;
    unsigned destination;

    friend bool operator==(const BlendFunc&, const BlendFunc&) = default;
};
inline constexpr BlendFunc kBlendPremultiplied { 1, 0x0303 }; // 1, 1 - source alpha
inline constexpr BlendFunc kBlendStraight { 0x0302, 0x0303 }; // source alpha, 1 - source alpha
inline constexpr BlendFunc kBlendAdditive { 0x0302, 1 }; // source alpha, 1

} // namespace engine
