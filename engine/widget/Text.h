/*
 * Declares three widgets that each show one inner label: styled text, text from a ".fnt" file and
 * digits from a strip picture. The label holds the text and the style, and the getters read them
 * from there, so the widget has no second copy to keep in step. Each class reports its label's
 * size as its natural size.
 */
#pragma once

#include "engine/Forward.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"

namespace engine {

/// A label as a widget.
class Text : public Widget {
public:
    static Text* create(std::string_view text = {}, std::string_view font = {}, float size = 20);
    bool init() override;

    void setString(std::string_view utf8);
    const std::string& getString() const { return label->getString(); }
    const TextStyle& getStyle() const { return label->getStyle(); }
    // Replaces the whole style; the single setters below end up here too.
    void setStyle(const TextStyle& style);

    void setFontName(std::string_view file);
    const std::string& getFontName() const { return getStyle().font; }
    void setFontSize(float size);
    float getFontSize() const { return getStyle().size; }
    void setTextColor(Color color);
    Color getTextColor() const { return getStyle().color; }
    void setAlign(Align align);
    void setArea(Size area);
    void setMaxLineWidth(float width);
    void setLineSpacing(float space);
    void setOutline(Color color, float size);
    void setShadow(Color color, Vec2 offset, float blur = 0);
    int getLineCount() const { return label->getLineCount(); }

    void setContentSize(Size size) override; // on a free-size text: its tap area until the next text
    Node* getDrawnPart() const override { return label; }
    Label* getLabel() const { return label; }

protected:
    std::optional<Size> getNaturalSize() const override;

private:
    // Lets the change edit a copy of the style, then hands it to setStyle().
    template <class Change> void changeStyle(Change change);
    // Call it after each direct change to the label, or size and place go stale.
    void followLabel();

    // Made in init(); the getters use it unchecked, so they must not run earlier.
    RefPtr<Label> label;
};

/// A ".fnt" text as a widget.
class BitmapText : public Widget {
public:
    static BitmapText* create(std::string_view text = {}, std::string_view fntFile = {});
    bool init() override;
    void setString(std::string_view utf8);
    const std::string& getString() const { return label->getString(); }
    void setFntFile(std::string_view file);
    void setContentSize(Size size) override;
    Node* getDrawnPart() const override { return label; }

protected:
    std::optional<Size> getNaturalSize() const override;

private:
    RefPtr<BitmapLabel> label;
};

/// Digits of a strip picture as a widget.
class DigitText : public Widget {
public:
    static DigitText* create();
    bool init() override;
    // Puts a new label in place of the old one, which stays if the new one can't be made.
    void setProperty(std::string_view text, std::string_view file, int cellWidth, int cellHeight, char firstCharacter);
    void setString(std::string_view utf8);
    // Returns a copy, since without a label there is no string to refer to.
    std::string getString() const;
    void setContentSize(Size size) override;
    Node* getDrawnPart() const override { return label; }

protected:
    std::optional<Size> getNaturalSize() const override;

private:
    RefPtr<DigitLabel> label; // null before setProperty()
};

} // namespace engine
