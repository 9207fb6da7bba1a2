#include "Painter.h"

#include "Battle.h"
#include "Front.h"
#include "Icons.h"
#include "People.h"
#include "Story.h"
#include "Symbols.h"
#include "Town.h"
#include "Troops.h"

#include <cstdlib>
#include <initializer_list>
#include <random>
#include <utility>
#include <vector>

namespace {

constexpr float kLeastContrast = 4.5f; // of a title on its button

void paintCaption(Canvas& canvas, const Name& name)
{
    if (!name.text.empty() && !canvas.pictogram(name.text, canvas.middle(), canvas.side() * 0.7f))
        canvas.fitText(name.text, canvas.middle(), { canvas.width * 0.84f, canvas.height * 0.5f }, kParchment);
}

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
    const bool isSquare = canvas.width < canvas.height * 1.5f;
    const std::string sign = name.has("plus") ? "+"
        : name.has("minus")                   ? "−"
        : name.has("question")                ? "?"
                                              : findSymbol(name);
    if (isSquare)
        drawSymbol(canvas, sign, canvas.middle(), canvas.side() * 0.64f);
    else
        paintCaption(canvas, name);
}

void paintPanel(Canvas& canvas, const Name& name)
{
    Paint color = kNight;
    const bool isColored = findColor(name, color);
    if (isColored)
        color = color.darker(0.3f); // light texts stand on it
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
    paintCaption(canvas, name);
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
    Paint hue = colorOfHash(name.hash);
    findColor(name, hue);
    const auto everywhere = [](Point) { return -1.0f; };
    canvas.fill(everywhere, kNight.mixed(hue, 0.25f), kParchment.mixed(hue, 0.45f));
    const float size = static_cast<float>(canvas.height);
    for (int hill = 0; hill < 4; ++hill) {
        const float height = size * (0.48f + hill * 0.13f);
        const float shift = static_cast<float>((name.hash >> hill) % 97);
        const Paint color = hue.mixed(kNight, 0.25f + hill * 0.2f);
        std::vector<float> ridge(canvas.width);
        for (int x = 0; x < canvas.width; ++x)
            ridge[x] = height + size * 0.054f * std::sin((x + shift * 13) / size * (2.1f + hill * 0.9f))
                + size * 0.022f * std::sin((x - shift * 7) / size * (5.3f - hill * 0.7f));
        canvas.fill([&](Point point) { return ridge[static_cast<size_t>(point.x)] - point.y; }, color);
    }
}

