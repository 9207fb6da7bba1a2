#include "Icons.h"

#include "Symbols.h"

#include <cctype>

void paintIcon(Canvas& canvas, const Name& name)
{
    const std::string symbol = chooseSymbol(name);
    // The same thing has the same colour in all sizes; things of a numbered series differ.
    Paint color = colorOfHash(name.isNumbered() ? name.hash : Name(symbol + ".").hash);
    findColor(name, color);
    const float size = canvas.side();
    const float border = std::max(size / 26, 1.0f);
    canvas.fill(box(canvas, 0, size * 0.22f), kInk.faded(0.85f));
    canvas.fill(box(canvas, border * 0.6f, size * 0.21f), kGold.lighter(isPressed(name) ? 0.6f : 0.15f), kBronze);
    canvas.fill(
        box(canvas, border * 1.8f, size * 0.17f), color.lighter(isPressed(name) ? 0.3f : 0), color.darker(0.5f));
    if (canvas.width > canvas.height * 1.4f && std::isalnum(static_cast<unsigned char>(symbol.back()))
        && name.isNumbered())
        canvas.fitText(symbol, canvas.middle(), { canvas.width * 0.8f, size * 0.7f }, kParchment);
    else
        drawSymbol(canvas, symbol, canvas.middle(), size * 0.7f);
}

void paintSymbol(Canvas& canvas, const Name& name)
{
    drawSymbol(canvas, chooseSymbol(name), canvas.middle(), canvas.side() * 0.96f);
}

void paintMedal(Canvas& canvas, const Name& name)
{
    Paint color = Paint::hex(name.number == "1" ? 0xd9a437
            : name.number == "2"                ? 0x9aa7b5
            : name.number == "3"                ? 0xa9713f
                                                : 0x3b5580);
    findColor(name, color);
    const auto disc = [&](float radius) {
        return [&canvas, radius](Point p) { return circleDistance(p, canvas.middle(), canvas.side() * radius); };
    };
    canvas.fill(disc(0.49f), kInk);
    canvas.fill(disc(0.46f), color.lighter(0.55f), color);
    canvas.fill(disc(0.38f), color, color.darker(0.35f));
    const std::string symbol = findSymbol(name);
    drawSymbol(canvas, symbol.empty() ? name.number : symbol, canvas.middle(), canvas.side() * 0.56f);
}

void paintSlot(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, 0, 10), kNight);
    drawSymbol(canvas, findSymbol(name), canvas.middle(), canvas.side() * 0.6f);
    canvas.turnGrey();
    canvas.fill(box(canvas, 0, 10), kNight.faded(0.7f));
    canvas.fill(ring(canvas, 0, 10, 2), kGold, kBronze);
}

/// On the versus map the blue side fights for the third country, the red one for the first, and the old crown's men
/// between them: so say their names and the colours of their land.
static Name bannerOf(const Name& name)
{
    if (!name.file.starts_with("countrywar_flag_") && !name.file.starts_with("ty_flag_"))
        return name;
    return name.has("blue")          ? Name("qin")
        : name.has("red")            ? Name("qi")
        : name.hasAny("zhong", "ji") ? Name("neutral")
                                     : name;
}

void paintFlag(Canvas& canvas, const Name& name)
{
    Paint color = Paint::hex(0x5d6b7e);
    std::string emblem;
    if (!findCountry(bannerOf(name), emblem, color)) {
        if (name.has("bandit") || name.whole.starts_with("flag "))
            emblem = findSymbol(name);
        findColor(name, color);
    }
    const float w = static_cast<float>(canvas.width), h = static_cast<float>(canvas.height);
    const std::vector<Point> cloth = { { w * 0.1f, h * 0.05f }, { w * 0.9f, h * 0.05f }, { w * 0.9f, h * 0.95f },
        { w * 0.5f, h * 0.78f }, { w * 0.1f, h * 0.95f } };
    const auto shape = [&](Point point) { return polygonDistance(point, cloth); };
    canvas.fill([&](Point point) { return shape(point) - std::max(w / 24, 1.0f); }, kGold, kBronze);
    canvas.fill(shape, color.lighter(0.1f), color.darker(0.3f));
    drawSymbol(canvas, name.text.empty() ? emblem : name.text, { w * 0.5f, h * 0.4f }, std::min(w * 0.64f, h * 0.55f));
}

/// "img_player_state_wait" says "Wait".
static std::string wordsOf(const Name& name)
{
    size_t start = 0;
    for (const std::string_view lead : { "words_", "name_", "state_", "title_" })
        if (const size_t at = name.whole.rfind(lead); at != std::string::npos)
            start = std::max(start, at + lead.size());
    if (start == 0 && !name.number.empty())
        return name.number;
    std::string words = name.whole.substr(start);
    std::ranges::replace(words, '_', ' ');
    if (!words.empty())
        words[0] = static_cast<char>(std::toupper(words[0]));
    return words;
}

void paintWords(Canvas& canvas, const Name& name)
{
    Paint color = kGold;
    findColor(name, color);
    canvas.fitText(name.text.empty() ? wordsOf(name) : name.text, canvas.middle(),
        { canvas.width * 0.94f, canvas.height * 0.76f }, color.lighter(0.35f));
}
