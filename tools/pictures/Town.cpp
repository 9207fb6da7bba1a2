/*
 * Paints the home city, the ground between its buildings and the cities of the world map out of
 * plain shapes. Buildings, trees and map cities go through Builder, which measures in parts of the
 * picture's height; the ground painters fill the canvas directly and count mostly in pixels.
 * paintTownBuilding() picks a table row by the name and hands a Builder and a level from 1 to 4 to
 * that row's function. Later shapes cover earlier ones, so the order of calls is the order of
 * depth. Spots, groves and paving take their randomness from the name's hash, so a name keeps its
 * picture.
 */
#include "Town.h"

#include "Symbols.h"

namespace {

constexpr Paint kWood = Paint::hex(0x8a5a34);
constexpr Paint kPlaster = Paint::hex(0xefe3c8);
constexpr Paint kStone = Paint::hex(0xa9aca6);
constexpr Paint kSoil = Paint::hex(0x9a7448);

/// Draws in units of the picture's height, x from the middle, y from the foot up.
class Builder {
public:
    // Only refers to the canvas, which has to outlive the Builder. A touched building gets 0.28 of
    // extra light in whatever goes through draw().
    Builder(Canvas& target, bool touched)
        : canvas(target)
        , unit(target.height)
        , light(touched ? 0.28f : 0)
    {
    }

