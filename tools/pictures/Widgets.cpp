/*
 * Paints buttons, panels, signs, lights and texts by laying filled shapes over one another, so the
 * order of the fills decides what stays in sight. A shape is a function that tells how far a point
 * lies from its edge, below zero inside, which lets shapes be shrunk or cut by plain arithmetic.
 * Sizes come mostly from the canvas, colours from what findColor reads in the name or else from a
 * fallback in the painter. Nothing is kept between calls: all that a painter changes is the canvas
 * it is given.
 */
#include "Widgets.h"

#include "Drawings.h"
#include "Symbols.h"

#include <initializer_list>
#include <utility>

// --- Buttons and panels

static void paintCaption(Canvas& canvas, const Name& name)
{
    // The text is written out only where drawThing returns false for it; an empty one leaves the
    // canvas as it is.
    if (!name.text.empty() && !drawThing(canvas, name.text, canvas.middle(), canvas.side() * 0.7f))
        canvas.fitText(name.text, canvas.middle(), { canvas.width * 0.84f, canvas.height * 0.5f }, kParchment);
}

void paintButton(Canvas& canvas, const Name& name)
{
    constexpr float kLeastContrast = 4.5f; // of the title
    Paint color = name.has("disabled") ? Paint::hex(0x6b7078)
        : name.fits("yellow gold")     ? Paint::hex(0xb86a00) // amber: a yellow that is dark enough would look like mud
                                       : findColor(name).value_or(kBlue.lighter(0.08f));
    // Darkens in small steps until parchment writing stands out enough on whatever colour the name
    // asks for. The darkening for a pressed button has to come after this: done before, a light
    // colour would end near the same shade in both states.
    while (contrast(color, kParchment) < kLeastContrast)
        color = color.darker(0.03f);
    if (name.isPressed())
        color = color.darker(0.25f);
    const float radius = std::min(canvas.height * 0.24f, 14.0f);
    // From the outside in: ink, a gold rim, a darker groove and the face. Each box starts further
    // in than the last, so borders of 1.5, 2.5 and 2 pixels of the lower ones stay in sight.
    canvas.fill(box(canvas, 1, radius), kInk.faded(0.9f));
    canvas.fill(box(canvas, 2.5f, radius - 1), kGold.lighter(0.2f), kBronze);
    canvas.fill(box(canvas, 5, radius - 3), color.mixed(kGold, 0.45f), color.darker(0.4f));
    canvas.fill(box(canvas, 7, radius - 4), color, color.darker(0.2f));
    // Nearly square buttons show a symbol instead of their text: at a height of 80 a width of 100
    // does, while 120 is already enough for a caption.
    if (canvas.width < canvas.height * 1.5f)
        drawSymbol(canvas, findSymbol(name), canvas.middle(), canvas.side() * 0.64f);
    else
        paintCaption(canvas, name);
}

void paintPanel(Canvas& canvas, const Name& name)
{
    const bool isPaper = name.has("paper");
    // Paper goes before row, and a colour in the name before both; isPaper still decides on the
    // rim, the lightening and the inner ring then.
    Paint color = isPaper ? kParchment : name.has("row") ? Paint::hex(0x24385c) : kNight;
    if (const auto told = findColor(name))
        color = told->darker(0.3f); // light texts stand on it
    const float radius = std::min({ canvas.width * 0.12f, canvas.height * 0.12f, 12.0f });
    const float border = canvas.height < 40 ? 1.0f : 2.0f;
    canvas.fill(box(canvas, 0, radius), kInk.faded(0.75f));
    canvas.fill(box(canvas, 1, radius), (isPaper ? kBronze : kGold).faded(0.9f), kBronze);
    canvas.fill(box(canvas, 1 + border, radius - border), color.lighter(isPaper ? 0.15f : 0.1f), color.darker(0.12f));
    if (canvas.height > 120 && !isPaper)
        canvas.fill(ring(canvas, 7, radius - 4, 1), kGold.faded(0.25f));
    paintCaption(canvas, name);
}

