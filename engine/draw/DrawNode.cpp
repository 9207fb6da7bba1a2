/*
 * Turns shapes into coloured triangles and hands them to the renderer. Fills and strokes are cut
 * up elsewhere, but their corners all pass through addCorner(), which shares vertices, widens the
 * bounding box and opens another mesh when 16-bit indices run out. The meshes stay until clear(),
 * so a shape is cut up once, while draw() only checks the box, tints and submits them in the order
 * they were built.
 */
#include "engine/draw/DrawNode.h"

#include "engine/draw/Outline.h"

#include <algorithm>
#include <cmath>

namespace engine {

DrawNode* DrawNode::create(float lineWidth)
{
    DrawNode* node = make<DrawNode>();
    node->lineWidth = lineWidth;
    return node;
}

void DrawNode::clear()
{
    // One mesh has to stay, since addCorner() asks for the front and back one. The box is left as
    // it is: the first corner put into an empty front mesh starts it anew.
    meshes.resize(1);
    meshes.front().vertices.clear();
    meshes.front().indices.clear();
    markChanged();
}

void DrawNode::addCorner(const Vertex& corner)
{
    // A triangle may bring three new vertices: begun at 65533 it ends at 65536, whose last index,
    // 65535, still fits.
    static constexpr size_t kMostVertices = 0x10000 - 3;
    static constexpr size_t kLookBack = 12; // neighbouring triangles share most of their corners
    const Vec2 point = corner.position;
    markChanged();
    if (meshes.front().vertices.empty())
        lowest = highest = point;
    lowest = { std::min(lowest.x, point.x), std::min(lowest.y, point.y) };
    highest = { std::max(highest.x, point.x), std::max(highest.y, point.y) };
    // The mesh changes only between triangles, since all three indices of one must count in the
    // same vertices.
    if (meshes.back().vertices.size() > kMostVertices && meshes.back().indices.size() % 3 == 0)
        meshes.emplace_back();
    Mesh& mesh = meshes.back();
    // Starts at 0 while there are fewer than 12 vertices. Without a match the index ends at the
    // old size, just where the new corner goes.
    size_t index = mesh.vertices.size() - std::min(kLookBack, mesh.vertices.size());
    while (index < mesh.vertices.size()
        && !(mesh.vertices[index].position == point && mesh.vertices[index].color == corner.color))
        ++index;
    if (index == mesh.vertices.size())
        mesh.vertices.push_back(corner);
    mesh.indices.push_back(static_cast<uint16_t>(index));
}

void DrawNode::fill(std::span<const Vec2> outline, Color color)
{
    for (const Vec2 point : fillOutline(outline))
        addCorner({ point, color });
}

void DrawNode::stroke(std::span<const Vec2> line, bool closed, float width, Color color)
{
    for (const SoftPoint& point : strokeOutline(line, closed, width)) {
        Color faded = color;
        faded.a = static_cast<uint8_t>(std::lround(static_cast<float>(color.a) * point.coverage));
        addCorner({ point.position, faded });
    }
}

void DrawNode::drawLine(Vec2 from, Vec2 to, Color color) { drawOutline(std::array { from, to }, false, color); }

void DrawNode::drawOutline(std::span<const Vec2> points, bool closed, Color color)
{
    stroke(points, closed, lineWidth, color);
}

static std::array<Vec2, 4> rectangle(Vec2 corner, Vec2 opposite)
{
    return { corner, { opposite.x, corner.y }, opposite, { corner.x, opposite.y } };
}

void DrawNode::drawRect(Vec2 corner, Vec2 opposite, Color color)
{
    drawOutline(rectangle(corner, opposite), true, color);
}

void DrawNode::drawTriangle(Vec2 a, Vec2 b, Vec2 c, Color color) { fill(std::array { a, b, c }, color); }

void DrawNode::fillCircle(Vec2 center, float radius, Color color)
{
    // A radius of 25 gives 30 sides; up to 4 it is 12, from 400 on it is 120.
    const int sides = std::clamp(static_cast<int>(std::sqrt(std::abs(radius)) * 6), 12, 120);
    const auto at = [&](int side, float distance) {
        const float angle = 6.2831853f * static_cast<float>(side) / static_cast<float>(sides);
        return center + Vec2 { std::cos(angle), std::sin(angle) } * distance;
    };
    const float inside = std::max(0.f, radius - 0.5f);
    const Color edge { color.r, color.g, color.b, 0 }; // it fades over one unit, which looks smooth
    for (int i = 0; i < sides; ++i) {
        // Each side is one full triangle from the centre and two across the fading rim. Its b and
        // d are computed exactly as a and c of the next side, so addCorner() can share them.
        const Vertex a { at(i, inside), color };
        const Vertex b { at(i + 1, inside), color };
        const Vertex c { at(i, radius + 0.5f), edge };
        const Vertex d { at(i + 1, radius + 0.5f), edge };
        for (const Vertex& corner : { Vertex { center, color }, a, b, b, a, c, b, c, d })
            addCorner(corner);
    }
}

void DrawNode::drawPolygon(std::span<const Vec2> points, Color fillColor, float borderWidth, Color border)
{
    fill(points, fillColor); // a transparent one too: as a mask its area counts
    // Submitted after the fill, so that the border lies over it.
    stroke(points, true, borderWidth, border);
}

static std::span<const Vertex> tinted(std::span<const Vertex> corners, Color tint)
{
    if (tint == Color {})
        return corners;
    // Each tinted call refills this, so a returned span holds only until the next one.
    static std::vector<Vertex> vertices; // kept from frame to frame
    vertices.assign(corners.begin(), corners.end());
    for (Vertex& vertex : vertices) {
        Color& color = vertex.color;
        color = { static_cast<uint8_t>(color.r * tint.r / 255), static_cast<uint8_t>(color.g * tint.g / 255),
            static_cast<uint8_t>(color.b * tint.b / 255), static_cast<uint8_t>(color.a * tint.a / 255) };
    }
    return vertices;
}

void DrawNode::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!renderer.isInView(toWorld, { lowest, { highest.x - lowest.x, highest.y - lowest.y } }))
        return;
    for (const Mesh& mesh : meshes)
        renderer.addTriangles(
            toWorld, nullptr, getProgramState(), getBlendFunc(), tinted(mesh.vertices, getVertexColor()), mesh.indices);
}

} // namespace engine