    // Both axes count in heights, so circles stay round on a wide picture. On a canvas 100 wide
    // and 200 high, at(0.1, 0.5) is 50 + 0.1 * 200 = 70 across and (0.97 - 0.5) * 200 = 94 down.
    // The 0.97 leaves a strip under the foot for the shadow's lower edge.
    Point at(float x, float y) const { return { canvas.width / 2.0f + x * unit, (0.97f - y) * unit }; }
    template <class Shape> void draw(Shape shape, Paint upper, Paint lower, bool isOutlined = true)
    {
        // The helpers for areas, blocks, balls and poles all end here, so light and outline are
        // settled in one place. When touched, the outline turns from ink to pale gold.
        canvas.fill(shape, upper.lighter(light), lower.lighter(light), isOutlined ? 1.4f : 0,
            light > 0 ? kGold.lighter(0.4f) : kInk);
    }
    void area(const std::vector<Point>& corners, Paint paint)
    {
        std::vector<Point> placed;
        for (const Point& corner : corners)
            placed.push_back(at(corner.x, corner.y));
        draw(polygon(placed), paint.lighter(0.15f), paint.darker(0.12f));
    }
    void block(float x, float y, float halfWidth, float height, Paint paint, bool isOutlined = true)
    {
        // `y` is the block's foot but box() takes a middle, hence the added half height. The width
        // is given as a half, the height as a whole.
        draw(box(at(x, y + height / 2), { halfWidth * unit, height * unit / 2 }, 1), paint.lighter(0.1f),
            paint.darker(0.14f), isOutlined);
    }
    void ball(float x, float y, float radius, Paint paint)
    {
        draw(disc(at(x, y), radius * unit), paint.lighter(0.2f), paint.darker(0.1f));
    }
    void pole(Point from, Point to, float width, Paint paint)
    {
        draw(line(at(from.x, from.y), at(to.x, to.y), width * unit), paint, paint.darker(0.15f));
    }
    void shadow(float halfWidth)
    {
        // Goes past draw(), so the shadow has no outline and doesn't brighten with a touched
        // building. It has to come first, or it would lie over the walls.
        canvas.fill(ellipse(at(0, 0.03f), halfWidth * unit, 0.05f * unit), { 0.1f, 0.12f, 0.05f, 0.35f });
    }
    /// Eaves that turn up at their ends, and a ridge.
    void roof(float x, float y, float halfWidth, float height, Paint paint)
    {
        area({ { x - halfWidth * 1.08f, y + height * 0.2f }, { x - halfWidth * 0.86f, y + height * 0.24f },
                 { x - halfWidth * 0.52f, y + height }, { x + halfWidth * 0.52f, y + height },
                 { x + halfWidth * 0.86f, y + height * 0.24f }, { x + halfWidth * 1.08f, y + height * 0.2f },
                 { x + halfWidth * 0.9f, y }, { x - halfWidth * 0.9f, y } },
            paint);
        // Seven rows of tiles that fan out downwards: the outermost ones run from 0.39 of the half
        // width near the ridge to 0.72 near the eaves, which keeps them inside the roof.
        for (int line = -3; line <= 3; ++line)
            pole({ x + line * halfWidth * 0.13f, y + height * 0.9f },
                { x + line * halfWidth * 0.24f, y + height * 0.1f }, 0.001f, paint.darker(0.3f));
        pole({ x - halfWidth * 0.54f, y + height }, { x + halfWidth * 0.54f, y + height }, 0.012f, kGold);
    }
    /// Walls with pillars, windows and a roof; returns the height of the next floor.
    float floor(float x, float y, float halfWidth, float height, Paint paint)
    {
        block(x, y, halfWidth, height, kPlaster);
        // Pillars stand at 0, 0.48 and 0.96 of the half width, so the windows at 0.72 sit in the
        // middle of the outer bays.
        for (int pillar = -2; pillar <= 2; ++pillar)
            block(x + pillar * halfWidth * 0.48f, y, 0.009f, height, kWood, false);
        for (const float side : { -1.0f, 1.0f })
            block(x + side * halfWidth * 0.72f, y + height * 0.35f, halfWidth * 0.13f, height * 0.35f,
                kWood.darker(0.2f), false);
        roof(x, y + height * 0.92f, halfWidth * 1.22f, height * 0.95f, paint);
        // The ridge is at 0.92 + 0.95 = 1.87 heights; 1.72 is a little below it, so a floor placed
        // there and drawn afterwards grows out of the roof. With y 0.07 and height 0.24 the ridge
        // is at 0.519 and the next floor at 0.483.
        return y + height * 1.72f;
    }
    void door(float y, float halfWidth, float height)
    {
        block(0, y, halfWidth, height, kWood.darker(0.45f));
        pole({ 0, y }, { 0, y + height }, 0.002f, kGold);
    }
    void sign(const char* text, float y, float size)
    {
        // Here `y` is the middle of the board, while block() wants the foot: 0.62 is half of 1.24.
        block(0, y - size * 0.62f, size * 0.72f, size * 1.24f, Paint::hex(0x5a4630));
        drawSymbol(canvas, text, at(0, y), size * unit * 1.1f);
    }
    void flag(float x, float y, float height, Paint paint)
    {
        pole({ x, y }, { x, y + height }, 0.007f, kWood);
        // The cloth flies to the right whichever side of the building the pole is on.
        area({ { x, y + height }, { x + 0.12f, y + height * 0.88f }, { x, y + height * 0.68f } }, paint);
    }

private:
    Canvas& canvas;
    const float unit;
    const float light;
};

// What sets one kind of building apart. Several rows share a function, so differences in colour or
// sign belong here and not in the function. `roof` is a hex colour, which the tents and the ring
// also use for their cloth.
struct Building {
    std::string_view words;
    void (*build)(Builder& town, const Building& building, int level);
    uint32_t roof;
    // The rows built around buildHut() leave it out, as their functions draw no board.
    const char* sign = ""; // on the board over the door
};

// The level adds parts: an upper floor from 2, two wings from 3, two flags from 4. The main
// floor's half width grows from 0.32 at level 1 to 0.38 at level 4. The wings are drawn first so
// that the house stands in front of them.
void buildHouse(Builder& town, const Building& building, int level)
{
    const Paint roof = Paint::hex(building.roof);
    town.shadow(0.56f);
    town.block(0, 0, 0.5f, 0.07f, kStone);
    if (level >= 3)
        for (const float side : { -1.0f, 1.0f })
            town.floor(side * 0.36f, 0.07f, 0.12f, 0.17f, roof.darker(0.1f));
    const float width = 0.3f + 0.02f * level;
    const float next = town.floor(0, 0.07f, width, 0.24f, roof);
    if (level >= 2)
        town.floor(0, next - 0.03f, width * 0.55f, 0.14f, roof.lighter(0.08f));
    town.door(0.07f, 0.06f, 0.15f);
    // The board ends at 0.37 + 0.62 * 0.12 = 0.444, just under the upper floor's foot at 0.453.
    // Moving either one can make the board cover the wall above.
    town.sign(building.sign, 0.37f, 0.12f);
    if (level >= 4)
        for (const float side : { -1.0f, 1.0f })
            town.flag(side * 0.5f, 0.05f, 0.5f, kGold);
}

void buildHall(Builder& town, const Building& building, int level)
{
    const Paint roof = Paint::hex(building.roof);
    town.shadow(0.56f);
    town.block(0, 0, 0.54f, 0.05f, kStone);
    town.block(0, 0.05f, 0.48f, 0.05f, kStone.lighter(0.2f));
    for (const float side : { -1.0f, 1.0f })
        town.floor(side * 0.36f, 0.1f, 0.11f + 0.01f * level, 0.15f, roof.darker(0.15f));
    // `y` carries the stack upwards: 0.427 after this floor and 0.620 after the second, which puts
    // the ridge of the third at about 0.745. A change to one height moves all that stands on it.
    float y = town.floor(0, 0.1f, 0.29f, 0.19f, roof);
    y = town.floor(0, y - 0.03f, 0.19f, 0.13f, roof);
    if (level >= 2)
        town.floor(0, y - 0.025f, 0.11f, 0.08f, roof.lighter(0.1f));
    // Each step lies on the one before and is 0.01 narrower on either side. The last ends at 0.09,
    // just under the door's foot at 0.1.
    for (int step = 0; step < 3; ++step)
        town.block(0, 0.03f * step, 0.11f - 0.01f * step, 0.03f, kStone.lighter(0.35f));
    town.door(0.1f, 0.05f, 0.12f);
    town.sign(building.sign, 0.33f, 0.08f);
    if (level >= 3)
        for (const float side : { -1.0f, 1.0f })
            town.flag(side * 0.52f, 0.04f, 0.42f, Paint::hex(0xb63c32));
}

void buildRing(Builder& town, const Building& building, int)
{
    const Paint cloth = Paint::hex(building.roof);
    town.shadow(0.56f);
    town.area({ { -0.52f, 0 }, { -0.56f, 0.4f }, { 0.56f, 0.4f }, { 0.52f, 0 } }, kStone.lighter(0.25f));
    town.area({ { -0.56f, 0.4f }, { -0.4f, 0.54f }, { 0.4f, 0.54f }, { 0.56f, 0.4f }, { 0.4f, 0.3f }, { -0.4f, 0.3f } },
        Paint::hex(0xd9c08a));
    // The middle arch is left out because the door takes its place.
    for (int arch = -3; arch <= 3; ++arch)
        if (arch != 0)
            town.block(arch * 0.14f, 0.05f, 0.035f, 0.16f, kWood.darker(0.4f));
    for (const float x : { -0.48f, -0.24f, 0.24f, 0.48f })
        town.flag(x, 0.42f, 0.3f, cloth);
    town.door(0, 0.07f, 0.2f);
    town.sign(building.sign, 0.32f, 0.13f);
}

void buildGate(Builder& town, const Building& building, int)
{
    const Paint roof = Paint::hex(building.roof);
    town.shadow(0.56f);
    town.block(0, 0, 0.52f, 0.4f, kStone);
    for (int tooth = -4; tooth <= 4; ++tooth)
        town.block(tooth * 0.12f, 0.4f, 0.035f, 0.05f, kStone.lighter(0.1f));
    town.floor(0, 0.42f, 0.27f, 0.16f, roof);
    // The opening is an ink block and a ball of the same half width, 0.12, centred on the block's
    // upper edge, which gives a round arch. Both have to follow the wall that they cover.
    town.block(0, 0, 0.12f, 0.24f, kInk);
    town.ball(0, 0.24f, 0.12f, kInk);
    town.sign(building.sign, 0.38f, 0.11f);
    for (const float side : { -1.0f, 1.0f })
        town.flag(side * 0.47f, 0.42f, 0.36f, roof);
}

void buildTents(Builder& town, const Building& building, int level)
{
    const Paint cloth = Paint::hex(building.roof);
    town.shadow(0.56f);
    for (int post = -6; post <= 6; ++post)
        town.pole({ post * 0.085f, 0.1f }, { post * 0.085f, 0.36f }, 0.016f, kWood);
    for (const float side : { -1.0f, 1.0f }) {
        town.area(
            { { side * 0.34f - 0.2f, 0.02f }, { side * 0.34f, 0.42f }, { side * 0.34f + 0.2f, 0.02f } }, kPlaster);
        town.area({ { side * 0.34f - 0.04f, 0.02f }, { side * 0.34f, 0.2f }, { side * 0.34f + 0.04f, 0.02f } },
            kWood.darker(0.4f));
    }
    town.floor(0, 0.02f, 0.22f, 0.26f, cloth);
    town.door(0.02f, 0.055f, 0.15f);
    town.sign(building.sign, 0.34f, 0.12f);
    // One flag for each level, left and right in turn: the even ones at -0.28 and -0.18, the odd
    // ones at 0.16 and 0.26. Level 3 thus has two on the left and one on the right.
    for (int flag = 0; flag < level; ++flag)
        town.flag((flag % 2 ? 0.16f : -0.28f) + 0.1f * (flag / 2), 0.5f, 0.34f, cloth.lighter(0.2f));
}

/// Beside the work of those who produce something.
void buildHut(Builder& town, const Building& building, int level)
{
    // The callers lay the shadow and draw their work before this, as the hut stands in front of
    // its left part.
    town.floor(-0.34f, 0.06f, 0.17f + 0.02f * level, 0.25f, Paint::hex(building.roof));
    if (level >= 3)
        town.flag(-0.34f, 0.5f, 0.3f, kGold);
}

void buildFarm(Builder& town, const Building& building, int level)
{
    town.shadow(0.62f);
    town.area({ { -0.64f, 0.02f }, { -0.5f, 0.5f }, { 0.5f, 0.5f }, { 0.64f, 0.02f } }, kSoil);
    for (int row = 0; row < 4; ++row)
        for (int stalk = -6; stalk <= 6; ++stalk) {
            const float x = stalk * (0.09f - 0.006f * row), y = 0.38f - 0.11f * row;
            town.pole({ x, y }, { x, y + 0.06f }, 0.016f, Paint::hex(0xe2b84c));
        }
    buildHut(town, building, level);
}

void buildSawmill(Builder& town, const Building& building, int level)
{
    town.shadow(0.62f);
    // Three logs to a layer, 0.11 apart, which is twice their radius, so they touch. Level 4 has
    // seven: three, three and one on top.
    for (int log = 0; log < 3 + level; ++log)
        town.ball(0.24f + 0.11f * (log % 3), 0.08f + 0.11f * (log / 3), 0.055f, kWood.lighter(0.35f));
    town.pole({ -0.6f, 0.05f }, { -0.3f, 0.12f }, 0.04f, kWood);
    buildHut(town, building, level);
}

// The ground for quarry and mine. It brings the shadow, so it has to be their first call. The
// loose stones run from 0.5 to the left; at level 4 there are six, and the last, at -0.1, is
// partly behind the hut.
void pileRocks(Builder& town, int level, Paint rock, Paint ore)
{
    town.shadow(0.62f);
    town.area(
        { { -0.62f, 0.02f }, { -0.5f, 0.42f }, { -0.2f, 0.62f }, { 0.12f, 0.5f }, { 0.4f, 0.66f }, { 0.62f, 0.02f } },
        rock);
    town.area({ { -0.2f, 0.62f }, { -0.08f, 0.3f }, { 0.12f, 0.5f } }, rock.lighter(0.25f));
    for (int stone = 0; stone < 2 + level; ++stone)
        town.ball(0.5f - 0.12f * stone, 0.06f, 0.055f, ore);
}

void buildQuarry(Builder& town, const Building& building, int level)
{
    pileRocks(town, level, kStone, kStone.lighter(0.3f));
    buildHut(town, building, level);
}

void buildMine(Builder& town, const Building& building, int level)
{
    pileRocks(town, level, Paint::hex(0x6d6a70), Paint::hex(0x5a7d9a));
    // The mouth ends at 0.02 + 0.26 = 0.28, the height at which the beam lies across it and juts
    // out 0.02 on either side.
    town.block(0.1f, 0.02f, 0.13f, 0.26f, kInk);
    town.pole({ -0.05f, 0.28f }, { 0.25f, 0.28f }, 0.025f, kWood);
    buildHut(town, building, level);
}

// A new kind of building needs a row here, and a function only if none of these fits. A sign is
// whatever drawSymbol() takes: a pictogram, or a drawing's name as for the two rows of tents.
constexpr Building kBuildings[] = {
    { "hall", &buildHall, 0xc0842c, "👑" },
    { "college", &buildHouse, 0x3f6fa8, "📖" },
    { "league", &buildHouse, 0x7a5aa6, "🤝" },
    { "embassy", &buildHouse, 0x3c8f86, "📜" },
    { "trade", &buildHouse, 0xc07a2e, "⚖" },
    { "school", &buildHouse, 0xa34a3a, "🎯" },
    { "hospital", &buildHouse, 0x5a9a5c, "🌿" },
    { "barracks", &buildTents, 0x8f3f3a, "helmet" },
    { "farm", &buildFarm, 0xb98a3e },
    { "sawmill", &buildSawmill, 0x7d6a42 },
    { "quarry", &buildQuarry, 0x7c8790 },
    { "mine", &buildMine, 0x6d6258 },
    { "recruit", &buildHouse, 0xb5443c, "🎴" },
    { "military", &buildTents, 0x5d6b7e, "spear" },
    { "celebrity", &buildHouse, 0xc79a35, "🌟" },
    { "campaign", &buildGate, 0x9a4b34, "🗺" },
    { "arena", &buildRing, 0xa8763e, "⚔" },
    { "expedition", &buildGate, 0x4d7d4a, "🧭" },
    { "friends", &buildHouse, 0xc66f7e, "💬" },
    { "ranking", &buildHouse, 0x4a6fa5, "🏆" },
    { "council", &buildHouse, 0x8a5a9a, "🏛" },
    { "tag", &buildHouse, 0x3f8a8c, "🏷" },
    { "contend", &buildRing, 0x8f3f5a, "🏅" },
    { "market", &buildHouse, 0xcf8a35, "💰" },
    { "support", &buildHouse, 0x6d8a3e, "🛡" },
    { "hegemony", &buildGate, 0x5b3f8f, "🐉" },
    { "versus", &buildRing, 0x39618f, "🗡" },
};

// `inside` gives a signed distance, negative within the shape. A spot is drawn only if its middle
// is more than its diameter away from the edge, so `count` is the number of tries and not of
// spots.
template <class Inside> void speckle(Canvas& canvas, uint32_t seed, int count, float radius, Paint paint, Inside inside)
{
    std::minstd_rand random(seed);
    for (int i = 0; i < count; ++i) {
        // Braces evaluate from left to right, so x takes its number before y. As arguments of a
        // plain function call the two could be swapped, and the same seed would give another
        // picture.
        const Point part { dice(random), dice(random) }, at = canvas.at(part.x, part.y);
        if (inside(at) < -radius * 2)
            canvas.fill(disc(at, radius), paint);
    }
}

auto oval(const Canvas& canvas, float inset)
{
    return ellipse(canvas.middle(), canvas.width / 2.0f - inset, canvas.height / 2.0f - inset);
}

} // namespace

