/*
 * Lets the user type into a label and keeps text, cursor and label in step. openKeyboard() makes
 * the cursor, listens for touches elsewhere and becomes the target of text input; typing then
 * arrives through insertText() and pressTextKey(). closeKeyboard() only gives up being the target,
 * and the clearing up is done in textInputClosed(). Changes to the text, the style or the cursor's
 * place end in updateLook(), which rebuilds the label from them. TextField and EditBox pass the
 * events on to a callback or a delegate.
 */
#include "engine/widget/TextInputs.h"

#include "engine/action/Action.h"
#include "engine/base/Utf8.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/text/TextLayout.h"

#include <algorithm>

namespace engine {

static constexpr float kCursorWidth = 2;

TextLine::TextLine() = default;

TextLine::~TextLine()
{
    // Cleared first, so that a textInputClosed() during the calls below returns at once. It must
    // not run its course here: it would take a new reference to a dying object and call
    // onEditing(), which is pure virtual at this level.
    if (!std::exchange(editing, false))
        return;
    // The listener's callback holds a bare pointer to this object.
    Director::getInstance()->getEventDispatcher()->removeListener(outsideListener);
    setTextInputTarget(nullptr);
}

bool TextLine::init()
{
    if (!Widget::init())
        return false;
    label = Label::create();
    addInner(label, 0);
    setTouchEnabled(true);
    return true;
}

Node* TextLine::getDrawnPart() const { return label; }

// --- what it shows

void TextLine::setString(std::string_view utf8)
{
    if (text == utf8)
        return;
    text = utf8;
    // Counted in bytes, as in std::string, so this is the place behind the last character.
    cursorPosition = text.size();
    updateLook();
}

void TextLine::setPlaceholder(std::string_view utf8)
{
    placeholder = utf8;
    updateLook();
}

void TextLine::setStyle(const TextStyle& value)
{
    if (style == value)
        return;
    style = value;
    updateLook();
}

void TextLine::setMaxLength(int characters) { maxLength = std::max(characters, 0); }

void TextLine::setPasswordEnabled(bool value)
{
    password = value;
    updateLook();
}

void TextLine::setContentSize(Size size)
{
    if (size == getContentSize())
        return;
    Widget::setContentSize(size);
    updateLook();
}

static std::string hide(std::string_view text, bool password)
{
    // One star for each character, not each byte: an "é" takes two bytes in UTF-8 but shows one
    // star.
    return password ? std::string(countCharacters(text), '*') : std::string(text);
}

void TextLine::updateLook()
{
    const Size size = getContentSize();
    TextStyle look = style;
    if (text.empty())
        look.color = placeholderColor;
    // With line breaks the text wraps at the widget's width; otherwise it stays on one line,
    // however long.
    look.area = acceptsLineBreak() ? Size { size.width, 0 } : Size {};
    label->setStyle(look);
    label->setString(text.empty() ? placeholder : hide(text, password));

    const float rest = size.width - label->getContentSize().width;
    float x = 0;
    // A label 60 wide in a widget 200 wide leaves 140, so x is 70 when centred and 140 at the
    // right. Text that is too long starts at 0.
    if (rest > 0 && !acceptsLineBreak())
        x = style.horizontal == Align::Center ? rest / 2 : style.horizontal == Align::Right ? rest : 0;
    label->setAnchorPoint({ 0, acceptsLineBreak() ? 1 : 0.5f });
    label->setPosition(x, acceptsLineBreak() ? size.height : size.height / 2);
    // The part before the cursor is hidden in the same way as the whole, or its width would not
    // match the stars on show. With an empty text the cursor stands at the start of the
    // placeholder.
    if (cursor)
        placeCursor(text.empty() ? std::string() : hide(std::string_view(text).substr(0, cursorPosition), password));
}

/// Puts the cursor behind this text, and moves a text that is too long so that the cursor stays in view.
void TextLine::placeCursor(std::string_view before)
{
    const Size size = getContentSize();
    // Measured from a fixed character, so the cursor has a height even when there is no text
    // before it.
    const float lineHeight = measureText("|", label->getStyle()).height;
    const std::shared_ptr<const TextLayout> layout = layOutText(before, label->getStyle());
    const TextLayout::Line last = layout->lines.empty() ? TextLayout::Line {} : layout->lines.back();
    Vec2 place { last.left + last.width, size.height / 2 };
    if (acceptsLineBreak()) {
        const float height = std::max(layout->size.height, lineHeight);
        // Counts only the text up to the cursor, so the cursor's line becomes the lowest one in
        // view. With a height of 100, text of 140 and lines of 20, the label's top moves up to 140
        // and the cursor's middle lands at 10.
        const float above = std::max(height - size.height, 0.0f); // scrolled out of view
        label->setPositionY(size.height + above);
        place.y = size.height - height + lineHeight / 2 + above;
    } else {
        // In a widget 200 wide, 250 of text before the cursor gives x = 200 - 2 - 250 = -52, and
        // the cursor stands at 198, just inside the right edge. Short text keeps the x from
        // updateLook().
        const float x = std::min(label->getPositionX(), size.width - kCursorWidth - place.x);
        label->setPositionX(x);
        place.x += x;
    }
    cursor->setContentSize({ kCursorWidth, lineHeight });
    cursor->setPosition(place);
    cursor->setColor(style.color);
    cursor->setVisible(cursorEnabled);
}

void TextLine::visit(Renderer& renderer, const Transform& parentToWorld)
{
    const Size shown = label->getContentSize();
    // Clipping is needed only when the label is larger than the widget.
    if (!isVisible() || (shown.width <= getContentSize().width && shown.height <= getContentSize().height)) {
        Widget::visit(renderer, parentToWorld);
        return;
    }
    renderer.pushClip(parentToWorld * getTransformToParent(), Rect({}, getContentSize()));
    Widget::visit(renderer, parentToWorld);
    renderer.popClip();
}

// --- typing

void TextLine::openKeyboard()
{
    if (editing || !isEnabled())
        return;
    // Callbacks further down may drop the last outside reference to this widget.
    const RefPtr<TextLine> alive(this);
    editing = true;
    cursorPosition = text.size();
    // Made even when the cursor is disabled, because the check for a hidden widget is scheduled on
    // it; placeCursor() then keeps it invisible.
    cursor = ColorLayer::create(style.color, { kCursorWidth, style.size });
    cursor->setAnchorPoint({ 0, 0.5f });
    addInner(cursor, 1);
    if (cursorEnabled)
        cursor->runAction(repeatForever(sequence(delay(0.5f), fadeTo(0, 0), delay(0.5f), fadeTo(0, 255))));
    outsideListener = TouchListener::create();
    outsideListener->onBegan = [this](Touch* touch) {
        if (!touch->isSimulated() && !Widget::hitTest(touch->getLocation()))
            closeKeyboard();
        // Refuses the touch, so this listener watches it without claiming it.
        return false;
    };
    Director::getInstance()->getEventDispatcher()->addListener(outsideListener, -1);
    // A panel may be hidden while somebody types.
    cursor->schedule(
        [this](float) {
            if (!isVisibleInTree() || !isEnabled())
                closeKeyboard();
        },
        0, "hidden");
    // Needs the cursor from above, which it puts in its place.
    updateLook();
    setTextInputTarget(this);
    // Editing may have ended again within the call above; then no beginning is reported.
    if (editing)
        onEditing(true);
}

void TextLine::closeKeyboard()
{
    if (editing)
        setTextInputTarget(nullptr);
}

void TextLine::textInputClosed()
{
    if (!editing)
        return;
    const RefPtr<TextLine> alive(this);
    // Cleared before anything else, so a second call during the clearing up does nothing.
    editing = false;
    Director::getInstance()->getEventDispatcher()->removeListener(outsideListener);
    removeInner(cursor);
    // Must be null before updateLook(), which would otherwise place the removed cursor. The label
    // also loses the shift that kept the cursor in view.
    cursor = nullptr;
    updateLook();
    onEditing(false);
}

void TextLine::onTouchEnded(Touch* touch)
{
    Widget::onTouchEnded(touch);
    // The widget may have left the scene during the base call, and then it must not take the
    // keyboard.
    if (isRunning())
        openKeyboard();
}

void TextLine::onExit()
{
    // Comes before the base call, so that a widget off the scene does not go on receiving text.
    closeKeyboard();
    Widget::onExit();
}

// Relies on cutText() cutting only between characters: in "aé", 3 bytes long, position 3 asks for
// at most 2 bytes and gets "a", so the result is 1.
size_t TextLine::getPrevious(size_t position) const { return cutText(text, position > 0 ? position - 1 : 0).size(); }

size_t TextLine::getNext(size_t position) const
{
    if (position < text.size())
        nextCharacter(text, position);
    return position;
}

void TextLine::insertText(std::string_view utf8)
{
    const RefPtr<TextLine> alive(this);
    bool full = false;
    bool changed = false;
    auto length = static_cast<int>(countCharacters(text));
    for (size_t position = 0; position < utf8.size() && !full;) {
        const char32_t character = nextCharacter(utf8, position);
        // Control characters and DEL are dropped, and a line break passes only where the widget
        // takes one. Dropped characters don't count towards the limit.
        const bool isText = character == '\n' ? acceptsLineBreak() : character >= ' ' && character != 0x7F;
        if (!isText || !acceptsCharacter(character))
            continue;
        // Set by the first character that finds no room, not by the one that fills the last place.
        // With a limit of 5 and 3 characters present, typing "abc" adds "ab", and "c" sets it.
        full = maxLength > 0 && length >= maxLength;
        if (full)
            break;
        std::string piece;
        appendCharacter(piece, character);
        text.insert(cursorPosition, piece);
        cursorPosition += piece.size();
        ++length;
        changed = true;
    }
    // Reported once for the whole insertion, and before the limit is.
    if (changed) {
        updateLook();
        onTextChanged(true);
    }
    if (full)
        onMaxLengthReached();
}

void TextLine::erase(size_t from, size_t to)
{
    // Both ends are byte positions between characters. Backspace at the start and Delete at the
    // end give an empty range, which changes and reports nothing.
    if (from >= to)
        return;
    const RefPtr<TextLine> alive(this);
    text.erase(from, to - from);
    cursorPosition = from;
    updateLook();
    onTextChanged(false);
}

void TextLine::pressTextKey(TextKey key)
{
    const RefPtr<TextLine> alive(this);
    switch (key) {
    case TextKey::Backspace:
        return erase(getPrevious(cursorPosition), cursorPosition);
    case TextKey::Delete:
        return erase(cursorPosition, getNext(cursorPosition));
    case TextKey::Left:
        cursorPosition = getPrevious(cursorPosition);
        break;
    case TextKey::Right:
        cursorPosition = getNext(cursorPosition);
        break;
    case TextKey::Home:
        cursorPosition = 0;
        break;
    case TextKey::End:
        cursorPosition = text.size();
        break;
    case TextKey::Return:
        if (acceptsLineBreak())
            return insertText("\n");
        // The keyboard is given up before onReturn() runs.
        closeKeyboard();
        return onReturn();
    }
    updateLook();
}

// --- TextField

TextField* TextField::create() { return make<TextField>(); }

void TextField::onEditing(bool began)
{
    if (const auto callback = listener)
        callback(this, began ? kOpened : kClosed);
}

void TextField::onTextChanged(bool inserted)
{
    if (const auto callback = listener)
        callback(this, inserted ? kInserted : kDeleted);
}

// --- EditBox

EditBox* EditBox::create(Size size, NineSlice* picture)
{
    auto* box = make<EditBox>();
    if (!box)
        return nullptr;
    if (picture) {
        box->background = picture;
        box->addInner(picture, -1);
    }
    // Comes after the background is stored, so that the picture gets its size too.
    box->setContentSize(size);
    return box;
}

void EditBox::setContentSize(Size size)
{
    TextLine::setContentSize(size);
    if (!background)
        return;
    // Done here on each call, even where TextLine has returned early because the size is the same.
    background->setContentSize(size);
    background->setPosition(size.width / 2, size.height / 2);
}

Keyboard EditBox::getKeyboard() const
{
    Keyboard keyboard = TextLine::getKeyboard();
    // A password field already has another kind, so the input mode does not change its keyboard.
    if (keyboard.kind == Keyboard::Text && inputMode == InputMode::Numeric)
        keyboard.kind = Keyboard::Number;
    if (keyboard.kind == Keyboard::Text && inputMode == InputMode::Email)
        keyboard.kind = Keyboard::Email;
    keyboard.capitalPerSentence = capitals && keyboard.kind == Keyboard::Text; // a mail address has no sentences
    keyboard.doneKey = returnKey == ReturnKey::Done;
    return keyboard;
}

bool EditBox::acceptsCharacter(char32_t character) const
{
    // Judges single characters, so "1-2" passes too; whoever reads the text must still parse it.
    if (inputMode == InputMode::Numeric)
        return (character >= '0' && character <= '9') || character == '-' || character == '.';
    return inputMode != InputMode::Email || character != ' ';
}

void EditBox::onEditing(bool began)
{
    if (!delegate)
        return;
    if (began)
        delegate->editBoxEditingDidBegin(this);
    else
        delegate->editBoxEditingDidEnd(this);
}

void EditBox::onTextChanged(bool)
{
    // Passes a copy, which stays as it is even if the delegate sets a new text during the call.
    if (delegate)
        delegate->editBoxTextChanged(this, std::string(getString()));
}

void EditBox::onReturn()
{
    if (delegate)
        delegate->editBoxReturn(this);
}

void EditBox::onMaxLengthReached()
{
    if (delegate)
        delegate->editBoxReachMaxLength(this);
}

} // namespace engine
