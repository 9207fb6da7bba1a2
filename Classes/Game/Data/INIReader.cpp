/*
 * Loads a whole INI file into a map when the object is built; the getters then look texts up in
 * that map and convert them on each call. The constructor reads the file and runs the ini.h
 * parser, which pulls lines through Lines::next and reports each setting to ValueHandler. Both
 * callbacks share one Lines object, so the handler can still see the full source line of the
 * setting being reported. It uses that to restore what the parser's short buffer or its comment
 * rule cut off.
 */
#include "Game/Data/INIReader.h"

#include "engine/file/Files.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <ini.h>
#include <string_view>

namespace {

constexpr size_t kLongestLine = 190; // the parser's own limit is a little above

// The unsigned char parameter matters: std::tolower is undefined for negative values, which bytes
// above 127 would give where char is signed.
std::string lowerCase(std::string text)
{
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

// The range from tab to carriage return includes the '\r' of Windows line ends, so trim removes it
// too.
bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

std::string_view trim(std::string_view text)
{
    while (!text.empty() && isBlank(text.front()))
        text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back()))
        text.remove_suffix(1);
    return text;
}

/// Hands the parser one line after another and remembers the whole of a line that is too long for it.
struct Lines {
    INIReader* reader;
    // Both views point into the constructor's text, which has to outlive the parsing.
    std::string_view rest;
    std::string_view line;

    // Works like fgets for the parser: fills the buffer with one line and returns it, or returns
    // null at the end.
    static char* next(char* buffer, int size, void* stream)
    {
        Lines& lines = *static_cast<Lines*>(stream);
        do {
            if (lines.rest.empty())
                return nullptr;
            // A last line without a line break makes find return npos; the minimum turns that into
            // the rest of the text.
            const size_t end = std::min(lines.rest.find('\n'), lines.rest.size());
            lines.line = lines.rest.substr(0, end);
            lines.rest.remove_prefix(std::min(end + 1, lines.rest.size()));
        } while (lines.line.empty());
        // Two bytes stay free for the line break and the terminating zero. With a size of 200 and
        // a line of 500 characters, 190 are copied.
        const size_t length = std::min({ lines.line.size(), kLongestLine, static_cast<size_t>(size) - 2 });
        std::memcpy(buffer, lines.line.data(), length);
        std::strcpy(buffer + length, "\n");
        return buffer;
    }

    /// The value in a long line, up to a comment. Without the name the line continues the value before it.
    std::string wholeValue(std::string_view name) const
    {
        // For the name "key", the line "key = a;b ; note" gives "a;b": a semicolon starts a
        // comment only after a blank. The search begins at index 1, so a leading semicolon stays
        // in the value.
        std::string_view value = trim(line);
        const size_t separator = value.find_first_of("=:");
        if (separator != std::string_view::npos && trim(value.substr(0, separator)) == name)
            value = trim(value.substr(separator + 1));
        for (size_t i = 1; i < value.size(); ++i)
            if (value[i] == ';' && isBlank(value[i - 1]))
                return std::string(trim(value.substr(0, i)));
        return std::string(value);
    }
};

} // namespace

INIReader::INIReader(const std::string& path)
{
    const std::string text = engine::files::read(path);
    Lines lines { this, text, {} };
    error = ini_parse_stream(&Lines::next, &lines, &INIReader::ValueHandler, &lines);
}

int INIReader::ValueHandler(void* user, const char* section, const char* name, const char* value)
{
    const Lines& lines = *static_cast<Lines*>(user);
    // The lookup creates the entry even for an empty value, which is how Get tells it from an
    // absent name.
    std::string& stored = lines.reader->values[lowerCase(std::string(section) + "." + name)];
    if (!stored.empty())
        stored += '\n';
    // The parser also takes a value that begins with ";" for a comment.
    stored += lines.line.size() > kLongestLine || *value == '\0' ? lines.wholeValue(name) : value;
    // Nonzero tells the parser that the setting was accepted; 0 would be reported as an error on
    // this line.
    return 1;
}

std::string INIReader::Get(const std::string& section, const std::string& name, const std::string& defaultValue) const
{
    const auto found = values.find(lowerCase(section + "." + name));
    return found == values.end() ? defaultValue : found->second;
}

// Leading digits are enough: "12abc" gives 12, while "abc" or an empty value leaves end at the
// start and gives the default.
int64_t INIReader::GetInteger(const std::string& section, const std::string& name, int64_t defaultValue) const
{
    const std::string text = Get(section, name, "");
    char* end = nullptr;
    const long long value = std::strtoll(text.c_str(), &end, 0);
    return end > text.c_str() ? value : defaultValue;
}

double INIReader::GetReal(const std::string& section, const std::string& name, double defaultValue) const
{
    const std::string text = Get(section, name, "");
    char* end = nullptr;
    const double value = std::strtod(text.c_str(), &end);
    return end > text.c_str() ? value : defaultValue;
}

// The whole text has to match a word, in either case. Anything else, such as "2", gives the
// default.
bool INIReader::GetBoolean(const std::string& section, const std::string& name, bool defaultValue) const
{
    const std::string text = lowerCase(Get(section, name, ""));
    for (const char* word : { "true", "yes", "on", "1" })
        if (text == word)
            return true;
    for (const char* word : { "false", "no", "off", "0" })
        if (text == word)
            return false;
    return defaultValue;
}
