/*
 * Declares a shared base for typed input and two widgets built on it, one reporting to a callback
 * and one to a delegate. The base owns the text, the cursor and the editing state and receives the
 * typing as a TextInputTarget. Subclasses steer it through virtual methods: the accepts... methods
 * decide what gets in, the on... methods are told afterwards.
 */
#pragma once

#include "engine/input/TextInput.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"

namespace engine {

class ColorLayer;
class NineSlice;

/// What both kinds of input line share: a text, its placeholder, a cursor, typing.
class TextLine : public Widget, public TextInputTarget {
public:
    // Defined in the .cpp together with the destructor, because releasing the cursor needs the
    // full ColorLayer type.
    TextLine();
    ~TextLine() override;
    bool init() override;
    void setString(std::string_view utf8); // the maximum length limits typing only
    const std::string& getString() const { return text; }
    void setPlaceholder(std::string_view utf8);
    const std::string& getPlaceholder() const { return placeholder; }
    const TextStyle& getStyle() const { return style; }
    void setStyle(const TextStyle& value);
    // A negative number counts as 0. Text that is already longer is not cut.
    void setMaxLength(int characters); // 0 = no limit
    int getMaxLength() const { return maxLength; }
    void setPasswordEnabled(bool value);
    bool isPasswordEnabled() const { return password; }
    // Does not redraw by itself, and the blinking is started in openKeyboard(), so set it before
    // typing begins.
    void setCursorEnabled(bool value) { cursorEnabled = value; }

    void openKeyboard();
    // Does nothing unless the widget is being edited.
    void closeKeyboard();
    bool isEditing() const { return editing; }
    void onTouchEnded(Touch* touch) override;
    void setContentSize(Size size) override;
    void onExit() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;
    Node* getDrawnPart() const override;

protected:
    Keyboard getKeyboard() const override { return { password ? Keyboard::Password : Keyboard::Text }; }
    void insertText(std::string_view utf8) override;
    void pressTextKey(TextKey key) override;
    void textInputClosed() override;
    // True makes the text wrap and start at the top, and makes Return insert a line break where it
    // would otherwise close the keyboard.
    virtual bool acceptsLineBreak() const { return false; }
    // Asked for each typed character that is not a control character, but not for text from
    // setString().
    virtual bool acceptsCharacter(char32_t /*character*/) const { return true; }
    virtual void onEditing(bool began) = 0;
    // Called after the text and its look are up to date; true for typing, false for deleting.
    // setString() does not call it.
    virtual void onTextChanged(bool inserted) = 0;
    virtual void onReturn() { }
    // Called when a typed character finds no room left.
    virtual void onMaxLengthReached() { }

private:
    void updateLook();
    // Takes the text as shown, so stars for a password.
    void placeCursor(std::string_view shownBefore);
    void erase(size_t from, size_t to);
    size_t getPrevious(size_t position) const;
    size_t getNext(size_t position) const;

    std::string text, placeholder;
    TextStyle style;
    Color placeholderColor { 160, 160, 160, 255 };
    RefPtr<Label> label;
    RefPtr<ColorLayer> cursor; // exists while it is typed into
    RefPtr<TouchListener> outsideListener; // a touch elsewhere puts the keyboard away
    // Stays between 0 and text.size() and between two characters, as insertText() and erase() use
    // it unchecked.
    size_t cursorPosition = 0; // byte
    int maxLength = 0;
    bool password = false;
    bool cursorEnabled = true;
    // True from openKeyboard() until textInputClosed(); the cursor and the outside listener are in
    // use during that time.
    bool editing = false;
};

// Keeps the base's refusal of line breaks, so it has one line and Return closes the keyboard.
class TextField : public TextLine {
public:
    enum Event { kOpened, kClosed, kInserted, kDeleted };
    static TextField* create();
    // Holds one callback; a new one replaces the old.
    void addEventListener(std::function<void(TextField*, Event)> callback) { listener = std::move(callback); }

protected:
    void onEditing(bool began) override;
    void onTextChanged(bool inserted) override;

private:
    std::function<void(TextField*, Event)> listener;
};

class EditBox : public TextLine {
public:
    // Any is the only mode with several lines. SingleLine puts no limit on the characters, while
    // Email refuses spaces and Numeric takes digits, minus and point.
    enum class InputMode { Any, Email, Numeric, SingleLine = 6 };
    enum class ReturnKey { Default, Done };
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void editBoxEditingDidBegin(EditBox*) { }
        virtual void editBoxEditingDidEnd(EditBox*) { }
        virtual void editBoxTextChanged(EditBox*, const std::string&) { }
        virtual void editBoxReturn(EditBox*) { }
        virtual void editBoxReachMaxLength(EditBox*) { }
    };
    static EditBox* create(Size size, NineSlice* background = nullptr);
    void setDelegate(Delegate* value) { delegate = value; } // borrowed: cleared before it dies
    void setInputMode(InputMode value) { inputMode = value; }
    void setCapitalPerSentence(bool value) { capitals = value; }
    void setReturnType(ReturnKey value) { returnKey = value; }
    void setContentSize(Size size) override;

protected:
    Keyboard getKeyboard() const override;
    bool acceptsLineBreak() const override { return inputMode == InputMode::Any; }
    bool acceptsCharacter(char32_t character) const override;
    void onEditing(bool began) override;
    void onTextChanged(bool inserted) override;
    // Not reached in mode Any, where Return inserts a line break.
    void onReturn() override;
    void onMaxLengthReached() override;

private:
    // Null when create() got no picture.
    RefPtr<NineSlice> background;
    Delegate* delegate = nullptr;
    InputMode inputMode = InputMode::Any;
    ReturnKey returnKey = ReturnKey::Default;
    bool capitals = false;
};

} // namespace engine
