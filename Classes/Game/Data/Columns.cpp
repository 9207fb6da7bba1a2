/*
 * Turns the text of table cells into field values while readColumns goes through a row. The
 * readers of bar and number lists write no further than the end of the record's array and leave
 * elements without a number as they were.
 */
#include "Game/Data/Columns.h"

#include "Game/Runtime/HelperUtils.h"

#include <algorithm>
#include <climits>
#include <cmath>

int truncate(float value)
{
    if (std::isnan(value))
        return 0;
    // The limit is 2 to the power 31, which a float holds exactly while INT_MAX does not; casting
    // a float outside the range of int is undefined.
    if (value >= 2147483648.0f)
        return INT_MAX;
    return value < -2147483648.0f ? INT_MIN : static_cast<int>(value);
}

std::string insertText(const char* pattern, const char* text)
{
    std::string filled = pattern;
    if (const size_t place = filled.find("%s"); place != std::string::npos)
        filled.replace(place, 2, text);
    return filled;
}

std::string replaceEscapes(std::string text, std::string_view replacement)
{
    // The search goes on behind the inserted text, so a replacement that itself holds a backslash
    // and n is not replaced again.
    for (size_t at = text.find("\\n"); at != std::string::npos; at = text.find("\\n", at + replacement.size()))
        text.replace(at, 2, replacement);
    return text;
}

std::vector<std::string> splitCell(const std::string& text, char separator)
{
    std::vector<std::string> pieces;
    HelperUtils::utils_splitString(text, std::string(1, separator), pieces);
    return pieces;
}

void readBracketList(std::span<int> values, const char* cell)
{
    HelperUtils::arrFromString(cell, values.data(), static_cast<int>(values.size()));
}

void readBarList(std::span<int> values, const char* cell)
{
    const std::vector<std::string> pieces = splitCell(cell, '|');
    for (size_t i = 0; i < std::min(pieces.size(), values.size()); ++i)
        values[i] = toInt(pieces[i].c_str());
}

void readNumberList(std::span<int> values, const char* cell)
{
    // The cell pointer stands on the mark before the next number: "[3,5]" gives 3 and 5, "[3;5]"
    // only 3.
    for (size_t i = 0; i < values.size() && *cell == (i ? ',' : '['); ++i) {
        char* end = nullptr;
        const long value = std::strtol(cell + 1, &end, 10);
        if (end == cell + 1)
            return;
        values[i] = static_cast<int>(value);
        cell = end;
    }
}