void paintTree(Canvas& canvas, const Name& name)
{
    Builder town(canvas, false);
    town.shadow(0.3f);
    town.pole({ 0, 0.04f }, { 0, 0.4f }, 0.035f, kWood);
    // The first green stands here twice, so two of five numbers get it. Number 7 gives 7 % 5 = 2,
    // the pink.
    constexpr uint32_t kLeaves[] = { 0x5d9345, 0x5d9345, 0xe59ab0, 0x3f7a4a, 0xd9862f }; // by its number
    const Paint leaves = Paint::hex(kLeaves[name.number % std::size(kLeaves)]);
    for (const Point& place : { Point { -0.17f, 0.45f }, { 0.17f, 0.47f }, { 0, 0.68f }, { 0, 0.5f } })
        town.ball(place.x, place.y, 0.2f, leaves);
    for (const Point& place : { Point { -0.1f, 0.62f }, { 0.08f, 0.76f }, { 0.16f, 0.52f } })
        town.ball(place.x, place.y, 0.035f, leaves.lighter(0.35f));
}

void paintTownBuilding(Canvas& canvas, const Name& name)
{
    const Building& building = choose(kBuildings, name);
    int level = 2; // of what has none
    // The last digit from 1 to 4 wins wherever it stands, and other digits are passed over:
    // "farm3" is level 3 and "farm15" level 1. This also keeps the level in the range that the
    // build functions are laid out for.
    for (const char letter : name.whole)
        if (letter >= '1' && letter <= '4')
            level = letter - '0';
    Builder town(canvas, name.isPressed());
    building.build(town, building, level);
}

