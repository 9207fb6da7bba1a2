/*
 * Wraps three kinds of label as widgets and keeps the size of the widget and the place of the
 * label in step. A change of text, font or style goes to the label first; only then is the widget
 * measured again, through followLabel() in Text and followNaturalSize() in the other two. Setters
 * that find nothing changed return early, which spares a new layout.
 */
#include "engine/widget/Text.h"

namespace engine {

/// The text keeps its place on the screen when only the area around it grows: both share the anchor.
static void placeLabel(Node* label, const Widget* widget)
{
    // With the anchor at 0.5, 0.5 and a size of 200 by 40 the label lands at 100, 20.
    const Vec2 anchor = widget->getAnchorPoint();
    const Size size = widget->getContentSize();
    label->setAnchorPoint(anchor);
    label->setPosition(anchor.x * size.width, anchor.y * size.height);
}

// --- Text

Text* Text::create(std::string_view text, std::string_view font, float size)
{
    auto* widget = make<Text>();
    if (!widget)
        return nullptr;
    TextStyle style = widget->getStyle();
    style.font = font;
    style.size = size;
    // Goes to the label directly, so the widget is measured once, after both style and text are
    // in.
    widget->label->setStyle(style);
    widget->label->setString(text);
    widget->followLabel();
    return widget;
}

bool Text::init()
{
    if (!Widget::init())
        return false;
    label = Label::create();
    addInner(label, 0);
    ignoreContentAdaptWithSize(true);
    return true;
}

std::optional<Size> Text::getNaturalSize() const { return label->getContentSize(); }

void Text::setContentSize(Size size)
{
    if (!followsContent()) {
        Widget::setContentSize(size);
        TextStyle style = getStyle();
        // The given size becomes the area the text is laid out in; an equal one spares the label a
        // new layout.
        if (style.area != size) {
            style.area = size;
            label->setStyle(style);
        }
    } else {
        Widget::setContentSize(size);
        // Comes last so that the given size stands, whatever the base has chosen for a widget that
        // follows its content.
        Node::setContentSize(size);
    }
    placeLabel(label, this);
}

void Text::followLabel()
{
    // A text of fixed size keeps it, and its label is only placed again.
    if (followsContent())
        Node::setContentSize(label->getContentSize());
    placeLabel(label, this);
}

template <class Change> void Text::changeStyle(Change change)
{
    // Works on a copy: getStyle() refers to the label's own style, and a change made there would
    // leave setStyle() no difference to find.
    TextStyle style = getStyle();
    change(style);
    setStyle(style);
}

void Text::setString(std::string_view utf8)
{
    setMark(kShowsLayoutText, false);
    // The same text still goes on when the sizes differ, as this ends a tap area set through
    // setContentSize().
    if (label->getString() == utf8 && getContentSize() == label->getContentSize())
        return;
    label->setString(utf8);
    followLabel();
}

void Text::setStyle(const TextStyle& style)
{
    if (style == getStyle())
        return;
    label->setStyle(style);
    followLabel();
}

void Text::setFontName(std::string_view file)
{
    if (getStyle().font != file)
        changeStyle([file](TextStyle& style) { style.font = file; });
}
void Text::setFontSize(float size)
{
    changeStyle([size](TextStyle& style) { style.size = size; });
}
void Text::setTextColor(Color color)
{
    if (getStyle().color != color)
        changeStyle([color](TextStyle& style) { style.color = color; });
}
void Text::setAlign(Align align)
{
    changeStyle([align](TextStyle& style) { style.horizontal = align; });
}
void Text::setArea(Size area)
{
    changeStyle([area](TextStyle& style) { style.area = area; });
    // The style already holds this area, so the label is not laid out a second time.
    if (!followsContent())
        setContentSize(area);
}
void Text::setMaxLineWidth(float width)
{
    changeStyle([width](TextStyle& style) { style.maxLineWidth = width; });
}
void Text::setLineSpacing(float space)
{
    changeStyle([space](TextStyle& style) { style.lineSpacing = space; });
}
void Text::setOutline(Color color, float size)
{
    changeStyle([=](TextStyle& style) {
        style.outlineColor = color;
        style.outlineSize = size;
    });
}
void Text::setShadow(Color color, Vec2 offset, float blur)
{
    changeStyle([=](TextStyle& style) {
        // No setter here turns the shadow off again; that takes a whole style through setStyle().
        style.hasShadow = true;
        style.shadowColor = color;
        style.shadowOffset = offset;
        style.shadowBlur = blur;
    });
}
// --- BitmapText

BitmapText* BitmapText::create(std::string_view text, std::string_view fntFile)
{
    auto* widget = make<BitmapText>();
    if (!widget)
        return nullptr;
    widget->setFntFile(fntFile);
    widget->setString(text);
    return widget;
}

bool BitmapText::init()
{
    if (!Widget::init())
        return false;
    label = BitmapLabel::create({}, {});
    addInner(label, 0);
    ignoreContentAdaptWithSize(true);
    return true;
}

std::optional<Size> BitmapText::getNaturalSize() const { return label->getContentSize(); }

void BitmapText::setString(std::string_view utf8)
{
    setMark(kShowsLayoutText, false);
    // Only the text is compared, so setting the same text again leaves the widget's size alone.
    if (label->getString() == utf8)
        return;
    label->setString(utf8);
    followNaturalSize();
}

void BitmapText::setFntFile(std::string_view file)
{
    if (label->getFntFile() == file)
        return;
    label->setFntFile(file);
    followNaturalSize();
}

void BitmapText::setContentSize(Size size)
{
    Widget::setContentSize(size);
    placeLabel(label, this);
}

// --- DigitText

DigitText* DigitText::create() { return make<DigitText>(); }

bool DigitText::init()
{
    if (!Widget::init())
        return false;
    ignoreContentAdaptWithSize(true);
    return true;
}

void DigitText::setProperty(
    std::string_view text, std::string_view file, int cellWidth, int cellHeight, char firstCharacter)
{
    setMark(kShowsLayoutText, false);
    // Made before the old label goes, so the old digits stay on show if this fails.
    DigitLabel* fresh = DigitLabel::create(text, file, cellWidth, cellHeight, firstCharacter);
    if (!fresh)
        return;
    if (label)
        removeInner(label);
    label = fresh;
    addInner(label, 0);
    followNaturalSize();
}

std::optional<Size> DigitText::getNaturalSize() const
{
    return label ? std::optional(label->getContentSize()) : std::nullopt;
}

void DigitText::setString(std::string_view utf8)
{
    setMark(kShowsLayoutText, false);
    // Text set before setProperty() is dropped, not kept for later.
    if (!label || label->getString() == utf8)
        return;
    label->setString(utf8);
    followNaturalSize();
}

std::string DigitText::getString() const { return label ? label->getString() : std::string(); }

void DigitText::setContentSize(Size size)
{
    Widget::setContentSize(size);
    // A size may arrive before setProperty() has made a label.
    if (label)
        placeLabel(label, this);
}

} // namespace engine
