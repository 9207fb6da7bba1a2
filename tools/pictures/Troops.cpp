/*
 * Paints a cart and a clear ball from simple shapes, in colours that the name can choose. Both
 * painters build up layers from back to front, so the cart's load has to come before the side that
 * hides its foot, and the wheel after both.
 */
#include "Troops.h"

void paintWagon(Canvas& canvas, const Name& name)
{
    const Paint wood = Paint::hex(0x8a5f36);
    Paint cloth = kParchment;
    findColor(name, cloth);
    const Paint load = name.has("treasure") ? kGold.lighter(0.2f) : Paint::hex(0xd9c08a);
    const float size = static_cast<float>(canvas.width);
    // Both axes count in parts of the width.
    const auto block = [&](float x, float y, Point half, float radius, Paint paint) {
        const auto shape = [=](Point p) {
            return boxDistance(p, { x * size, y * size }, { half.x * size, half.y * size }, radius * size);
        };
        // The same shape grown by 1.5 pixels lies underneath and shows as an outline.
        canvas.fill([=](Point p) { return shape(p) - 1.5f; }, kInk);
        canvas.fill(shape, paint.lighter(0.15f), paint.darker(0.15f));
    };
    block(0.8f, 0.46f, { 0.18f, 0.012f }, 0.01f, wood);
    if (name.has("treasure"))
        block(0.38f, 0.22f, { 0.22f, 0.16f }, 0.06f, load);
    else
        for (const Point sack : { Point { 0.38f, 0.14f }, { 0.24f, 0.27f }, { 0.52f, 0.27f } })
            block(sack.x, sack.y, { 0.13f, 0.1f }, 0.09f, load);
    block(0.38f, 0.42f, { 0.33f, 0.09f }, 0.02f, cloth);
    // With a radius equal to both halves the block becomes a circle.
    block(0.38f, 0.57f, { 0.155f, 0.155f }, 0.155f, wood);
    block(0.38f, 0.57f, { 0.04f, 0.04f }, 0.04f, kGold);
}

void paintBubble(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    canvas.fill(box(canvas, 2, 999), color.lighter(0.6f).faded(0.4f), color.faded(0.12f));
    canvas.fill(ring(canvas, 1, 999, 3), color.lighter(0.6f).faded(0.9f), color.faded(0.7f));
}
