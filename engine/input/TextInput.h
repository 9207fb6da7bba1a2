#pragma once

#include <string_view>

namespace engine {

enum class TextKey { Backspace, Delete, Left, Right, Home, End, Return };

/// Who gets typed text: a text field or edit box while it is open.
class TextInputTarget {
public:
    virtual ~TextInputTarget() = default;
    virtual void insertText(std::string_view utf8) = 0;
    virtual void pressTextKey(TextKey key) = 0;
    virtual void textInputClosed() = 0; // another one opened, or the keyboard was put away
};

/// Null closes the keyboard.
void setTextInputTarget(TextInputTarget* target);
TextInputTarget* getTextInputTarget();
/// The host shows and hides its keyboard.
void setKeyboardObserver(void (*shown)(bool));

} // namespace engine
