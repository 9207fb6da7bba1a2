/*
 * Paints a black RGBA picture in memory, cuts polygons out of its alpha channel, softens their
 * rims and shows the result as a sprite. The usual order is setBlurRadius(), clear(), setMask(),
 * blur() and flush(); until flush() runs, the sprite shows none of the changes. Color stays black
 * throughout, so masking and blurring touch only every fourth byte.
 */
#include "Game/Ui/Common/Overlays/NewGuideBibleFog.h"

#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"

#include <algorithm>
#include <cmath>
#include <numbers>

NewGuideBibleFog::NewGuideBibleFog() = default;
NewGuideBibleFog::~NewGuideBibleFog() = default;

NewGuideBibleFog* NewGuideBibleFog::create(int width, int height)
{
    auto* fog = new NewGuideBibleFog;
    fog->initWithWidthAndHeight(width, height);
    // Gives up the creator's reference: a caller who keeps the fog must hold one of his own.
    fog->autorelease();
    return fog;
}

void NewGuideBibleFog::initWithWidthAndHeight(int width, int height)
{
    image = {};
    // Sizes below 1 leave the picture empty, and the later steps then do nothing. The bytes start
    // at 0, fully transparent, until clear() makes them opaque.
    if (width > 0 && height > 0)
        image = { width, height, true, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4) };
}

void NewGuideBibleFog::setBlurRadius(int radius)
{
    kernel.clear();
    // The kernel has 2 * radius + 1 weights and reaches three sigmas to each side. Radius 3 gives
    // sigma 1 and seven weights.
    const double sigma = radius / 3.0;
    float sum = 0;
    for (int i = -radius; radius >= 1 && i <= radius; ++i)
        sum += kernel.emplace_back(std::exp(-i * i / (2 * sigma * sigma)) / (sigma * std::sqrt(2 * std::numbers::pi)));
    // The cut-off tails leave the sum slightly off 1 (about 0.9997 for radius 3), which would
    // change the overall darkness.
    for (float& weight : kernel)
        weight /= sum;
}

void NewGuideBibleFog::clear()
{
    for (size_t byte = 0; byte < image.pixels.size(); ++byte)
        image.pixels[byte] = byte % 4 == 3 ? 255 : 0;
}

void NewGuideBibleFog::preparePolys(Polygon polygon)
{
    edges.clear();
    // Needs at least one point; setMask() turns empty polygons away.
    lowest = highest = polygon.front();
    engine::Vec2 from = polygon.back();
    for (const engine::Vec2 to : polygon) {
        const float rise = from.y - to.y;
        // Edge i runs from the point before i to point i. From (10, 0) to (30, 20) it gets
        // multiple 1 and constant 10, so y = 20 gives x = 30. A level edge would divide by zero;
        // its entry is a filler that the crossing test never reads.
        edges.push_back(rise == 0 ? Edge { 0, to.x }
                                  : Edge { (from.x - to.x) / rise, to.x - to.y * from.x / rise + to.y * to.x / rise });
        lowest = { std::min(lowest.x, to.x), std::min(lowest.y, to.y) };
        highest = { std::max(highest.x, to.x), std::max(highest.y, to.y) };
        from = to;
    }
}

bool NewGuideBibleFog::isPointInPoly(engine::Vec2 point, Polygon polygon) const
{
    if (point.x < lowest.x || point.x > highest.x || point.y < lowest.y || point.y > highest.y)
        return false;
    bool isInside = false;
    // Flips for each edge crossed to the left of the point; an odd number means inside. In a
    // square from 0 to 10, the point (5, 5) passes the edge at x = 0 but not the one at 10. The
    // strict comparison at both ends counts a corner shared by a rising pair of edges once.
    for (size_t i = 0, before = polygon.size() - 1; i < polygon.size(); before = i++)
        if ((polygon[i].y < point.y) != (polygon[before].y < point.y))
            isInside ^= point.y * edges[i].multiple + edges[i].constant < point.x;
    return isInside;
}

void NewGuideBibleFog::setMask(Polygon polygon)
{
    if (polygon.empty())
        return;
    // Must come first: the test below reads the edges and bounds it stores. Holes add up over
    // several calls until clear().
    preparePolys(polygon);
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            if (isPointInPoly({ static_cast<float>(x), static_cast<float>(y) }, polygon))
                image.pixels[alphaAt(x, y)] = 0;
}

/// In place: a pixel reads those before it as they have become.
void NewGuideBibleFog::blurLine(std::span<uint8_t> line) const
{
    const int radius = static_cast<int>(kernel.size()) / 2, last = static_cast<int>(line.size()) - 1;
    for (int place = 0; place <= last; ++place) {
        int sum = 0;
        for (int tap = -radius; tap <= radius; ++tap) {
            // Beyond either end the outermost pixel is repeated, so the borders don't fade.
            const uint8_t alpha = line[std::clamp(place + tap, 0, last)];
            sum = static_cast<int>(static_cast<float>(sum) + kernel[tap + radius] * static_cast<float>(alpha));
        }
        line[place] = static_cast<uint8_t>(std::min(sum, 255));
    }
}

/// Rows or columns. Most equal the one before, and take over what became of it.
void NewGuideBibleFog::blurLines(int count, int lineStep, int length, int pixelStep)
{
    std::vector<uint8_t> line(length), before, blurred;
    for (int number = 0; number < count; ++number) {
        // Steps are in bytes, and 3 leads to alpha. In a picture 100 wide, row 2 starts at byte
        // 803 and column 2 at byte 11.
        uint8_t* first = &image.pixels[static_cast<size_t>(number) * lineStep + 3];
        for (int place = 0; place < length; ++place)
            line[place] = first[static_cast<size_t>(place) * pixelStep];
        if (line != before) {
            // Keeps the line as it was before blurring, because the next one is compared in that
            // state.
            before = blurred = line;
            blurLine(blurred);
        }
        for (int place = 0; place < length; ++place)
            first[static_cast<size_t>(place) * pixelStep] = blurred[place];
    }
}

void NewGuideBibleFog::blur()
{
    if (kernel.empty() || image.pixels.empty())
        return;
    const int row = 4 * image.width;
    // Two passes along single lines replace a square kernel; the columns work on what the rows
    // have left.
    blurLines(image.height, row, image.width, 4);
    blurLines(image.width, 4, image.height, row);
}

void NewGuideBibleFog::flush()
{
    // Later calls only refresh the existing texture.
    if (sprite)
        return sprite->getTexture()->setPixels(image);
    if (image.pixels.empty())
        return;
    engine::Texture* texture = engine::Texture::create(image);
    texture->setLinearFilter(false);
    sprite = engine::Sprite::createWithTexture(texture);
    sprite->setAnchorPoint({});
    // Puts row 0 at the bottom of the screen.
    sprite->setFlippedY(true);
}
