#include "Painter.h"

#include "People.h"
#include "Story.h"
#include "Town.h"

#include <cstdlib>
#include <initializer_list>
#include <utility>
#include <vector>

namespace {

constexpr float kLeastContrast = 4.5f; // of a title on its button

void paintButton(Canvas& canvas, const Name& name)
{
    Paint color = kBlue.lighter(0.08f);
    if (isDisabled(name))
        color = Paint::hex(0x6b7078);
    else
        findColor(name, color);
    if (name.hasAny("yellow", "gold"))
        color = Paint::hex(0xb86a00); // amber: a yellow that is dark enough would look like mud
    while (contrast(color, kParchment) < kLeastContrast)
        color = color.darker(0.03f);
    if (isPressed(name))
        color = color.darker(0.25f);
    const float radius = std::min(canvas.height * 0.24f, 14.0f);
    canvas.fill(box(canvas, 1, radius), kInk.faded(0.9f));
    canvas.fill(box(canvas, 2.5f, radius - 1), kGold.lighter(0.2f), kBronze);
    canvas.fill(box(canvas, 5, radius - 3), color.mixed(kGold, 0.45f), color.darker(0.4f));
    canvas.fill(box(canvas, 7, radius - 4), color, color.darker(0.2f));
    const std::string sign = name.has("plus") ? "+"
        : name.has("minus")                   ? "−"
        : name.has("question")                ? "?"
                                              : signOf(name);
    if (canvas.width < canvas.height * 1.5f)
        canvas.text(sign, { canvas.width / 2.0f, canvas.height / 2.0f }, canvas.height * 0.6f, kParchment, kInk);
}

void paintPanel(Canvas& canvas, const Name& name)
{
    Paint color = kNight;
    const bool isColored = findColor(name, color);
    if (name.has("row") && !isColored)
        color = Paint::hex(0x24385c);
    const bool isPaper = name.hasAny("paper", "dialog", "book", "xinxi", "txt", "tip") && !name.contains("bg_tip");
    if (isPaper && !isColored)
        color = kParchment;
    const float radius = std::min({ canvas.width * 0.12f, canvas.height * 0.12f, 12.0f });
    const float border = canvas.height < 40 ? 1.0f : 2.0f;
    canvas.fill(box(canvas, 0, radius), kInk.faded(0.75f));
    canvas.fill(box(canvas, 1, radius), (isPaper ? kBronze : kGold).faded(0.9f), kBronze);
    canvas.fill(box(canvas, 1 + border, radius - border), color.lighter(isPaper ? 0.15f : 0.1f), color.darker(0.12f));
    if (canvas.height > 120 && !isPaper)
        canvas.fill(ring(canvas, 7, radius - 4, 1), kGold.faded(0.25f));
}

/// A dark hollow in a panel, for a list or a group of values.
void paintInset(Canvas& canvas, const Name&)
{
    canvas.fill(box(canvas, 0, 8), kNight.darker(0.5f).faded(0.6f));
    canvas.fill(ring(canvas, 0, 8, 1), kGold.faded(0.22f));
}

/// A whole screen: hills in the evening. Nothing in it is round, so it may be stretched to any window.
void paintScene(Canvas& canvas, const Name& name)
{
    const Paint hue = colorOfHash(name.hash);
    const auto everywhere = [](Point) { return -1.0f; };
    canvas.fill(everywhere, kNight.mixed(hue, 0.25f), kParchment.mixed(hue, 0.45f));
    const float size = static_cast<float>(canvas.height);
    for (int hill = 0; hill < 4; ++hill) {
        const float height = size * (0.48f + hill * 0.13f);
        const float shift = static_cast<float>((name.hash >> hill) % 97);
        const Paint color = hue.mixed(kNight, 0.25f + hill * 0.2f);
        canvas.fill(
            [&](Point point) {
                const float wave = std::sin((point.x + shift * 13) / size * (2.1f + hill * 0.9f)) * 0.6f
                    + std::sin((point.x - shift * 7) / size * (5.3f - hill * 0.7f)) * 0.25f;
                return height + wave * size * 0.09f - point.y;
            },
            color);
    }
}

void paintFrame(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    const float width = std::clamp(std::min(canvas.width, canvas.height) * 0.07f, 2.0f, 8.0f);
    const float radius = name.hasAny("ring", "circle", "round") ? 999 : width * 2;
    canvas.fill(ring(canvas, 0, radius, width + 2), kInk.faded(0.9f));
    canvas.fill(ring(canvas, 1, radius, width), color.lighter(0.45f), color.darker(0.2f));
}

void paintBar(Canvas& canvas, const Name& name)
{
    const bool isGroove = name.hasAny("bg", "bottom");
    Paint color = isGroove ? kInk : Paint::hex(0x4d9a48);
    findColor(name, color);
    const float radius = canvas.height / 2.0f;
    if (isGroove) {
        canvas.fill(box(canvas, 0, radius), kBronze);
        canvas.fill(box(canvas, 1, radius), color.darker(0.55f), color.darker(0.3f));
        return;
    }
    canvas.fill(box(canvas, 0, radius), color.lighter(0.4f), color.darker(0.15f));
}

void paintFlag(Canvas& canvas, const Name& name)
{
    Paint color = colorOfHash(name.hash);
    std::string sign;
    if (!findColor(name, color))
        findCountry(name, sign, color);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const std::vector<Point> cloth = { { w * 0.14f, h * 0.05f }, { w * 0.93f, h * 0.05f }, { w * 0.93f, h * 0.95f },
        { w * 0.535f, h * 0.78f }, { w * 0.14f, h * 0.95f } };
    const auto shape = [&](Point point) { return polygonDistance(point, cloth); };
    canvas.fill([&](Point point) { return shape(point) - std::max(w / 24, 1.0f); }, kGold, kBronze);
    canvas.fill(shape, color.lighter(0.2f), color.darker(0.2f));
    canvas.text(sign, { w * 0.535f, h * 0.42f }, std::min(w * 0.62f, h * 0.55f), kParchment, kInk);
}

void paintIcon(Canvas& canvas, const Name& name)
{
    const std::string sign = signOf(name);
    Paint color = colorOfHash(Name(sign + ".").hash); // the same thing has the same colour in all sizes
    findColor(name, color);
    if (isDisabled(name))
        color = Paint::hex(0x6b7078);
    const float size = static_cast<float>(std::min(canvas.width, canvas.height));
    const float border = std::max(size / 22, 1.0f);
    canvas.fill(box(canvas, 0, size * 0.26f), kInk.faded(0.85f));
    canvas.fill(box(canvas, border * 0.6f, size * 0.25f), kGold.lighter(isPressed(name) ? 0.6f : 0.15f), kBronze);
    canvas.fill(box(canvas, border * 1.8f, size * 0.2f), color.lighter(0.25f), color.darker(0.25f));
    canvas.text(
        sign, { canvas.width / 2.0f, canvas.height / 2.0f }, size * (sign.size() > 3 ? 0.4f : 0.62f), kParchment, kInk);
}

/// Things whose names say no more than a number: each gets one of some simple shapes and a colour.
void paintThing(Canvas& canvas, const Name& name)
{
    const Paint back = isDisabled(name) ? Paint::hex(0x6b7078) : colorOfHash(name.hash);
    const Paint color = colorOfHash(name.hash >> 5).lighter(0.35f);
    const Paint steel = Paint::hex(0xdbe3ea);
    const Paint wood = Paint::hex(0x9a6a3c);
    const float size = static_cast<float>(std::min(canvas.width, canvas.height));
    const Point corner { (canvas.width - size) / 2, (canvas.height - size) / 2 };
    canvas.fill(box(canvas, 0, size * 0.2f), kInk.faded(0.85f));
    canvas.fill(box(canvas, size * 0.03f, size * 0.19f), kGold.lighter(0.15f), kBronze);
    canvas.fill(box(canvas, size * 0.07f, size * 0.15f), back.darker(0.3f), back.darker(0.62f));

    const auto at = [&](float x, float y) { return Point { corner.x + x * size, corner.y + y * size }; };
    const auto draw = [&](auto shape, Paint paint) {
        canvas.fill([&](Point p) { return shape(p) - size * 0.025f; }, kInk);
        canvas.fill(shape, paint.lighter(0.25f), paint.darker(0.1f));
    };
    const auto stroke = [&](Point from, Point to, float width, Paint paint) {
        draw([=](Point p) { return segmentDistance(p, from, to, width * size); }, paint);
    };
    const auto area = [&](std::vector<Point> corners, Paint paint) {
        draw([&](Point p) { return polygonDistance(p, corners); }, paint);
    };
    const auto disc = [&](Point middle, float radius, Paint paint) {
        draw([=](Point p) { return circleDistance(p, middle, radius * size); }, paint);
    };
    switch ((name.hash >> 11) % 9) {
    case 0: // a sword
        stroke(at(0.32f, 0.68f), at(0.76f, 0.24f), 0.04f, steel);
        stroke(at(0.28f, 0.54f), at(0.46f, 0.72f), 0.03f, kGold);
        stroke(at(0.24f, 0.76f), at(0.32f, 0.68f), 0.035f, wood);
        break;
    case 1: // a shield
        area({ at(0.26f, 0.24f), at(0.74f, 0.24f), at(0.72f, 0.56f), at(0.5f, 0.8f), at(0.28f, 0.56f) }, color);
        disc(at(0.5f, 0.44f), 0.08f, kGold);
        break;
    case 2: // a gem
        area({ at(0.34f, 0.28f), at(0.66f, 0.28f), at(0.8f, 0.46f), at(0.5f, 0.78f), at(0.2f, 0.46f) }, color);
        area({ at(0.42f, 0.46f), at(0.58f, 0.46f), at(0.5f, 0.68f) }, color.lighter(0.5f));
        break;
    case 3: // a scroll
        draw([&](Point p) { return boxDistance(p, at(0.5f, 0.5f), { size * 0.2f, size * 0.22f }, 1); }, kParchment);
        for (const float y : { 0.26f, 0.74f })
            stroke(at(0.26f, y), at(0.74f, y), 0.045f, wood);
        stroke(at(0.4f, 0.44f), at(0.6f, 0.44f), 0.004f, kInk);
        stroke(at(0.4f, 0.55f), at(0.6f, 0.55f), 0.004f, kInk);
        break;
    case 4: // a flask
        stroke(at(0.5f, 0.28f), at(0.5f, 0.45f), 0.065f, steel);
        disc(at(0.5f, 0.58f), 0.2f, color);
        stroke(at(0.43f, 0.24f), at(0.57f, 0.24f), 0.03f, wood);
        break;
    case 5: // a helmet
        disc(at(0.5f, 0.48f), 0.22f, steel);
        stroke(at(0.5f, 0.14f), at(0.5f, 0.26f), 0.045f, color);
        stroke(at(0.26f, 0.56f), at(0.74f, 0.56f), 0.04f, kGold);
        stroke(at(0.5f, 0.6f), at(0.5f, 0.72f), 0.03f, steel);
        break;
    case 6: // coins
        for (const Point& place : { at(0.36f, 0.6f), at(0.62f, 0.62f), at(0.5f, 0.4f) }) {
            disc(place, 0.15f, kGold);
            draw([&](Point p) { return boxDistance(p, place, { size * 0.03f, size * 0.03f }, 1); }, kBronze);
        }
        break;
    case 7: // a banner
        stroke(at(0.3f, 0.18f), at(0.3f, 0.82f), 0.025f, wood);
        area({ at(0.34f, 0.22f), at(0.78f, 0.3f), at(0.64f, 0.42f), at(0.78f, 0.56f), at(0.34f, 0.58f) }, color);
        break;
    default: // a flame
        area({ at(0.5f, 0.16f), at(0.7f, 0.44f), at(0.68f, 0.7f), at(0.5f, 0.82f), at(0.32f, 0.7f), at(0.3f, 0.48f),
                 at(0.42f, 0.46f) },
            Paint::hex(0xe0702c));
        disc(at(0.5f, 0.64f), 0.09f, Paint::hex(0xffdf7a));
    }
}

void paintCity(Canvas& canvas, const Name& name)
{
    Paint color = colorOfHash(name.hash);
    findColor(name, color);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const auto part = [&](float x, float y, float halfWidth, float halfHeight, Paint upper, Paint lower) {
        canvas.fill(
            [=](Point p) {
                return boxDistance(p, { w * x, h * y }, { w * halfWidth, h * halfHeight }, 2);
            },
            upper, lower);
    };
    const auto roof = [&](float x, float y, float halfWidth, float height) {
        const std::vector<Point> corners
            = { { w * (x - halfWidth), h * y }, { w * (x - halfWidth * 0.55f), h * (y - height) },
                  { w * (x + halfWidth * 0.55f), h * (y - height) }, { w * (x + halfWidth), h * y } };
        canvas.fill([&](Point p) { return polygonDistance(p, corners) - 1; }, kInk);
        canvas.fill([&](Point p) { return polygonDistance(p, corners) + 1; }, color.lighter(0.2f), color);
    };
    canvas.fill(
        [=](Point p) {
            return (std::hypot((p.x - w / 2) / (w * 0.48f), (p.y - h * 0.84f) / (h * 0.14f)) - 1) * h * 0.14f;
        },
        kInk.faded(0.35f));
    part(0.5f, 0.72f, 0.36f, 0.14f, kParchment, kParchment.darker(0.25f));
    part(0.5f, 0.76f, 0.08f, 0.1f, kInk, kInk);
    roof(0.5f, 0.6f, 0.46f, 0.14f);
    part(0.5f, 0.42f, 0.22f, 0.08f, kParchment, kParchment.darker(0.2f));
    roof(0.5f, 0.36f, 0.32f, 0.16f);
}

/// One step of light that spreads.
void paintEffect(Canvas& canvas, const Name& name)
{
    const float step = static_cast<float>(std::max(std::atoi(name.number.c_str()), 1));
    const float size = static_cast<float>(std::min(canvas.width, canvas.height)) / 2;
    const Point middle { canvas.width / 2.0f, canvas.height / 2.0f };
    const float radius = size * std::min(0.25f + step * 0.14f, 0.9f);
    Paint color = Paint::hex(name.has("dust") ? 0xcbb48a : 0xffd98a, std::max(1.15f - step * 0.17f, 0.2f));
    findColor(name, color);
    if (name.has("arrow")) {
        const float half = canvas.width * 0.46f;
        canvas.fill(
            [=](Point p) {
                return segmentDistance(p, { middle.x - half, middle.y }, { middle.x + half, middle.y }, 1.6f);
            },
            Paint::hex(0x7c5b35));
        const std::vector<Point> head = { { middle.x + half, middle.y }, { middle.x + half * 0.72f, middle.y - 5 },
            { middle.x + half * 0.72f, middle.y + 5 } };
        canvas.fill([&](Point p) { return polygonDistance(p, head); }, Paint::hex(0xdfe5ea));
    } else if (name.hasAny("ring", "circle")) {
        canvas.fill([=](Point p) { return std::abs(circleDistance(p, middle, radius)) - size * 0.06f; }, color);
    } else if (name.has("burst")) {
        std::vector<Point> rays;
        for (int i = 0; i < 24; ++i) {
            const float length = i % 2 ? radius * 0.45f : radius * (i % 4 ? 1.0f : 0.8f);
            rays.push_back(
                { middle.x + std::sin(i * 0.261799f) * length, middle.y - std::cos(i * 0.261799f) * length });
        }
        canvas.fill([&](Point p) { return polygonDistance(p, rays); }, color.lighter(0.3f), color);
    } else if (name.has("dust")) {
        for (int puff = 0; puff < 5; ++puff) {
            const float angle = puff * 1.2566f + step;
            const Point at { middle.x + std::cos(angle) * radius * 0.6f, middle.y + std::sin(angle) * radius * 0.35f };
            canvas.fill([=](Point p) { return circleDistance(p, at, size * 0.22f); }, color.faded(0.6f));
        }
    } else {
        canvas.glow(color, 0.5f + step * 0.2f);
    }
}

void paintArrow(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const bool isDown = name.hasAny("down", "xia");
    const bool isUp = isDown || name.hasAny("up", "shang");
    std::vector<Point> corners = isUp ? std::vector<Point> { { w * 0.5f, h * 0.08f }, { w * 0.92f, h * 0.85f },
        { w * 0.5f, h * 0.66f }, { w * 0.08f, h * 0.85f } }
                                      : std::vector<Point> { { w * 0.92f, h * 0.5f }, { w * 0.15f, h * 0.92f },
                                            { w * 0.34f, h * 0.5f }, { w * 0.15f, h * 0.08f } };
    if (name.has("left"))
        for (Point& corner : corners)
            corner.x = w - corner.x;
    if (isDown)
        for (Point& corner : corners)
            corner.y = h - corner.y;
    canvas.fill([&](Point p) { return polygonDistance(p, corners) - 1.5f; }, kInk);
    canvas.fill([&](Point p) { return polygonDistance(p, corners); }, color.lighter(0.35f), color);
}

void paintStar(Canvas& canvas, const Name& name)
{
    const bool isEmpty = name.hasAny("empty", "kong", "gray", "hui", "bg");
    const Paint color = isEmpty ? Paint::hex(0x565d68) : kGold;
    const Point middle { canvas.width / 2.0f, canvas.height * 0.53f };
    const float radius = std::min(canvas.width, canvas.height) * 0.48f;
    std::vector<Point> corners;
    for (int i = 0; i < 10; ++i) {
        const float length = i % 2 ? radius * 0.45f : radius;
        corners.push_back({ middle.x + std::sin(i * 0.628319f) * length, middle.y - std::cos(i * 0.628319f) * length });
    }
    canvas.fill([&](Point p) { return polygonDistance(p, corners); }, kInk);
    canvas.fill([&](Point p) { return polygonDistance(p, corners) + radius * 0.07f; }, color.lighter(0.4f), color);
}

void paintStroke(Canvas& canvas, std::initializer_list<std::pair<Point, Point>> lines, Paint color)
{
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const float width = std::min(w, h) * 0.08f;
    for (const float border : { width * 0.45f, 0.0f })
        for (const auto& [from, to] : lines)
            canvas.fill(
                [&, from = from, to = to](Point p) {
                    return segmentDistance(p, { from.x * w, from.y * h }, { to.x * w, to.y * h }, width + border);
                },
                border > 0 ? kInk : color.lighter(0.25f), border > 0 ? kInk : color);
}

void paintClose(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, 1, 999), kInk);
    canvas.fill(box(canvas, 2, 999), kGold.lighter(0.2f), kBronze);
    const Paint color = Paint::hex(0x9d3a2e).darker(isPressed(name) ? 0.3f : 0);
    canvas.fill(box(canvas, 5, 999), color.lighter(0.2f), color.darker(0.2f));
    paintStroke(canvas, { { { 0.36f, 0.36f }, { 0.64f, 0.64f } }, { { 0.64f, 0.36f }, { 0.36f, 0.64f } } }, kParchment);
}

