#pragma once

#include "Canvas.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>

std::string lower(std::string text);

/// A picture's name in lower case: its words, the number at its end, its folder.
struct Name {
    explicit Name(const std::string& path);

    bool has(std::string_view word) const { return words.contains(word); }
    /// Whether it has one of these words. Long ones are found anywhere in it, short ones only by themselves.
    bool fits(std::string_view choices) const;
    bool isPressed() const { return fits("click selected"); }

    std::set<std::string, std::less<>> words; // also the last folder: "manor/"
    std::string whole, folder;
    size_t number = 0; // at its end
    std::string file; // `whole` as it is without what a list says
    std::string text; // what a list says is written on it
    uint32_t hash = 2166136261u;
};

/// The first entry whose words the name fits, else the last one.
template <class Entry, size_t count> const Entry& choose(const Entry (&entries)[count], const Name& name)
{
    return *std::find_if(entries, std::end(entries) - 1, [&](const Entry& entry) { return name.fits(entry.words); });
}

struct Country {
    const char* word;
    const char* sign; // on its flags
    uint32_t color; // of its land on the map
};

/// The colour that a word of the name tells.
std::optional<Paint> findColor(const Name& name);
/// A calm colour that stays with the name.
Paint colorOfHash(uint32_t hash);
/// The country that a word of the name tells, or null.
const Country* findCountry(const Name& name);
const Country& countryOf(size_t number); // 0 to 7: those that a new player chooses from
