/*
 * Builds small people from thick lines and round boxes: whole figures that stand, walk or ride,
 * and the loose pieces of puppets. The words of the name choose the pose, the view and the weapon,
 * and its number the step. Shadow, legs, body, arm and head follow each other, so later limbs
 * cover the ends of earlier ones.
 */
#include "People.h"

void paintFigure(Canvas& canvas, const Name& name)
{
    const bool isVillager = name.has("villager"), isBack = name.has("u"), rides = name.has("rider");
    const Paint cloth = findColor(name).value_or(Paint::hex(isVillager ? 0x7d8f4e : 0x2f6cb3));
    const Paint leather = Paint::hex(0x5c4030);
    // Odd and even numbers swing the legs opposite ways, so two pictures in turn make a walk. Idle
    // figures do not swing.
    const float swing = name.fits("run walk") ? (name.number % 2 ? 0.09f : -0.09f) : 0;
    // A rider is drawn smaller because the seat lifts him: his hat ends at 0.78 + 0.2 = 0.98
    // sizes, some 0.74 of a square picture, and must fit above feet that stand at 0.93.
    const float size = canvas.side() * (rides ? 0.76f : 0.86f), seat = rides ? 0.2f : 0;
    const Point feet = canvas.at(0.47f, 0.93f);
    // Counts from the feet, with y upwards, in shares of the figure's size.
    const auto place = [&](float x, float y) { return Point { feet.x + x * size, feet.y - y * size }; };
    const auto limb = [&](Point from, Point to, float radius, Paint paint) {
        canvas.fill(line(from, to, radius * size), paint.lighter(0.08f), paint, 1.3f);
    };
    canvas.fill(ellipse(feet, size * 0.3f, size * 0.07f), { 0, 0, 0, 0.3f });

    if (rides) {
        for (const float leg : { -0.2f, -0.1f, 0.12f, 0.22f })
            limb(place(leg, 0.24f), place(leg + swing * (leg > 0 ? 1 : -1), 0.02f), 0.03f, leather);
        limb(place(-0.2f, 0.3f), place(0.2f, 0.3f), 0.1f, leather);
        limb(place(0.24f, 0.38f), place(0.33f, 0.5f), 0.055f, leather);
    } else {
        limb(place(-0.06f, 0.26f), place(-0.08f - swing, 0.03f), 0.045f, cloth.darker(0.45f));
        limb(place(0.06f, 0.26f), place(0.08f + swing, 0.03f), 0.045f, cloth.darker(0.45f));
    }
    limb(place(0, 0.32f + seat), place(0, 0.46f + seat), 0.12f, cloth);

    const Point hand = place(0.2f, 0.4f + seat);
    // Before the arm, so that the hand lies over the shaft. Riders carry one without being asked.
    if (rides || name.has("spear"))
        limb(around(hand, 0.35f, size * -0.2f), around(hand, 0.35f, size * 0.5f), 0.013f, Paint::hex(0xa9814f));
    limb(place(0.1f, 0.46f + seat), hand, 0.04f, cloth.lighter(0.15f));

    const Paint hat = isVillager ? Paint::hex(0xcfa95e) : cloth.darker(0.3f);
    const Point head = place(0, 0.66f + seat);
    // A line from a point to itself is a disc.
    limb(head, head, 0.12f, isBack ? hat : Paint::hex(0xe9c49b));
    limb(place(-0.09f, 0.73f + seat), place(0.09f, 0.73f + seat), 0.05f, hat);
    // Only villagers look aside; r counts before l.
    const float side = !isVillager ? 0 : name.has("r") ? 0.05f : name.has("l") ? -0.05f : 0;
    if (!isBack)
        for (const float eye : { -0.04f, 0.05f })
            canvas.fill(disc(place(eye + side, 0.64f + seat), size * 0.015f), kInk);
}

void paintPuppetPart(Canvas& canvas, const Name& name)
{
    // The hash of the folder alone, so head, arm and leg from one folder get the same cloth.
    const Paint cloth = colorOfHash(Name(name.folder).hash);
    const float w = canvas.width, h = canvas.height;
    if (name.has("head")) {
        canvas.fill(box(canvas, 0, 999), kInk);
        canvas.fill(box(canvas, 2, 999), Paint::hex(0xf0cca2), Paint::hex(0xdfb083));
        canvas.fill(box({ w / 2, h * 0.16f }, { w * 0.44f, h * 0.13f }, h * 0.1f), cloth.darker(0.3f));
        canvas.fill(box({ w / 2, h * 0.28f }, { w * 0.48f, 2 }, 2), kGold);
        for (const float eye : { 0.42f, 0.7f })
            canvas.fill(disc({ w * eye, h * 0.52f }, w * 0.045f), kInk);
    } else if (name.fits("sword spear")) {
        canvas.fill(box(canvas, 0, w / 2), kInk);
        canvas.fill(box(canvas, 1.5f, w / 2), Paint::hex(0xeaf0f5), Paint::hex(0x9fabb8));
        canvas.fill(box({ w / 2, h * 0.84f }, { w * 0.5f, h * 0.025f }, 1), kGold);
    } else {
        const Paint color = name.has("leg") ? cloth.darker(0.45f) : name.has("arm") ? cloth.lighter(0.2f) : cloth;
        canvas.fill(box(canvas, 0, w * 0.4f), kInk);
        canvas.fill(box(canvas, 2, w * 0.36f), color.lighter(0.2f), color.darker(0.15f));
        if (name.has("body"))
            canvas.fill(box({ w / 2, h * 0.72f }, { w / 2 - 3, 3 }, 1), kGold, kBronze);
    }
}