void paintInset(Canvas& canvas, const Name&)
{
    canvas.fill(box(canvas, 0, 8), kNight.darker(0.5f).faded(0.6f));
    canvas.fill(ring(canvas, 0, 8, 1), kGold.faded(0.22f));
}

void paintFrame(Canvas& canvas, const Name& name)
{
    const Paint color = findColor(name).value_or(kGold);
    const float width = std::clamp(canvas.side() * 0.07f, 2.0f, 8.0f);
    const float radius = name.fits("ring circle round") ? 999 : width * 2;
    // Two wider than the coloured ring, which begins one further in, so a line of ink is left on
    // both of its edges.
    canvas.fill(ring(canvas, 0, radius, width + 2), kInk.faded(0.9f));
    canvas.fill(ring(canvas, 1, radius, width), color.lighter(0.45f), color.darker(0.2f));
}

void paintBar(Canvas& canvas, const Name& name)
{
    const bool isGroove = name.has("bg");
    const Paint color = findColor(name).value_or(isGroove ? kInk : Paint::hex(0x4d9a48));
    const float radius = canvas.height / 2.0f;
    if (isGroove) {
        canvas.fill(box(canvas, 0, radius), kBronze);
        canvas.fill(box(canvas, 1, radius), color.darker(0.55f), color.darker(0.3f));
    } else {
        canvas.fill(box(canvas, 0, radius), color, color.darker(0.35f)); // light figures stand on it
    }
}

void paintLine(Canvas& canvas, const Name& name)
{
    const Paint color = findColor(name).value_or(kGold);
    canvas.fill(box(canvas, 0, canvas.height / 2.0f), color.faded(0.9f), color.darker(0.3f).faded(0.9f));
}

void paintBall(Canvas& canvas, const Name&)
{
    canvas.fill(box(canvas, 0, 999), kInk);
    canvas.fill(box(canvas, 1.5f, 999), kGold.lighter(0.5f), kBronze);
    canvas.fill(box(canvas, canvas.width * 0.28f, 999), kBlue.lighter(0.2f), kNight);
}

void paintDot(Canvas& canvas, const Name& name)
{
    const Paint red = Paint::hex(0xe4574a), blue = Paint::hex(0x4a90e4);
    const Paint color = findColor(name).value_or(name.whole.ends_with("tip3") ? blue : red); // the game's second kind
    canvas.fill(box(canvas, 0, 999), kInk);
    canvas.fill(box(canvas, 1.2f, 999), kParchment);
    canvas.fill(box(canvas, 2.7f, 999), color.lighter(0.08f), color.darker(0.08f));
}

// --- Signs

/// The lengths of its rays and of the corners between them come in turn, the first one up.
static auto star(Point middle, const std::vector<float>& lengths, size_t count)
{
    std::vector<Point> corners;
    // The count has to be a multiple of the number of lengths, or the pattern breaks where the
    // circle closes: two lengths go with 10 corners for five rays, four lengths with 24.
    for (size_t i = 0; i < count; ++i)
        corners.push_back(around(middle, i * 2 * kPi / count, lengths[i % lengths.size()]));
    return polygon(corners);
}

void paintStar(Canvas& canvas, const Name&)
{
    const float radius = canvas.side() * 0.48f;
    // Five rays reach up by the whole radius but down by only 0.81 of it, so the middle sits below
    // the half: the star spans from 0.05 to about 0.92 of a square canvas.
    const auto shape = star(canvas.at(0.5f, 0.53f), { radius, radius * 0.45f }, 10);
    canvas.fill(shape, kInk);
    // Adding to the distance pulls the edge inwards by 7% of the radius, and the ink below shows
    // as an outline.
    canvas.fill([&](Point p) { return shape(p) + radius * 0.07f; }, kGold.lighter(0.4f), kGold);
}