/// Land from above, with woods and mountains, for places and roads to stand on.
void paintTerrain(Canvas& canvas, const Name& name)
{
    Paint color = Paint::hex(0x6f8a52).mixed(colorOfHash(name.hash), 0.3f);
    findColor(name, color);
    canvas.fill(box(canvas, -1, 0), color.lighter(0.1f), color.darker(0.15f));
    constexpr const char* kGrowth[] = { "🌲", "🌲", "🌳", "⛰" };
    constexpr int kCell = 130;
    std::minstd_rand random(name.hash);
    for (int y = 0; y < canvas.height; y += kCell)
        for (int x = 0; x < canvas.width; x += kCell) {
            const Point place { static_cast<float>(x + random() % kCell), static_cast<float>(y + random() % kCell) };
            if (const size_t kind = random() % 7; kind < std::size(kGrowth))
                canvas.pictogram(kGrowth[kind], place, kind == 3 ? 84 : 48);
        }
    canvas.fill(box(canvas, -1, 0), color.darker(0.2f).faded(0.5f)); // so that it stays behind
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
    canvas.fill(box(canvas, 0, radius), color, color.darker(0.35f)); // light figures stand on it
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
    Paint color = Paint::hex(name.whole.ends_with("tip3") ? 0x4a90e4 : 0xe4574a); // the game's second kind
    findColor(name, color);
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

void paintGlow(Canvas& canvas, const Name& name)
{
    Paint color = kGold.lighter(0.5f);
    findColor(name, color);
    canvas.glow(color.lighter(0.3f), 1.1f);
}

void paintShadow(Canvas& canvas, const Name&) { canvas.glow({ 0, 0, 0, 1 }, 0.9f); }

void paintMask(Canvas& canvas, const Name& name)
{
    Paint color;
    findColor(name, color);
    canvas.fill(box(canvas, 0, 0), color.faded(0.55f));
}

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
    if (name.whole.starts_with("fx_"))
        return { &paintBattleEffect, 160, 160 };
    if (name.folder == "sword" || name.folder == "spear" || name.folder == "rider" || name.folder == "archer")
        return { &paintSoldier, 96, 96 };
    if (name.contains("countrywar_btn_build4"))
        return { &paintMapCity, 390, 280 };
    if (name.contains("countrywar_btn_build"))
        return name.contains("build2") ? Kind { &paintMapCity, 310, 222 } : Kind { &paintMapCity, 182, 130 };
    if (name.whole == "countywar_bound")
        return { &paintBorderDash, 80, 72 };
    if (name.whole == "front_arrow")
        return { &paintFrontArrow, 170, 76 };
    if (name.folder == "maptroop" && name.has("wagon"))
        return { &paintWagon, 96, 72 };
    if (name.folder == "maptroop" && name.hasAny("run", "idle"))
        return { &paintFigure, 96, 96 };
    if (name.folder == "maptroop" && name.has("bubble"))
        return { &paintBubble, 128, 128 };
    if (name.whole == "front_blade")
        return { &paintBlade, 52, 140 };
    if (name.contains("gather_line"))
        return { &paintGatherDash, 28, 6 };
    if (name.folder == "buildings" && name.has("zc") && !name.has("icon"))
        return { &paintTownBuilding, 200, 170 };
    if ((name.folder == "manor" && !name.hasAny("arrow", "build", "book", "soldier")) || name.hasAny("hammer", "heal"))
        return { &paintTownGround, 100, 100 };
    if (inFolder("soldier") || inFolder("villager"))
        return { &paintFigure, 96, 96 };
    if (name.has("part"))
        return { &paintPart, 40, 60 };
    if (name.has("yard"))
        return { &paintCityYard, 1334, 750 };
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
    if (name.hasAny("box", "chest") && !name.hasAny("panel", "bg", "title", "btn", "frame", "check"))
        return { &paintChest, 80, 80 };
    if (name.has("ranking") && !name.number.empty())
        return { &paintMedal, 56, 56 };
    if (name.has("bg") && name.hasAny("head", "touxiang", "city"))
        return { &paintPanel, 100, 100 };
    if (name.hasAny("num", "combo") && !name.number.empty() && !name.has("bg"))
        return { &paintWords, 48, 48 };
    if (name.has("hand"))
        return { &paintSymbol, 64, 64 };
    if (name.has("btn") && name.has("icon"))
        return { &paintButton, 72, 72 };
    if (name.has("close"))
        return { &paintClose, 60, 60 };
    if (name.hasAny("btn", "button", "tab"))
        return { &paintButton, 180, 60 };
    if (name.has("digits"))
        return { &paintDigits, 300, 40 };
    if (name.has("shadow"))
        return { &paintShadow, 80, 40 };
    if (name.has("mask") && !inFolder("image/hero"))
        return { &paintMask, 64, 64 };
    if (name.contains("selectcountry_hero"))
        return { &paintPortrait, 90, 90 };
    if (name.has("flag") || name.contains("selectcountry") || name.contains("nation_country"))
        return { &paintFlag, 60, 72 };
    if (name.hasAny("ball", "knob"))
        return { &paintBall, 44, 44 };
    if (name.hasAny("bar", "progress", "slider"))
        return { &paintBar, 300, 20 };
    if (name.has("star"))
        return { &paintStar, 32, 32 };
    if (name.hasAny("arrow", "arrow1", "jiantou"))
        return { &paintArrow, 40, 40 };
    if (name.hasAny("check", "cross", "finish"))
        return { &paintCheck, 40, 40 };
    if (name.hasAny("add", "plus"))
        return { &paintPlus, 40, 40 };
    if (name.hasAny("sub", "minus"))
        return { &paintMinus, 40, 40 };
    if (name.hasAny("glow", "light", "effect"))
        return { &paintGlow, 128, 128 };
    if (name.hasAny("point", "dot", "reddot", "piont") || name.contains("tip_number"))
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
    if ((name.has("map") || inFolder("duplicatemap")) && !name.has("icon"))
        return { &paintTerrain, 1334, 750 };
    if (name.hasAny("scene", "bigbg") || (width >= 1000 && height >= 500))
        return { &paintScene, 1334, 750 };
    if (name.hasAny("building", "house", "city", "castle", "build") && !name.has("icon"))
        return { &paintCity, 160, 130 };
    if (name.hasAny("words", "name", "state", "title") && !name.hasAny("bg", "icon", "ribbon"))
        return { &paintWords, 200, 44 };
    if (name.hasAny("bg", "panel", "bottom", "dialog", "ribbon", "paper", "background", "txt")
        || (name.has("di") && !name.has("ka")))
        return { &paintPanel, 160, 100 };
    if (inFolder("emoji"))
        return { &paintFace, name.has("small") ? 32 : 80, name.has("small") ? 32 : 80 };
    const int size = name.has("big") ? 64 : name.hasAny("middle", "mid") ? 44 : name.hasAny("small", "xiao") ? 30 : 80;
    return { name.whole.starts_with("ty_res_") ? &paintSymbol : &paintIcon, size, size };
}

/// The first word of what a list says that a picture shows.
constexpr std::pair<std::string_view, Kind> kToldKinds[] = {
    { "icon", { &paintIcon, 80, 80 } },
    { "symbol", { &paintSymbol, 64, 64 } },
    { "medal", { &paintMedal, 56, 56 } },
    { "slot", { &paintSlot, 92, 92 } },
    { "chest", { &paintChest, 80, 80 } },
    { "flag", { &paintFlag, 60, 72 } },
    { "words", { &paintWords, 200, 44 } },
    { "button", { &paintButton, 180, 60 } },
    { "panel", { &paintPanel, 160, 100 } },
    { "portrait", { &paintPortrait, 90, 90 } },
    { "scene", { &paintScene, 1334, 750 } },
    { "standard", { &paintStandard, 64, 64 } },
    { "battlefield", { &paintBattlefield, 1700, 800 } },
    { "terrain", { &paintTerrain, 1334, 750 } },
};

} // namespace

Canvas paint(const std::string& path, const Picture& picture)
{
    Name name(path);
    if (!picture.shows.empty()) {
        Name told(picture.shows + ".");
        told.file = name.file;
        told.hash = name.hash;
        name = std::move(told);
    }
    name.text = picture.text;
    const std::string first = picture.shows.substr(0, picture.shows.find(' '));
    const auto* told = std::ranges::find(kToldKinds, first, &std::pair<std::string_view, Kind>::first);
    const Kind kind = told != std::end(kToldKinds) ? told->second : kindOf(name, picture.width, picture.height);
    Canvas canvas(picture.width > 0 ? picture.width : kind.width, picture.height > 0 ? picture.height : kind.height);
    kind.paint(canvas, name);
    if (name.hasAny("disable", "disabled"))
        canvas.turnGrey();
    return canvas;
}
