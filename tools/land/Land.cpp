/*
 * Plans a landscape around the places in the tables, then paints it band by band as palette
 * indices. The constructor works in a fixed order: the room around the sites, then the wetness,
 * which depends on it, then the plants, which need both. Painting only reads this plan, and chance
 * depends on nothing but its arguments, so neighbouring bands fit together in whatever order they
 * are painted.
 */
#include "Land.h"

#include <algorithm>
#include <cmath>

using engine::Vec2;

namespace {

// The values are indices into kColours, so both must keep the same order. 0 to 7 are shades of
// grass, of which only the ends have names.
enum Colour : uint8_t {
    kDriestGrass,
    kLushestGrass = 7,
    kShore,
    kShallows,
    kWater,
    kDeepWater,
    kVerge,
    kRoad,
    kShade,
    kTrunk,
    kLeavesDark,
    kLeaves,
    kLeavesLight,
    kNeedlesDark,
    kNeedles,
    kRockDark,
    kRock,
    kPeak,
};

constexpr uint32_t kColours[] = { 0xc6c282, 0xbdc07c, 0xb3bd76, 0xa9b970, 0x9eb46b, 0x94af67, 0x8aa963, 0x81a460,
    0xd9d09c, 0x8cc3c4, 0x6aabbd, 0x5a9ab4, 0xa8925f, 0xdfcb98, 0x6f9054, 0x6a5034, 0x42723f, 0x568a48, 0x74a556,
    0x2f5e46, 0x427853, 0x7b7a6a, 0xa39f86, 0xdad7c4 };
// Catches a colour too many or too few, but not two that changed places.
static_assert(std::size(kColours) == kPeak + 1);

// Room is not measured beyond this. It has to stay above the largest neededRoom given to scatter,
// or that kind would never grow.
constexpr float kMostRoom = 200;

/// From 0 to 1, and always the same for the same numbers.
float chance(int x, int y, int seed)
{
    // Unsigned, so that the products may wrap around.
    uint32_t bits = static_cast<uint32_t>(x) * 374'761'393U + static_cast<uint32_t>(y) * 668'265'263U
        + static_cast<uint32_t>(seed) * 2'246'822'519U;
    bits = (bits ^ (bits >> 13)) * 1'274'126'177U;
    return static_cast<float>((bits ^ (bits >> 16)) & 0xFFFF) / 0xFFFF;
}

float mix(float from, float to, float way) { return from + (to - from) * way; }

/// Rolling values around 0.5, in patches of about `size` with finer ones on top.
float noise(Vec2 point, float size, int seed)
{
    // Flat at both ends, so no creases show along the grid lines.
    const auto smooth = [](float t) { return t * t * (3 - 2 * t); };
    float sum = 0;
    // The weights add up to 1, which keeps the sum between 0 and 1.
    for (const float weight : { 0.54f, 0.27f, 0.13f, 0.06f }) {
        const Vec2 place = point * (1 / size);
        // The cast rounds down only for coordinates that are not negative.
        const int x = static_cast<int>(place.x), y = static_cast<int>(place.y);
        const float across = smooth(place.x - static_cast<float>(x)), up = smooth(place.y - static_cast<float>(y));
        sum += weight
            * mix(mix(chance(x, y, seed), chance(x + 1, y, seed), across),
                mix(chance(x, y + 1, seed), chance(x + 1, y + 1, seed), across), up);
        // A size of 520 goes on with about 226, 98 and 43. Each layer has its own seed, so they do
        // not repeat one another.
        size /= 2.3f;
        seed += 100;
    }
    return sum;
}

/// Fills the rows from `bottom` up; `reach(way)` gives their left and right end, for a way from 0 to 1.
template <class Reach> void fillRows(Band& band, float bottom, float height, Colour colour, Reach reach)
{
    // Rows outside the band are cut off here, so a shape may be given whole to each band that it
    // touches.
    const int first = std::max(static_cast<int>(std::ceil(bottom)), band.bottom);
    const int last = std::min(static_cast<int>(bottom + height), band.bottom + Band::kHeight - 1);
    for (int y = first; y <= last; ++y) {
        // Without the limit, rounding could push the way past 1, and fillOval would take the root
        // of a negative number.
        const auto [left, right] = reach(std::min((static_cast<float>(y) - bottom) / height, 1.f));
        // The band keeps its top row first, while y grows upwards.
        uint8_t* row = &band.pixels[size_t { kWorldWidth } * (band.bottom + Band::kHeight - 1 - y)];
        const auto column = [](float x) { return std::clamp(static_cast<int>(x + 0.5f), 0, kWorldWidth); };
        // The right end is not filled itself. It is kept from falling left of the left end, as
        // std::fill needs a range in order.
        std::fill(row + column(left), row + std::max(column(left), column(right)), colour);
    }
}

void fillOval(Band& band, Vec2 centre, float halfWidth, float halfHeight, Colour colour)
{
    fillRows(band, centre.y - halfHeight, 2 * halfHeight, colour, [=](float way) {
        // The circle's equation by height: at way 0.5 this is the full halfWidth, at 0.1 it is 0.6
        // of it.
        const float half = 2 * halfWidth * std::sqrt(way * (1 - way));
        return std::pair(centre.x - half, centre.x + half);
    });
}

/// A triangle on its foot, lit from the left.
void fillCone(Band& band, Vec2 foot, float halfWidth, float height, Colour lit, Colour shaded)
{
    fillRows(band, foot.y, height, shaded,
        [=](float way) { return std::pair(foot.x - halfWidth * (1 - way), foot.x + halfWidth * (1 - way)); });
    // The lit side goes over the shaded one. Its right edge swings around the middle by up to 0.22
    // of the width there, which makes a crooked ridge.
    fillRows(band, foot.y, height, lit, [=](float way) {
        return std::pair(foot.x - halfWidth * (1 - way), foot.x + halfWidth * (1 - way) * 0.22f * std::sin(way * 9));
    });
}

} // namespace

