/*
 * Four painters fill shapes fitted to the size of the canvas they are given; an outline is filled
 * before the narrower shape on top of it, so that its edge stays visible.
 */
#include "Front.h"

void paintBorderDash(Canvas& canvas, const Name&)
{
    const Paint blue = Paint::hex(0x2f8cff);
    const float width = static_cast<float>(canvas.width), middle = static_cast<float>(canvas.height) / 2;
    // Inside is below the middle, where the distance turns negative. The fade runs over the full
    // height, so the light starts near half of 0.95.
    canvas.fill([=](Point p) { return middle - p.y; }, blue.faded(0.95f), blue.faded(0));
    const auto line = [=](Point p) { return segmentDistance(p, { 7, middle }, { width - 7, middle }, 6.5f); };
    canvas.fill(line, blue.darker(0.25f));
    // Adding 3 shrinks the radius from 6.5 to 3.5, which leaves a darker rim.
    canvas.fill([=](Point p) { return line(p) + 3; }, blue.lighter(0.75f));
}

void paintFrontArrow(Canvas& canvas, const Name&)
{
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const std::vector<Point> corners { { 4, h * 0.5f }, { w * 0.66f, h * 0.3f }, { w * 0.6f, h * 0.06f },
        { w - 5, h * 0.5f }, { w * 0.6f, h * 0.94f }, { w * 0.66f, h * 0.7f } };
    // Taking off 3 grows the arrow by 3 pixels for its dark edge.
    canvas.fill([&](Point p) { return polygonDistance(p, corners) - 3; }, Paint::hex(0x5a1410));
    canvas.fill([&](Point p) { return polygonDistance(p, corners); }, Paint::hex(0xff7a45), Paint::hex(0xd22f22));
}

void paintGatherDash(Canvas& canvas, const Name& name)
{
    // A constant -1 counts as inside everywhere, so each pixel is fully covered.
    canvas.fill([](Point) { return -1.f; }, Paint::hex(name.has("enemy") ? 0xd8382c : 0x2672e0));
}

void paintBlade(Canvas& canvas, const Name&)
{
    const float x = static_cast<float>(canvas.width) / 2, h = static_cast<float>(canvas.height);
    const std::vector<Point> blade { { x, 3 }, { x + 9, 20 }, { x + 8, h * 0.74f }, { x - 8, h * 0.74f },
        { x - 9, 20 } };
    const auto part = [&canvas](auto shape, Paint paint) {
        canvas.fill([&](Point p) { return shape(p) - 2.5f; }, kInk);
        canvas.fill(shape, paint.lighter(0.3f), paint);
    };
    part([&](Point p) { return polygonDistance(p, blade); }, Paint::hex(0xcfd8e0));
    part([=](Point p) { return segmentDistance(p, { x, h * 0.76f }, { x, h - 9 }, 5); }, kBronze);
    // Comes last to cover the joint between blade and grip.
    part([=](Point p) { return segmentDistance(p, { 8, h * 0.75f }, { 2 * x - 8, h * 0.75f }, 4.5f); }, kGold);
}
