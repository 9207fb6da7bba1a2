/*
 * Turns UTF-8 text and a style into lines and glyph positions. A call first looks for an earlier
 * result in a fixed table and computes a layout only on a miss: the text is decoded, broken into
 * lines, tried at smaller sizes when the style asks for shrinking, and then placed glyph by glyph,
 * with y growing upward from the lower left corner. The character buffer and the table are static
 * and shared by all calls, so layouts must be made one at a time.
 */
#include "engine/text/TextLayout.h"

#include "engine/base/Utf8.h"
#include "engine/text/Font.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

    struct Character {
        char32_t code;
        // Its advance is for size 1; breakLines multiplies it by the size being tried.
        Font::Glyph glyph;
        float advance = 0; // at the size of the last try
    };

    struct Line {
        // Indexes into the characters, with end left out. The line feed that closes a line belongs
        // to neither neighbour.
        size_t begin, end;
        float width;
    };

    /// One try at a font size.
    struct Lines {
        std::vector<Line> lines;
        float width = 0;
        float height = 0;
    };

}

// Returns the static buffer itself, so the result holds only until the next call. A tab becomes
// one space; other control characters and broken codes are dropped.
static std::vector<Character>& readCharacters(std::string_view utf8, const Font& font)
{
    static constexpr char32_t kBroken = 0xFFFD;
    static std::vector<Character> characters; // its memory serves the next text
    characters.clear();
    for (size_t position = 0; position < utf8.size();) {
        const char32_t code = nextCharacter(utf8, position);
        if (code == '\n')
            characters.push_back({ code, {} });
        else if (code >= ' ' && code != kBroken)
            characters.push_back({ code, font.getGlyph(code) });
        else if (code == '\t')
            characters.push_back({ ' ', font.getGlyph(' ') });
    }
    return characters;
}

static bool isIdeographic(char32_t code)
{
    // The range is tested first because the cast keeps only 16 bits: 0x14E00 would pass for
    // 0x4E00.
    return code < 0x10000 && (isCjk(char16_t(code)) || (code & 0xFF00) == 0xFF00);
}

bool mayBreakBetween(char32_t before, char32_t after, bool tearsWords)
{
    static constexpr std::u32string_view kNeverFirst = U"，。、；：！？）》」』】”’…％", kNeverLast = U"（《「『【“‘";
    // These bans come before tearsWords, so they hold even where words may be torn.
    if (kNeverFirst.find(after) != kNeverFirst.npos || kNeverLast.find(before) != kNeverLast.npos)
        return false;
    return tearsWords || before == ' ' || isIdeographic(before) || isIdeographic(after);
}

// Fills each line as far as it goes, in one pass. It also writes the advances for this size into
// the characters, and compute places glyphs with them, so the last call must be the one with the
// final size.
static Lines breakLines(std::vector<Character>& characters, const Font& font, const TextStyle& style, float size)
{
    // Zero means no wrapping. When both widths are set the smaller wins: an area of 200 and a
    // maximum of 150 give 150.
    float limit = style.area.width > 0 ? style.area.width : 0;
    if (style.maxLineWidth > 0 && (limit == 0 || style.maxLineWidth < limit))
        limit = style.maxLineWidth;
    for (Character& character : characters) // whole units, so that letters stand evenly and sharp
        character.advance = std::round(character.glyph.advance * size);
    Lines result;
    auto finish = [&](size_t begin, size_t end) {
        // Spaces before a line feed or at the end of the text fail this test and keep their width.
        while (
            end > begin && characters[end - 1].code == ' ' && end < characters.size() && characters[end].code != '\n')
            --end; // a space at a wrapped line's end takes no room
        float width = 0;
        for (size_t i = begin; i < end; ++i)
            width += characters[i].advance;
        result.lines.push_back({ begin, end, width });
        result.width = std::max(result.width, width);
    };
    size_t begin = 0;
    size_t lastBreak = 0; // a line may end before this character
    float width = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        if (characters[i].code == '\n') {
            finish(begin, i);
            begin = lastBreak = i + 1;
            width = 0;
            continue;
        }
        if (limit > 0 && i > begin && mayBreakBetween(characters[i - 1].code, characters[i].code))
            lastBreak = i;
        width += characters[i].advance;
        // The first character of a line stays however wide it is, or a limit narrower than one
        // glyph would add empty lines. Spaces may hang over the limit, as finish takes them off.
        if (limit <= 0 || width <= limit || i == begin || characters[i].code == ' ')
            continue;
        // With a limit of 50 and advances of 10, "abc defg" overflows at "e" with 60. The last
        // break lies before "d", so the first line is "abc", 30 wide without its space, and the
        // next starts with "de", counted again as 20.
        const size_t end = lastBreak > begin ? lastBreak : i; // a word that is too long breaks anywhere
        finish(begin, end);
        begin = lastBreak = end;
        width = 0;
        for (size_t moved = begin; moved <= i; ++moved)
            width += characters[moved].advance;
    }
    // After a final line feed begin stands at the end, so "a\n" gives two lines, the second one
    // empty. An empty text gives none.
    if (!characters.empty())
        finish(begin, characters.size());
    const auto count = static_cast<float>(result.lines.size());
    // Spacing stands only between lines: three lines of 20 with a spacing of 5 are 70 high. The
    // maximum keeps zero lines from subtracting one spacing.
    result.height = count * font.getLineHeight(size) + std::max(0.f, count - 1) * style.lineSpacing;
    return result;
}

