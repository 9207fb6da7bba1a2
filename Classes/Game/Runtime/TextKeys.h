#pragma once

#include <iterator>

inline constexpr int kTextKeys = 1593;
inline constexpr int kFormatKeys = 622;

/// The row key of each plain text (strings.csv) and of each printf-style text (formatStrings.csv), by its id.
extern const char* const res_hanzi_key[kTextKeys];
extern const char* const res_hanzi_format_key[kFormatKeys];
