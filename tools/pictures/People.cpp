#include "People.h"

#include <cstdlib>

/// What tells a person from another: the name without what stands for the picture's use and shape.
static uint32_t hashOfPerson(const Name& name)
{
    const size_t hero = name.file.rfind("hero_");
    std::string person = name.file.substr(hero == std::string::npos ? 0 : hero);
    for (const std::string_view ending : { "_y", "_f", "_j", "_h", "_r", "_l", "_icon", "_selected" })
        if (person.ends_with(ending))
            person.resize(person.size() - ending.size());
    return Name(person + person).hash;
}

enum class Headgear { Knot, Helmet, Crown, Hat, Hood, Band };

static Headgear headgearOf(const Name& name, uint32_t hash)
{
    constexpr const char* kWords[] = { "knot", "helmet", "crown", "hat", "hood", "band" };
    const auto told = std::ranges::find_if(kWords, [&name](const char* word) { return name.has(word); });
    return static_cast<Headgear>(told == std::end(kWords) ? (hash >> 21) % std::size(kWords) : told - kWords);
}

void paintPortrait(Canvas& canvas, const Name& name)
{
    constexpr uint32_t kHair[] = { 0x2b2320, 0x5c3a22, 0xa8502a, 0x8f6a22, 0xb9bcc2 };
    const uint32_t hash = hashOfPerson(name);
    Paint cloth = colorOfHash(hash);
    findColor(name, cloth);
    const Paint skin = Paint::hex(0xf0cfa8).mixed(Paint::hex(0x9c6a42), (hash >> 4 & 7) / 9.0f);
    const Paint hair = Paint::hex(kHair[(hash >> 12) % std::size(kHair)]);
    const Headgear headgear = headgearOf(name, hash);
    const bool isRound
        = name.folder.find("circle") != std::string::npos || name.file.ends_with("_y") || name.has("round");
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const float size = std::min(w, h) * 1.1f;
    const auto area = box(canvas, 0, isRound ? w : size * 0.06f);

    // In parts of `size`, from the middle of the face
    const auto at = [=](float x, float y) {
        return Point { w / 2 + x * size, std::min(h * 0.47f, size * 0.43f) + y * size };
    };
    const auto draw = [&](auto shape, Paint paint) {
        canvas.fill([&](Point p) { return std::max(area(p), shape(p)); }, paint.lighter(0.12f), paint.darker(0.15f));
    };
    const auto block = [&](float x, float y, Point half, float radius, Paint paint) {
        draw([&](Point p) { return boxDistance(p, at(x, y), { half.x * size, half.y * size }, radius * size); }, paint);
    };
    const auto disc = [&](float x, float y, float radius, Paint paint) {
        block(x, y, { radius, radius }, radius, paint);
    };
    const auto shape = [&](std::vector<Point> corners, Paint paint) {
        draw([&](Point p) { return polygonDistance(p, corners); }, paint);
    };

    canvas.fill(area, cloth.mixed(kNight, 0.65f), cloth.mixed(kNight, 0.4f));
    if (name.has("woman"))
        block(0, 0.1f, { 0.26f, 0.3f }, 0.16f, hair);
    block(0, 1.25f, { 0.4f, 1 }, 0.24f, cloth);
    shape({ at(-0.15f, 0.25f), at(0.15f, 0.25f), at(0, 0.47f) }, kGold);
    shape({ at(-0.1f, 0.2f), at(0.1f, 0.2f), at(0, 0.38f) }, skin.darker(0.1f));
    if (headgear == Headgear::Hood)
        block(0, -0.01f, { 0.29f, 0.31f }, 0.27f, cloth.lighter(0.1f));
    disc(0, -0.04f, 0.22f, hair);
    block(0, 0.05f, { 0.175f, 0.19f }, 0.17f, skin);
    if (name.has("beard") || ((hash >> 20 & 1) && !name.has("woman")))
        block(0, 0.2f, { 0.125f, 0.085f }, 0.08f, hair);
    block(0, 0.155f, { 0.04f, 0.009f }, 0.009f, Paint::hex(0x8c3a30));
    for (const float side : { -0.075f, 0.075f }) {
        disc(side, 0.03f, 0.019f, kInk);
        block(side, -0.015f, { 0.038f, 0.008f }, 0.008f, hair.darker(0.3f));
    }
    switch (headgear) {
    case Headgear::Knot:
        disc(0, -0.3f, 0.08f, hair);
        block(0, -0.25f, { 0.1f, 0.014f }, 0.01f, kGold);
        break;
    case Headgear::Helmet:
        block(0, -0.33f, { 0.035f, 0.07f }, 0.035f, Paint::hex(0xd0463a));
        shape({ at(-0.25f, 0.16f), at(-0.23f, -0.16f), at(-0.13f, -0.27f), at(0, -0.31f), at(0.13f, -0.27f),
                  at(0.23f, -0.16f), at(0.25f, 0.16f), at(0.17f, 0.16f), at(0.16f, -0.06f), at(-0.16f, -0.06f),
                  at(-0.17f, 0.16f) },
            Paint::hex(0xb4c0cc));
        block(0, -0.08f, { 0.23f, 0.022f }, 0.01f, kGold);
        break;
    case Headgear::Crown:
        shape({ at(-0.19f, -0.14f), at(-0.22f, -0.35f), at(-0.1f, -0.25f), at(0, -0.38f), at(0.1f, -0.25f),
                  at(0.22f, -0.35f), at(0.19f, -0.14f) },
            kGold);
        break;
    case Headgear::Hat:
        shape({ at(-0.38f, -0.08f), at(0, -0.35f), at(0.38f, -0.08f) }, Paint::hex(0xcfa95e));
        break;
    case Headgear::Band:
        block(0, -0.11f, { 0.21f, 0.028f }, 0.01f, cloth.lighter(0.3f));
        break;
    case Headgear::Hood:
        break;
    }
    if (isPressed(name))
        canvas.fill(ring(canvas, 0, size * 0.06f, size * 0.05f), kGold.lighter(0.3f), kGold);
}

