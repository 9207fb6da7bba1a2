#pragma once

#include "engine/Forward.h"
#include "engine/widget/RichText.h"

#include <string>

/// A label with markup: "<color=42,198,74>%s</>", "<size=20|bold>", "<image=...>", "<br>". A tag holds attributes
/// divided by "|"; they last until the next tag after a text.
class RichTextEx : public engine::RichText {
public:
    static RichTextEx* create();
    bool init() override;

    /// A limit above 0 shows that many characters only. The count is that of the whole text, in UTF-16 units.
    void setText(const std::string& markup, int limit = -1, int* visibleCount = nullptr);
    const std::string& getRealText() const { return realText; } // what is shown, without markup
    /// On: the label keeps its size and wraps inside it.
    void setMultiLineMode(bool on);

    virtual int getDefaultFontSize() const { return defaultFontSize; }
    virtual void setDefaultFontSize(int size) { defaultFontSize = size; }
    virtual engine::Color getDefaultColor() const { return defaultColor; }
    virtual void setDefaultColor(const engine::Color& color) { defaultColor = color; }
    virtual std::string getDefaultFont() const { return defaultFont; }
    virtual void setDefaultFont(const std::string& font) { defaultFont = font; }

private:
    friend class RichTextReader;

    std::string realText;
    int defaultFontSize = 24;
    engine::Color defaultColor;
    std::string defaultFont = "fonts/Microsoft Yahei.ttf";
};

/// Puts a rich label in the place of a layout's plain text, with its look. It starts empty.
RichTextEx* replaceTextWithRich(engine::Text* text, bool multiLine);

/// A text that a player or the server wrote, so that no part of it is read as markup.
std::string withoutMarkup(std::string_view text);
