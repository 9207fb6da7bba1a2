#pragma once

#include "engine/draw/Drawable.h"

#include <memory>
#include <string>

namespace engine {

class Texture;
struct TextLayout;

/// How a text looks. Plain data: one label's look can be given to another.
struct TextStyle {
    std::string font; // empty or missing file: the default font
    float size = 20;
    Color color;
    Align horizontal = Align::Left;
    Align vertical = Align::Left; // top
    float lineSpacing = 0;
    float maxLineWidth = 0; // 0 = no limit
    Size area; // 0 = free; a width wraps, a height cuts
    bool shrinkToArea = false;
    float outlineSize = 0; // 0 = none
    Color outlineColor { 0, 0, 0, 255 };
    bool hasShadow = false;
    Color shadowColor { 0, 0, 0, 255 };
    Vec2 shadowOffset { 2, -2 };
    float shadowBlur = 0;
    bool italic = false;
    bool bold = false;
    bool underline = false;
    bool strike = false;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// A text in a TrueType font. Size and line count are right at once after every setter.
class Label : public Drawable {
public:
    static Label* create(std::string_view text = {}, const TextStyle& style = {});
    bool init() override;
    void setString(std::string_view utf8);
    const std::string& getString() const { return text; } // exactly what was set
    const TextStyle& getStyle() const { return style; }
    void setStyle(const TextStyle& value);
    int getLineCount() const;
    const TextLayout& getLayout() const { return *layout; } // as it is drawn, also after its font file changed
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    void layOutText();

    std::string text;
    TextStyle style;
    std::shared_ptr<const TextLayout> layout; // mostly shared by labels of the same text and style
};

/// The size that a text would take, without a node.
Size measureText(std::string_view utf8, const TextStyle& style);

/// A text in a ".fnt" look: font, size and colours stand in that file, glyphs are made when first needed. It is a text
/// file with a property in each line, such as
///     font fonts/Title.ttf
///     size 26
///     color #FFE9A6
///     outline 2 #3A1E08
///     shadow 0 -2 #000000
/// besides `spacing 4` between lines, `bold`, and comments that begin with #.
class BitmapLabel : public Drawable {
public:
    static BitmapLabel* create(std::string_view text, std::string_view fntFile);
    BitmapLabel();
    ~BitmapLabel() override;
    bool init() override;
    void setString(std::string_view utf8);
    const std::string& getString() const { return text; }
    void setFntFile(std::string_view file);
    const std::string& getFntFile() const { return fntFile; }
    int getLineCount() const;
    void draw(Renderer& renderer, const Transform& toWorld) override;
    static void reload(std::string_view fntFile); // its labels follow

private:
    void layOutText();

    std::string text;
    std::string fntFile;
    std::shared_ptr<const TextLayout> layout;
};

/// Digits cut from a strip picture: each character is one cell, counted from `firstCharacter`.
class DigitLabel : public Drawable {
public:
    static DigitLabel* create(
        std::string_view text, std::string_view file, int cellWidth, int cellHeight, char firstCharacter);
    ~DigitLabel() override;
    bool init() override;
    void setString(std::string_view utf8);
    const std::string& getString() const { return text; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    std::string text;
    RefPtr<Texture> texture;
    int cellWidth = 0;
    int cellHeight = 0;
    char firstCharacter = '0';
};

} // namespace engine
