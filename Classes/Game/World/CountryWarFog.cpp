/*
 * Keeps the fog as pixels in memory, where alpha is the darkness, and hands them to a sprite. The
 * calls build on each other: clear() fills the sheet, setMask() takes the fog out of one polygon
 * at a time, blur() softens the result and flush() shows it. setMask() only removes fog, so
 * without a clear() in between the holes of an earlier round stay open. Holes and point tests both
 * use the edges that preparePolys() leaves behind, so they agree on where a border lies.
 */
#include "Game/World/CountryWarFog.h"

#include "Game/Data/Figure.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using engine::Vec2;

CountryWarFog::CountryWarFog() = default;
CountryWarFog::~CountryWarFog() = default;

engine::RefPtr<CountryWarFog> CountryWarFog::create(int width, int height)
{
    engine::RefPtr<CountryWarFog> fog = new CountryWarFog;
    fog->release(); // the caller has the only reference
    fog->initWithWidthAndHeight(width, height);
    return fog;
}

void CountryWarFog::initWithWidthAndHeight(int width, int height)
{
    // One bad side empties both, so the sheet has no pixels at all, which is what blur() and
    // flush() test for. New pixels are zero, so there is no fog before clear().
    if (width <= 0 || height <= 0)
        width = height = 0;
    image = { width, height, true, std::vector<uint8_t>(static_cast<size_t>(width) * height * kBytesPerPixel) };
}

void CountryWarFog::clear()
{
    static constexpr int kDarkness = 18; // a constant of the client
    const auto alpha = static_cast<uint8_t>(Figure::getInstance()->getClientInitValue(kDarkness));
    for (size_t i = alphaIndex(0, 0); i < image.pixels.size(); i += kBytesPerPixel) // the colour stays black
        image.pixels[i] = alpha;
}

// --- Holes ---

void CountryWarFog::preparePolys(std::span<const Vec2> polygon)
{
    edges.clear();
    polygonBox = { 10'000, 10'000, -10'000, -10'000 }; // holds nothing
    if (polygon.empty())
        return;
    Vec2 before = polygon.back();
    for (const Vec2 point : polygon) {
        const float rise = before.y - point.y;
        // From (1, 0) to (5, 2) the rise is -2, the slope 2 and the constant 1, so at height 1 the
        // line is at x = 3. A level edge would divide by zero; its entry only keeps the indices in
        // step, as findCrossings() passes over it.
        edges.push_back(rise == 0
                ? Edge { 0, point.x }
                : Edge { (before.x - point.x) / rise, point.x - point.y * before.x / rise + point.y * point.x / rise });
        before = point;
    }
    const auto [left, right] = std::ranges::minmax(polygon, {}, &Vec2::x);
    const auto [bottom, top] = std::ranges::minmax(polygon, {}, &Vec2::y);
    polygonBox = { left.x, bottom.y, right.x - left.x, top.y - bottom.y };
}

void CountryWarFog::findCrossings(float y, std::span<const Vec2> polygon, std::vector<float>& crossings) const
{
    crossings.clear();
    for (size_t i = 0; i < std::min(polygon.size(), edges.size()); ++i) {
        const Vec2 before = i > 0 ? polygon[i - 1] : polygon.back();
        // A vertex exactly at y counts as above it. Two edges that meet there thus give one
        // crossing where the outline passes through, and none or two at a tip, so the number stays
        // even, as the pairs in setMask() need.
        if ((polygon[i].y < y) != (before.y < y))
            crossings.push_back(y * edges[i].slope + edges[i].constant);
    }
    std::ranges::sort(crossings);
}

bool CountryWarFog::isPointInPoly(Vec2 point, std::span<const Vec2> polygon) const
{
    std::vector<float> crossings;
    findCrossings(point.y, polygon, crossings);
    return std::ranges::count_if(crossings, [point](float x) { return x < point.x; }) % 2 == 1;
}

