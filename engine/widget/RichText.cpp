/*
 * Breaks a list of texts, pictures and line breaks into lines and places a label or sprite for
 * each piece. Changes only mark the text as unformatted; formatText does the work, at the latest
 * when the visible widget is visited. placeText and placePicture fill a line from lineX on, and
 * endLine closes it and adds its height to textSize. Labels and sprites are kept for the next
 * text, with labelCount and spriteCount telling how many are in use.
 */
#include "engine/widget/RichText.h"

#include "engine/base/Utf8.h"
#include "engine/draw/Sprite.h"
#include "engine/text/TextLayout.h"

#include <algorithm>

namespace engine {

RichElement RichElement::makeText(std::string text, const TextStyle& style, int opacity)
{
    RichElement element;
    element.kind = Kind::Text;
    element.text = std::move(text);
    element.style = style;
    element.opacity = opacity;
    return element;
}

RichElement RichElement::makePicture(std::string name, PictureKind kind, Color color, int opacity, Vec2 offset)
{
    RichElement element;
    element.kind = Kind::Picture;
    element.text = std::move(name);
    element.pictureKind = kind;
    element.color = color;
    element.opacity = opacity;
    element.offset = offset;
    return element;
}

RichText::RichText() = default;
RichText::~RichText() = default;

RichText* RichText::create() { return make<RichText>(); }

bool RichText::init()
{
    if (!Widget::init())
        return false;
    ignoreContentAdaptWithSize(true);
    return true;
}

// --- content

void RichText::appendElement(RichElement element)
{
    elements.push_back(std::move(element));
    markUnformatted();
}

void RichText::removeAllElements()
{
    elements.clear();
    markUnformatted();
}

void RichText::setSizeMode(SizeMode value)
{
    if (sizeMode == value)
        return;
    sizeMode = value;
    markUnformatted();
    Widget::ignoreContentAdaptWithSize(value == SizeMode::FollowContent);
}

void RichText::ignoreContentAdaptWithSize(bool sizeFollowsContent)
{
    // FixedWidth already counts as not following the content, so false leaves it alone and only
    // turns FollowContent into FixedSize.
    if (sizeFollowsContent != (sizeMode == SizeMode::FollowContent))
        sizeMode = sizeFollowsContent ? SizeMode::FollowContent : SizeMode::FixedSize;
    markUnformatted();
    Widget::ignoreContentAdaptWithSize(sizeFollowsContent);
}

void RichText::setWrapMode(Wrap value)
{
    wrap = value;
    markUnformatted();
}

void RichText::setVerticalSpace(float space)
{
    verticalSpace = space;
    markUnformatted();
}

void RichText::setShadow(bool shown, Color color, Vec2 offset)
{
    shadow = shown;
    shadowColor = color;
    shadowOffset = offset;
    markUnformatted();
}

// --- layout

void RichText::markUnformatted()
{
    formatDirty = true;
    markChanged();
}

// 0 means no limit: lines then end only at line breaks. The same holds for a fixed widget whose
// width is 0.
float RichText::getLineWidth() const { return sizeMode == SizeMode::FollowContent ? 0 : getContentSize().width; }

std::optional<Size> RichText::getNaturalSize() const { return textSize; }

void RichText::setContentSize(Size size)
{
    const Size before = getContentSize();
    Widget::setContentSize(size);
    if (getContentSize() != before)
        markUnformatted();
}

void RichText::formatText()
{
    // The flag is taken at once, so another call without a change in between returns here and
    // keeps the pieces.
    if (!std::exchange(formatDirty, false))
        return;
    pieces.clear();
    labelCount = spriteCount = lineStart = 0;
    lineX = 0;
    lineCount = 0;
    textSize = {};
    for (int i = 0; i < getElementCount(); ++i) {
        const RichElement& element = elements[static_cast<size_t>(i)];
        switch (element.kind) {
        case RichElement::Kind::Text:
            placeText(i);
            break;
        case RichElement::Kind::Picture:
            placePicture(i);
            break;
        case RichElement::Kind::LineBreak:
            // An empty line is as high as the text around it.
            const TextStyle& style = i > 0 ? elements[static_cast<size_t>(i) - 1].style : element.style;
            // With pieces on the line their own heights count, so only an empty line has its
            // height measured.
            endLine(lineX > 0 ? 0 : measureText("|", style).height);
            break;
        }
    }
    // The last line has no break behind it and is closed here. After a trailing line break nothing
    // is open, so no extra empty line appears.
    if (lineStart < pieces.size())
        endLine(0);
    // Nodes left over from a longer text are hidden, not removed.
    for (size_t i = labelCount; i < labels.size(); ++i)
        labels[i]->setVisible(false);
    for (size_t i = spriteCount; i < sprites.size(); ++i)
        sprites[i]->setVisible(false);

    if (sizeMode == SizeMode::FollowContent)
        followNaturalSize();
    else if (sizeMode == SizeMode::FixedWidth)
        Widget::setContentSize({ getContentSize().width, textSize.height });
    formatDirty = false; // the new size is the text's own
    // The lines were counted from the top.
    const float top = getContentSize().height;
    // endLine puts the pieces below 0, because the widget's height may depend on all lines. With a
    // height of 50, a piece at -20 ends up at 30.
    for (const Piece& piece : pieces)
        piece.node->setPositionY(top + piece.node->getPositionY());
}

void RichText::place(Node* node, Size size, int element)
{
    // Only the x is settled here; the position waits for endLine, which knows the height of the
    // line.
    pieces.push_back({ node, lineX, size.width, size.height, element });
    lineX += size.width;
}

/// All pieces of a line stand on its lower edge.
void RichText::endLine(float emptyHeight)
{
    float height = emptyHeight;
    for (size_t i = lineStart; i < pieces.size(); ++i)
        height = std::max(height, pieces[i].height);
    // The space goes between lines, not above the first: lines of 20, 30 and 20 with a space of 5
    // make 80.
    if (lineCount > 0)
        textSize.height += verticalSpace;
    textSize.height += height;
    textSize.width = std::max(textSize.width, lineX);
    for (size_t i = lineStart; i < pieces.size(); ++i) {
        const Vec2 offset = elements[static_cast<size_t>(pieces[i].element)].offset;
        pieces[i].node->setAnchorPoint({ 0, 0 });
        // textSize.height already includes this line, so its negative is the line's lower edge.
        // The offset shifts what is seen, but neither the pieces after it nor the line's height.
        pieces[i].node->setPosition(pieces[i].x + offset.x, offset.y - textSize.height);
    }
    lineStart = pieces.size();
    lineX = 0;
    ++lineCount;
}

Label* RichText::takeLabel(std::string_view text, const TextStyle& style)
{
    if (labelCount == labels.size()) {
        labels.emplace_back(Label::create());
        addInner(labels.back(), 0);
    }
    Label* label = labels[labelCount++];
    label->setVisible(true);
    // A label that is used again still has the look of its last piece, so style and text are set
    // anew; placeText sets the opacity.
    label->setStyle(style);
    label->setString(text);
    return label;
}

/// The longest beginning of a text that is no wider than this; at least one character when `atLeastOne`.
static size_t findFit(std::string_view text, const TextStyle& style, float width, bool atLeastOne)
{
    // Bisection between a length that fits and one that is too long, at first one more than the
    // whole text. For 8 one-byte characters the first try is 4, and if that fits, (4 + 9) / 2 = 6.
    size_t fits = 0;
    size_t tooLong = text.size() + 1;
    while (fits + 1 < tooLong) {
        const size_t middle = cutText(text, (fits + tooLong) / 2).size();
        // Neither bound would move here and the loop would not end. A single character of three
        // bytes does this: the middle, 2, is cut back to 0.
        if (middle <= fits) { // inside one character: try the whole of it
            size_t next = fits;
            nextCharacter(text, next);
            if (next >= tooLong || measureText(text.substr(0, next), style).width > width)
                break;
            fits = next;
        } else if (measureText(text.substr(0, middle), style).width <= width) {
            fits = middle;
        } else {
            tooLong = middle;
        }
    }
    // A character wider than the whole line is taken all the same, or placeText would add empty
    // lines forever.
    if (fits == 0 && atLeastOne)
        nextCharacter(text, fits);
    return fits;
}

/// Takes less until a line may end there.
static size_t findBreak(std::string_view text, size_t taken, bool tearsWords, bool atLeastOne)
{
    // Goes back one character at a time and asks whether a line may end between the one before
    // `end` and the one after it. The caller passes a `taken` short of the whole text, so there is
    // one after it.
    for (size_t end = taken; end > 0;) {
        const size_t last = cutText(text, end - 1).size();
        size_t position = last;
        const char32_t before = nextCharacter(text, position);
        if (mayBreakBetween(before, nextCharacter(text, position), tearsWords))
            return end;
        end = last;
    }
    // A word with no place to break is torn where findFit stopped if the line has to take
    // something. Otherwise 0 sends it to the next line.
    return atLeastOne ? taken : 0;
}

void RichText::placeText(int index)
{
    const RichElement& element = elements[static_cast<size_t>(index)];
    TextStyle style = element.style;
    // The widget's shadow is for texts that bring none of their own.
    if (shadow && !style.hasShadow) {
        style.hasShadow = true;
        style.shadowColor = shadowColor;
        style.shadowOffset = shadowOffset;
    }
    const float width = getLineWidth();
    std::string_view rest = element.text;
    while (!rest.empty()) {
        const size_t lineBreak = rest.find('\n');
        const std::string_view line = rest.substr(0, lineBreak);
        size_t taken = line.size();
        if (width > 0 && !line.empty() && lineX + measureText(line, style).width > width) {
            size_t first = 0; // a sign that belongs to the element before it may stick out
            // On a line that has begun, taking nothing is fine: the loop ends that line and tries
            // again on the next, where lineX is 0.
            const bool takesOne = lineX == 0 || !mayBreakBetween(' ', nextCharacter(line, first));
            taken = findFit(line, style, width - lineX, takesOne);
            // Left in the rest, the space would indent the next line.
            if (wrap == Wrap::PerWord && taken < line.size() && line[taken] == ' ')
                ++taken; // it is not seen there
            if (taken < line.size())
                taken = findBreak(line, taken, wrap == Wrap::PerCharacter, takesOne);
        }
        if (taken > 0) {
            Label* label = takeLabel(line.substr(0, taken), style);
            label->setOpacity(element.opacity);
            place(label, label->getContentSize(), index);
        }
        rest.remove_prefix(taken);
        if (taken < line.size() || lineBreak != std::string_view::npos)
            endLine(lineX > 0 ? 0 : measureText("|", style).height);
        // After a line that was only partly taken, the '\n' is not next yet and stays for a later
        // round.
        if (taken == line.size() && lineBreak != std::string_view::npos)
            rest.remove_prefix(1);
    }
}

void RichText::placePicture(int index)
{
    const RichElement& element = elements[static_cast<size_t>(index)];
    SpriteFrame* frame = findPicture(element.text, element.pictureKind);
    // A picture that isn't found takes no room and leaves the line as it is.
    if (!frame)
        return;
    if (spriteCount == sprites.size()) {
        sprites.emplace_back(Sprite::create());
        addInner(sprites.back(), 0);
    }
    Sprite* sprite = sprites[spriteCount++];
    sprite->setVisible(true);
    sprite->setSpriteFrame(frame);
    sprite->setColor(element.color);
    sprite->setOpacity(element.opacity);
    const Size size = frame->getSize();
    // Only a line that has begun is ended; a picture wider than the whole line is placed at its
    // start and sticks out.
    if (const float width = getLineWidth(); width > 0 && lineX > 0 && lineX + size.width > width)
        endLine(0);
    place(sprite, size, index);
}

void RichText::visit(Renderer& renderer, const Transform& parentToWorld)
{
    // Comes before the visit, so that this frame already shows the new lines. A hidden text puts
    // the work off.
    if (isVisible())
        formatText();
    Widget::visit(renderer, parentToWorld);
}

} // namespace engine
