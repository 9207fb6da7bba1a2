/*
 * Turns XML property lists into a tree of values that owns its text, so nothing refers to the XML
 * document once parsing ends. Conversion descends recursively from the first node inside the plist
 * element, and lookups then walk the tree by key.
 */
#include "engine/file/PropertyList.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <pugixml.hpp>

namespace engine {

struct PropertyListParser {
    static constexpr int kDeepest = 32;

    static PropertyList convert(const pugi::xml_node& node, int depth = 0)
    {
        PropertyList result;
        const std::string_view kind = node.name();
        // Bounds the recursion: depths 0 to 32 are converted, and a node at depth 33 comes back
        // empty.
        if (depth > kDeepest)
            return result;
        // A value is the node right after its key. When a key is repeated, the last value stays.
        if (kind == "dict") {
            for (pugi::xml_node key = node.child("key"); key; key = key.next_sibling("key"))
                if (const pugi::xml_node value = key.next_sibling(); value)
                    result.named.insert_or_assign(key.text().get(), convert(value, depth + 1));
        } else if (kind == "array") {
            for (const pugi::xml_node& item : node.children())
                result.list.push_back(convert(item, depth + 1));
        } else
            result.value = kind == "true" || kind == "false" ? node.name() : node.text().get();
        return result;
    }
};

PropertyList PropertyList::parse(std::string_view xml)
{
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size()))
        return {};
    return PropertyListParser::convert(document.child("plist").first_child());
}

PropertyList PropertyList::load(std::string_view name)
{
    PropertyList list = parse(files::read(name));
    if (list.isEmpty())
        log("PropertyList: nothing readable in %.*s", int(name.size()), name.data());
    return list;
}

const PropertyList& PropertyList::operator[](std::string_view key) const
{
    // Static, so that the returned reference stays valid and lookups can be chained through
    // missing keys.
    static const PropertyList missing;
    const auto found = named.find(key);
    return found == named.end() ? missing : found->second;
}

} // namespace engine