void paintArrow(Canvas& canvas, const Name& name)
{
    const Paint color = findColor(name).value_or(kGold);
    const bool isLeft = name.has("left"), isDown = name.has("down");
    std::vector<Point> corners { { 0.92f, 0.5f }, { 0.15f, 0.92f }, { 0.34f, 0.5f }, { 0.15f, 0.08f } };
    if (isDown || name.has("up"))
        corners = { { 0.5f, 0.08f }, { 0.92f, 0.85f }, { 0.5f, 0.66f }, { 0.08f, 0.85f } };
    // The corners are set for right and up; left and down are their mirror images. The tip at
    // 0.92, 0.5 moves to 0.08, 0.5 for left.
    for (Point& corner : corners)
        corner = canvas.at(isLeft ? 1 - corner.x : corner.x, isDown ? 1 - corner.y : corner.y);
    canvas.fill(polygon(corners), color.lighter(0.35f), color, 1.5f);
}

/// Lines between points in parts of the canvas.
static void paintStrokes(Canvas& canvas, std::initializer_list<std::pair<Point, Point>> strokes, Paint color)
{
    const float width = canvas.side() * 0.08f;
    // All strokes are drawn in ink first and then all in colour. Stroke by stroke, the ink of the
    // second would cut through the first where they meet.
    for (const float border : { width * 0.45f, 0.0f })
        for (const auto& [from, to] : strokes)
            canvas.fill(line(canvas.at(from.x, from.y), canvas.at(to.x, to.y), width + border),
                border > 0 ? kInk : color.lighter(0.25f), border > 0 ? kInk : color);
}

void paintClose(Canvas& canvas, const Name&)
{
    const Paint color = Paint::hex(0x9d3a2e);
    canvas.fill(box(canvas, 1, 999), kInk);
    canvas.fill(box(canvas, 2, 999), kGold.lighter(0.2f), kBronze);
    canvas.fill(box(canvas, 5, 999), color.lighter(0.2f), color.darker(0.2f));
    paintStrokes(
        canvas, { { { 0.36f, 0.36f }, { 0.64f, 0.64f } }, { { 0.64f, 0.36f }, { 0.36f, 0.64f } } }, kParchment);
}

void paintCheck(Canvas& canvas, const Name&)
{
    paintStrokes(canvas, { { { 0.2f, 0.52f }, { 0.42f, 0.76f } }, { { 0.42f, 0.76f }, { 0.82f, 0.24f } } },
        Paint::hex(0x8fd16a));
}

void paintPlus(Canvas& canvas, const Name&)
{
    paintStrokes(canvas, { { { 0.2f, 0.5f }, { 0.8f, 0.5f } }, { { 0.5f, 0.2f }, { 0.5f, 0.8f } } }, kGold);
}

// --- Light and shadow

void paintGlow(Canvas& canvas, const Name& name)
{
    canvas.glow(findColor(name).value_or(kGold.lighter(0.5f)).lighter(0.3f), 1.1f);
}

void paintShadow(Canvas& canvas, const Name&) { canvas.glow({ 0, 0, 0, 1 }, 0.9f); }

void paintMask(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, 0, 0), findColor(name).value_or(Paint()).faded(0.55f));
}

void paintPiece(Canvas& canvas, const Name&)
{
    const float w = canvas.width;
    const auto whole = box(canvas, w * 0.02f, w * 0.08f);
    const auto left = disc(canvas.at(0.02f, 0.5f), w * 0.15f), right = disc(canvas.at(0.98f, 0.5f), w * 0.15f);
    // The greater of two distances is what both shapes share, and a negated one is the outside, so
    // this is the box without the two discs. At a width of 100 the box begins at 2 and the bites
    // reach in to 17.
    canvas.fill([&](Point p) { return std::max(whole(p), -std::min(left(p), right(p))); }, kInk);
}

