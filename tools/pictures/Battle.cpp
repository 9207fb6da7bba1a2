/*
 * Paints single steps of soldiers, of effects and of the parts of a flag. The words in a name
 * choose what is drawn and its number the moment, so names that differ only in number make an
 * animation. A soldier is built from thick lines in a space of his own, and Figure maps it to the
 * canvas, so that facing, leaning and falling need no drawing code of their own. Effects turn the
 * number into a time and draw straight on the canvas, where y grows downwards. Later shapes cover
 * earlier ones, so the order of the calls decides what lies in front.
 */
#include "Battle.h"

namespace {

constexpr Paint kSteel = Paint::hex(0xd7dde4);
constexpr Paint kWood = Paint::hex(0xa9814f);

/// Of length 1; 0 is straight up, a quarter turn is ahead.
Point heading(float angle) { return { std::sin(angle), std::cos(angle) }; }

// Names count from 1 and steps from 0. A number of 0 is taken as 1, so the result is never
// negative and can index a table.
int stepOf(const Name& name) { return std::max(static_cast<int>(name.number), 1) - 1; }

/// Brighter than a name's usual colour: they shine on the board.
Paint colorOf(const Name& name)
{
    static constexpr struct {
        std::string_view words;
        uint32_t color;
    } kColors[] = { { "red", 0xe5483a }, { "green", 0x62e06a }, { "blue", 0x4f9cf5 }, { "purple", 0xb070f0 },
        { "orange", 0xffa83c }, { "iron", 0x6f7782 }, { "bronze", 0xc08048 }, { "silver", 0xdfe6ee },
        { "gold", 0xffd45e } };
    return Paint::hex(choose(kColors, name).color);
}

// --- Soldiers

/// Draws a figure in its own space: from the feet, ahead and up.
struct Figure {
    Canvas& canvas;
    Point feet;
    float ahead; // 1 or -1
    float tilt; // backwards, about the feet

    // Turns the point about the feet, mirrors it for those who look left, and flips y, as heights
    // grow upwards here but downwards on the canvas. A positive tilt also lowers the heights a
    // little, by 0.225 at a tilt of 1.5; a forward lean leaves them alone.
    Point place(Point p) const
    {
        return { feet.x + ahead * (p.x * std::cos(tilt) - p.y * std::sin(tilt)),
            feet.y - (p.y * std::cos(tilt) + p.x * std::sin(tilt)) * (1 - std::max(tilt, 0.f) * 0.15f) };
    }
    void limb(Point from, Point to, float radius, Paint paint) const
    {
        canvas.fill(line(place(from), place(to), radius), paint, paint, 1.2f);
    }
    // A line whose ends coincide leaves just its round cap.
    void ball(Point center, float radius, Paint paint) const { limb(center, center, radius, paint); }
};

void paintHorse(const Figure& figure, float stride)
{
    const Paint coat = Paint::hex(0x8a5a36);
    // Hind legs have a negative x and swing against the front ones: with a stride of 6 the front
    // hooves go 6 ahead and the hind ones 6 back.
    for (const float leg : { -12.f, -7.f, 8.f, 13.f })
        figure.limb({ leg, 13 }, { leg + stride * (leg > 0 ? 1 : -1), 1 }, 1.8f, coat.darker(0.3f));
    figure.limb({ -16, 19 }, { -22, 11 }, 1.6f, kInk);
    figure.limb({ -10, 17 }, { 10, 17 }, 6.5f, coat);
    figure.limb({ 12, 20 }, { 17, 29 }, 3.6f, coat);
    figure.limb({ 17, 30 }, { 23, 26 }, 3, coat);
}

void paintBow(const Figure& figure, Point hand, float aim, bool isDrawn)
{
    // Points on an arc of radius 13 around a centre 12 behind the hand, so the middle of the bow
    // lies 1 ahead of the hand.
    const auto tip = [&](float turn) { return hand + heading(aim + turn) * 13 + heading(aim) * -12; };
    // Four straight pieces, starting at -1.2, -0.6, 0 and 0.6. The limit of 1 lies well between
    // 0.6 and 1.2, so rounding in the sum cannot add or lose a piece.
    for (float turn = -1.2f; turn < 1; turn += 0.6f)
        figure.limb(tip(turn), tip(turn + 0.6f), 1, kWood);
    // The ends of the bow lie about 7.3 behind the hand along the aim, so 7 gives a nearly
    // straight string and 16 a drawn one.
    const Point nock = hand + heading(aim) * (isDrawn ? -16.f : -7.f);
    for (const float turn : { -1.2f, 1.2f })
        figure.canvas.fill(line(figure.place(tip(turn)), figure.place(nock), 0.4f), kParchment);
    if (isDrawn)
        figure.limb(nock, hand + heading(aim) * 6, 0.5f, kSteel);
}

/// Where a soldier holds his weapon, from his shoulder, and where it points.
struct Grip {
    Point hand;
    float angle;
};

// The order of the tests matters: a victory overrides the weapon, and an archer must be caught
// before the attack tables, which are for swords and spears. Angles are those of heading(), so
// 1.57 points straight ahead and more points downwards.
Grip gripOf(const Name& name)
{
    static constexpr Grip kSwing[]
        = { { { 2, 8 }, -0.7f }, { { 9, 7 }, 0.5f }, { { 15, -2 }, 1.8f }, { { 11, -5 }, 1.3f } };
    static constexpr Grip kThrust[]
        = { { { 2, -4 }, 1.4f }, { { -2, -4 }, 1.5f }, { { 15, -3 }, 1.6f }, { { 9, -4 }, 1.5f } };
    // Keeps the index within the four entries of the tables, whatever the number in the name.
    const int step = stepOf(name) % 4;
    if (name.has("win"))
        return { { 9, step == 0 ? 4.f : 11.f }, 0.1f };
    if (name.has("archer"))
        return name.has("attack") ? Grip { { 15, 4 }, 1.1f } : Grip { { 12, -4 }, 1.7f };
    if (name.has("attack"))
        return name.has("sword") ? kSwing[step] : kThrust[step];
    return { { 10, -4 }, name.has("run") ? 0.9f : 0.25f };
}

} // namespace

