#pragma once

#include "engine/base/Types.h"

#include <array>
#include <iosfwd>
#include <string>
#include <vector>

// Numbers, colours and lists in short texts, such as "42,198,74". A null text gives the default, white or nothing.

/// The next whole number; a fraction behind it is skipped. Moves the cursor behind what was read.
int stringGetInt(const char** cursor, int fallback);
/// Whether this is the next character after blanks; it is then skipped.
bool stringSkipSymbol(const char** cursor, int symbol);

engine::Color stringGetColor(const char* text);
engine::Vec2 stringGetVec2(const char* text);
std::array<float, 3> stringGetVec3(const char* text);
std::array<float, 4> stringGetVec4(const char* text);
std::vector<int> stringGetIntList(const char* text);
std::vector<float> stringGetFloatList(const char* text);

/// Appends the pieces between any of the delimiters, and returns the size of the list. A delimiter at the very start
/// and an empty last piece don't count.
int splitString(const std::string& source, const std::string& delimiters, std::vector<std::string>& out);

/// A line without its carriage return.
std::istream& getline(std::istream& stream, std::string& line);
