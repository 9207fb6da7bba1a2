#pragma once

#include <cstdio>
#include <functional>
#include <string_view>

namespace engine {

/// One diagnostic line, printf-style, from any thread.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

/// Where the lines are written: stderr, unless something else is set.
void setLogFile(std::FILE* file);

/// Receives every line as well; tests record them. Null takes it back.
void setLogObserver(std::function<void(std::string_view)> observer);

} // namespace engine
