/*
 * Turns numbers, spans of time and the chat messages of convoys into text for the screen, and
 * reads lists of numbers out of table cells. Wordings come by id from the text tables, while plain
 * numbers mostly go through a local print with a fixed buffer. A convoy message is read against
 * one pattern and written out with another, with a ConvoyMessage carrying the values between them.
 * Nothing is kept from one call to the next.
 */
#include "Game/Runtime/HelperUtils.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Runtime/StringParsing.h"
#include "engine/base/Utf8.h"

#include <algorithm>
#include <cmath>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string_view>

static constexpr size_t kFormatBuffer = 1024;
static constexpr int kConvoyPattern = 216; // how a convoy message is written
static constexpr int kConvoySentence = 217; // and how it is shown
static constexpr size_t kConvoyNameLength = 63;

[[gnu::format(printf, 1, 2)]] static std::string print(const char* format, ...)
{
    char buffer[kFormatBuffer];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(buffer, sizeof(buffer), format, arguments);
    va_end(arguments);
    return buffer;
}

static const char* signOf(int type) { return type == 1 ? "+" : type == 2 ? "-" : ""; }

/// The first two decimals, with the sign of the value. From 2^24 on a float has none.
static int hundredths(float value) { return std::abs(value) < (1 << 24) ? truncate(value * 100) % 100 : 0; }

/// Another player wrote the message, so no scanf: a pattern's %d and %s are read with bounds, other bytes must match.
ConvoyMessage HelperUtils::readConvoyMessage(const char* message)
{
    // The first %d fills the player, the second the convoy. At a mismatch the reading stops and
    // what was filled so far is kept. With a pattern such as "%d,%d,%s", the message "12,7,Li Bo"
    // gives 12, 7 and "Li", as a name ends at white space.
    ConvoyMessage result;
    int* numbers[] = { &result.playerId, &result.convoyId };
    size_t number = 0;
    const std::string pattern = gameFormat(kConvoyPattern);
    const char* at = message ? message : "";
    for (const char* wanted = pattern.c_str(); *wanted; ++wanted) {
        if (*wanted != '%') {
            // The NUL that ends a message equals no byte of the pattern, so a short message stops
            // here and is not read beyond its end.
            if (*at++ != *wanted)
                break;
            continue;
        }
        // A pattern that ends within a placeholder leaves this on its NUL, and the last branch
        // breaks before the loop could step past it.
        wanted += 1 + std::strspn(wanted + 1, "0123456789"); // a width
        if (*wanted == 'd' && number < std::size(numbers)) {
            char* end;
            *numbers[number++] = static_cast<int>(std::strtol(at, &end, 10));
            if (end == at)
                break;
            at = end;
        } else if (*wanted == 's') {
            const size_t length = std::strcspn(at, " \t\r\n");
            result.name = engine::cutText({ at, length }, kConvoyNameLength);
            at += length;
        } else {
            break;
        }
    }
    return result;
}

std::string HelperUtils::getConvoyMessageContent(const char* message)
{
    if (!message || !*message)
        return {};
    // The order of the values is the wording's own: each placeholder takes the next one of its type.
    const ConvoyMessage convoy = readConvoyMessage(message);
    const int numbers[] = { convoy.playerId, convoy.convoyId };
    size_t number = 0;
    const std::string pattern = gameFormat(kConvoySentence);
    std::string sentence;
    for (size_t i = 0; i < pattern.size(); ++i) {
        // Another character after a percent sign is kept without the sign, so "%%" gives one; a
        // percent sign at the very end is copied.
        const char kind = pattern[i] == '%' && i + 1 < pattern.size() ? pattern[++i] : '\0';
        if (kind == 's')
            sentence += convoy.name;
        else if (kind == 'd')
            sentence += std::to_string(number < std::size(numbers) ? numbers[number++] : 0);
        else
            sentence += pattern[i];
    }
    return sentence;
}

std::string HelperUtils::daysEplased(int now, int then, bool withPrefix)
{
    // The first unit that fits wins, so they must run from large to small: 200,000 seconds are too
    // few for the first two and give 2 with format 104.
    static constexpr struct {
        int seconds, format, formatWithPrefix;
    } kUnits[] = { { 365 * 86'400, 102, 137 }, { 30 * 86'400, 103, 138 }, { 86'400, 104, 139 }, { 3'600, 105, 140 },
        { 60, 106, 141 } };
    // In 64 bits the difference of two ints can't overflow. A `then` in the future gives a
    // negative one, which fits no unit and reads as just now.
    const int64_t elapsed = int64_t { now } - then;
    for (const auto& unit : kUnits) {
        if (elapsed >= unit.seconds)
            return formatText(
                withPrefix ? unit.formatWithPrefix : unit.format, static_cast<int>(elapsed / unit.seconds));
    }
    return gameFormat(withPrefix ? 142 : 107); // just now
}

