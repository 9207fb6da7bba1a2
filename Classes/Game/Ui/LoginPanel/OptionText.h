#pragma once

#include <initializer_list>
#include <string>
#include <variant>

/// Fills a text of the options file. Its conversions must be those of the values, %d for an int and %f for a float, in
/// their order; a text with any other is shown as it stands.
std::string fillOptionText(const std::string& format, std::initializer_list<std::variant<int, float>> values);
