#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One value of an XML property list: a text or number, a list, or named values. Asking for what isn't there is fine.
class PropertyList {
public:
    using Entries = std::map<std::string, PropertyList, std::less<>>;

    /// Empty when the text is no property list.
    static PropertyList parse(std::string_view xml);
    /// The same from a file of the game.
    static PropertyList load(std::string_view name);

    const PropertyList& operator[](std::string_view key) const; // an empty value when the key is missing
    const Entries& entries() const { return named; }
    const std::vector<PropertyList>& items() const { return list; }
    bool isEmpty() const { return value.empty() && list.empty() && named.empty(); }

    const std::string& text() const { return value; }

private:
    std::string value;
    std::vector<PropertyList> list;
    Entries named;
    friend struct PropertyListParser;
};

} // namespace engine
