/*
 * Fills numbers into a text whose conversions are checked before snprintf sees them. Each
 * conversion must fit the type of the next value; at the first that does not, the caller gets the
 * format back unfilled.
 */
#include "Game/Ui/LoginPanel/OptionText.h"

#include <cstdio>

/// The length of a conversion such as "%d" or "%.1f" at the start of a text; 0 when it is none for this letter.
static size_t conversionLength(std::string_view text, char letter)
{
    // For "%.1f" the search stops at index 3, the letter, and the result is 4. A lone "%" at the
    // end finds no letter and gives 0.
    const size_t end = text.find_first_not_of("0123456789.", 1);
    constexpr size_t kLongest = 5; // "%10.1"
    return end != text.npos && end <= kLongest && text[end] == letter ? end + 1 : 0;
}

// "%d/%.1f%%" with 3 and 2.5f becomes "3/2.5%". Values left over are ignored.
std::string fillOptionText(const std::string& format, std::initializer_list<std::variant<int, float>> values)
{
    std::string text;
    auto value = values.begin();
    for (size_t at = 0; at < format.size();) {
        if (format[at] != '%') {
            text += format[at++];
            continue;
        }
        if (format.compare(at, 2, "%%") == 0) {
            text += '%';
            at += 2;
            continue;
        }
        const bool isInt = value != values.end() && std::holds_alternative<int>(*value);
        const size_t length
            = value == values.end() ? 0 : conversionLength(std::string_view(format).substr(at), isInt ? 'd' : 'f');
        // Too few values end here as well, and the part already filled is dropped.
        if (length == 0)
            return format;
        const std::string conversion = format.substr(at, length);
        char number[128];
        if (isInt)
            std::snprintf(number, sizeof(number), conversion.c_str(), std::get<int>(*value));
        else
            std::snprintf(number, sizeof(number), conversion.c_str(), static_cast<double>(std::get<float>(*value)));
        text += number;
        at += length;
        ++value;
    }
    return text;
}