// An area height of zero or less sets no bound, but the width is compared regardless, so the
// caller first makes sure that it is positive.
static bool fits(const Lines& lines, Size area)
{
    return lines.width <= area.width && (area.height <= 0 || lines.height <= area.height);
}

// The share of the free room that goes before the text. Vertically it is taken from the top, so
// Left means top there.
static float ratioOf(Align align) { return align == Align::Left ? 0 : align == Align::Center ? 0.5f : 1; }

static std::shared_ptr<const TextLayout> compute(std::string_view utf8, const TextStyle& style)
{
    const Font& font = *Font::get(style.font);
    std::vector<Character>& characters = readCharacters(utf8, font);
    float size = std::isfinite(style.size) ? std::clamp(style.size, 1.f, 300.f) : 1;
    Lines lines = breakLines(characters, font, style, size);
    if (style.shrinkToArea && style.area.width > 0 && !fits(lines, style.area)) {
        size = std::ceil(size); // the search takes whole sizes, and would never end between others
        float smallest = 1;
        // Size is the upper end, already too large, and smallest is the best so far; 1 is accepted
        // without a try. From 24, where 17 is the largest that fits, the tries are 12, 18, 15, 16
        // and 17.
        while (size - smallest > 1) {
            const float middle = std::floor((size + smallest) / 2);
            (fits(breakLines(characters, font, style, middle), style.area) ? smallest : size) = middle;
        }
        size = smallest;
        // The last try may have been a size that was refused, and its advances would still stand
        // in the characters.
        lines = breakLines(characters, font, style, size);
    }

    auto layout = std::make_shared<TextLayout>();
    layout->fontSize = size;
    layout->glyphs.reserve(characters.size());
    layout->lines.reserve(lines.lines.size());
    const float lineHeight = font.getLineHeight(size);
    const float step = std::max(1.f, lineHeight + style.lineSpacing);
    if (style.area.height > 0 && !lines.lines.empty()) { // a line that is more than half outside is left out
        // With lines of 20, a spacing of 5 and an area 65 high, 70 / 25 + 0.5 is 3.3: the third
        // line stays, as 15 of its 20 fit. At a height of 50 it comes to 2.7 and two lines stay.
        // The first line stays in any case.
        const float room = std::max(1.f, std::floor((style.area.height + style.lineSpacing) / step + 0.5f));
        if (room < static_cast<float>(lines.lines.size())) {
            lines.lines.resize(static_cast<size_t>(room));
            lines.height = room * lineHeight + (room - 1) * style.lineSpacing;
        }
    }
    layout->size = { style.area.width > 0 ? style.area.width : lines.width,
        style.area.height > 0 ? style.area.height : lines.height };
    float top = layout->size.height - std::round((layout->size.height - lines.height) * ratioOf(style.vertical));
    for (const Line& line : lines.lines) {
        const float left = std::round((layout->size.width - line.width) * ratioOf(style.horizontal));
        const float baseline = top - font.getAscent(size);
        Vec2 pen { left, baseline };
        for (size_t i = line.begin; i < line.end; ++i) {
            const Character& character = characters[i];
            if (character.code != ' ' && character.glyph.font)
                layout->glyphs.push_back({ character.glyph.font, character.glyph.index, pen });
            pen.x += character.advance;
        }
        layout->lines.push_back({ left, baseline, line.width });
        top -= step;
    }
    return layout;
}

/// What decides where glyphs stand and how they are made.
static TextStyle withoutColors(TextStyle style)
{
    // These play no part in placing glyphs, so texts that differ only here share one layout.
    // Drawing gets the full style by itself.
    style.color = style.outlineColor = style.shadowColor = {};
    style.shadowOffset = {};
    style.hasShadow = style.underline = style.strike = false;
    return style;
}

std::shared_ptr<const TextLayout> layOutText(std::string_view utf8, const TextStyle& style)
{
    struct Known {
        std::string text;
        TextStyle style;
        size_t fontReloads = 0;
        std::shared_ptr<const TextLayout> layout;
    };
    static std::vector<Known> places(4096); // a text's hash names its place, and it takes that from the one before
    size_t hash = std::hash<std::string_view> {}(utf8);
    // The rounded numbers only choose the place. Sizes 20.1 and 20.4 meet in the same one and are
    // told apart by the comparison of styles below.
    for (const float number : { style.size, style.area.width, style.maxLineWidth })
        hash = hash * 31 + std::lround(number); // the bits of a whole float end in zeros
    Known& known = places[hash % places.size()];
    const size_t reloads = Font::countReloads();
    // Different texts can meet in one place, so the text and style are compared in full. A font
    // reload makes older layouts stale. Whoever still holds a replaced layout keeps it alive
    // through the shared pointer.
    if (!known.layout || known.fontReloads != reloads || known.text != utf8 || known.style != withoutColors(style))
        known = { std::string(utf8), withoutColors(style), reloads, compute(utf8, style) };
    return known.layout;
}

} // namespace engine