void paintFace(Canvas& canvas, const Name& name)
{
    const float size = static_cast<float>(std::min(canvas.width, canvas.height));
    const auto at = [size](float x, float y) { return Point { x * size, y * size }; };
    const bool isSad = name.hasAny("cry", "sad", "angry");
    canvas.fill(box(canvas, 0, 999), kInk);
    canvas.fill(box(canvas, size * 0.035f, 999), Paint::hex(name.has("angry") ? 0xf08a5a : 0xffe07a),
        Paint::hex(name.has("angry") ? 0xd8552f : 0xf0b23a));
    for (const float x : { 0.34f, 0.66f }) {
        canvas.fill([=](Point p) { return circleDistance(p, at(x, 0.4f), size * 0.06f); }, kInk);
        if (name.has("cool"))
            canvas.fill(
                [=](Point p) {
                    return boxDistance(p, at(x, 0.4f), { size * 0.15f, size * 0.09f }, size * 0.04f);
                },
                kInk);
        if (name.has("cry"))
            canvas.fill([=](Point p) { return segmentDistance(p, at(x, 0.52f), at(x, 0.68f), size * 0.035f); },
                Paint::hex(0x5aa8f0));
    }
    const float middle = isSad ? 0.86f : 0.52f;
    canvas.fill(
        [=](Point p) {
            const float arc = std::abs(circleDistance(p, at(0.5f, middle), size * 0.2f)) - size * 0.025f;
            return std::max(arc, (isSad ? p.y - size * 0.76f : size * 0.6f - p.y));
        },
        kInk);
}

