#pragma once

#include <functional>
#include <string>

namespace engine {

/// The system's own box with one button: works before there is any scene, table or font.
void showNativeBox(const std::string& text, const std::string& title);

using NativeBox = std::function<void(const std::string& text, const std::string& title)>;
/// Who shows it: the host on a screen, tests into a list. Without one it becomes a log line.
void setNativeBox(NativeBox show);

} // namespace engine
