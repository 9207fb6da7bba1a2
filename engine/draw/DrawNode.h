#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Renderer.h"

#include <span>
#include <vector>

namespace engine {

/// Lines and filled shapes in its own space.
class DrawNode : public Drawable {
public:
    static DrawNode* create(float lineWidth = 2);
    void clear();
    void drawLine(Vec2 from, Vec2 to, Color color);
    void drawOutline(std::span<const Vec2> points, bool closed, Color color);
    void drawRect(Vec2 corner, Vec2 opposite, Color color);
    void drawTriangle(Vec2 a, Vec2 b, Vec2 c, Color color);
    void fillCircle(Vec2 center, float radius, Color color);
    /// Any simple outline, concave ones too; the fill may be transparent.
    void drawPolygon(std::span<const Vec2> points, Color fill, float borderWidth, Color border);
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    void fill(std::span<const Vec2> outline, Color color);
    void stroke(std::span<const Vec2> line, bool closed, float width, Color color);
    /// Three make a triangle.
    void addCorner(const Vertex& corner);

    /// As much as 16-bit indices reach.
    struct Mesh {
        std::vector<Vertex> vertices;
        std::vector<uint16_t> indices;
    };
    std::vector<Mesh> meshes = std::vector<Mesh>(1);
    Vec2 lowest, highest; // of all corners
    float lineWidth = 2;
};

} // namespace engine
