/*
 * Paints small pictures of scenery and whole views made of them: a wide scene, a map from above, a
 * battlefield. The words of a name pick rows from tables of light, land and things, its text lists
 * places, and its hash seeds the random numbers, so the order of the scatter calls is part of the
 * picture. Small canvases are painted first and then stood on the large one by their feet. Nothing
 * is depth-tested, so whatever is nearer must be painted later. Shapes passed to fill are
 * functions that turn negative inside.
 */
#include "Scenes.h"

#include "Battle.h"
#include "Game/World/Spline.h"
#include "Pen.h"
#include "Town.h"

#include <sstream>
#include <stdexcept>

// Tree names go to paintTree. For other names the table rows that fit are drawn in table order,
// and if none fits, the canvas stays as it was.
void paintScenery(Canvas& canvas, const Name& name)
{
    constexpr struct {
        std::string_view words, pieces; // in a square whose sides are 100 long, on its lower edge
    } kScenery[] = {
        { "mountain",
            "rock area -48,50 -48,50 -24,26 -24,26 -17,28 -17,28 0,-1 0,-1 48,50 48,50; "
            "shade area 0,-1 0,-1 17,22 17,22 24,21 24,21 48,50 48,50 11,50 11,50; "
            "snow area 0,-1 0,-1 -10,16 -10,16 0,18 0,18 5,13 5,13 11,14 11,14" },
        { "fir", "wood half 3,30 3,50; own half 0,0 31,36; own half 0,-24 23,12; own half 0,-46 15,-10" },
        { "palm",
            "wood area -9,50 -2,-20 3,-20 -2,50; own pair 0,-18 -20,-38 -40,-6 -18,-20; own area 0,-18 -10,-42 "
            "10,-46" },
        { "tuft", "grass area -40,-20 0,50 40,-30 5,20" },
        { "city",
            "wall half 44,16 44,50; ink half 10,28 10,50; own half 32,2 58,20; wall half 27,-16 27,4; "
            "own half 20,-30 40,-10" },
        { "tent", "own half 0,-30 50,50; dark half 0,0 13,50" },
        { "ship",
            "wood half 2,-45 2,40; own area -32,16 -25,-34 25,-34 38,16; "
            "wood area -50,20 -50,20 -34,50 -34,50 32,50 32,50 52,16 52,16 36,32 36,32" },
        { "banner", "wood half 2,-45 2,50; own area 2,-45 30,-28 2,-12" },
        { "lantern", "wood line 3 0,-10 0,46; red line 16 0,-24; gold line 3 -9,-42 9,-42" },
        { "signpost board",
            "wood line 5 0,-40 0,46; wall half 40,-34 40,2; ink lines 1 0,-25 26,-25; ink lines 1 0,-16 26,-16; "
            "ink lines 1 0,-7 26,-7" },
        { "herbs",
            "leaf line 13 0,-30; grass lines 13 30,-30; grass line 13 0,0; leaf lines 13 30,0; leaf line 13 0,30; "
            "grass lines 13 30,30" },
        { "bird_up", "snow pair 0,10 -2,-12 40,-42 74,-44 42,-6; snow line 13 0,6" },
        { "bird_down", "snow pair 0,6 -2,-14 42,-10 74,40 36,16; snow line 13 0,0" },
        { "hammer", "wood line 5 0,-20 0,46; steel half 30,-46 30,-18" },
        { "heal", "leaf half 14,-44 14,-44 14,-14 14,-14 44,-14 44,-14 44,14 44,14 14,14 14,14 14,44 14,44" },
    };
    if (name.has("tree"))
        return paintTree(canvas, name);
    // The drawing square takes 97 hundredths of the height, so its lower edge, y = 50 in the
    // table, lies at 93.12 on a canvas 96 high. Pieces called "own" get the colour found in the
    // name, or parchment if it has none.
    const float size = canvas.height * 0.97f;
    const Pen pen { .canvas = canvas,
        .middle = { canvas.width / 2.0f, size / 2 },
        .unit = size / 100,
        .outlined = { { "own", findColor(name).value_or(kParchment) }, { "wall", kParchment }, { "ink", kInk },
            { "wood", Paint::hex(0x8a5a34) }, { "dark", Paint::hex(0x5a3a22) }, { "grass", Paint::hex(0x5d8040) },
            { "rock", Paint::hex(0x8b8fa0) }, { "shade", Paint::hex(0x6f7280) }, { "snow", Paint::hex(0xf4f7fa) },
            { "leaf", Paint::hex(0x5fae64) }, { "red", Paint::hex(0xe0563a) }, { "gold", kGold },
            { "steel", Paint::hex(0xb9c2ca) } },
        .border = 1.4f,
        .relief = 0.12f };
    // There is no break, so if a name fits several rows, the later one is drawn over the earlier.
    for (const auto& [words, pieces] : kScenery)
        if (name.fits(words))
            pen.draw(pieces);
}

