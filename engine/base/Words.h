#pragma once

#include "engine/base/Types.h"

#include <cstddef>
#include <string_view>
#include <vector>

namespace engine {

/// What stands between spaces, tabs and line feeds.
std::vector<std::string_view> splitWords(std::string_view text);

/// The number that the text begins with; 0 without one.
int toInt(std::string_view text);
float toFloat(std::string_view text);
/// The same, and how many letters it takes; none without a number.
size_t readFloat(std::string_view text, float& number);
/// "#rgb", "#rrggbb" or "#rrggbbaa"
bool parseHexColor(std::string_view text, Color& color);

} // namespace engine
