/*
 * Reads words, numbers and colours out of text. The number readers give 0 for what they cannot
 * read, while parseHexColor() reports failure and leaves the colour as it was.
 */
#include "engine/base/Words.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <string>

namespace engine {

std::vector<std::string_view> splitWords(std::string_view text)
{
    constexpr std::string_view kSpaces = " \t\r\n";
    std::vector<std::string_view> words;
    for (size_t end = 0, start; (start = text.find_first_not_of(kSpaces, end)) != text.npos;) {
        // The last word has no space behind it; its end becomes the text's size, from where the
        // next search finds nothing.
        end = std::min(text.find_first_of(kSpaces, start), text.size());
        words.push_back(text.substr(start, end - start));
    }
    return words;
}

int toInt(std::string_view text)
{
    int number = 0;
    // Stops at the first other character, so "12px" is 12; no digits, or too large a number, leave
    // the 0.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

float toFloat(std::string_view text)
{
    float number = 0;
    readFloat(text, number);
    return std::isfinite(number) ? number : 0;
}

/// The phone's std::from_chars reads no floats.
size_t readFloat(std::string_view text, float& number)
{
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    // strtof_l needs a closing NUL, hence the copy. The cut also keeps out "inf", "nan" and
    // hexadecimal.
    const std::string letters(text.substr(0, text.find_first_not_of("+-.0123456789eE")));
    char* end = nullptr;
    number = strtof_l(letters.c_str(), &end, plain);
    return static_cast<size_t>(end - letters.c_str());
}

bool parseHexColor(std::string_view text, Color& color)
{
    if (text.empty() || text[0] != '#')
        return false;
    text.remove_prefix(1);
    std::string digits(text);
    if (text.size() == 3) { // #rgb
        digits.clear();
        // "#f80" becomes ff8800, then ff8800ff with full alpha.
        for (const char digit : text)
            digits += { digit, digit };
    }
    if (digits.size() == 6)
        digits += "ff";
    uint32_t number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
    if (digits.size() != 8 || error != std::errc() || end != digits.data() + 8)
        return false;
    color = { static_cast<uint8_t>(number >> 24), static_cast<uint8_t>(number >> 16), static_cast<uint8_t>(number >> 8),
        static_cast<uint8_t>(number) };
    return true;
}

} // namespace engine
