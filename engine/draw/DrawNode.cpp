#include "engine/draw/DrawNode.h"

#include "engine/draw/Outline.h"
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>

namespace engine {

DrawNode* DrawNode::create(float lineWidth)
{
    DrawNode* node = make<DrawNode>();
    node->setLineWidth(lineWidth);
    return node;
}

void DrawNode::clear() { corners.clear(); }

void DrawNode::add(const std::vector<Vec2>& triangles, Color color)
{
    for (const Vec2 point : triangles)
        corners.push_back({ point, color });
}

void DrawNode::drawLine(Vec2 from, Vec2 to, Color color) { drawPoly(std::array { from, to }, false, color); }

void DrawNode::drawPoly(std::span<const Vec2> points, bool closed, Color color)
{
    add(strokeOutline(points, closed, lineWidth), color);
}

static std::array<Vec2, 4> rectangle(Vec2 corner, Vec2 opposite)
{
    return { corner, { opposite.x, corner.y }, opposite, { corner.x, opposite.y } };
}

void DrawNode::drawRect(Vec2 corner, Vec2 opposite, Color color) { drawPoly(rectangle(corner, opposite), true, color); }

void DrawNode::drawSolidRect(Vec2 corner, Vec2 opposite, Color color)
{
    add(fillOutline(rectangle(corner, opposite)), color);
}

void DrawNode::drawTriangle(Vec2 a, Vec2 b, Vec2 c, Color color) { add({ a, b, c }, color); }

void DrawNode::drawSolidCircle(Vec2 center, float radius, Color color)
{
    const int sides = std::clamp(static_cast<int>(std::sqrt(std::abs(radius)) * 6), 12, 120);
    std::vector<Vec2> points;
    for (int i = 0; i < sides; ++i) {
        const float angle = 6.2831853f * static_cast<float>(i) / static_cast<float>(sides);
        points.push_back(center + Vec2 { std::cos(angle), std::sin(angle) } * radius);
    }
    add(fillOutline(points), color);
}

void DrawNode::drawPolygon(std::span<const Vec2> points, Color fill, float borderWidth, Color border)
{
    if (fill.a > 0)
        add(fillOutline(points), fill);
    if (borderWidth > 0 && border.a > 0)
        add(strokeOutline(points, true, borderWidth), border);
}

void DrawNode::draw(Renderer& renderer, const Transform& toWorld)
{
    static constexpr size_t kMost = 0xFFFF / 3 * 3; // what one call can count
    const Color tint = getVertexColor();
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (size_t start = 0; start < corners.size(); start += kMost) {
        const size_t count = std::min(kMost, corners.size() - start);
        vertices.clear();
        indices.clear();
        for (size_t i = 0; i < count; ++i) {
            const Corner& corner = corners[start + i];
            const Color color { static_cast<uint8_t>(corner.color.r * tint.r / 255),
                static_cast<uint8_t>(corner.color.g * tint.g / 255),
                static_cast<uint8_t>(corner.color.b * tint.b / 255),
                static_cast<uint8_t>(corner.color.a * tint.a / 255) };
            vertices.push_back({ toWorld.apply(corner.position), color, {} });
            indices.push_back(static_cast<uint16_t>(i));
        }
        renderer.addTriangles(nullptr, getProgramState(), getBlendFunc(), vertices, indices);
    }
}

Node* DrawNode::createEmpty() const { return create(); }

void DrawNode::copyProperties(const Node& source)
{
    Drawable::copyProperties(source);
    const auto& other = static_cast<const DrawNode&>(source);
    corners = other.corners;
    lineWidth = other.lineWidth;
}

} // namespace engine
