#pragma once

#include "engine/picture/SpriteFrame.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"

#include <vector>

namespace engine {

class Sprite;

/// One piece of a rich text.
struct RichElement {
    enum class Kind { Text, Picture, LineBreak };
    Kind kind = Kind::LineBreak;
    std::string text; // or the picture's name
    TextStyle style;
    int opacity = 255;
    PictureKind pictureKind = PictureKind::Frame;
    Color color; // of a picture
    Vec2 offset;

    static RichElement makeText(std::string text, const TextStyle& style, int opacity = 255);
    static RichElement makePicture(
        std::string name, PictureKind kind, Color color = {}, int opacity = 255, Vec2 offset = {});
    static RichElement makeLineBreak() { return {}; }
};

/// Texts, pictures and line breaks that flow together.
class RichText : public Widget {
public:
    static RichText* create();
    RichText();
    ~RichText() override;
    bool init() override;
    void appendElement(RichElement element);
    void removeAllElements();
    int getElementCount() const { return static_cast<int>(elements.size()); }
    const std::vector<RichElement>& getElements() const { return elements; }
    /// Places what is new; the size is known right after.
    void formatText();
    /// Fixed width and free height, a fixed size, or a size that follows the content.
    enum class SizeMode { FollowContent, FixedWidth, FixedSize };
    void setSizeMode(SizeMode value);
    enum class Wrap { PerWord = 0, PerCharacter = 1 };
    void setWrapMode(Wrap value);
    void setVerticalSpace(float space);
    bool isShadowShown() const { return shadow; }
    void setShadow(bool shown, Color color = { 0, 0, 0, 255 }, Vec2 offset = { 2, -2 });
    int getLineCount() const { return lineCount; }
    Rect getTextArea() const { return { { 0, getContentSize().height - textSize.height }, textSize }; } // of all lines
    void ignoreContentAdaptWithSize(bool sizeFollowsContent) override;
    void setContentSize(Size size) override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

protected:
    std::optional<Size> getNaturalSize() const override;

private:
    /// One piece on one line.
    struct Piece {
        Node* node;
        float x, width, height;
        int element;
    };
    void markUnformatted();
    void placeText(int element);
    void placePicture(int element);
    void place(Node* node, Size size, int element);
    void endLine(float emptyHeight);
    Label* takeLabel(std::string_view text, const TextStyle& style);
    float getLineWidth() const;

    std::vector<RichElement> elements;
    std::vector<Piece> pieces;
    std::vector<RefPtr<Label>> labels; // used again by the next text
    std::vector<RefPtr<Sprite>> sprites;
    size_t labelCount = 0; // in use
    size_t spriteCount = 0;
    size_t lineStart = 0; // the first piece of the line that is being filled
    float lineX = 0;
    Size textSize; // of all lines
    SizeMode sizeMode = SizeMode::FollowContent;
    Wrap wrap = Wrap::PerCharacter;
    float verticalSpace = 0;
    int lineCount = 0;
    bool formatDirty = false;
    bool shadow = false;
    Color shadowColor;
    Vec2 shadowOffset;
};

} // namespace engine