void paintDot(Canvas& canvas, const Name& name)
{
    const Paint color = Paint::hex(name.whole.ends_with("tip3") ? 0x4a90e4 : 0xe4574a); // the game's second kind
    canvas.fill(box(canvas, 1, 999), kParchment);
    canvas.fill(box(canvas, 2.5f, 999), color, color.darker(0.25f));
}

/// A piece of a puzzle: what it cuts out belongs to something whole.
void paintPiece(Canvas& canvas, const Name&)
{
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const auto area = box(canvas, w * 0.02f, w * 0.08f);
    canvas.fill(
        [&](Point point) {
            const float bite = std::min(circleDistance(point, { w * 0.98f, h * 0.5f }, w * 0.15f),
                circleDistance(point, { w * 0.5f, h * 0.02f }, w * 0.15f));
            return std::max(area(point), -bite);
        },
        kInk);
}

/// What turns while the player waits.
void paintSpinner(Canvas& canvas, const Name&)
{
    constexpr int kDots = 10;
    const float size = static_cast<float>(std::min(canvas.width, canvas.height));
    for (int i = 0; i < kDots; ++i) {
        const float turn = 6.283185f * static_cast<float>(i) / kDots;
        const Point middle { canvas.width / 2.0f + std::sin(turn) * size * 0.38f,
            canvas.height / 2.0f - std::cos(turn) * size * 0.38f };
        const float weight = static_cast<float>(i + 1) / kDots;
        canvas.fill([&](Point point) { return circleDistance(point, middle, size * (0.04f + 0.06f * weight)); },
            kGold.faded(weight));
    }
}