void paintMeadow(Canvas& canvas, const Name& name)
{
    const bool isLight = name.has("light");
    canvas.glow(Paint::hex(isLight ? 0xa6c06a : 0x5f8a48), 0.8f);
    const auto inside = oval(canvas, canvas.width * 0.12f);
    speckle(canvas, name.hash, 70, 2, Paint::hex(0x4f7a3c, 0.7f), inside);
    // Another seed than for the grass; with the same one the flowers would land on the first
    // places tried above.
    speckle(canvas, name.hash + 9, 16, 2.6f, Paint::hex(isLight ? 0xfff3c8 : 0xf0b8c8), inside);
}

void paintStreet(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, 1, 22), Paint::hex(name.has("border") ? 0x8a7a58 : 0xd8c596));
}

void paintPond(Canvas& canvas, const Name&)
{
    canvas.fill(oval(canvas, 1), kStone.darker(0.1f));
    canvas.fill(oval(canvas, 10), Paint::hex(0x7fc0d6), Paint::hex(0x3f86ab));
    for (const Point leaf : { canvas.at(0.3f, 0.4f), canvas.at(0.42f, 0.62f), canvas.at(0.7f, 0.45f) }) {
        canvas.fill(disc(leaf, 12), Paint::hex(0x5f9a52));
        canvas.fill(disc(leaf + Point { 3, -4 }, 5), Paint::hex(0xf2b4cc));
    }
}