const std::span<const uint32_t> kPalette = kColours;

// --- Fields ---

template <class Value> void Land::Field::fill(Value valueAt)
{
    for (int y = 0; y < kRows; ++y)
        for (int x = 0; x < kColumns; ++x)
            values[y * kColumns + x] = valueAt(Vec2 { static_cast<float>(x * kStep), static_cast<float>(y * kStep) });
}

// Takes the closest grid value without blending. Points off the map get the value at its edge,
// which scatter relies on, as a shaken foot may land outside.
float Land::Field::near(Vec2 point) const
{
    const int x = std::clamp(static_cast<int>(point.x / kStep + 0.5f), 0, kColumns - 1);
    const int y = std::clamp(static_cast<int>(point.y / kStep + 0.5f), 0, kRows - 1);
    return values[y * kColumns + x];
}

// Blends the four grid values around each pixel. It reads the grid row above y too, so the grid
// must reach past the topmost y, and (kColumns - 1) * kStep must equal kWorldWidth for the row to
// be filled exactly.
void Land::Field::readRow(int y, std::vector<float>& row) const
{
    row.resize(kWorldWidth);
    const float* below = &values[static_cast<size_t>(y / kStep) * kColumns];
    const float* above = below + kColumns;
    const float up = static_cast<float>(y % kStep) / kStep;
    for (int cell = 0; cell + 1 < kColumns; ++cell) {
        const float left = mix(below[cell], above[cell], up);
        const float right = mix(below[cell + 1], above[cell + 1], up);
        for (int i = 0; i < kStep; ++i)
            row[cell * kStep + i] = mix(left, right, static_cast<float>(i) / kStep);
    }
}

// --- Planning ---

Land::Land(Geography tables)
    : map(std::move(tables))
{
    measureRoom();
    wetness.fill([this](Vec2 point) { return wetnessAt(point); });
    // Average noise of 0.5 gives 0.5 + 0.3 - 0.8 = 0, hence a lushness of 0.5, the middle of the
    // grass shades. Values may leave 0 to 1; paintGround clamps them.
    lushness.fill(
        [](Vec2 point) { return (noise(point, 3200, 1) + noise(point, 520, 2) * 0.6f - 0.8f) * 1.5f + 0.5f; });
    scatter(Plant::Tuft, 90, 9, 25, 0.4f);
    scatter(Plant::Tree, 40, 17, 45, 0.58f);
    scatter(Plant::Fir, 36, 16, 45, 0.62f);
    scatter(Plant::Hill, 105, 70, 105, 0.55f);
    // From the top of the map down, so that plants further down are painted over those behind
    // them.
    std::ranges::stable_sort(plants, std::greater(), [](const Plant& plant) { return plant.foot.y; });
}

