/*
 * Looks texts up by number and fills printf-style formats with typed values. An id indexes an
 * array of keys, and the key finds the row in the config tables. fillFormat walks from one percent
 * sign to the next and hands each conversion to convert, which lets snprintf see it only when the
 * letter suits the kind of value held. So a wrong format in a table can't make snprintf read an
 * argument of another type.
 */
#include "Game/Runtime/GameText.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/TextTables.h"
#include "Game/Runtime/TextKeys.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

#include <cstdio>
#include <optional>
#include <span>

static constexpr size_t kLongestText = 1023;
static constexpr size_t kLongestOptions = 7; // "%-10.3", with room to spare

static std::string findText(std::span<const char* const> keys, int id, EnumConfigGenre genre, const char* what)
{
    ConfigManager* tables = ConfigManager::sharedConfigManager();
    // The range is tested before the array is read; an id outside it ends like a missing row, as
    // an empty text.
    if (const ConfigData* row = id >= 0 && id < std::ssize(keys) ? tables->getConfigByCharId(keys[id], genre) : nullptr)
        return static_cast<const StringFormatConfig*>(row)->string;
    if (tables->getConfigSizeByGenre(genre) > 0) // of a table that lacks altogether, its loader has told
        engine::log("Text: no row for %s %d", what, id);
    return {};
}

std::string gameText(int textId) { return findText(res_hanzi_key, textId, StringFormatConfig::kGenre, "text"); }
std::string gameFormat(int formatId) { return findText(res_hanzi_format_key, formatId, kGenreFormatString, "format"); }

template <class... Values> static std::string print(const std::string& conversion, Values... values)
{
    char text[kLongestText + 2]; // a byte too long, so that the cut sees a character that was broken
    return std::snprintf(text, sizeof(text), conversion.c_str(), values...) < 0 ? "" : text;
}

std::string TextValue::toString() const
{
    if (const auto* whole = std::get_if<long long>(&value))
        return std::to_string(*whole);
    if (const auto* real = std::get_if<double>(&value))
        return print("%g", *real);
    return std::string(std::get<std::string_view>(value));
}

/// Nothing when the value is of another kind than the letter asks for. `options` is "%" with flags, width and
/// precision.
static std::optional<std::string> convert(const std::string& options, char letter, const TextValue& given)
{
    const auto isOneOf = [letter](std::string_view letters) { return letters.find(letter) != letters.npos; };
    if (const auto* whole = std::get_if<long long>(&given.value)) {
        // The value is held as a long long, so "ll" is put in whatever width the format had; %c
        // below takes an int instead.
        if (isOneOf("diuxXo"))
            return print(options + "ll" + letter, *whole);
        if (letter == 'c')
            return print(options + letter, static_cast<int>(*whole));
    } else if (const auto* real = std::get_if<double>(&given.value)) {
        if (isOneOf("fFeEgG"))
            return print(options + letter, *real);
    } else if (letter == 's') {
        return print(options + letter, given.toString().c_str());
    }
    return std::nullopt;
}

static bool isLetter(char character)
{
    // The bit 0x20 folds ASCII capitals to small letters. Bytes of a UTF-8 character stay outside
    // the range, whether char is signed or not.
    const int lower = character | 0x20;
    return lower >= 'a' && lower <= 'z';
}

std::string fillFormat(std::string_view format, std::initializer_list<TextValue> values)
{
    std::string text;
    const TextValue* next = values.begin();
    bool fits = true;
    for (std::string_view rest = format; !rest.empty();) {
        const size_t plain = std::min(rest.find('%'), rest.size());
        text += rest.substr(0, plain);
        rest.remove_prefix(plain);
        // For "%.2f" this stops at 3, giving the options "%.2" and the letter f. A star is not
        // among the options, so "%*d" is copied as text and takes no value.
        const size_t optionsEnd = rest.find_first_not_of("-+ #.0123456789", 1);
        const size_t letterAt = rest.find_first_not_of("hlLjzt", optionsEnd); // the value knows its own width
        if (letterAt == rest.npos) { // the end, or a percent sign just before it
            text += rest;
            break;
        }
        const char letter = rest[letterAt];
        if (!isLetter(letter)) { // "%%", or a percent sign of its own, as in "+%d%攻击" and "%d%-%d%"
            text += '%';
            rest.remove_prefix(rest.starts_with("%%") ? 2 : 1);
            continue;
        }
        // Without a value left, the conversion adds nothing to the text. Values left over at the
        // end are ignored and not logged.
        if (next == values.end()) {
            fits = false;
        } else {
            const auto converted = optionsEnd <= kLongestOptions
                ? convert(std::string(rest.substr(0, optionsEnd)), letter, *next)
                : std::nullopt;
            text += converted ? *converted : next->toString();
            fits = fits && converted;
            ++next;
        }
        rest.remove_prefix(letterAt + 1);
    }
    if (!fits)
        engine::log("Text: the values do not fit the format \"%s\"", std::string(format).c_str());
    // print bounds each conversion alone; this bounds the sum of them and the plain text.
    text.resize(engine::cutText(text, kLongestText).size());
    return text;
}