void paintWaiting(Canvas& canvas, const Name&)
{
    canvas.text("Please wait", { canvas.width / 2.0f, canvas.height / 2.0f }, canvas.height * 0.8f, kParchment, kInk);
}

/// An empty place that says what belongs there.
void paintSlot(Canvas& canvas, const Name& name)
{
    paintPanel(canvas, Name("slot"));
    canvas.text(signOf(name), { canvas.width / 2.0f, canvas.height / 2.0f }, canvas.height * 0.5f, kGold.faded(0.35f),
        kNight.faded(0));
}

void paintGlow(Canvas& canvas, const Name& name)
{
    Paint color = kGold.lighter(0.5f);
    findColor(name, color);
    canvas.glow(color.lighter(0.3f), 1.1f);
}

void paintShadow(Canvas& canvas, const Name&) { canvas.glow({ 0, 0, 0, 1 }, 0.9f); }

void paintMask(Canvas& canvas, const Name&) { canvas.fill(box(canvas, 0, 0), { 0, 0, 0, 0.55f }); }

void paintLine(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    canvas.fill(box(canvas, 0, canvas.height / 2.0f), color.faded(0.9f), color.darker(0.3f).faded(0.9f));
}

void paintCheck(Canvas& canvas, const Name&)
{
    paintStroke(canvas, { { { 0.2f, 0.52f }, { 0.42f, 0.76f } }, { { 0.42f, 0.76f }, { 0.82f, 0.24f } } },
        Paint::hex(0x8fd16a));
}