namespace {

constexpr Paint kWater = Paint::hex(0x4f9cc0);
constexpr Paint kPlanks = Paint::hex(0xad8c70);

// Twice the dusk serves as an opacity for stars and lamps, so it must stay at 0.5 or below: night
// gives 0.84, and noon gives 0, which hides both.
constexpr struct Light {
    std::string_view words;
    uint32_t zenith, horizon, sun;
    float sunHeight; // from the upper edge
    uint32_t air;
    float dusk; // how much of the air's colour lies on what is near; lamps and stars shine as much
} kLights[] = {
    { "night", 0x0b1538, 0x47659f, 0xf6f0d0, 0.19f, 0x223668, 0.42f },
    { "evening", 0x3d3a78, 0xfda85a, 0xffe6a0, 0.37f, 0xc8705c, 0.12f },
    { "dawn", 0x6f9bd0, 0xffe0b8, 0xfff6d0, 0.32f, 0xe8bca4, 0.05f },
    { "noon", 0x4a98d8, 0xcdeaf2, 0xfffbe6, 0.2f, 0xa8cfe4, 0 },
};

// The two tree names are handed to paintScenery, so they need words that it knows. Desert repeats
// its palm because grow expects exactly two kinds.
constexpr struct Land {
    std::string_view words;
    uint32_t ground, road;
    const char* trees[2];
} kLands[] = {
    { "snow", 0xdbe5ec, 0xb3a898, { "fir white", "fir green" } },
    { "autumn", 0xc2a050, 0xe2c994, { "tree4", "fir green" } },
    { "forest", 0x6a9650, 0xc9b27c, { "fir green", "tree3" } },
    { "desert", 0xdcbc7c, 0xf2dfb2, { "palm green", "palm green" } },
    { "meadow", 0x8db557, 0xe2cd98, { "tree1", "fir green" } },
};

/// Three ranks with banners: the red ones march to the left.
void paintArmy(Canvas& canvas, const Name& name)
{
    // A fixed distance in pixels: a wider canvas gets more men, not larger ones. At a width of 500
    // the men stand at 46, 92 and so on to 414, nine to a rank, with banners at 46, 230 and 414.
    constexpr int kStep = 46;
    const bool isRed = name.has("red");
    Canvas banner(80, 88);
    paintScenery(banner, Name(isRed ? "banner red" : "banner blue"));
    // Banners go first, with their feet above those of the ranks, so that the men cover the poles.
    for (int x = kStep; x < canvas.width - kStep; x += 4 * kStep)
        canvas.stand(banner, { static_cast<float>(x), canvas.height - 48.f });
    // From rank to rank the feet move 12 to the right and 16 down, to 28 and 12 above the lower
    // edge and then 4 below it. The last rank is the nearest and covers the others.
    for (int rank = 0; const char* arm : { "spear", "rider", "sword" }) {
        Canvas man(96, 96);
        paintSoldier(man, Name(std::string(arm) + (isRed ? "_run_r_u_2" : "_run_b_d_2")));
        for (int x = kStep; x < canvas.width - kStep; x += kStep)
            canvas.stand(man, { x + rank * 12.f, canvas.height - 28 + rank * 16.f });
        ++rank;
    }
}

// The word must match exactly, so "redtent" needs its own row. What is shown is the name passed to
// the painter, and the sizes are multiplied by View::scaleAt.
constexpr struct Thing {
    const char* word;
    void (*paint)(Canvas& canvas, const Name& name);
    const char* shows;
    float width, height; // where it is nearest, in heights of the scene
} kThings[] = {
    { "capital", &paintMapCity, "build4", 1.1f, 0.8f },
    { "town", &paintMapCity, "build2", 0.8f, 0.58f },
    { "fort", &paintMapCity, "build3", 0.7f, 0.5f },
    { "farm", &paintTownBuilding, "farm3", 0.42f, 0.32f },
    { "house", &paintTownBuilding, "hospital1", 0.4f, 0.32f },
    { "camp", &paintTownBuilding, "military3", 0.44f, 0.34f },
    { "tent", &paintScenery, "tent", 0.2f, 0.17f },
    { "redtent", &paintScenery, "tent red", 0.2f, 0.17f },
    { "ship", &paintScenery, "ship", 0.4f, 0.36f },
    { "redship", &paintScenery, "ship red", 0.4f, 0.36f },
    { "army", &paintArmy, "", 0.8f, 0.2f },
    { "redarmy", &paintArmy, "red", 0.8f, 0.2f },
};

/// Spread from left to right, at any height between the two; the highest first.
std::vector<Point> scatter(int count, Point from, Point to, std::minstd_rand& random)
{
    // The width is cut into as many strips as there are points, and point i falls in strip i: with
    // 5 points over 1000, the third lies between 400 and 600. This avoids large gaps without
    // looking regular.
    std::vector<Point> places;
    for (int i = 0; i < count; ++i)
        places.push_back(
            { from.x + (to.x - from.x) * (i + dice(random)) / count, from.y + (to.y - from.y) * dice(random) });
    // Callers stand pictures in this order, so a lower foot covers a higher one. Erasing points
    // afterwards keeps the order intact.
    std::ranges::stable_sort(places, {}, &Point::y);
    return places;
}

/// Trees and the like: two kinds in turn.
void grow(Canvas& canvas, const char* const (&kinds)[2], float size, const std::vector<Point>& feet,
    Paint air = { 0, 0, 0, 0 })
{
    // Both kinds are painted once and then stamped on the feet, so hundreds of trees cost two
    // paintings. The kinds alternate in the order of the feet, which after scatter means by depth
    // and not from left to right.
    const int side = static_cast<int>(size);
    Canvas pictures[] = { Canvas(side, side), Canvas(side, side) };
    for (int i = 0; i < 2; ++i)
        paintScenery(pictures[i], Name(kinds[i]));
    for (size_t i = 0; i < feet.size(); ++i)
        canvas.stand(pictures[i % 2], feet[i], air);
}

/// Round spots: flowers, stars, or the steps of a road.
void paintSpots(Canvas& canvas, const std::vector<Point>& places, float radius, Paint paint)
{
    Canvas spot(static_cast<int>(radius * 2), static_cast<int>(radius * 2));
    spot.fill(box(spot, 0, radius), paint);
    // The foot of a picture is its lower edge, so adding the radius puts the middle of the spot on
    // the place.
    for (const Point& place : places)
        canvas.stand(spot, { place.x, place.y + radius });
}

// --- A scene

/// The farther something is, the higher is its foot.
struct View {
    struct Placed {
        const Thing* thing;
        Point foot;
    };
    // View is built from a canvas and a name alone, and the other members are initialised in the
    // order they are declared. Name must therefore precede light, land and random, and h must
    // precede horizon.
    Canvas& canvas;
    const Name& name;
    const Light& light = choose(kLights, name);
    const Land& land = choose(kLands, name);
    const float w = canvas.width, h = canvas.height;
    const float horizon = 0.42f * h;
    std::minstd_rand random { name.hash };
    // Filled by paint() before any ground is drawn, in the order of the text and without sorting.
    // The first entry also decides where the road ends.
    std::vector<Placed> things = {}; // the farthest first