void paintDrillGround(Canvas& canvas, const Name& name)
{
    const auto whole = box(canvas, 1, 22);
    canvas.fill(whole, Paint::hex(0x9a7c52));
    canvas.fill(box(canvas, 5, 18), Paint::hex(0xd2b682), Paint::hex(0xc4a46c));
    // Tested against the whole ground and not the sand alone, so spots may also fall on the darker
    // rim.
    speckle(canvas, name.hash, 60, 2, Paint::hex(0xa98a5a, 0.7f), whole);
}

void paintField(Canvas& canvas, const Name&)
{
    canvas.fill(box(canvas, 1, 12), Paint::hex(0x6f5232));
    canvas.fill(box(canvas, 4, 9), kSoil.lighter(0.15f), kSoil);
    // The distance is fixed in pixels, so a taller field gets more furrows and not wider ones. At
    // a height of 60 they lie at 18, 32 and 46.
    for (float y = 18; y < canvas.height - 10; y += 14)
        canvas.fill(line({ 14, y }, { canvas.width - 14.0f, y }, 1.6f), kSoil.darker(0.25f));
}

void paintMapCity(Canvas& canvas, const Name& name)
{
    // A name that fits none of the three gets the small city: one floor and a blue roof.
    const bool isCapital = name.fits("build4"), isSeat = name.fits("build2"), isPass = name.fits("build3");
    const Paint roof = Paint::hex(isCapital ? 0xc98a2a : isSeat ? 0xa8483c : isPass ? 0x5d6b7e : 0x44709f);
    Builder city(canvas, name.isPressed());
    if (!isPass) { // the far wall, and the houses in the yard
        city.block(0, 0.4f, 0.47f, 0.13f, kStone.darker(0.15f));
        city.area({ { -0.6f, 0.15f }, { 0.6f, 0.15f }, { 0.47f, 0.42f }, { -0.47f, 0.42f } }, kSoil.lighter(0.3f));
        // `top` leads from floor to floor: a small city has one, a seat two, a capital three. The
        // third ridge comes to about 0.92, still under the picture's upper edge at 0.97, so there
        // is little room for taller floors.
        float top = city.floor(0, 0.34f, 0.2f, 0.15f, roof);
        if (isCapital || isSeat)
            top = city.floor(0, top - 0.02f, 0.14f, 0.11f, roof);
        if (isCapital)
            city.floor(0, top - 0.02f, 0.09f, 0.09f, roof);
        for (const float side : { -1.f, 1.f }) {
            city.floor(side * 0.33f, 0.26f, 0.09f, 0.09f, roof.darker(0.15f));
            city.area(
                { { side * 0.62f, 0.2f }, { side * 0.55f, 0.2f }, { side * 0.44f, 0.53f }, { side * 0.49f, 0.53f } },
                kStone);
        }
    }
    const float wall = isPass ? 0.3f : 0.17f;
    // The teeth start at `wall`, but the wall drawn after them reaches up to `wall` + 0.03 and
    // hides their lower half.
    for (int tooth = -6; tooth <= 6; ++tooth)
        city.block(tooth * 0.08f, wall, 0.024f, 0.06f, kStone);
    city.block(0, 0.03f, 0.6f, wall, kStone);
    for (const float side : { -1.f, 1.f }) {
        // The tower ends at 0.02 + `wall` + 0.09, exactly where its roof begins.
        city.block(side * 0.55f, 0.02f, 0.075f, wall + 0.09f, kStone.lighter(0.1f));
        city.roof(side * 0.55f, wall + 0.11f, 0.105f, 0.09f, roof);
    }
    if (isPass)
        city.floor(0, wall + 0.04f, 0.24f, 0.2f, roof);
    city.door(0.03f, 0.065f, wall * 0.75f);
}