void paintPlus(Canvas& canvas, const Name&)
{
    paintStroke(canvas, { { { 0.2f, 0.5f }, { 0.8f, 0.5f } }, { { 0.5f, 0.2f }, { 0.5f, 0.8f } } }, kGold);
}

void paintMinus(Canvas& canvas, const Name&) { paintStroke(canvas, { { { 0.2f, 0.5f }, { 0.8f, 0.5f } } }, kGold); }

void paintBall(Canvas& canvas, const Name& name)
{
    const Paint color = isPressed(name) ? kGold.lighter(0.4f) : kGold;
    canvas.fill(box(canvas, 0, 999), kInk);
    canvas.fill(box(canvas, 1.5f, 999), color.lighter(0.5f), kBronze);
    canvas.fill(box(canvas, canvas.width * 0.28f, 999), kBlue.lighter(0.2f), kNight);
}

/// Ten digits side by side.
void paintDigits(Canvas& canvas, const Name&)
{
    const float cell = canvas.width / 10.0f;
    for (int digit = 0; digit < 10; ++digit)
        canvas.text(std::to_string(digit), { cell * (digit + 0.5f), canvas.height / 2.0f }, canvas.height * 0.85f,
            kGold.lighter(0.4f), kInk);
}

struct Kind {
    void (*paint)(Canvas& canvas, const Name& name);
    int width, height;
};