    /// The farther something is, the smaller it is, and the more it takes the air's colour.
    float scaleAt(float y) const { return 0.25f * h + (y - horizon) * 1.5f; }
    // The haze grows from 0.75 h upwards: at the horizon it adds 0.33 * 0.9, about 0.3, to the
    // dusk, and further down the dusk alone remains.
    Paint airAt(float y) const { return Paint::hex(light.air, light.dusk + std::max(0.75f - y / h, 0.f) * 0.9f); }
    // Mixes plain paints by the same share as the pictures get, so that a ground matches what
    // stands on it.
    Paint through(Paint paint, float y) const { return paint.mixed(Paint::hex(light.air), airAt(y).a); }

    /// How far a point lies beside the road, which winds from the lower edge to the farthest place.
    float besideRoad(Point point) const
    {
        // Without things the goal lies below the picture, so the points of the canvas count as
        // above it and get h, far from a road: none is painted.
        const Point goal = things.empty() ? Point { 0, 2 * h } : things[0].foot;
        const float way = (point.y - goal.y) / (h - goal.y);
        // Way is 0 at the goal and 1 at the lower edge, where the road arrives at about 0.44 w.
        // Its half width grows from 0.006 h to 0.042 h, in a scene 750 high from 4.5 to 31.5
        // pixels, and the result is negative on the road.
        const float middle = goal.x * (1 - way) + w * way * (0.4f + 0.09f * std::sin(way * 9));
        return point.y < goal.y ? h : std::abs(point.x - middle) - (0.006f + 0.036f * way) * h;
    }
    bool isTaken(Point foot) const
    {
        return besideRoad(foot) < 0.06f * h
            || std::ranges::any_of(
                things,
                [&](const Placed& placed) {
                    // Half the thing's width at its distance, plus some room for the tree. A
                    // capital at a height of 48 in a scene 750 high has a scale of 255, which
                    // gives 140 + 37.5, about 178 pixels to either side.
                    const float room = placed.thing->width * scaleAt(placed.foot.y) / 2 + 0.05f * h;
                    // Trees farther down are refused at any distance, since later grounds are
                    // painted over the thing and their trees would hide it. Trees well behind it
                    // may stay.
                    return std::abs(foot.x - placed.foot.x) < room && foot.y > placed.foot.y - 0.04f * h;
                });
    }
    void paintSky()
    {
        const Paint zenith = Paint::hex(light.zenith), low = Paint::hex(light.horizon);
        // The sky reaches 0.05 h below the horizon because the first ridge may dip by 0.036 h, and
        // no gap may show there.
        const auto sky = [this](Point p) { return p.y - horizon - 0.05f * h; };
        // The gradient spans the whole canvas, so its lower colour is pushed beyond the horizon's
        // by 1 / 0.42, about 2.38, to arrive at that colour just at the horizon.
        canvas.fill(sky, zenith, zenith.mixed(low, h / horizon));
        canvas.fill(sky, zenith, zenith.faded(1 - h / horizon)); // so that the light stays low
        paintSpots(canvas, scatter(150, {}, { w, horizon }, random), 1.5f, Paint::hex(light.sun, light.dusk * 2));
        // From the largest disc to the smallest: three faint ones build up the glow, and the last,
        // below 0.1, is the solid sun.
        for (const float radius : { 0.28f, 0.19f, 0.12f, 0.065f })
            paintSpots(canvas, { { w * 0.46f, light.sunHeight * h } }, radius * h,
                Paint::hex(light.sun, radius < 0.1f ? 1 : 0.13f));

        // The puffs are centred on the lower edge of the cloud's canvas, which cuts them in half
        // and gives the cloud a flat underside.
        Canvas cloud(static_cast<int>(h * 0.28f), static_cast<int>(h * 0.08f));
        for (const Point& puff : { Point { 0.12f, 0.03f }, { 0.07f, 0.035f }, { 0.14f, 0.07f }, { 0.21f, 0.045f } })
            paintSpots(cloud, { { puff.x * h, 0.08f * h } }, puff.y * h,
                low.mixed(zenith, light.dusk).lighter(0.3f - light.dusk / 2));
        for (const Point& place : scatter(5, { 0, 0.14f * h }, { w, 0.34f * h }, random))
            canvas.stand(cloud, place);
        // The feet of the mountains lie at least 0.05 h below the horizon, so the first ground,
        // painted next, hides them.
        const std::vector<Point> range = scatter(8, { 0, horizon + 0.05f * h }, { w, horizon + 0.09f * h }, random);
        grow(canvas, { "mountain", "mountain" }, 0.34f * h, range, airAt(horizon));
    }
    // Fills everything from the ridge down to the lower edge, so the grounds must come from the
    // farthest to the nearest, each covering the lower part of the one before. Water has no swell
    // and so gets a straight edge.
    void paintGround(float top, bool isWater)
    {
        const Paint ink = through(kInk, top);
        const Paint color // water mirrors the sky
            = isWater ? kWater.mixed(Paint::hex(light.zenith), 0.45f) : through(Paint::hex(land.ground), top);
        const Paint road = through(isWater ? kPlanks : Paint::hex(land.road), top);
        const float shift = random() % 9, swell = isWater ? 0 : 0.024f * h;
        std::vector<float> ridge(canvas.width);
        for (int x = 0; x < canvas.width; ++x)
            ridge[x] = top + swell * (std::sin(x / h * 2.3f + shift) + 0.5f * std::sin(x / h * 5.1f - shift));
        // Negative below the ridge. The column is looked up by x, so this may be asked only about
        // points inside the canvas.
        const auto above = [&](Point p) { return ridge[static_cast<size_t>(p.x)] - p.y; };
        canvas.fill(above, color.lighter(0.05f), color.darker(0.1f));
        // Lightens the strip of 12 pixels just below the ridge, where the inner value runs from 0
        // to -12.
        canvas.fill([&](Point p) { return std::abs(above(p) + 6) - 6; }, color.lighter(0.2f));
        canvas.fill(rim(above, 1), ink);
        const std::vector<Point> flowers = scatter(60, { 0, top + 0.05f * h }, { w, h }, random);
        if (!isWater)
            paintSpots(canvas, flowers, h / 300, color.lighter(0.6f));
        // The larger of two distances is where both shapes overlap, which keeps the road from
        // rising above the ridge. The ink is wider by 2 pixels, or by 7 at the sides of a bridge,
        // and the road painted over it leaves that as a border.
        canvas.fill([&](Point p) { return std::max(besideRoad(p) - (isWater ? 7 : 2), above(p)); }, ink);
        canvas.fill([&](Point p) { return std::max(besideRoad(p), above(p)); }, road);
    }
    void paintThing(const Placed& placed)
    {
        const auto& [thing, foot] = placed;
        // The scale is 0.34 h for a foot at 48 and exactly h at 92, so a capital in a scene 750
        // high is about 280 wide at the first and 825 at the second.
        const float size = scaleAt(foot.y);
        Canvas picture(static_cast<int>(thing->width * size), static_cast<int>(thing->height * size));
        thing->paint(picture, Name(thing->shows));
        canvas.stand(picture, foot, airAt(foot.y));
        Canvas lamp(picture.width / 2, picture.height / 2); // before the door
        lamp.glow(Paint::hex(0xffc860), light.dusk * 2);
        canvas.stand(lamp, { foot.x, foot.y + 0.02f * h });
    }
    void paint()
    {
        // The whole text is read before anything is painted, so an unknown word or a missing
        // number throws and leaves the canvas untouched. In a picture of 1000 x 500, "capital 70
        // 48" gets its foot at 700, 240.
        std::istringstream text(name.text); // "capital 70 48 army 40 80"
        Point foot {};
        for (std::string word; text >> word;) {
            const auto* thing = std::ranges::find(kThings, word, &Thing::word);
            if (thing == std::end(kThings) || !(text >> foot.x >> foot.y))
                throw std::runtime_error('"' + word + "\" is nothing that has a place in a scene");
            things.push_back({ thing, { foot.x / 100 * w, foot.y / 100 * h } });
        }
        // Four grounds need five bounds. A thing is painted with the ground whose span holds its
        // foot, so a foot outside 42 to 120 hundredths of the height is not painted. The last
        // bound lies beyond the picture to take in feet at its lower edge.
        const float grounds[] = { horizon, 0.5f * h, 0.6f * h, 0.73f * h, 1.2f * h };
        paintSky();
        for (int i = 0; i < 4; ++i) {
            const float top = grounds[i], end = grounds[i + 1];
            const bool isWater = i == 1 && name.has("river");
            std::vector<Point> woods
                = scatter(isWater ? 0 : 28, { 0, top + 0.03f * h }, { w, (top + end) / 2 }, random);
            // Must follow the reading of the things, as isTaken asks for their places and for the
            // road that leads to the first.
            std::erase_if(woods, [this](Point foot) { return isTaken(foot); });
            paintGround(top, isWater);
            grow(canvas, land.trees, 0.24f * scaleAt(top), woods, airAt(top));
            for (const Placed& placed : things)
                if (placed.foot.y >= top && placed.foot.y < end)
                    paintThing(placed);
        }
    }
};

// --- Land from above

constexpr int kSteps = 600; // of a way: so small that round spots make an even line

// Gives either no points or exactly kSteps of them, and paintTerrain relies on that when it picks
// ships by index. The last step is 599 / 600, just short of the end.
std::vector<Point> wayThrough(const std::vector<Point>& places)
{
    Spline spline;
    for (const Point& place : places)
        spline.addPoint({ place.x, place.y });
    std::vector<Point> way;
    for (int step = 0; step < kSteps && !places.empty(); ++step) {
        const engine::Vec2 at = spline.interpolate(step * 1.0f / kSteps);
        way.push_back({ at.x, at.y });
    }
    return way;
}

// An empty way is 1e9 away, so a map without a river gets no bridges and loses no trees to it.
float distanceTo(const std::vector<Point>& way, Point from)
{
    float nearest = 1e9f;
    for (const Point& point : way)
        nearest = std::min(nearest, distance(from, point));
    return nearest;
}

/// "[200,270][400,300]" on a screen of 1334 x 750, in the middle of the picture.
std::vector<Point> readPlaces(const std::string& list, Point middle)
{
    constexpr size_t kMostPlaces = 10; // of a chapter
    std::vector<Point> places;
    std::istringstream text(list);
    char sign;
    // The brackets and the comma are read as single characters and not compared. Heights count
    // from below: on a canvas of 1334 x 750, "[200,270]" becomes 200, 480. Reading ends quietly at
    // the first place that is incomplete.
    for (Point place {}; places.size() < kMostPlaces && text >> sign >> place.x >> sign >> place.y >> sign;)
        places.push_back({ middle.x + place.x - 667, middle.y + 375 - place.y });
    return places;
}

/// Crosses the road on its way there and back.
std::vector<Point> riverBetween(const std::vector<Point>& places)
{
    // Needs at least nine places, still numbered as in the text. The outer two points are carried
    // past both crossings, so that the river runs off the picture: with crossings at heights 200
    // and 500 they lie at -250 and 1040.
    const Point upper = between(places[7], places[8], 0.5f), lower = between(places[1], places[2], 0.5f);
    const Point bend = between(upper, lower, 0.5f);
    return wayThrough(
        { between(upper, lower, -1.5f), upper, { bend.x + 50, bend.y }, lower, between(upper, lower, 2.8f) });
}

} // namespace

