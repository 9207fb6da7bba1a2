/*
 * Turns pictures, parts of pictures and plain coloured areas into quads or triangles for the
 * Renderer. Names, files and textures are all resolved to a SpriteFrame that goes through
 * setSpriteFrame(), which settles blending and content size; the draw() methods then read that
 * frame. Without a frame a sprite, slice or progress sprite draws nothing. Places are computed
 * with y pointing up, while the rows of a texture count from the top, so vertical coordinates are
 * turned over when textures are sampled.
 */
#include "engine/draw/Sprite.h"

#include "engine/draw/Renderer.h"
#include "engine/loop/Director.h"

#include <algorithm>
#include <cmath>

namespace engine {

/// Draws a part of the picture in its place, from the lower left corner and as ratios of the whole.
static inline void addPart(
    Renderer& renderer, const Transform& toWorld, const Sprite& sprite, Color color, const Rect& part)
{
    // Flips mirror only what is sampled, so the part stays where it is. For the lowest quarter, y
    // from 0 to 0.25, v runs from 0.75 to 1 of the frame's height; flipped vertically it runs from
    // 0.25 back to 0, which gives the quad a negative height.
    const SpriteFrame* frame = sprite.getSpriteFrame();
    const Rect& rect = frame->getRect();
    const Size whole = frame->getTexture()->getContentSize();
    const Size size = sprite.getContentSize();
    const auto u
        = [&](float x) { return (rect.minX() + (sprite.isFlippedX() ? 1 - x : x) * rect.size.width) / whole.width; };
    const auto v
        = [&](float y) { return (rect.minY() + (sprite.isFlippedY() ? y : 1 - y) * rect.size.height) / whole.height; };
    const Vec2 upperLeft { u(part.minX()), v(part.maxY()) };
    const Rect place { size.width * part.minX(), size.height * part.minY(), size.width * part.size.width,
        size.height * part.size.height };
    renderer.addQuad(toWorld, frame->getTexture(), sprite.getProgramState(), sprite.getBlendFunc(),
        { place, color, { upperLeft, { u(part.maxX()) - upperLeft.x, v(part.minY()) - upperLeft.y } } });
}

// --- Sprite

Sprite* Sprite::create() { return make<Sprite>(); }

Sprite* Sprite::create(std::string_view file)
{
    SpriteFrame* frame = findPicture(file, PictureKind::File);
    // An unknown name gives null here, whereas createWithFrame() with a null frame still returns a
    // sprite, only an empty one.
    return frame ? createWithFrame(frame) : nullptr;
}

Sprite* Sprite::createWithFrameName(std::string_view name)
{
    SpriteFrame* frame = findPicture(name, PictureKind::Frame);
    return frame ? createWithFrame(frame) : nullptr;
}

Sprite* Sprite::createWithFrame(SpriteFrame* frame)
{
    Sprite* sprite = create();
    sprite->setSpriteFrame(frame);
    return sprite;
}

Sprite* Sprite::createWithTexture(Texture* texture)
{
    Sprite* sprite = create();
    sprite->setTexture(texture);
    return sprite;
}

Sprite* Sprite::createWithTexture(Texture* texture, const Rect& rect)
{
    return createWithFrame(texture ? SpriteFrame::create(texture, rect) : nullptr);
}

bool Sprite::init()
{
    setAnchorPoint({ 0.5f, 0.5f });
    return Drawable::init();
}

void Sprite::setPicture(std::string_view name, PictureKind kind)
{
    // If the name isn't found, the sprite keeps the picture it has.
    if (SpriteFrame* found = findPicture(name, kind))
        setSpriteFrame(found);
}

void Sprite::setSpriteFrame(SpriteFrame* next)
{
    // The drawing code uses the frame's texture unchecked, so a frame without one must not get
    // past here.
    if (!next || !next->getTexture())
        return;
    // Asked before the frame is replaced: NineSlice answers by comparing its size with the old
    // frame's.
    const bool keepsSize = keepsOwnSize();
    auto usualBlending = [](bool premultiplied) { return premultiplied ? kBlendPremultiplied : kBlendStraight; };
    const bool premultiplied = next->getTexture()->isPremultiplied();
    // Blending follows the new texture only if it is still the usual one for the value in
    // dimmedByOpacity. Both change together, so that the next picture is compared with the right
    // one.
    if (blendFunc == usualBlending(dimmedByOpacity)) { // an effect such as additive light stays
        blendFunc = usualBlending(premultiplied);
        dimmedByOpacity = premultiplied;
    }
    frame = next;
    markChanged();
    if (!keepsSize)
        setContentSize(frame->getSize());
}

void Sprite::setTexture(Texture* texture)
{
    if (texture)
        setSpriteFrame(SpriteFrame::create(texture, { {}, texture->getContentSize() }));
}

Texture* Sprite::getTexture() const { return frame ? frame->getTexture() : nullptr; }

void Sprite::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!frame)
        return;
    // A flip swaps the two edges, which makes the side negative: a frame from 0.25 to 0.5 of the
    // texture is then sampled from 0.5 with width -0.25.
    const Rect& rect = frame->getRect();
    const Size whole = frame->getTexture()->getContentSize();
    float left = rect.minX() / whole.width, right = rect.maxX() / whole.width;
    float top = rect.minY() / whole.height, bottom = rect.maxY() / whole.height;
    if (flippedX)
        std::swap(left, right);
    if (flippedY)
        std::swap(top, bottom);
    renderer.addQuad(toWorld, frame->getTexture(), getProgramState(), getBlendFunc(),
        { { {}, getContentSize() }, getVertexColor(), { left, top, right - left, bottom - top } });
}

