/*
 * Stacks filled shapes and a symbol from the back to the front to make tiles, badges and flags; a
 * chest is a ready drawing in a chosen wood. The words of the Name tell the symbol, the colour and
 * whether a tile looks pressed. Nothing is kept between calls, so the order of the fills alone
 * decides what stays visible.
 */
#include "Icons.h"

#include "Drawings.h"
#include "Symbols.h"

void paintIcon(Canvas& canvas, const Name& name)
{
    const std::string symbol = chooseSymbol(name);
    // The same thing has the same colour in all sizes; things of a numbered series differ.
    const bool isNumbered = name.whole.find_first_of("0123456789") != std::string::npos;
    // A name with a digit anywhere takes the hash of its path, so two of a series can differ. One
    // without takes the hash of its symbol, and then folder and file do not matter.
    Paint color = colorOfHash(isNumbered ? name.hash : Name(symbol + ".").hash);
    if (const auto told = findColor(name))
        color = told->mixed(kBronze, 0.18f); // as calm as the others
    const Paint rim = kGold.lighter(0.1f);
    const float light = name.isPressed() ? 0.3f : 0, size = canvas.side(), line = std::max(size / 40, 1.0f);
    canvas.fill(box(canvas, line, size * 0.2f), rim.lighter(light), rim.darker(0.25f), line);
    canvas.fill(box(canvas, line * 3, size * 0.16f), color.lighter(0.13f + light), color.darker(0.13f), line / 2,
        kInk.faded(0.6f));
    drawSymbol(canvas, symbol, canvas.middle(), size * 0.74f);
}

void paintSymbol(Canvas& canvas, const Name& name)
{
    drawSymbol(canvas, chooseSymbol(name), canvas.middle(), canvas.side() * 0.96f);
}

void paintMedal(Canvas& canvas, const Name& name)
{
    const Paint color = findColor(name).value_or(Paint::hex(0x3b5580));
    const float size = canvas.side();
    canvas.fill(disc(canvas.middle(), size * 0.49f), kInk);
    canvas.fill(disc(canvas.middle(), size * 0.46f), color.lighter(0.4f), color.lighter(0.2f));
    canvas.fill(
        disc(canvas.middle(), size * 0.38f), color.lighter(0.05f), color.darker(0.15f), size / 50, kInk.faded(0.5f));
    drawSymbol(canvas, findSymbol(name), canvas.middle(), size * 0.56f);
}

void paintSlot(Canvas& canvas, const Name& name)
{
    canvas.fill(box(canvas, 0, 10), kNight);
    drawSymbol(canvas, findSymbol(name), canvas.middle(), canvas.side() * 0.6f);
    // Grey must come after the symbol, to take its colours, and before the ring, which would lose
    // its gold. The dark layer in between dims the symbol to a hint.
    canvas.turnGrey();
    canvas.fill(box(canvas, 0, 10), kNight.faded(0.7f));
    canvas.fill(ring(canvas, 0, 10, 2), kGold, kBronze);
}

void paintFlag(Canvas& canvas, const Name& name)
{
    const Country* country = findCountry(name);
    const Paint color = country ? Paint::hex(country->color) : findColor(name).value_or(Paint::hex(0x5d6b7e));
    const auto cloth = polygon({ canvas.at(0.1f, 0.05f), canvas.at(0.9f, 0.05f), canvas.at(0.9f, 0.95f),
        canvas.at(0.5f, 0.78f), canvas.at(0.1f, 0.95f) });
    // The same cloth, grown by a 24th of the width but at least one pixel, becomes the hem: 60
    // wide gives 2.5. It lies under the cloth, so only its edge shows.
    canvas.fill([&](Point p) { return cloth(p) - std::max(canvas.width / 24.0f, 1.0f); }, kGold, kBronze);
    canvas.fill(cloth, color.lighter(0.1f), color.darker(0.3f));
    drawSymbol(canvas, country ? country->sign : findSymbol(name), canvas.at(0.5f, 0.4f),
        std::min(canvas.width * 0.64f, canvas.height * 0.55f));
}

void paintChest(Canvas& canvas, const Name& name)
{
    // A number past the list starts over: 8 % 6 = 2 gives 0x5f7c99. A name without a number counts
    // as 0 and shares its wood with 1.
    constexpr uint32_t kWoods[] = { 0x9a6a3c, 0x9a6a3c, 0x5f7c99, 0x4d8a5a, 0x8557b5, 0xb63c32 }; // by its number
    Paint wood = Paint::hex(kWoods[name.number % std::size(kWoods)]);
    if (const auto told = findColor(name))
        wood = told->darker(0.3f); // than its golden bands
    const bool isEmpty = name.has("empty");
    const char* chest = isEmpty ? "empty chest" : name.has("open") ? "open chest" : "chest";
    drawThing(canvas, chest, canvas.middle(), canvas.side(), isEmpty ? wood.darker(0.25f) : wood);
}
