/*
 * Paints the two pictures of the opening: an island in a country's colour, and the lines of the
 * story. The island's shape and hills come from the name's hash, so a name keeps its coast. The
 * same coast function is filled several times with growing insets.
 */
#include "Story.h"

namespace {

/// A coast with bays: how far a point lies outside.
auto coast(const Canvas& canvas, uint32_t hash, float inset)
{
    const float w = canvas.width / 2.0f, h = canvas.height / 2.0f;
    return [=](Point point) {
        const float x = (point.x - w) / w, y = (point.y - h) / h;
        const float angle = std::atan2(y, x);
        const float shift = static_cast<float>(hash % 63) / 10;
        // The waves have whole numbers of periods per turn, so the coast closes where the angle
        // jumps from pi to -pi. The radius stays between 0.69 and 0.99 of the way to the edge,
        // thus inside the canvas.
        const float radius = 0.84f + 0.07f * std::sin(angle * 3 + shift) + 0.05f * std::sin(angle * 5 - shift * 2)
            + 0.03f * std::sin(angle * 11 + shift * 3);
        return (std::hypot(x, y) - radius) * std::min(w, h) + inset;
    };
}

} // namespace

void paintLand(Canvas& canvas, const Name& name)
{
    // A name without a number counts as country 0, since atoi gives 0 for an empty string.
    const Paint color = colorOfCountry(static_cast<size_t>(std::atoi(name.number.c_str())));
    canvas.fill(coast(canvas, name.hash, 0), kInk.faded(0.5f));
    // Insets of 3 and 8 leave a dark outline and then a pale beach 5 pixels wide.
    canvas.fill(coast(canvas, name.hash, 3), kParchment.mixed(color, 0.3f));
    canvas.fill(coast(canvas, name.hash, 8), color.lighter(0.18f), color.darker(0.2f));
    for (uint32_t hill = 0; hill < 7; ++hill) {
        constexpr float kFarthest = 0.46f; // of the way to the edge: no bay reaches a hill
        const float angle = static_cast<float>((name.hash >> hill * 3) % 63) / 10;
        // The root spreads hills evenly over the area instead of crowding them in the middle.
        const float distance = kFarthest * std::sqrt(static_cast<float>((name.hash >> (hill * 2 + 5)) % 50) / 50);
        const float x = canvas.width / 2.0f * (1 + distance * std::cos(angle));
        const float y = canvas.height / 2.0f * (1 + distance * std::sin(angle));
        const std::vector<Point> corners = { { x - 12, y + 8 }, { x, y - 10 }, { x + 12, y + 8 } };
        canvas.fill([&](Point point) { return polygonDistance(point, corners); }, color.lighter(0.35f).faded(0.8f),
            color.darker(0.25f).faded(0.8f));
    }
}

void paintStory(Canvas& canvas, const Name&)
{
    constexpr struct {
        float y;
        const char* text;
    } kLines[] = {
        { 20, "For a hundred years one crown kept the peace" },
        { 60, "between the eight vales." },
        { 147, "Then the crown broke. Each vale took up a piece," },
        { 187, "and each piece calls itself the whole." },
        { 278, "The harvest is in. The roads are dry." },
        { 318, "Those who can hold a spear look for a banner," },
        { 358, "and those who can lead look for them." },
    };
    for (const auto& [y, text] : kLines)
        canvas.text(text, { canvas.width / 2.0f, y }, 32, kParchment, kInk);
}