// --- NineSlice

NineSlice* NineSlice::create() { return make<NineSlice>(); }

NineSlice* NineSlice::createWithFrame(SpriteFrame* frame, const Rect& stretchedPart)
{
    NineSlice* slice = create();
    slice->setSpriteFrame(frame);
    slice->setStretchedPart(stretchedPart);
    return slice;
}

// A slice that was given another size keeps it when the picture changes; one that still has its
// frame's size takes on the new frame's.
bool NineSlice::keepsOwnSize() const { return sliced && frame && getContentSize() != frame->getSize(); }

void NineSlice::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!frame)
        return;
    const Size picture = frame->getSize();
    const Size size = getContentSize();
    // At the picture's own size nothing stretches, so one quad will do. Empty sizes must leave
    // here too, as Cuts divides by these lengths.
    if (!sliced || size == picture || picture.width <= 0 || picture.height <= 0 || size.width <= 0 || size.height <= 0)
        return Sprite::draw(renderer, toWorld);
    if (!renderer.isInView(toWorld, { {}, size }))
        return;
    Rect middle = stretchedPart;
    // Stretches roughly the middle third, on whole pixels: a width of 10 gives borders of 3 and a
    // middle of 4.
    if (middle.size.width <= 0 || middle.size.height <= 0)
        middle = { std::floor(picture.width / 3), std::floor(picture.height / 3), std::ceil(picture.width / 3),
            std::ceil(picture.height / 3) };

    // Where the borders end, as ratios from the left or the bottom: in the picture, and in the drawn area.
    struct Cuts {
        float from[4], to[4];
        Cuts(float before, float after, float pictureLength, float length)
        {
            // With borders of 20 and 20 in a length of 30, this is 0.75: each border gets 15 and
            // the middle vanishes. The inner maximum prevents a division by zero when there are no
            // borders.
            const float fits = std::min(1.f, length / std::max(1.f, before + after)); // borders shrink in a small area
            const float ratios[] = { 0, before / pictureLength, 1 - after / pictureLength, 1 };
            const float places[] = { 0, before * fits / length, 1 - after * fits / length, 1 };
            std::ranges::copy(ratios, from);
            std::ranges::copy(places, to);
        }
    };
    // The stretched part is measured from the picture's top, but the vertical cuts run from the
    // bottom; so the bottom border comes first and middle.minY() is the top one. A part reaching
    // past the picture leaves a border of 0.
    const float right = std::max(0.f, picture.width - middle.maxX());
    const float bottom = std::max(0.f, picture.height - middle.maxY());
    const Cuts x(middle.minX(), right, picture.width, size.width);
    const Cuts y(bottom, middle.minY(), picture.height, size.height);

    const Color color = getVertexColor();
    const Rect& rect = frame->getRect();
    const Size whole = frame->getTexture()->getContentSize();
    Vertex corners[16];
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) {
            // Here the places are mirrored and the texture coordinates stay, so that unequal
            // borders keep their own widths when they change sides.
            const float placeX = flippedX ? 1 - x.to[column] : x.to[column];
            const float placeY = flippedY ? 1 - y.to[row] : y.to[row];
            corners[row * 4 + column] = { { placeX * size.width, placeY * size.height }, color,
                { (rect.minX() + x.from[column] * rect.size.width) / whole.width,
                    (rect.minY() + (1 - y.from[row]) * rect.size.height) / whole.height } };
        }
    // Nine cells of two triangles make 54 indices. Corners 0 and 1 are a cell's lower edge, 4 and
    // 5 the same columns one row up: the cell at row 1, column 2 starts at 6 and gives 6, 7, 10,
    // 10, 7, 11.
    static constexpr auto kIndices = [] {
        std::array<uint16_t, 54> indices {};
        auto index = indices.begin();
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 3; ++column)
                for (const int corner : { 0, 1, 4, 4, 1, 5 })
                    *index++ = static_cast<uint16_t>(row * 4 + column + corner);
        return indices;
    }();
    renderer.addTriangles(toWorld, frame->getTexture(), getProgramState(), getBlendFunc(), corners, kIndices);
}

// --- ColorLayer