void paintSoldier(Canvas& canvas, const Name& name)
{
    const int step = stepOf(name);
    const Paint cloth = Paint::hex(name.has("r") ? 0xc8412f : 0x2f74cc);
    const bool rides = name.has("rider"), runs = name.has("run");
    const float ahead = name.has("u") ? -1 : 1;
    // The four steps of a death give 0.25, 0.5, 0.75 and 1.
    const float fall = name.has("death") ? (step + 1) / 4.0f : 0;
    // Step 1 draws back by 2 and step 2 thrusts ahead by 5; archers stay in place.
    const float lunge = name.has("attack") && !name.has("archer") ? (step == 2 ? 5.f : step == 1 ? -2.f : 0.f) : 0;
    const float hop = name.has("win") ? step * 4.f : runs ? step % 2 * 2.f : 0;
    const Point ground { canvas.width / 2.0f, canvas.height * 0.74f };
    // Painted first and on the ground itself, so the shadow stays put while the figure hops or
    // slides. It widens for a rider, and for one who falls from the third step on, as 0.5 is not
    // yet above the limit.
    canvas.fill(ellipse(ground, rides || fall > 0.5f ? 22 : 12, 4.5f), { 0, 0, 0, 0.28f });

    // Who falls slides ahead, so that he lies in the middle of his picture.
    const Figure figure { canvas, ground + Point { ahead * (lunge + fall * 22), -hop - fall * (rides ? 8 : 3) }, ahead,
        fall * 1.5f - (runs && !rides ? 0.12f : 0) };
    // Over four steps this gives 6, 0, -6 and 0, so the legs swing through and a fifth step would
    // equal the first.
    const float stride = runs ? std::cos(step * kPi / 2) * 6 : 0;
    const Point hip { 0, (rides ? 24.f : 13.f) - (name.has("idle") ? step * 1.2f : 0) };
    // The far leg or the horse comes before the body. A rider gets only the near leg below, which
    // has to cover the horse.
    if (rides)
        paintHorse(figure, stride);
    else
        figure.limb(hip + Point { -2, 0 }, { -4 - stride, 2 }, 2.6f, cloth.darker(0.55f));
    figure.limb(hip + Point { 2, 0 }, rides ? Point { 3, 14 } : Point { 4 + stride, 2 }, 2.6f, cloth.darker(0.45f));
    figure.limb(hip + Point { 0, 3 }, hip + Point { 0, 10 }, 6.2f, cloth);

    const Point head = hip + Point { 1, 21 };
    figure.ball(head, 6, Paint::hex(0xe9c49b));
    figure.limb(
        head + Point { -3, 3.5f }, head + Point { 2, 4 }, 3.6f, name.has("archer") ? cloth : kSteel.darker(0.15f));
    figure.limb(head + Point { -1, 9 }, head + Point { -4, 10 }, 1.6f, cloth.lighter(0.25f));
    canvas.fill(line(figure.place(head + Point { 3, -1.5f }), figure.place(head + Point { 3, -2 }), 0.9f), kInk);

    const Point shoulder = hip + Point { 0, 11 };
    // The reach counts from the shoulder and so follows the hip as it sinks in idle steps or sits
    // higher on a horse.
    const auto [reach, angle] = gripOf(name);
    const Point hand = shoulder + reach;
    if (name.has("archer")) {
        // The string is drawn for the first two steps of an attack; from the third on it is back
        // at rest and the arrow is gone.
        paintBow(figure, hand, angle, name.has("attack") && step < 2);
    } else if (name.has("sword")) {
        figure.limb(hand, hand + heading(angle) * 17, 1.3f, kSteel);
    } else {
        figure.limb(hand + heading(angle) * -14, hand + heading(angle) * 19, 0.8f, kWood);
        figure.limb(hand + heading(angle) * 19, hand + heading(angle) * 24, 1.4f, kSteel);
    }
    // The arm follows the weapon so that it covers the grip, and the shield below comes last, in
    // front of the body.
    figure.limb(shoulder, hand, 2.2f, cloth.lighter(0.2f));
    if (name.has("sword")) {
        figure.ball(hip + Point { -2, 5 }, 6.5f, cloth.lighter(0.3f));
        figure.ball(hip + Point { -2, 5 }, 1.5f, kGold);
    }
}

