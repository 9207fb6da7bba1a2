/*
 * Lays out a text in a given TextStyle and draws it. Each change of text or style builds a new
 * layout at once, which sets the content size and serves draw and getLineCount until the next
 * change.
 */
#include "engine/text/Label.h"

#include "engine/text/TextLayout.h"

namespace engine {

Label* Label::create(std::string_view text, const TextStyle& style)
{
    Label* label = make<Label>();
    label->text = text;
    label->style = style;
    label->layOutText();
    return label;
}

bool Label::init()
{
    setAnchorPoint({ 0.5f, 0.5f });
    return Drawable::init();
}

void Label::setString(std::string_view utf8)
{
    // The same text needs no new layout, but the size is set again in case setContentSize was
    // called from elsewhere. Without a layout even an equal text goes on, so that one is built.
    if (layout && text == utf8)
        return setContentSize(layout->size);
    text = utf8;
    layOutText();
}

void Label::setStyle(const TextStyle& value)
{
    if (layout && style == value)
        return;
    style = value;
    layOutText();
}

void Label::layOutText()
{
    layout = engine::layOutText(text, style);
    markChanged();
    setContentSize(layout->size);
}

int Label::getLineCount() const { return static_cast<int>(layout->lines.size()); }

void Label::draw(Renderer& renderer, const Transform& toWorld)
{
    drawText(
        renderer, toWorld, *layout, style, { getShownColor(), getProgramState(), getBlendFunc(), isDimmedByOpacity() });
}

Size measureText(std::string_view utf8, const TextStyle& style) { return layOutText(utf8, style)->size; }

} // namespace engine
