#pragma once

#include <functional>
#include <string>

class UiMessageBoxPanel;

/// The button that was pressed.
enum message_box_event { kMessageBoxSure = 0, kMessageBoxCancel = 1 };
using MessageBoxCallback = std::function<void(UiMessageBoxPanel* box, int event)>;

// The game's question and notice. Type 0 has one button, type 1 two. There is one box: a new question covers the one
// that stands there, which comes back after the answer. Whoever closes the box drops them all. Null when it cannot
// open.
UiMessageBoxPanel* showMessageBox(int type, int textId, void* data, const MessageBoxCallback& callback);
UiMessageBoxPanel* showMessageBoxWithText(int type, const std::string& text, const MessageBoxCallback& callback);
/// For the duties of officials: they are taken up rather than confirmed.
UiMessageBoxPanel* showMessageBoxWithTextDQ(int type, const std::string& text, const MessageBoxCallback& callback);