Kind kindOf(const Name& name, int width, int height)
{
    const auto inFolder = [&name](std::string_view part) { return name.folder.find(part) != std::string::npos; };
    if (name.folder == "buildings" && !name.has("icon"))
        return { &paintTownBuilding, 200, 170 };
    if ((name.folder == "manor" && !name.hasAny("arrow", "build", "book", "soldier")) || name.hasAny("hammer", "heal"))
        return { &paintTownGround, 100, 100 };
    if (inFolder("soldier") || inFolder("villager"))
        return { &paintFigure, 96, 96 };
    if (name.has("part"))
        return { &paintPart, 40, 60 };
    if (name.has("land"))
        return { &paintLand, 280, 200 };
    if (name.whole == "gs_img_txt")
        return { &paintStory, 820, 400 };
    if (inFolder("effect") && !name.hasAny("btn", "bg"))
        return { &paintEffect, 128, 128 };
    if (name.has("inset"))
        return { &paintInset, 40, 40 };
    if (name.contains("loading_ring"))
        return { &paintSpinner, 72, 72 };
    if (name.contains("loading_text"))
        return { &paintWaiting, 140, 24 };
    if (name.contains("event_notify") && !name.has("big"))
        return name.has("up") ? Kind { &paintGlow, 420, 84 } : Kind { &paintPanel, 420, 84 };
    if (name.has("piece") && name.has("mask"))
        return { &paintPiece, 88, 88 };
    if (name.contains("item_img_bg"))
        return { &paintSlot, 92, 92 };
    if (name.contains("icon_tip"))
        return { &paintDot, 26, 26 };
    if (name.has("ka") && name.hasAny("ren", "zhen", "gui", "shen"))
        return { &paintIcon, 56, 56 }; // ranks
    if (name.hasAny("close", "guanbi", "cha"))
        return { &paintClose, 60, 60 };
    if (name.hasAny("btn", "button", "tab", "anniu"))
        return { &paintButton, 180, 60 };
    if (name.hasAny("digits", "shuzi"))
        return { &paintDigits, 300, 40 };
    if (name.hasAny("shadow", "yinying"))
        return { &paintShadow, 80, 40 };
    if (name.hasAny("mask", "zhezhao"))
        return { &paintMask, 64, 64 };
    if (name.contains("selectcountry_hero"))
        return { &paintPortrait, 90, 90 };
    if (name.hasAny("flag", "qizhi") || name.contains("selectcountry") || name.contains("nation_country"))
        return { &paintFlag, 60, 72 };
    if (name.hasAny("ball", "knob"))
        return { &paintBall, 44, 44 };
    if (name.hasAny("bar", "progress", "jindu", "slider"))
        return { &paintBar, 300, 20 };
    if (name.hasAny("star", "xing", "xingxing"))
        return { &paintStar, 32, 32 };
    if (name.hasAny("arrow", "arrow1", "jiantou"))
        return { &paintArrow, 40, 40 };
    if (name.hasAny("check", "gou", "cross", "finish", "duigou"))
        return { &paintCheck, 40, 40 };
    if (name.hasAny("add", "plus", "jiahao"))
        return { &paintPlus, 40, 40 };
    if (name.hasAny("sub", "minus", "jianhao"))
        return { &paintMinus, 40, 40 };
    if (name.hasAny("glow", "light", "effect", "guang", "guangxiao"))
        return { &paintGlow, 128, 128 };
    if (name.hasAny("point", "dot", "reddot", "piont"))
        return { &paintDot, 26, 26 };
    if (name.hasAny("line", "xian"))
        return { &paintLine, 400, 4 };
    if (name.hasAny("frame", "kuang", "border", "sframe") && !name.contains("tiekuang"))
        return { &paintFrame, 100, 100 };
    if (inFolder("herorectange"))
        return { &paintPortrait, 100, 100 };
    if (inFolder("herocircle"))
        return { &paintPortrait, 90, 90 };
    if (inFolder("image/player") || name.hasAny("head", "touxiang", "avatar", "portrait", "npc"))
        return { &paintPortrait, 90, 90 };
    if (inFolder("image/hero") || inFolder("heros") || name.has("role") || (inFolder("stageloading") && width < 1000))
        return { &paintPortrait, 300, 400 };
    if (name.hasAny("map", "scene", "bigbg") || (width >= 1000 && height >= 500))
        return { &paintScene, 1334, 750 };
    if (name.hasAny("building", "house", "city", "castle", "build") && !name.has("icon"))
        return { &paintCity, 160, 130 };
    if (name.hasAny("bg", "panel", "bottom", "dialog", "title", "paper", "di", "background", "txt"))
        return { &paintPanel, 160, 100 };
    if (inFolder("emoji"))
        return { &paintFace, name.has("small") ? 32 : 80, name.has("small") ? 32 : 80 };
    if (name.hasAny("item", "prop", "passive", "fortune", "skill", "equip", "pack", "free") && !name.number.empty())
        return { &paintThing, 80, 80 };
    if (inFolder("image/item") || inFolder("image/prop") || inFolder("image/skill") || inFolder("image/icon"))
        return { &paintThing, 80, 80 };
    const int size = name.has("big") ? 64 : name.hasAny("middle", "mid") ? 44 : name.hasAny("small", "xiao") ? 30 : 80;
    return { &paintIcon, size, size };
}

} // namespace

Canvas paint(const std::string& text, int width, int height)
{
    const Name name(text);
    const Kind kind = kindOf(name, width, height);
    Canvas canvas(width > 0 ? width : kind.width, height > 0 ? height : kind.height);
    kind.paint(canvas, name);
    return canvas;
}