void Land::measureRoom()
{
    std::ranges::fill(room.values, kMostRoom);
    const auto keepClear = [this](const Geography::Site& site) {
        // Further away than this the site could not lower the room below its cap, so those cells
        // are skipped.
        const float reach = site.radius + kMostRoom;
        const auto cell
            = [](float at, int count) { return std::clamp(static_cast<int>(at / Field::kStep), 0, count - 1); };
        for (int y = cell(site.centre.y - reach, Field::kRows); y <= cell(site.centre.y + reach, Field::kRows); ++y)
            for (int x = cell(site.centre.x - reach, Field::kColumns);
                x <= cell(site.centre.x + reach, Field::kColumns); ++x) {
                const Vec2 corner = Vec2 { static_cast<float>(x), static_cast<float>(y) } * Field::kStep;
                float& known = room.values[y * Field::kColumns + x];
                // The distance to the site's edge, negative inside, and the nearest site wins.
                // With a radius of 150, a cell 250 from the centre gets 100.
                known = std::min(known, corner.distance(site.centre) - site.radius);
            }
    };
    std::ranges::for_each(map.cities, keepClear);
    std::ranges::for_each(map.points, keepClear);
    // Dots lie about 4 units apart, so every fifth one still marks the road every 20 units or so,
    // at a fifth of the work.
    for (size_t i = 0; i < map.roads.size(); i += 5)
        keepClear({ map.roads[i], 0 });
}

// Above 0 is water, and more is deeper. A lake needs noise above 0.6 and also room: within 20
// units of a site or road the first term cannot be positive, and the noise widens that margin to
// as much as 130.
float Land::wetnessAt(Vec2 point) const
{
    const float lake
        = std::min(room.near(point) - 20 - noise(point, 260, 3) * 110, (noise(point, 1500, 4) - 0.6f) * 900);
    if (!map.island)
        return lake;
    // Both are 0 inside the island's bounds, so the coast lies 60 to 1160 units outside them,
    // depending on the noise.
    const float outX = std::max({ map.island->minX() - point.x, point.x - map.island->maxX(), 0.f });
    const float outY = std::max({ map.island->minY() - point.y, point.y - map.island->maxY(), 0.f });
    const float offShore = std::hypot(outX, outY) - 60 - noise(point, 1100, 5) * 1100;
    // Lakes end 150 units before the coast: where offShore is -100, a lake of 40 becomes -33, dry
    // land. Out at sea the depth grows by a third of the distance.
    return std::max(std::min(lake, -offShore - 150), offShore / 3);
}

/// On a shaken grid, in the patches where the kind's own noise is above `rarity`.
void Land::scatter(Plant::Kind kind, float spacing, float size, float neededRoom, float rarity)
{
    // Leaves ten seeds to each kind, of which five are used, so the kinds do not grow in the same
    // places.
    const int seed = 10 * (kind + 1);
    for (int y = 0; static_cast<float>(y) * spacing < kWorldHeight; ++y)
        for (int x = 0; static_cast<float>(x) * spacing < kWorldWidth; ++x) {
            const Vec2 foot
                = Vec2 { static_cast<float>(x) + chance(x, y, seed), static_cast<float>(y) + chance(x, y, seed + 1) }
                * spacing;
            const Vec2 middle = foot + Vec2 { 0, size / 2 };
            // Bigger plants keep further from the water: a tree of size 17 needs a wetness below
            // -29. The last part shifts the rarity by up to 0.04 either way, which frays the edges
            // of the patches.
            if (room.near(middle) > neededRoom && wetness.near(middle) < -12 - size
                && noise(foot, 1100, seed + 2) > rarity + (chance(x, y, seed + 3) - 0.5f) * 0.08f)
                plants.push_back({ kind, foot, size * (0.75f + chance(x, y, seed + 4) / 2) });
        }
}

