/*
 * Reads numbers and lists from short texts without reporting errors. stringGetInt() and
 * stringSkipSymbol() move a shared cursor forward, and readComponents() alternates them to fill
 * colours and vectors. Lists of open length go through splitString() instead, and readList()
 * converts each piece.
 */
#include "Game/Runtime/StringParsing.h"

#include <cctype>
#include <cstdint>
#include <cstdlib>
#include <istream>

static bool isDigit(char c) { return c >= '0' && c <= '9'; }

static const char* skipBlanks(const char* text)
{
    // The cast matters for bytes from 0x80 up: isspace() is undefined for negative values.
    while (std::isspace(static_cast<unsigned char>(*text)))
        ++text;
    return text;
}

int stringGetInt(const char** cursor, int fallback)
{
    if (!cursor || !*cursor)
        return fallback;
    const char*& at = *cursor;
    at = skipBlanks(at);
    const bool isNegative = *at == '-';
    // Blanks may follow the sign: "- 5" gives -5.
    if (isNegative)
        at = skipBlanks(at + 1);

    const char* const digits = at;
    uint32_t value = 0; // wraps like the number it stands for
    for (; isDigit(*at); ++at)
        value = value * 10 + static_cast<uint32_t>(*at - '0');
    const bool hasNumber = at != digits;
    // Cut, not rounded: "3.9,4" gives 3 and leaves the cursor at the comma. ".5" has no whole
    // digits, so it is skipped and gives the fallback.
    if (*at == '.')
        do
            ++at;
        while (isDigit(*at));
    // Negated while unsigned, so "-2147483648" needs no signed overflow.
    return hasNumber ? static_cast<int>(isNegative ? 0U - value : value) : fallback;
}

bool stringSkipSymbol(const char** cursor, int symbol)
{
    if (!cursor || !*cursor)
        return false;
    *cursor = skipBlanks(*cursor);
    // Without the first test a symbol of 0 would move the cursor past the end.
    if (**cursor == '\0' || **cursor != symbol)
        return false;
    ++*cursor;
    return true;
}

template <size_t N> static std::array<int, N> readComponents(const char* text)
{
    std::array<int, N> values {};
    for (int& value : values) {
        // Missing components become 0: "42,198" read as three gives 42, 198, 0.
        value = stringGetInt(&text, 0);
        stringSkipSymbol(&text, ',');
    }
    return values;
}

engine::Color stringGetColor(const char* text)
{
    if (!text)
        return {};
    const auto [r, g, b] = readComponents<3>(text);
    // Only the low 8 bits stay: 256 becomes 0.
    return { static_cast<uint8_t>(r), static_cast<uint8_t>(g), static_cast<uint8_t>(b) };
}

engine::Vec2 stringGetVec2(const char* text)
{
    const auto [x, y] = readComponents<2>(text);
    return { static_cast<float>(x), static_cast<float>(y) };
}

std::array<float, 3> stringGetVec3(const char* text)
{
    const auto [x, y, z] = readComponents<3>(text);
    return { static_cast<float>(x), static_cast<float>(y), static_cast<float>(z) };
}

std::array<float, 4> stringGetVec4(const char* text)
{
    const auto [x, y, z, w] = readComponents<4>(text);
    return { static_cast<float>(x), static_cast<float>(y), static_cast<float>(z), static_cast<float>(w) };
}

template <class Value, class Convert> static std::vector<Value> readList(const char* text, Convert convert)
{
    std::vector<std::string> pieces;
    splitString(text ? text : "", ",", pieces);
    std::vector<Value> values;
    for (const std::string& piece : pieces)
        values.push_back(static_cast<Value>(convert(piece.c_str())));
    return values;
}

std::vector<int> stringGetIntList(const char* text) { return readList<int>(text, std::atoi); }

std::vector<float> stringGetFloatList(const char* text) { return readList<float>(text, std::atof); }

int splitString(const std::string& source, const std::string& delimiters, std::vector<std::string>& out)
{
    // Skips just one leading delimiter, and empty pieces inside are kept: ",a,,b," gives "a", ""
    // and "b".
    size_t start = source.find_first_of(delimiters) == 0 ? 1 : 0;
    for (size_t end; (end = source.find_first_of(delimiters, start)) != std::string::npos; start = end + 1)
        out.push_back(source.substr(start, end - start));
    if (start < source.size())
        out.push_back(source.substr(start));
    return static_cast<int>(out.size());
}

std::istream& getline(std::istream& stream, std::string& line)
{
    std::getline(stream, line);
    // With no carriage return rfind() gives npos, and min() then keeps the full length.
    line.resize(std::min(line.rfind('\r'), line.size()));
    return stream;
}