void paintScene(Canvas& canvas, const Name& name) { View { canvas, name }.paint(); }

void paintTerrain(Canvas& canvas, const Name& name)
{
    constexpr float kRoom = 100; // around a place
    const Land& land = choose(kLands, name);
    const Paint ground = Paint::hex(land.ground), edge = ground.darker(0.45f);
    const float w = canvas.width, h = canvas.height;
    std::minstd_rand random(name.hash);

    std::vector<Point> places = readPlaces(name.text, canvas.middle()), river, bridges;
    // The river comes before the insertion below, which would shift the indexes that riverBetween
    // uses.
    if (name.has("river") && places.size() > 8)
        river = riverBetween(places);
    // With the first two places at x = 300 and 400, the road starts at 100, two such distances
    // before the first.
    if (places.size() > 1) // the road comes from beyond the edge
        places.insert(places.begin(), between(places[0], places[1], -2));
    const std::vector<Point> road = wayThrough(places);
    // The river's spots have a radius of 36, so planks begin a little before the bank, at 40.
    std::ranges::copy_if(road, std::back_inserter(bridges), [&](Point step) { return distanceTo(river, step) < 40; });

    canvas.fill(box(canvas, -1, 0), ground.lighter(0.04f), ground.darker(0.1f));
    paintSpots(canvas, scatter(120, {}, { w, h }, random), 3, ground.lighter(0.6f));
    grow(canvas, { "tuft", "tuft" }, 13, scatter(160, {}, { w, h }, random), ground.darker(0.2f).faded(0.8f));
    // Each colour runs the whole way before the next begins. Done spot by spot, the dark rim of
    // one step would cover the water of the step before.
    paintSpots(canvas, river, 36, edge);
    paintSpots(canvas, river, 33, kWater);
    paintSpots(canvas, river, 14, kWater.lighter(0.12f));
    // An empty river has no steps to index. Otherwise the ships ride at steps 100, 300 and 500.
    if (!river.empty())
        grow(canvas, { "ship", "ship" }, 66, { river[kSteps / 6], river[kSteps / 2], river[kSteps * 5 / 6] });
    paintSpots(canvas, road, 19, edge);
    paintSpots(canvas, road, 16, Paint::hex(land.road));
    paintSpots(canvas, bridges, 23, kInk);
    paintSpots(canvas, bridges, 20, kPlanks);

    const auto findRoom = [&](int count, float size) {
        // Feet may lie up to 60 below the picture, so that tops still show along its lower edge.
        std::vector<Point> feet = scatter(count, {}, { w, h + 60 }, random);
        std::erase_if(feet, [&](Point foot) {
            const Point middle { foot.x, foot.y - size / 2 };
            // Measured from the middle of the picture, not from its foot. A mountain of 150 keeps
            // 175 from places, 91 from the road and 111 from the river; a tree of 76 keeps 138, 54
            // and 74.
            return distanceTo(places, middle) < kRoom + size / 2 || distanceTo(road, middle) < size / 2 + 16
                || distanceTo(river, middle) < size / 2 + 36;
        });
        return feet;
    };
    grow(canvas, { "mountain", "mountain" }, 150, findRoom(60, 150));
    grow(canvas, land.trees, 76, findRoom(240, 76));
}

void paintBattlefield(Canvas& canvas, const Name& name)
{
    const Land& land = choose(kLands, name);
    const Paint ground = Paint::hex(land.ground);
    const float w = canvas.width, h = canvas.height;
    std::minstd_rand random(name.hash);
    canvas.fill(box(canvas, -1, 0), ground.darker(0.25f), ground.darker(0.08f));
    Canvas bare(320, 110); // the middle is trodden
    bare.glow(Paint::hex(land.road), 0.2f);
    // The patches are faint and overlap, so the ground grows barer where many of them meet.
    for (const Point& place : scatter(90, { 0, 0.45f * h }, { w, 0.8f * h }, random))
        canvas.stand(bare, place);
    grow(canvas, { "tuft", "tuft" }, 13, scatter(200, {}, { w, h }, random), ground.darker(0.2f).faded(0.8f));
    std::vector<Point> woods = scatter(330, { 0, 0.04f * h }, { w, 1.1f * h }, random);
    // Leaves trees along the upper and lower edges: at a height of 750, feet between 165 and 727.5
    // go, and the field stays open.
    std::erase_if(woods, [h](Point foot) { return foot.y > 0.22f * h && foot.y < 0.97f * h; });
    grow(canvas, land.trees, 96, woods);
}
