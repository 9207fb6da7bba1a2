#pragma once

#include <string_view>

namespace engine {

enum class TextKey { Backspace, Delete, Left, Right, Home, End, Return };
/// Which one suits what is typed: a phone's learns no password.
struct Keyboard {
    enum Kind { None, Text, Number, Email, Password } kind = None;
    bool capitalPerSentence = false; // a suggestion: typed text stays as it is
    bool doneKey = false; // in place of the return key
};

/// Who gets typed text: a text field or edit box while it is open.
class TextInputTarget {
public:
    virtual ~TextInputTarget() = default;
    virtual Keyboard getKeyboard() const { return { Keyboard::Text }; }
    virtual void insertText(std::string_view utf8) = 0;
    virtual void pressTextKey(TextKey key) = 0;
    virtual void textInputClosed() = 0; // another one opened, or the keyboard was put away
};

/// Null closes the keyboard.
void setTextInputTarget(TextInputTarget* target);
TextInputTarget* getTextInputTarget();
/// The host shows this keyboard from now on.
void setKeyboardObserver(void (*wanted)(Keyboard));

} // namespace engine
