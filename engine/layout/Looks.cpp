/*
 * Finds looks and colours by name, and turns the texts of attributes into values. The looks.xml of
 * a folder is read at the first search there and kept, and a search climbs from the layout's
 * folder to the common one, so a nearer definition hides a farther one. Parameters and repetitions
 * are expanded as plain text, before numbers and colours are parsed from it. A look points into
 * its folder's document, so what findLook returned must not be used after forgetLooks.
 */
#include "engine/layout/Looks.h"

#include "engine/base/Log.h"
#include "engine/base/Words.h"
#include "engine/file/Files.h"

#include <algorithm>
#include <cmath>

namespace engine {

static constexpr std::string_view kCommonFolder = "ui";

struct Looks {
    // Has to live as long as the looks, whose xml members are handles into it.
    pugi::xml_document document;
    std::map<std::string, Look, std::less<>> looks; // those of a type's own name hold its defaults
    std::map<std::string, Color, std::less<>> colors;
};

// Entries of a map stay where they are when others are added, so references to one folder's looks
// survive the reading of another.
static std::map<std::string, Looks, std::less<>> looksByFolder; // read when the first layout of the folder is

// Finds the names that fillIn will ask for: "{w:40} {icon}" gives w and icon, and "{}" gives the
// empty name.
static void collectParameters(std::string_view text, std::set<std::string, std::less<>>& found)
{
    for (size_t open = 0; (open = text.find('{', open)) != text.npos; ++open) {
        const size_t end = text.find_first_of(":}", open);
        if (end != text.npos)
            found.emplace(text.substr(open + 1, end - open - 1));
    }
}

static void collectParameters(pugi::xml_node xml, std::set<std::string, std::less<>>& found)
{
    for (const pugi::xml_attribute attribute : xml.attributes())
        collectParameters(attribute.value(), found);
    for (const pugi::xml_node child : xml.children())
        collectParameters(child, found);
}

static const Looks& getLooks(std::string_view folder)
{
    if (const auto found = looksByFolder.find(folder); found != looksByFolder.end())
        return found->second;
    // The entry exists before the file is read, so a folder without looks is remembered as empty
    // and not read again.
    Looks& looks = looksByFolder[std::string(folder)];
    const std::string file = std::string(folder) + "/looks.xml";
    const std::string text = files::read(file);
    const pugi::xml_parse_result result = looks.document.load_buffer(text.data(), text.size());
    // A folder needs no such file, so an empty text is no error.
    if (!text.empty() && !result)
        log("%s: %s at byte %td", file.c_str(), result.description(), result.offset);
    for (const pugi::xml_node xml : looks.document.document_element().children()) {
        const std::string name = xml.name();
        if (name == "color") {
            if (!parseHexColor(xml.attribute("value").value(), looks.colors[xml.attribute("name").value()]))
                log("%s: no colour: %s", file.c_str(), xml.attribute("name").value());
        } else if (xml.type() == pugi::node_element) {
            Look& look = looks.looks[name];
            look.xml = xml;
            look.base = xml.attribute("is").value();
            collectParameters(xml, look.parameters);
            // The content element may stand at any depth within the look.
            look.hasContent = !xml.select_node(".//content").node().empty();
        }
    }
    return looks;
}

/// The nearest folder that has the name, from the layout's own up to the common one.
template <class Named>
static const Named* findNamed(
    std::map<std::string, Named, std::less<>> Looks::* table, std::string_view name, std::string_view layoutPath)
{
    // For ui/shop/item.xml this tries ui/shop and then ui. A path with no slash left goes on to
    // the common folder, which is where the loop ends.
    for (std::string_view folder = layoutPath; folder != kCommonFolder;) {
        const size_t slash = folder.rfind('/');
        folder = slash == folder.npos ? kCommonFolder : folder.substr(0, slash);
        const auto& all = getLooks(folder).*table;
        if (const auto found = all.find(name); found != all.end())
            return &found->second;
    }
    return nullptr;
}

// --- Values

static bool parseNumber(std::string_view word, float& number, bool& isPercent)
{
    // What follows the number must be nothing or a percent sign: "50%" is 50 and a percentage,
    // "50px" is no number.
    const size_t length = readFloat(word, number);
    isPercent = word.substr(length) == "%";
    return length > 0 && std::isfinite(number) && (length == word.size() || isPercent);
}

AttributeValue parseValue(std::string text)
{
    AttributeValue value;
    // Stops at the first word that is no number, or after four. "10 50% red" has count 2, and
    // readColor finds its colour at word 2.
    for (const std::string_view word : splitWords(text)) {
        if (value.count == 4 || !parseNumber(word, value.numbers[value.count], value.isPercent[value.count]))
            break;
        ++value.count;
    }
    // Moved only now, because the words are views into the text.
    value.text = std::move(text);
    return value;
}

Color readColor(const AttributeValue& value, std::string_view layoutPath)
{
    Color color;
    const auto words = splitWords(value.text);
    // The colour is the word right after the numbers, tried as hex before it is looked up as a
    // name. Without such a word the default colour is returned and nothing is logged.
    if (std::ssize(words) <= value.count || parseHexColor(words[value.count], color))
        return color;
    if (const Color* named = findNamed(&Looks::colors, words[value.count], layoutPath))
        return *named;
    log("%s: no such colour: %s", std::string(layoutPath).c_str(), std::string(words[value.count]).c_str());
    return color;
}

std::vector<std::string> expandTimes(std::string_view text)
{
    std::vector<std::string> all;
    for (const std::string_view word : splitWords(text)) {
        const size_t dots = word.find("..");
        if (dots == word.npos) {
            all.emplace_back(word);
            continue;
        }
        const int first = std::clamp(toInt(word), 0, 1'000'000);
        // "3..5" gives 3, 4 and 5. A range yields at most 1000 turns, and none when its end lies
        // below its beginning.
        const int last = std::min(toInt(word.substr(dots + 2)), first + 999);
        for (int number = first; number <= last; ++number)
            all.push_back(std::to_string(number));
    }
    return all;
}

// With no w given, "{w:40} 20" becomes "40 20"; with w = 60 it becomes "60 20". A parameter with
// neither value nor default leaves nothing. Inserted values are not searched for braces again.
std::string fillIn(std::string_view text, const Texts& parameters)
{
    std::string filled;
    for (size_t open; (open = text.find('{')) != text.npos;) {
        const size_t close = text.find('}', open);
        // A brace that is never closed stays in the text as it is.
        if (close == text.npos)
            break;
        filled += text.substr(0, open);
        const std::string_view inside = text.substr(open + 1, close - open - 1);
        const size_t colon = inside.find(':');
        const auto found = parameters.find(inside.substr(0, colon));
        if (found != parameters.end())
            filled += found->second;
        else if (colon != inside.npos)
            filled += inside.substr(colon + 1);
        text.remove_prefix(close + 1);
    }
    return filled.append(text);
}

// True when an edge is set, or when the place or size holds a percentage or a centre; chooseType
// then makes a plain node a layout.
bool hasEdges(const Texts& attributes)
{
    for (const char* name : { "left", "right", "top", "bottom" })
        if (attributes.contains(name))
            return true;
    for (const char* name : { "at", "size" })
        if (const auto found = attributes.find(name);
            found != attributes.end() && found->second.find_first_of("%c") != std::string::npos) // or "center"
            return true;
    return false;
}

const Look* findLook(std::string_view name, std::string_view layoutPath)
{
    return findNamed(&Looks::looks, name, layoutPath);
}

void forgetLooks() { looksByFolder.clear(); }

} // namespace engine
