/*
 * Converts between UTF-8, UTF-16 and single characters. nextCharacter() does all the strict
 * reading of UTF-8, for conversion to UTF-16 and for counting; appendCharacter() writes what
 * utf16ToUtf8() has joined. The converters stop at the first invalid place, whereas reading and
 * counting carry on past it.
 */
#include "engine/base/Utf8.h"

#include <algorithm>

namespace engine {

static constexpr char32_t kBroken = 0xFFFD;

char32_t nextCharacter(std::string_view text, size_t& position)
{
    // Moves on by one byte before any check, so a broken sequence costs one byte and a loop over
    // the text always ends. The text must not be at its end yet.
    const auto lead = static_cast<unsigned char>(text[position++]);
    if (lead < 0x80)
        return lead;
    // Bytes that continue a character, and leads that could only give overlong or too large ones
    // (0xC0, 0xC1, 0xF5 and up), get 0.
    const int more = lead >= 0xF0 && lead < 0xF5 ? 3
        : lead >= 0xE0 && lead < 0xF0            ? 2
        : lead >= 0xC2 && lead < 0xE0            ? 1
                                                 : 0;
    if (more == 0)
        return kBroken;
    // Keeps the lead's payload: 5, 4 or 3 bits. E2 82 AC starts with 2, then gives 0x82, then
    // 0x20AC.
    char32_t character = lead & (0x3F >> more);
    size_t at = position;
    for (int i = 0; i < more; ++i, ++at) {
        if (at >= text.size() || (static_cast<unsigned char>(text[at]) & 0xC0) != 0x80)
            return kBroken;
        character = character << 6 | (static_cast<unsigned char>(text[at]) & 0x3F);
    }
    static constexpr char32_t kSmallest[] = { 0, 0x80, 0x800, 0x10000 };
    // Refuses a character written longer than necessary, such as E0 80 AF for 0x2F, and the
    // surrogates, which belong to UTF-16 alone.
    if (character < kSmallest[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return kBroken;
    position = at;
    return character;
}

void appendCharacter(std::string& text, char32_t character)
{
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | character >> 6);
        text += static_cast<char>(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | character >> 12);
        text += static_cast<char>(0x80 | (character >> 6 & 0x3F));
        text += static_cast<char>(0x80 | (character & 0x3F));
    } else {
        text += static_cast<char>(0xF0 | character >> 18);
        text += static_cast<char>(0x80 | (character >> 12 & 0x3F));
        text += static_cast<char>(0x80 | (character >> 6 & 0x3F));
        text += static_cast<char>(0x80 | (character & 0x3F));
    }
}

bool utf8ToUtf16(std::string_view text, std::u16string& out)
{
    out.clear();
    for (size_t position = 0; position < text.size();) {
        const size_t start = position;
        const char32_t character = nextCharacter(text, position);
        // A U+FFFD that really stands in the text takes three bytes and is kept; a broken one has
        // moved on by just one.
        if (character == kBroken && position - start < 3)
            return false;
        if (character < 0x10000) {
            out += static_cast<char16_t>(character);
        } else {
            // U+1F600 leaves 0xF600: the upper ten bits give 0xD83D, the lower ten 0xDE00.
            out += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            out += static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return true;
}

bool utf16ToUtf8(std::u16string_view text, std::string& out)
{
    out.clear();
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t character = text[i];
        if (character >= 0xD800 && character < 0xE000) {
            // A first half needs a second right after it; a second half on its own is refused too.
            const bool paired = character < 0xDC00 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
            if (!paired)
                return false;
            character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00);
        }
        appendCharacter(out, character);
    }
    return true;
}

size_t countCharacters(std::string_view text)
{
    size_t count = 0;
    for (size_t position = 0; position < text.size(); ++count)
        nextCharacter(text, position);
    return count;
}

std::string_view cutText(std::string_view text, size_t bytes)
{
    if (text.size() <= bytes)
        return text;
    size_t end = bytes;
    // text[end] is the first byte left out. While it continues a character, the cut moves back to
    // that one's lead: a three-byte character cut at 2 leaves nothing.
    while (end > 0 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80)
        --end;
    return text.substr(0, end);
}

bool isCjk(char16_t unit)
{
    static constexpr struct {
        char16_t first, last;
    } kRanges[] = { { 0x2E80, 0x2FDF }, { 0x2FF0, 0x30FF }, { 0x3100, 0x31BF }, { 0x31C0, 0x4DFF }, { 0x4E00, 0x9FBF },
        { 0xAC00, 0xD7AF }, { 0xF900, 0xFAFF }, { 0xFE30, 0xFE4F } };
    return std::ranges::any_of(kRanges, [unit](auto range) { return unit >= range.first && unit <= range.last; });
}

} // namespace engine
