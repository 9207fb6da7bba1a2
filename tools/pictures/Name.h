#pragma once

#include "Canvas.h"

#include <set>
#include <string>
#include <string_view>

// The colours that all pictures share.
inline const Paint kNight = Paint::hex(0x14213a);
inline const Paint kBlue = Paint::hex(0x2b4a78);
inline const Paint kGold = Paint::hex(0xe6bd62);
inline const Paint kBronze = Paint::hex(0x8a6530);
inline const Paint kParchment = Paint::hex(0xf0e4c6);
inline const Paint kInk = Paint::hex(0x2a2118);

/// A picture's name in lower case: its words, its last number, its folder.
struct Name {
    explicit Name(const std::string& path);

    bool has(std::string_view word) const { return words.contains(word); }
    template <class... Words> bool hasAny(Words... all) const { return (has(all) || ...); }
    bool contains(std::string_view part) const { return whole.find(part) != std::string::npos; }
    bool isNumbered() const { return whole.find_first_of("0123456789") != std::string::npos; }

    std::set<std::string, std::less<>> words;
    std::string whole, number, folder;
    std::string file; // `whole` as it is without what a list says
    std::string text; // what a list says is written on it
    uint32_t hash = 2166136261u;
};

/// A calm colour that stays with the name.
Paint colorOfHash(uint32_t hash);
/// The colour that a word of the name tells; else `color` stays.
bool findColor(const Name& name, Paint& color);
/// The emblem and the colour of the country that the name tells.
bool findCountry(const Name& name, std::string& sign, Paint& color);
Paint colorOfCountry(size_t number); // 0 to 7: those that a new player chooses from

inline bool isPressed(const Name& name)
{
    return name.hasAny("click", "press", "pressed", "down", "select", "selected");
}
inline bool isDisabled(const Name& name) { return name.hasAny("disable", "disabled", "gray", "hui"); }