// --- Painting ---

void Land::paint(Band& band) const
{
    paintGround(band);
    // All verges come before the first road, so no verge cuts across another road where they meet.
    for (const auto& [colour, border] : { std::pair(kVerge, 4.f), std::pair(kRoad, 0.f) }) {
        for (const Vec2 dot : map.roads)
            fillOval(band, dot, 12 + border, 10 + border, colour);
        for (const auto& [centre, radius] : map.cities)
            fillOval(band, centre - Vec2 { 0, 12 }, radius * 0.8f + border, radius * 0.5f + border, colour);
    }
    for (const Plant& plant : plants)
        if (std::abs(plant.foot.y - static_cast<float>(band.bottom)) < 2 * Band::kHeight)
            paintPlant(band, plant);
}

void Land::paintGround(Band& band) const
{
    std::vector<float> wet, lush;
    uint8_t* pixel = band.pixels.data();
    // Runs from the top row down, in step with the pixel that moves on through the band.
    for (int y = band.bottom + Band::kHeight - 1; y >= band.bottom; --y) {
        wetness.readRow(y, wet);
        lushness.readRow(y, lush);
        for (int x = 0; x < kWorldWidth; ++x, ++pixel) {
            // Grass begins a little inland, which leaves a strip of shore between -11 and 0. A
            // lushness of 0.5 gives shade 4.
            if (wet[x] < -11)
                *pixel
                    = static_cast<uint8_t>(std::clamp<int>(static_cast<int>(lush[x] * 8), kDriestGrass, kLushestGrass));
            else
                *pixel = wet[x] < 0 ? kShore : wet[x] < 16 ? kShallows : wet[x] < 70 ? kWater : kDeepWater;
        }
    }
}

// Offsets and sizes are in parts of the plant's size, measured from its foot. Later shapes cover
// earlier ones, so the shadow comes first and the light last.
void Land::paintPlant(Band& band, const Plant& plant)
{
    const float size = plant.size;
    const auto at = [&](float x, float y) { return plant.foot + Vec2 { x, y } * size; };
    switch (plant.kind) {
    case Plant::Tuft:
        for (const float x : { -0.6f, 0.f, 0.6f })
            fillCone(band, at(x, 0), size / 4, size * (1.2f - std::abs(x) / 2), kShade, kShade);
        break;
    case Plant::Tree:
        fillOval(band, at(0.3f, 0), size, size * 0.35f, kShade);
        fillOval(band, at(0, 0.4f), size * 0.16f, size * 0.5f, kTrunk);
        fillOval(band, at(0, 1.3f), size, size * 0.9f, kLeavesDark);
        fillOval(band, at(-0.12f, 1.45f), size * 0.82f, size * 0.72f, kLeaves);
        fillOval(band, at(-0.3f, 1.68f), size * 0.42f, size * 0.34f, kLeavesLight);
        break;
    case Plant::Fir:
        fillOval(band, at(0.3f, 0), size * 0.9f, size * 0.3f, kShade);
        fillOval(band, at(0, 0.3f), size * 0.14f, size * 0.4f, kTrunk);
        fillCone(band, at(0, 0.4f), size * 0.9f, size * 1.7f, kNeedles, kNeedlesDark);
        fillCone(band, at(0, 1.2f), size * 0.7f, size * 1.6f, kNeedles, kNeedlesDark);
        break;
    case Plant::Hill:
        fillOval(band, at(0.1f, 0.03f), size * 1.2f, size * 0.18f, kShade);
        fillCone(band, at(0, 0), size, size * 1.25f, kRock, kRockDark);
        // The cap sits exactly on the cone below: at 0.92 of its 1.25 height the cone is still 1 -
        // 0.92 / 1.25 = 0.264 wide, and 0.33 is what is left to the top.
        fillCone(band, at(0, 0.92f), size * 0.265f, size * 0.33f, kPeak, kRock);
        fillCone(band, at(0.6f, -0.06f), size * 0.55f, size * 0.62f, kRock, kRockDark);
        break;
    }
}