void paintCityYard(Canvas& canvas, const Name& name)
{
    constexpr int kTile = 46, kGrove = 84;
    const Paint grass = Paint::hex(0x6d8a52), paving = kSoil.lighter(0.34f);
    const Point middle = canvas.middle();
    const Point half = canvas.at(0.3f, 0.4f);
    // The yard's outline moved outwards by `more` pixels. The corner radius grows along with it,
    // so the outlines stay parallel around the corners: between 30 and 4 lies a wall 26 wide.
    const auto yard = [=](float more) { return box(middle, { half.x + more, half.y + more }, 90 + more); };
    // One generator serves the trees and then the paving, so an additional draw among the trees
    // would change the shades of all the tiles.
    std::minstd_rand random(name.hash);
    Canvas tree(76, 76);
    paintTree(tree, name);
    canvas.fill(box(canvas, -1, 0), grass.lighter(0.08f), grass.darker(0.16f));
    for (int y = 0; y < canvas.height; y += kGrove)
        for (int x = 0; x < canvas.width; x += kGrove) {
            const Point place { static_cast<float>(x + random() % kGrove), static_cast<float>(y + random() % kGrove) };
            // The draw stands first, so each cell uses up three numbers whether or not a tree fits
            // there. Trees keep 70 pixels away from the yard and 90 from the middle line, which is
            // room for half the road, 52, and half a tree, 38.
            if (random() % 5 < 2 && yard(70)(place) > 0 && std::abs(place.x - middle.x) > 90)
                canvas.stand(tree, place);
        }
    canvas.fill(box(middle, { 52, middle.y + 20 }, 4), paving.darker(0.08f)); // the road through both gates
    canvas.fill(yard(34), kInk.faded(0.55f));
    canvas.fill(yard(30), kStone.lighter(0.12f), kStone.darker(0.12f));
    canvas.fill(yard(4), kInk.faded(0.5f));
    canvas.fill(yard(0), paving.lighter(0.06f), paving.darker(0.1f));
    for (int row = 0; row * kTile < canvas.height; ++row)
        for (int column = 0; column * kTile < canvas.width; ++column) {
            // Odd rows are shifted by half a tile, as in a brick wall: the first tile of row 1 has
            // its middle at 23, 69.
            const Point tile { (column + row % 2 * 0.5f) * kTile, (row + 0.5f) * kTile };
            const float shade = random() % 5 * 0.02f;
            // A tile's middle has to be 30 pixels inside the yard; as half a tile is 21.5, it
            // doesn't run over the straight edges.
            if (yard(-30)(tile) < 0)
                canvas.fill(
                    box(tile, { kTile / 2.0f - 1.5f, kTile / 2.0f - 1.5f }, 5), paving.darker(shade).faded(0.8f));
        }
    for (const float x : { -1.f, 1.f })
        for (const float y : { -1.f, 1.f }) {
            const Point tower { middle.x + x * (half.x - 12), middle.y + y * (half.y - 12) };
            canvas.fill(disc(tower, 39), kStone.lighter(0.2f), kStone.lighter(0.2f), 3);
            canvas.fill(disc(tower, 28), kStone.darker(0.2f));
        }
    canvas.fill(box(canvas, -1, 0), kNight.faded(0.22f)); // so that it stays behind
}