void paintEffect(Canvas& canvas, const Name& name)
{
    // Number 0 counts as step 1. The radius grows from 0.39 of the half side at step 1 to 0.81 at
    // step 4 and stops at 0.9, while the fallback colour weakens from 0.98 to 0.2 at step 6.
    const float step = std::max<size_t>(name.number, 1);
    const float size = canvas.side() / 2, radius = size * std::min(0.25f + step * 0.14f, 0.9f);
    const Point middle = canvas.middle();
    const Paint color = findColor(name).value_or(
        Paint::hex(name.has("dust") ? 0xcbb48a : 0xffd98a, std::max(1.15f - step * 0.17f, 0.2f)));
    if (name.has("arrow")) {
        const float half = canvas.width * 0.46f;
        const Point tip { middle.x + half, middle.y };
        canvas.fill(line({ middle.x - half, middle.y }, tip, 1.6f), Paint::hex(0x7c5b35));
        canvas.fill(polygon({ tip, { middle.x + half * 0.72f, tip.y - 5 }, { middle.x + half * 0.72f, tip.y + 5 } }),
            Paint::hex(0xdfe5ea));
    } else if (name.has("ring")) {
        canvas.fill(rim(disc(middle, radius), size * 0.06f), color);
    } else if (name.has("burst")) {
        canvas.fill(
            star(middle, { radius * 0.8f, radius * 0.45f, radius, radius * 0.45f }, 24), color.lighter(0.3f), color);
    } else if (name.has("dust")) {
        for (int puff = 0; puff < 5; ++puff) {
            // Five puffs share the full turn, on a ring pressed flat by the smaller factor for y;
            // adding the step turns them from one picture to the next.
            const float angle = puff * 0.4f * kPi + step;
            const Point at { middle.x + std::cos(angle) * radius * 0.6f, middle.y + std::sin(angle) * radius * 0.35f };
            canvas.fill(disc(at, size * 0.22f), color.faded(0.6f));
        }
    } else {
        canvas.glow(color, 0.5f + step * 0.2f);
    }
}

void paintSpinner(Canvas& canvas, const Name&)
{
    constexpr int kDots = 10;
    const float size = canvas.side();
    for (int i = 0; i < kDots; ++i) {
        // From the first dot to the last the weight goes from 0.1 to 1, and with it the size from
        // 0.046 to 0.1 of the side.
        const float turn = 2 * kPi * i / kDots, weight = (i + 1.0f) / kDots;
        canvas.fill(
            disc(around(canvas.middle(), turn, size * 0.38f), size * (0.04f + 0.06f * weight)), kGold.faded(weight));
    }
}

// --- Texts

void paintWaiting(Canvas& canvas, const Name&)
{
    canvas.text("Please wait", canvas.middle(), canvas.height * 0.8f, kParchment);
}

void paintWords(Canvas& canvas, const Name& name)
{
    canvas.fitText(name.text, canvas.middle(), { canvas.width * 0.94f, canvas.height * 0.76f },
        findColor(name).value_or(kGold).lighter(0.35f));
}

void paintDigits(Canvas& canvas, const Name&)
{
    const float cell = canvas.width / 10.0f;
    for (int digit = 0; digit < 10; ++digit)
        canvas.text(std::to_string(digit), { cell * (digit + 0.5f), canvas.height / 2.0f }, canvas.height * 0.85f,
            kGold.lighter(0.4f));
}

void paintStory(Canvas& canvas, const Name&)
{
    // Heights and the text size are pixels, not parts of the canvas, so they do not follow a
    // canvas of another size. Lines of one passage are 40 apart, passages about 90.
    constexpr std::pair<float, const char*> kLines[] = {
        { 20, "For a hundred years one crown kept the peace" },
        { 60, "between the eight vales." },
        { 147, "Then the crown broke. Each vale took up a piece," },
        { 187, "and each piece calls itself the whole." },
        { 278, "The harvest is in. The roads are dry." },
        { 318, "Those who can hold a spear look for a banner," },
        { 358, "and those who can lead look for them." },
    };
    for (const auto& [y, text] : kLines)
        canvas.text(text, { canvas.width / 2.0f, y }, 32, kParchment);
}