void paintFigure(Canvas& canvas, const Name& name)
{
    const bool isVillager = name.folder.find("villager") != std::string::npos;
    Paint cloth = isVillager ? Paint::hex(0x7d8f4e) : colorOfHash(name.hash & ~0xffffu);
    if (!isVillager && name.hasAny("b", "r"))
        cloth = Paint::hex(name.has("r") ? 0xb8402f : 0x2f6cb3);
    else
        findColor(name, cloth);
    const int step = std::atoi(name.number.c_str());
    const float swing = name.hasAny("run", "walk") ? (step % 2 ? 0.09f : -0.09f) : 0;
    const bool falls = name.has("death");
    const float size = static_cast<float>(std::min(canvas.width, canvas.height)) * (name.has("rider") ? 0.76f : 0.86f);
    const float side = isVillager ? (name.has("r") ? 1.0f : name.has("l") ? -1.0f : 0.0f) : 0;
    const bool isBack = name.has("u");
    const float turn = falls ? step * 0.5f : 0; // about the feet
    const Point feet { canvas.width * (falls ? 0.22f : 0.47f), canvas.height * 0.93f };
    const auto place = [&](float x, float y) { // from the feet, up
        return Point { feet.x + (x * std::cos(turn) + y * std::sin(turn)) * size,
            feet.y - (y * std::cos(turn) - x * std::sin(turn)) * size };
    };
    const auto limb = [&](Point from, Point to, float radius, Paint paint) {
        canvas.fill([=](Point p) { return segmentDistance(p, from, to, radius * size + 1.3f); }, kInk);
        canvas.fill([=](Point p) { return segmentDistance(p, from, to, radius * size); }, paint.lighter(0.08f), paint);
    };
    canvas.fill(
        [=](Point p) {
            return (std::hypot((p.x - feet.x) / (size * 0.3f), (p.y - feet.y) / (size * 0.07f)) - 1) * size * 0.07f;
        },
        { 0, 0, 0, 0.3f });

    const float seat = name.has("rider") ? 0.2f : 0;
    const Paint leather = Paint::hex(0x5c4030);
    if (seat > 0) {
        for (const float leg : { -0.2f, -0.1f, 0.12f, 0.22f })
            limb(place(leg, 0.24f), place(leg + swing * (leg > 0 ? 1 : -1), 0.02f), 0.03f, leather);
        limb(place(-0.2f, 0.3f), place(0.2f, 0.3f), 0.1f, leather);
        limb(place(0.24f, 0.38f), place(0.33f, 0.5f), 0.055f, leather);
    } else {
        limb(place(-0.06f, 0.26f), place(-0.08f - swing, 0.03f), 0.045f, cloth.darker(0.45f));
        limb(place(0.06f, 0.26f), place(0.08f + swing, 0.03f), 0.045f, cloth.darker(0.45f));
    }
    limb(place(0, 0.32f + seat), place(0, 0.46f + seat), 0.12f, cloth);

    const float reach = name.has("attack") ? (step == 2 ? 0.3f : 0.1f) : name.has("win") ? 0.25f : 0;
    const Point hand = place(0.2f + reach * 0.5f, 0.4f + seat + reach * 0.5f);
    if (!isVillager && !name.has("worker")) {
        const bool isSpear = name.hasAny("spear", "rider");
        const float angle = name.has("attack") ? (step - 2) * 0.7f + 0.7f : name.has("win") ? 0.1f : 0.35f;
        const float length = isSpear ? 0.5f : 0.3f;
        if (name.has("archer"))
            canvas.fill(
                [=](Point p) {
                    const float bow
                        = std::abs(circleDistance(p, { hand.x - size * 0.08f, hand.y }, size * 0.19f)) - size * 0.02f;
                    return std::max(bow, hand.x - p.x);
                },
                leather);
        else
            limb({ hand.x - std::sin(angle) * size * (isSpear ? 0.2f : 0.02f),
                     hand.y + std::cos(angle) * size * (isSpear ? 0.2f : 0.02f) },
                { hand.x + std::sin(angle) * size * length, hand.y - std::cos(angle) * size * length }, 0.013f,
                isSpear ? Paint::hex(0xa9814f) : Paint::hex(0xd7dde4));
    }
    limb(place(0.1f, 0.46f + seat), hand, 0.04f, cloth.lighter(0.15f));

    const Paint skin = Paint::hex(0xe9c49b);
    const Paint hat = isVillager ? Paint::hex(0xcfa95e) : cloth.darker(0.3f);
    limb(place(0, 0.66f + seat), place(0, 0.66f + seat), 0.12f, isBack ? hat : skin);
    limb(place(-0.09f, 0.73f + seat), place(0.09f, 0.73f + seat), 0.05f, hat);
    if (!isBack)
        for (const float eye : { -0.04f, 0.05f }) {
            const Point at = place(eye + side * 0.05f, 0.64f + seat);
            canvas.fill([=](Point p) { return circleDistance(p, at, size * 0.015f); }, kInk);
        }
}

void paintPart(Canvas& canvas, const Name& name)
{
    const Paint cloth = colorOfHash(Name(name.folder).hash);
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    if (name.has("head")) {
        canvas.fill(box(canvas, 0, 999), kInk);
        canvas.fill(box(canvas, 2, 999), Paint::hex(0xf0cca2), Paint::hex(0xdfb083));
        canvas.fill(
            [=](Point p) {
                return boxDistance(p, { w / 2, h * 0.16f }, { w * 0.44f, h * 0.13f }, h * 0.1f);
            },
            cloth.darker(0.3f));
        canvas.fill([=](Point p) { return boxDistance(p, { w / 2, h * 0.28f }, { w * 0.48f, 2 }, 2); }, kGold);
        for (const float eye : { 0.42f, 0.7f })
            canvas.fill([=](Point p) { return circleDistance(p, { w * eye, h * 0.52f }, w * 0.045f); }, kInk);
    } else if (name.hasAny("sword", "spear")) {
        canvas.fill(box(canvas, 0, w / 2), kInk);
        canvas.fill(box(canvas, 1.5f, w / 2), Paint::hex(0xeaf0f5), Paint::hex(0x9fabb8));
        canvas.fill([=](Point p) { return boxDistance(p, { w / 2, h * 0.84f }, { w * 0.5f, h * 0.025f }, 1); }, kGold);
    } else {
        const Paint color = name.has("leg") ? cloth.darker(0.45f) : name.has("arm") ? cloth.lighter(0.2f) : cloth;
        canvas.fill(box(canvas, 0, w * 0.4f), kInk);
        canvas.fill(box(canvas, 2, w * 0.36f), color.lighter(0.2f), color.darker(0.15f));
        if (name.has("body"))
            canvas.fill(
                [=](Point p) {
                    return boxDistance(p, { w / 2, h * 0.72f }, { w / 2 - 3, 3 }, 1);
                },
                kGold, kBronze);
    }
}