std::string HelperUtils::strFromInt(int value, int type)
{
    // A signed number ends in a space, a plain one doesn't: 5 gives "+5 " with type 1 and "5" with
    // type 0.
    return print(type == 1 || type == 2 ? "%s%d " : "%s%d", signOf(type), value);
}

std::string HelperUtils::strFromIntAdd(int value) { return strFromInt(value, 1); }

std::string HelperUtils::strFromChar(const char* text) { return std::string(text ? text : "") + ' '; }

std::string HelperUtils::strFromFloat(float value, int type)
{
    const int decimals = hundredths(value);
    if (decimals < 1)
        return print("%d ", truncate(value));
    // A last decimal of 0 is left out: with type 1, 12.5 has 50 hundredths and gives "+12.5",
    // while 12.25 gives "+12.25".
    return print("%s%.*f", signOf(type), decimals % 10 ? 2 : 1, static_cast<double>(value));
}

std::string HelperUtils::strPercentFromInt(int value, int type) { return print("%s%d%%", signOf(type), value); }

std::string HelperUtils::strPercentFromFloat(float value, int type)
{
    const int decimals = hundredths(value);
    if (decimals < 1)
        return strPercentFromInt(truncate(value), type);
    return print("%s%.*f%%", signOf(type), decimals % 10 ? 2 : 1, static_cast<double>(value));
}

std::string HelperUtils::formatNumString(int value)
{
    // 123,456 passes 12 to the format, the rest being cut off; 100,000 itself is still written
    // out.
    return value > 100'000 ? formatText(85, value / 10'000) : std::to_string(value);
}

std::string HelperUtils::getKStrValue(int value, bool withDecimal, bool upperCase)
{
    // Negated as unsigned, because the lowest int has no positive counterpart in an int.
    const unsigned amount = value < 0 ? 0U - static_cast<unsigned>(value) : static_cast<unsigned>(value);
    const char* sign = value < 0 ? "-" : "";
    if (amount < 1'000)
        return print("%s%u", sign, amount);
    // The padding keeps inner zeros: 1,005 would otherwise become "1,5".
    if (amount < 10'000)
        return print("%s%u,%03u", sign, amount / 1'000, amount % 1'000);
    const bool millions = amount >= 1'000'000;
    const unsigned unit = millions ? 1'000'000 : 1'000;
    const char letter = millions ? (upperCase ? 'M' : 'm') : (upperCase ? 'K' : 'k');
    if (!withDecimal)
        return print("%s%u%c", sign, amount / unit, letter);
    // The decimal is cut, not rounded: 12,345 gives "12.3K", and 1,999,999 gives "1.9M".
    return print("%s%u.%u%c", sign, amount / unit, amount % unit / (unit / 10), letter);
}

int HelperUtils::utils_splitString(
    const std::string& source, const std::string& delimiters, std::vector<std::string>& out)
{
    return splitString(source, delimiters, out);
}

void HelperUtils::arrFromString(const char* text, int* values, int count)
{
    if (!text || !values)
        return;
    // All checks come before the first write, so a rejected list leaves `values` as it was.
    // "[3,5,8]" fills three entries when `count` is at least 3 and none when it is 2; entries
    // beyond the list keep their values.
    std::string_view list = text;
    const size_t open = list.find('[');
    const size_t close = list.find(']');
    if (open == std::string_view::npos || close == std::string_view::npos || close <= open + 1)
        return;
    list = list.substr(open + 1, close - open - 1);
    if (list.find('[') != std::string_view::npos)
        return;

    const auto pieces = std::ranges::count(list, ',') + 1;
    const size_t second = list.find(',') + 1; // 0 without a comma
    // This turns away "[,5]", "[3,]" and "[3,,5]". Testing the number of pieces first ensures that
    // there is a comma when `second` is used as an index.
    if (pieces < 2 || pieces > count || second == 1 || second == list.size() || list[second] == ',')
        return; // the first two must be there
    // After a trailing comma `at` equals the size and still counts as a piece, so there are
    // exactly `pieces` writes. An empty piece from the third on reads as 0.
    for (size_t at = 0; at <= list.size(); at = std::min(list.find(',', at), list.size()) + 1)
        *values++ = std::atoi(list.data() + at); // stops at the comma or the bracket
}