ColorLayer* ColorLayer::create(Color color, Size size)
{
    ColorLayer* layer = make<ColorLayer>();
    layer->setColor(color);
    layer->setOpacity(color.a);
    layer->setContentSize(size);
    return layer;
}

ColorLayer* ColorLayer::create(Color color) { return create(color, Director::getInstance()->getWindowSize()); }

void ColorLayer::draw(Renderer& renderer, const Transform& toWorld)
{
    // Without a texture, the vertex color alone fills the area.
    renderer.addQuad(
        toWorld, nullptr, getProgramState(), getBlendFunc(), { { {}, getContentSize() }, getVertexColor() });
}

// --- ProgressSprite

ProgressSprite* ProgressSprite::create(SpriteFrame* frame)
{
    ProgressSprite* sprite = make<ProgressSprite>();
    sprite->setSpriteFrame(frame);
    return sprite;
}

void ProgressSprite::setPercentage(float value)
{
    // draw() relies on the range from 0 to 100 for its ratios.
    change(percentage, value > 0 ? std::min(value, 100.f) : 0); // NaN = 0
}

void ProgressSprite::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!frame || percentage <= 0)
        return;
    if (percentage >= 100)
        return Sprite::draw(renderer, toWorld);
    if (kind == Kind::Radial)
        return drawSector(renderer, toWorld);
    const float ratio = percentage / 100;
    // Along an axis that doesn't change it is whole; else it grows out of the midpoint.
    const float width = 1 - growth.x * (1 - ratio);
    const float height = 1 - growth.y * (1 - ratio);
    // At 25 percent with growth.x 1 the width is 0.25: midpoint.x 0 puts it at the left edge, 0.5
    // spreads it from 0.375 to 0.625, and 1 ends it at the right edge. With growth.x 0 the width
    // is 1 and the midpoint has no effect.
    const Rect part { midpoint.x * (1 - width), midpoint.y * (1 - height), width, height };
    addPart(renderer, toWorld, *this, getVertexColor(), part);
}

/// Clockwise from the top, around the midpoint.
void ProgressSprite::drawSector(Renderer& renderer, const Transform& toWorld)
{
    // Builds the sector in a unit square with y up, as a fan: the midpoint, the top edge, the
    // corners already passed, then the edge at the end angle.
    static constexpr float kTurn = 6.2831853f;
    const float end = percentage / 100 * kTurn;
    // Where the ray at this angle leaves the picture.
    auto edge = [this](float angle) {
        const Vec2 direction { std::sin(angle), std::cos(angle) };
        // Longer than the unit square's diagonal, so a side of the square sets the distance. From
        // the centre, a quarter turn meets the right side after 0.5.
        float distance = 2;
        if (direction.x != 0)
            distance = std::min(distance, ((direction.x > 0 ? 1 : 0) - midpoint.x) / direction.x);
        if (direction.y != 0)
            distance = std::min(distance, ((direction.y > 0 ? 1 : 0) - midpoint.y) / direction.y);
        return midpoint + direction * distance;
    };
    Vec2 points[7] = { midpoint, edge(0) }; // a rectangle has four corners between the first and the last
    int count = 2;
    // Clockwise order keeps the fan's outline in sequence. At 50 percent around the centre, the
    // corners at 1/8 and 3/8 of a turn are passed, which makes five points and three triangles.
    for (const Vec2 corner : { Vec2 { 1, 1 }, Vec2 { 1, 0 }, Vec2 { 0, 0 }, Vec2 { 0, 1 } }) {
        float angle = std::atan2(corner.x - midpoint.x, corner.y - midpoint.y);
        // An angle of 0 counts as a full turn as well: a corner straight above the midpoint is
        // already there as edge(0) and must not be added again.
        if (angle <= 0)
            angle += kTurn;
        if (angle < end)
            points[count++] = corner;
    }
    points[count++] = edge(end);

    const Color color = getVertexColor();
    const Rect& rect = frame->getRect();
    const Size whole = frame->getTexture()->getContentSize();
    const Size size = getContentSize();
    Vertex vertices[std::size(points)];
    for (int i = 0; i < count; ++i) {
        const Vec2 point = points[i];
        // Only the picture is mirrored; the sweep stays clockwise.
        const float u = flippedX ? 1 - point.x : point.x;
        const float v = flippedY ? point.y : 1 - point.y;
        vertices[i] = { { point.x * size.width, point.y * size.height }, color,
            { (rect.minX() + u * rect.size.width) / whole.width,
                (rect.minY() + v * rect.size.height) / whole.height } };
    }
    // Each triangle starts at the midpoint, so count points need count - 2 of them: from one up to
    // the five listed.
    static constexpr uint16_t kFan[] = { 0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6 };
    renderer.addTriangles(toWorld, frame->getTexture(), getProgramState(), getBlendFunc(),
        std::span(vertices, size_t(count)), std::span(kFan, size_t(count - 2) * 3));
}

} // namespace engine
