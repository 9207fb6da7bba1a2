/*
 * Paints what the maps show: islands, dashes of borders and ways, the arrow and sword of a front,
 * wagons and bubbles. An island's outline is a distance function made from the name's hash, so one
 * name keeps one shape. Larger shapes are mostly laid first and smaller ones over them, which
 * leaves rims. Nothing is kept between calls.
 */
#include "Map.h"

/// With bays.
static auto coast(const Canvas& canvas, uint32_t hash, float inset)
{
    const float w = canvas.width / 2.0f, h = canvas.height / 2.0f;
    return [=](Point point) {
        const float x = (point.x - w) / w, y = (point.y - h) / h;
        const float angle = std::atan2(y, x);
        const float shift = (hash % 63) / 10.0f;
        // The waves add up to 0.15 at most, so the radius stays between 0.69 and 0.99. The factors
        // 3, 5 and 11 must be whole numbers: the angle jumps from pi to -pi on the left, and other
        // factors would leave a step in the coast there.
        const float radius = 0.84f + 0.07f * std::sin(angle * 3 + shift) + 0.05f * std::sin(angle * 5 - shift * 2)
            + 0.03f * std::sin(angle * 11 + shift * 3);
        // Negative inside, roughly in pixels. A larger inset shrinks the island, which gives
        // paintLand its rims of about 3 and 5 pixels.
        return (lengthOf({ x, y }) - radius) * std::min(w, h) + inset;
    };
}

void paintLand(Canvas& canvas, const Name& name)
{
    const Paint color = Paint::hex(countryOf(name.number).color);
    canvas.fill(coast(canvas, name.hash, 0), kInk.faded(0.5f));
    canvas.fill(coast(canvas, name.hash, 3), kParchment.mixed(color, 0.3f));
    canvas.fill(coast(canvas, name.hash, 8), color.lighter(0.18f), color.darker(0.2f));
    for (uint32_t hill = 0; hill < 7; ++hill) {
        constexpr float kFarthest = 0.46f; // of the way to the edge: no bay reaches a hill
        const float angle = ((name.hash >> hill * 3) % 63) / 10.0f;
        // The root spreads the hills evenly over the area instead of crowding them in the middle.
        // The largest value is 0.46 * sqrt(49 / 50), some 0.455, well within the narrowest coast
        // of 0.69.
        const float distance = kFarthest * std::sqrt(((name.hash >> (hill * 2 + 5)) % 50) / 50.0f);
        const float x = canvas.width / 2.0f * (1 + distance * std::cos(angle));
        const float y = canvas.height / 2.0f * (1 + distance * std::sin(angle));
        canvas.fill(polygon({ { x - 12, y + 8 }, { x, y - 10 }, { x + 12, y + 8 } }), color.lighter(0.35f).faded(0.8f),
            color.darker(0.25f).faded(0.8f));
    }
}

void paintBorderDash(Canvas& canvas, const Name&)
{
    const Paint blue = Paint::hex(0x2f8cff);
    const float width = canvas.width, middle = canvas.height / 2.0f;
    // Negative below the middle, so the glow fills the lower half only.
    canvas.fill([=](Point p) { return middle - p.y; }, blue.faded(0.95f), blue.faded(0));
    canvas.fill(line({ 7, middle }, { width - 7, middle }, 6.5f), blue.darker(0.25f));
    canvas.fill(line({ 7, middle }, { width - 7, middle }, 3.5f), blue.lighter(0.75f));
}

void paintGatherDash(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, -1, 0), Paint::hex(name.has("enemy") ? 0xd8382c : 0x2672e0));
}

void paintFrontArrow(Canvas& canvas, const Name&)
{
    const float w = canvas.width, h = canvas.height;
    const auto arrow = polygon({ { 4, h * 0.5f }, { w * 0.66f, h * 0.3f }, { w * 0.6f, h * 0.06f }, { w - 5, h * 0.5f },
        { w * 0.6f, h * 0.94f }, { w * 0.66f, h * 0.7f } });
    canvas.fill(arrow, Paint::hex(0xff7a45), Paint::hex(0xd22f22), 3, Paint::hex(0x5a1410));
}

void paintFrontBlade(Canvas& canvas, const Name&)
{
    const float x = canvas.width / 2.0f, h = canvas.height;
    const Paint steel = Paint::hex(0xcfd8e0);
    canvas.fill(polygon({ { x, 3 }, { x + 9, 20 }, { x + 8, h * 0.74f }, { x - 8, h * 0.74f }, { x - 9, 20 } }),
        steel.lighter(0.3f), steel, 2.5f);
    canvas.fill(line({ x, h * 0.76f }, { x, h - 9 }, 5), kBronze.lighter(0.3f), kBronze, 2.5f);
    canvas.fill(line({ 8, h * 0.75f }, { 2 * x - 8, h * 0.75f }, 4.5f), kGold.lighter(0.3f), kGold, 2.5f);
}

void paintWagon(Canvas& canvas, const Name& name)
{
    const Paint wood = Paint::hex(0x8a5f36), cloth = findColor(name).value_or(kParchment);
    const bool isTreasure = name.has("treasure");
    const Paint load = isTreasure ? kGold.lighter(0.2f) : Paint::hex(0xd9c08a);
    const float size = canvas.width;
    // Heights are scaled by the width too, so the wheel stays round. It ends at 0.57 + 0.155 =
    // 0.725 of the width: 69.6 pixels down when the cart is 96 wide.
    const auto block = [&](Point middle, Point half, float radius, Paint paint) {
        canvas.fill(box(middle * size, half * size, radius * size), paint.lighter(0.15f), paint.darker(0.15f), 1.5f);
    };
    block({ 0.8f, 0.46f }, { 0.18f, 0.012f }, 0.01f, wood);
    if (isTreasure)
        block({ 0.38f, 0.22f }, { 0.22f, 0.16f }, 0.06f, load);
    else
        for (const Point sack : { Point { 0.38f, 0.14f }, { 0.24f, 0.27f }, { 0.52f, 0.27f } })
            block(sack, { 0.13f, 0.1f }, 0.09f, load);
    // Drawn after the load, so the side of the cart hides its lower edge; the wheel then covers
    // the side.
    block({ 0.38f, 0.42f }, { 0.33f, 0.09f }, 0.02f, cloth);
    block({ 0.38f, 0.57f }, { 0.155f, 0.155f }, 0.155f, wood);
    block({ 0.38f, 0.57f }, { 0.04f, 0.04f }, 0.04f, kGold);
}

void paintBubble(Canvas& canvas, const Name& name)
{
    const Paint color = findColor(name).value_or(kGold);
    canvas.fill(box(canvas, 2, 999), color.lighter(0.6f).faded(0.4f), color.faded(0.12f));
    canvas.fill(ring(canvas, 1, 999, 3), color.lighter(0.6f).faded(0.9f), color.faded(0.7f));
}
