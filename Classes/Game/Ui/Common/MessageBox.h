#pragma once

#include <functional>
#include <string>

class UiMessageBoxPanel;

using MessageBoxCallback = std::function<void(UiMessageBoxPanel* box, int button)>;

/// Type 0 has one button, type 1 two. Button 0 agrees.
inline UiMessageBoxPanel* showMessageBox(int, int, void*, const MessageBoxCallback&) { return nullptr; }
/// The same with a ready text.
inline UiMessageBoxPanel* showMessageBoxWithText(int, const std::string&, const MessageBoxCallback&) { return nullptr; }