// --- Effects

static void paintMissile(Canvas& canvas, Point tail, Point tip)
{
    canvas.fill(line(tail, tip, 0.9f), kInk);
    canvas.fill(line(tail, between(tail, tip, 0.2f), 1.5f), kParchment);
    canvas.fill(line(between(tail, tip, 0.85f), tip, 1.4f), kSteel);
}

// Nine rays 0.7 apart make 6.3, almost exactly a full turn, so they close the circle evenly. Each
// starts at 0.55 of its own length and leaves the centre free; those with an even index are a
// quarter shorter.
static void paintSparks(Canvas& canvas, float radius, float width, Paint paint)
{
    for (int ray = 0; ray < 9; ++ray) {
        const Point way = heading(ray * 0.7f) * (ray % 2 ? radius : radius * 0.75f);
        canvas.fill(line(canvas.middle() + way * 0.55f, canvas.middle() + way, width), paint);
    }
}

/// Calls `draw` for things that drift over a troop: upwards by `rise`, each on a way of its own.
template <class Draw> static void drift(const Canvas& canvas, int count, float time, float rise, Draw draw)
{
    // Seeded anew in each call, so every step of an animation gets the same numbers and only the
    // time moves things. A change in the number or order of the draws would move them all.
    std::minstd_rand random(6); // spreads them well
    for (int i = 0; i < count; ++i) {
        // Even columns across 96 pixels: four things stand at -36, -12, 12 and 36 from the middle.
        const float x = (i + 0.5f) / count * 96 - 48;
        // Each thing starts at another point of its way and begins again when it passes 1.
        const float way = std::fmod(dice(random) + time, 1.f);
        // The second value handed to draw is 0 at both ends of the way and 1 halfway. Whoever
        // sizes or fades by it hides the jump back to the start. A negative rise makes things
        // sink.
        draw(canvas.middle() + Point { x, dice(random) * 50 - 25 + (0.5f - way) * rise }, std::sin(way * kPi));
    }
}