void CountryWarFog::setMask(std::span<const Vec2> polygon)
{
    preparePolys(polygon);
    const float left = std::max(std::ceil(polygonBox.minX()), 0.f);
    const float right = std::min(polygonBox.maxX(), static_cast<float>(image.width - 1));
    std::vector<float> crossings;
    for (int y = 0; y < image.height; ++y) {
        // The inside lies between each two crossings: behind the first, up to the second.
        findCrossings(static_cast<float>(y), polygon, crossings);
        for (size_t i = 0; i + 1 < crossings.size(); i += 2) {
            const float first = std::max(std::floor(crossings[i]) + 1, left);
            const float last = std::min(crossings[i + 1], right);
            // This must come before the casts, which cut towards zero: crossings at -3 and -0.5
            // give first 0 and last -0.5, and as whole numbers both would be 0 and open a pixel in
            // column 0.
            if (first > last)
                continue;
            for (int x = static_cast<int>(first); x <= static_cast<int>(last); ++x)
                image.pixels[alphaIndex(x, y)] = 0;
        }
    }
}

// --- Blur ---

void CountryWarFog::setBlurRadius(int radius)
{
    static constexpr double kRootOfTwoPi = 2.5066283095076436;
    kernel = { 1 };
    if (radius < 1)
        return;
    const double sigma = radius / 3.0;
    kernel.clear();
    for (int i = -radius; i <= radius; ++i)
        kernel.push_back(static_cast<float>(std::exp(-i * i / (2 * sigma * sigma)) / (sigma * kRootOfTwoPi)));
    // The window ends at three sigma, so the weights fall a little short: for radius 3 they add up
    // to about 0.9997. Dividing by the sum makes up for the missing tails.
    const double sum = std::accumulate(kernel.begin(), kernel.end(), 0.0);
    for (float& weight : kernel)
        weight = static_cast<float>(weight / sum);
}

namespace {

/// A direction in the pixels: how many lie along it, and how many bytes apart.
struct Axis {
    int count;
    int stride;
};

/// Blurs every line in place, so a pixel reads those before it blurred already; and it drops the fraction after each
/// tap. Both thin the fog, and its darkness is chosen with that in mind. The lines advance side by side, since within
/// one each step waits for the last.
void blurLines(uint8_t* alpha, Axis along, Axis across, std::span<const float> kernel)
{
    const int radius = static_cast<int>(kernel.size() / 2);
    std::vector<int> sums(across.count);
    for (ptrdiff_t place = 0; place < along.count; ++place) {
        std::ranges::fill(sums, 0);
        for (int tap = -radius; tap <= radius; ++tap) {
            const float weight = kernel[tap + radius];
            // Beyond either end the border pixel is read again, so the sheet's edge does not fade
            // for lack of neighbours.
            const uint8_t* from = alpha + std::clamp<ptrdiff_t>(place + tap, 0, along.count - 1) * along.stride;
            // With weights 0.25, 0.5 and 0.25 over three pixels of 255, the sum goes 63, 190, 253.
            for (ptrdiff_t line = 0; line < across.count; ++line)
                sums[line] = static_cast<int>(
                    weight * static_cast<float>(from[line * across.stride]) + static_cast<float>(sums[line]));
        }
        for (ptrdiff_t line = 0; line < across.count; ++line)
            alpha[place * along.stride + line * across.stride] = static_cast<uint8_t>(std::min(sums[line], 255));
    }
}

} // namespace

void CountryWarFog::blur()
{
    if (image.pixels.empty())
        return;
    const Axis x { image.width, kBytesPerPixel };
    const Axis y { image.height, image.width * kBytesPerPixel };
    blurLines(&image.pixels[alphaIndex(0, 0)], x, y, kernel);
    blurLines(&image.pixels[alphaIndex(0, 0)], y, x, kernel);
}

void CountryWarFog::flush()
{
    if (image.pixels.empty())
        return;
    // The sprite and its texture are made once, so getSprite() keeps giving the same node; later
    // calls only overwrite the texture's pixels.
    if (sprite)
        return sprite->getTexture()->setPixels(0, 0, image.width, image.height, image.pixels.data());
    engine::Texture* texture = engine::Texture::create(image);
    texture->setLinearFilter(false);
    sprite = engine::Sprite::createWithTexture(texture);
    // Black stays black when multiplied by its alpha, so the pixels are premultiplied as they are.
    sprite->setBlendFunc(engine::kBlendPremultiplied);
    sprite->setAnchorPoint({ 0, 0 });
    sprite->setFlippedY(true);
}