void paintBattleEffect(Canvas& canvas, const Name& name)
{
    // Has to match the number of pictures of each effect, or the animation would stop short of its
    // end or run past it.
    const float steps = name.has("impact") ? 3 : name.has("dust") ? 4 : 6;
    // Takes the middle of each step, so neither end is hit: six steps run from 1/12 to 11/12.
    const float time = (stepOf(name) + 0.5f) / steps;
    // Swells and fades, but is cut off at 1: of six steps the first and last reach about 0.39 and
    // the four between them are at full strength.
    const float strength = std::min(std::sin(time * kPi) * 1.5f, 1.f);
    const Point middle = canvas.middle();
    if (name.has("arrow")) {
        paintMissile(canvas, { 2, middle.y }, { canvas.width - 2.f, middle.y });
    } else if (name.has("impact")) {
        paintSparks(canvas, 3 + time * 6, 0.5f, kParchment.faded(1.1f - time));
    } else if (name.has("dust")) {
        for (const float x : { -9.f, 0.f, 8.f })
            canvas.fill(ellipse({ middle.x + x * (0.5f + time), 44 - time * 6 }, 3 + time * 6, 2 + time * 5),
                Paint::hex(0xe0d2b0, (1 - time) * 0.35f));
    } else if (name.has("ring")) {
        const auto edge = ellipse(middle + Point { 0, 8 }, 46 + time * 26, 40 + time * 22);
        canvas.fill(edge, colorOf(name).faded(strength * 0.3f));
        canvas.fill(rim(edge, 2.5f), colorOf(name).lighter(0.3f).faded(strength));
    } else if (name.has("beam")) {
        // The three widths overlap, so the light grows denser towards the middle.
        for (const float width : { 56.f, 38.f, 18.f })
            canvas.fill(box({ middle.x, 75 }, { width * strength, 74 }, width * strength), colorOf(name).faded(0),
                colorOf(name).lighter(0.2f).faded(0.4f * strength));
        drift(canvas, 9, time, 110,
            [&](Point at, float life) { canvas.fill(line(at, at + Point { 0, 9 }, 1.6f), { 1, 1, 0.9f, life }); });
    } else if (name.has("blow")) {
        for (const float slope : { 1.f, -1.f }) {
            // Both strokes grow out of the middle and are at full length from the third of six
            // steps: 0.21, 0.63, then 1.
            const Point way = Point { 58, 52 * slope } * std::min(time * 2.5f, 1.f);
            canvas.fill(line(middle + way * -1, middle + way, 8 * strength), Paint::hex(0xff7a2c, strength * 0.7f));
            canvas.fill(line(middle + way * -1, middle + way, 3.5f * strength), { 1, 1, 0.9f, strength });
        }
        paintSparks(canvas, 30 + time * 46, 2, Paint::hex(0xffe07a, strength));
    } else if (name.has("volley")) {
        drift(canvas, 14, time, -70, [&](Point at, float) {
            canvas.fill(line(at + Point { -18, -30 }, at, 2.6f), Paint::hex(0xffb040, 0.55f));
            paintMissile(canvas, at + Point { -13, -22 }, at);
        });
    } else if (name.has("heal")) {
        // The arms grow from nothing and shrink to nothing again, so each cross appears and
        // vanishes without a jump.
        drift(canvas, 7, time, 70, [&](Point at, float life) {
            for (const Point arm : { Point { 8, 0 }, Point { 0, 8 } })
                canvas.fill(line(at + arm * -life, at + arm * life, 3 * life), Paint::hex(0xb0ffa8));
        });
    } else if (name.has("weaken")) {
        drift(canvas, 4, time, -50, [&](Point at, float life) {
            for (const float x : { -7.f, 7.f })
                canvas.fill(line(at + Point { x, -7 }, at, 2.4f), Paint::hex(0xd9a0ff, life));
        });
    } else {
        // The shield grows about the middle, from 0.74 to 1.16 of these measures over six steps.
        const auto corner = [=](float x, float y) { return middle + Point { x, y } * (0.7f + time * 0.5f); };
        const auto shield = polygon(
            { corner(0, -52), corner(42, -40), corner(38, 18), corner(0, 54), corner(-38, 18), corner(-42, -40) });
        canvas.fill(shield, Paint::hex(0x7cbcff, strength * 0.45f));
        canvas.fill(rim(shield, 2.5f), Paint::hex(0xe4f2ff, strength));
    }
}

// --- Flags

void paintStandard(Canvas& canvas, const Name& name)
{
    const Paint color = colorOf(name);
    if (name.has("cloth")) {
        canvas.fill(line({ 27, 40 }, { 27, 97 }, 2.4f), kInk);
        canvas.fill(line({ 27, 40 }, { 27, 97 }, 1.3f), kWood);
        const auto cloth = box({ 32, 26 }, { 31, 25 }, 9);
        canvas.fill(cloth, kInk);
        // Distances are negative inside a shape, so adding 1.2 draws its edge in by that much and
        // leaves the ink below as a rim.
        canvas.fill([=](Point p) { return cloth(p) + 1.2f; }, color.darker(0.25f));
        canvas.fill(box({ 55, 26 }, { 5, 21 }, 1), kInk); // the groove of the life
    } else if (name.has("life")) {
        canvas.fill(box(canvas, 0, 0), color.lighter(0.3f), color);
    } else if (name.has("notch")) {
        canvas.fill(box(canvas, 0.4f, 0), kInk);
    } else if (name.has("rim")) {
        // Ink first, then a narrower ring of colour on it, so that a dark edge remains.
        canvas.fill(ring(canvas, 0, 999, 4.5f), kInk);
        canvas.fill(ring(canvas, 1, 999, 2.5f), color.lighter(0.3f), color);
    } else if (name.has("point")) {
        canvas.fill(box(canvas, 0, 999), kInk);
        canvas.fill(box(canvas, 1.2f, 999), color.lighter(0.3f), color);
    } else {
        const float radius = name.has("round") ? 999 : 16;
        canvas.fill(box(canvas, 1, radius), color.faded(name.has("round") ? 0.25f : 0.5f));
        canvas.fill(ring(canvas, 1, radius, 3), color.lighter(0.4f));
    }
}
