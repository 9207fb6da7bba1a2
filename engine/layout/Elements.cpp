/*
 * Maps the words of a layout to code: element names to functions that create nodes, attribute
 * names to functions that set properties from a parsed value. Constant tables hold it all, and
 * kElementTypes joins them: a row has its own attributes, a base table and, for buttons, texts and
 * fields, a style setter. findAttribute turns a name into a number, and getAttribute turns that
 * back into the entry. The numbers follow the order of the tables, and some setters rely on
 * another having run before. Style attributes go separately: findStyleAttribute gives functions
 * that fill a TextStyle for the row's setter.
 */
#include "engine/layout/Elements.h"

#include "engine/base/Words.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"

#include <algorithm>
#include <iterator>

namespace engine {

namespace {

    using Value = AttributeValue;
    constexpr bool kHasColor = true;

    // Unchecked: the cast is right only because kElementTypes gives each table to elements of the
    // fitting class. A table in a row of another class would be undefined behaviour.
    template <class T> T& as(Node& node) { return static_cast<T&>(node); }

    template <class T> Node* createElement() { return T::create(); }

    // A frame wins over a file of the same name. What frames does not know yet counts as a file,
    // so frames have to be there before the attribute is set.
    PictureKind kindOf(const std::string& name) { return frames::get(name) ? PictureKind::Frame : PictureKind::File; }

    // Serves both directions: Left doubles as top and Right as bottom. Unknown words, "top" among
    // them, end up as Left.
    Align alignOf(const Value& value)
    {
        return value.text == "center"                         ? Align::Center
            : value.text == "right" || value.text == "bottom" ? Align::Right
                                                              : Align::Left;
    }

    /// Of a picture whose borders are this wide.
    Rect stretchedPartOf(const Value& value, Size picture)
    {
        if (value.count == 0)
            return {}; // the middle third
        // A picture of 40 by 20 with borders 10 and 6 gives x 10, y 6, width 20 and height 8.
        // Borders that meet, such as 30 on a width of 40, would give -20 and are held at 1.
        const Vec2 border = value.pair();
        return { border.x, border.y, std::max(picture.width - 2 * border.x, 1.0f),
            std::max(picture.height - 2 * border.y, 1.0f) };
    }

    void setFlip(auto& picture, const Value& value)
    {
        picture.setFlippedX(value.text.find('x') != std::string::npos);
        picture.setFlippedY(value.text.find('y') != std::string::npos);
    }

    Vec2 anchorOf(const Value& value)
    {
        if (value.count > 0)
            return value.pair();
        // Words are looked for anywhere in the text and the directions are independent: "top left"
        // gives (0, 1), "top" alone (0.5, 1), and a text with none of the four words the middle.
        const auto has = [&value](std::string_view word) { return value.text.find(word) != std::string::npos; };
        return { has("left") ? 0 : has("right") ? 1 : 0.5f, has("bottom") ? 0 : has("top") ? 1 : 0.5f };
    }

    void setSize(Node& node, const Value& value) { node.setContentSize(value.size()); }

    void setWidgetSize(Node& node, const Value& value)
    {
        auto& widget = as<Widget>(node);
        widget.ignoreContentAdaptWithSize(false);
        // A percentage goes into the edge rules as a share, and that direction keeps its present
        // size here. With a width of 50% and a height of 80, percentWidth becomes 0.5, the width
        // stays and the height is set to 80.
        if (value.isPercent[0])
            widget.getEdgeRules().percentWidth = value.numbers[0] / 100;
        if (value.isPercent[1])
            widget.getEdgeRules().percentHeight = value.numbers[1] / 100;
        const Size old = node.getContentSize();
        node.setContentSize(
            { value.isPercent[0] ? old.width : value.numbers[0], value.isPercent[1] ? old.height : value.numbers[1] });
    }

    void setWidgetPosition(Node& node, const Value& value)
    {
        auto& rules = as<Widget>(node).getEdgeRules();
        if (value.text == "center") {
            rules.percentX = rules.percentY = 0.5f;
            return;
        }
        if (value.isPercent[0])
            rules.percentX = value.numbers[0] / 100;
        if (value.isPercent[1])
            rules.percentY = value.numbers[1] / 100;
        // The direction given in percent gets 0 as its plain position: 25% and 30 store percentX
        // 0.25 and place the node at (0, 30).
        node.setPosition(value.isPercent[0] ? 0 : value.numbers[0], value.isPercent[1] ? 0 : value.numbers[1]);
    }

    template <class T> void setLayoutText(Node& node, const Value& value)
    {
        as<T>(node).setString(value.text);
        node.setMark(kShowsLayoutText);
    }

    void setMeant(Node& node, const Value& value)
    {
        static constexpr std::pair<std::string_view, Mark> kWords[] = { { "text", kMeantText },
            { "overlap", kMeantOverlap }, { "cut", kMeantCut }, { "outside", kMeantOutside }, { "deaf", kMeantDeaf } };
        const std::vector<std::string_view> words = splitWords(value.text);
        for (const auto& [word, mark] : kWords)
            if (std::ranges::find(words, word) != words.end())
                node.setMark(mark);
    }

    // The base of node and sprite, and the last table searched for widgets. Its size and at are
    // out of reach for widgets, whose base table has the same names and comes first.
    constexpr Attribute kNodeAttributes[] = {
        { "meant", &setMeant },
        { "name", [](Node& node, const Value& value) { node.setName(value.text); } },
        { "tag", [](Node& node, const Value& value) { node.setTag(value.whole()); } },
        { "z", [](Node& node, const Value& value) { node.setLocalZOrder(value.whole()); } },
        { "anchor", [](Node& node, const Value& value) { node.setAnchorPoint(anchorOf(value)); } },
        { "size", &setSize },
        { "at", [](Node& node, const Value& value) { node.setPosition(value.pair()); } },
        { "scale", [](Node& node, const Value& value) { node.setScale(value.pair().x, value.pair().y); } },
        { "rotate", [](Node& node, const Value& value) { node.setRotation(value.number()); } },
        { "hidden", [](Node& node, const Value& value) { node.setVisible(!value.isTrue()); } },
        { "opacity", [](Node& node, const Value& value) { node.setOpacity(value.whole()); } },
        { "tint", [](Node& node, const Value& value) { node.setColor(value.color); }, kHasColor },
        { "cascade",
            [](Node& node, const Value& value) {
                node.setCascadeOpacityEnabled(value.isTrue());
                node.setCascadeColorEnabled(value.isTrue());
            } },
    };

    constexpr Attribute kWidgetAttributes[] = {
        { "size", &setWidgetSize },
        { "at", &setWidgetPosition },
        { "left", [](Node& node, const Value& value) { as<Widget>(node).getEdgeRules().left = value.number(); } },
        { "right", [](Node& node, const Value& value) { as<Widget>(node).getEdgeRules().right = value.number(); } },
        { "top", [](Node& node, const Value& value) { as<Widget>(node).getEdgeRules().top = value.number(); } },
        { "bottom", [](Node& node, const Value& value) { as<Widget>(node).getEdgeRules().bottom = value.number(); } },
        { "touch", [](Node& node, const Value& value) { as<Widget>(node).setTouchEnabled(value.isTrue()); } },
        { "swallow", [](Node& node, const Value& value) { as<Widget>(node).setSwallowTouches(value.isTrue()); } },
        { "enabled", [](Node& node, const Value& value) { as<Widget>(node).setEnabled(value.isTrue()); } },
        { "bright", [](Node& node, const Value& value) { as<Widget>(node).setBright(value.isTrue()); } },
    };

    constexpr Attribute kSpriteAttributes[] = {
        { "image", [](Node& node, const Value& value) { setPictureOf(node, value.text); } },
        { "flip", [](Node& node, const Value& value) { setFlip(as<Sprite>(node), value); } },
        { "blend",
            [](Node& node, const Value& value) {
                if (value.text == "add")
                    as<Sprite>(node).setBlendFunc(kBlendAdditive);
            } },
    };

    constexpr Attribute kImageAttributes[] = {
        { "image", [](Node& node, const Value& value) { setPictureOf(node, value.text); } },
        { "slice",
            [](Node& node, const Value& value) {
                auto& image = as<ImageView>(node);
                // Only the word "false" turns slicing off; any other text turns it on, and without
                // numbers the middle third is stretched.
                image.setSliced(value.text != "false");
                // Takes the content size for the size of the picture, so it has to run after image
                // and before a size of the element's own is set. The numbers from findAttribute
                // have this order: image, slice, and size only in the base table.
                image.setStretchedPart(stretchedPartOf(value, image.getContentSize()));
            } },
        { "flip", [](Node& node, const Value& value) { setFlip(as<ImageView>(node), value); } },
    };

    constexpr Attribute kLayoutAttributes[] = {
        { "fill",
            [](Node& node, const Value& value) {
                auto& layout = as<Layout>(node);
                layout.setBackgroundKind(Layout::Background::Solid);
                layout.setBackgroundColor(value.color);
                // The alpha of the colour is passed on separately as the opacity of the
                // background.
                layout.setBackgroundOpacity(value.color.a);
            },
            kHasColor },
        { "clip", [](Node& node, const Value& value) { as<Layout>(node).setClippingEnabled(value.isTrue()); } },
    };

    constexpr Attribute kButtonAttributes[] = {
        { "image",
            [](Node& node, const Value& value) {
                as<Button>(node).loadNormalPicture(value.text, kindOf(value.text));
            } },
        { "pressed",
            [](Node& node, const Value& value) {
                as<Button>(node).loadPressedPicture(value.text, kindOf(value.text));
            } },
        { "disabled",
            [](Node& node, const Value& value) {
                as<Button>(node).loadDisabledPicture(value.text, kindOf(value.text));
            } },
        { "slice",
            [](Node& node, const Value& value) {
                auto& button = as<Button>(node);
                button.setSliced(value.text != "false");
                button.setStretchedPart(stretchedPartOf(value, button.getNormalPictureSize()));
            } },
        { "zoom", [](Node& node, const Value& value) { as<Button>(node).setZoomScale(value.number()); } },
        { "press", [](Node& node, const Value& value) { as<Button>(node).setGrowsWhenPressed(value.isTrue()); } },
        { "alphatest", [](Node& node, const Value& value) { as<Button>(node).setAlphaTestEnabled(value.isTrue()); } },
        { "text", [](Node& node, const Value& value) { as<Button>(node).setTitleText(value.text); } },
    };

    constexpr Attribute kTextAttributes[] = {
        { "text", &setLayoutText<Text> },
    };

    constexpr Attribute kBitmapTextAttributes[] = {
        { "file", [](Node& node, const Value& value) { as<BitmapText>(node).setFntFile(value.text); } },
        { "text", &setLayoutText<BitmapText> },
    };

    constexpr Attribute kDigitAttributes[] = {
        { "strip",
            [](Node& node, const Value& value) { // file, width and height of a cell, first character
                const std::vector<std::string_view> words = splitWords(value.text);
                // Three words are needed, or the strip stays as it was. "digits.png 20 30 a" gives
                // cells of 20 by 30 that start with a; without the fourth word they start with 0.
                if (words.size() >= 3)
                    as<DigitText>(node).setProperty(
                        "", words[0], toInt(words[1]), toInt(words[2]), words.size() > 3 ? words[3][0] : '0');
            } },
        { "text", &setLayoutText<DigitText> },
    };

    constexpr Attribute kFieldAttributes[] = {
        { "hint", [](Node& node, const Value& value) { as<TextField>(node).setPlaceholder(value.text); } },
        { "max", [](Node& node, const Value& value) { as<TextField>(node).setMaxLength(value.whole()); } },
        { "password", [](Node& node, const Value& value) { as<TextField>(node).setPasswordEnabled(value.isTrue()); } },
        { "text", [](Node& node, const Value& value) { as<TextField>(node).setString(value.text); } },
    };

    // An empty name leaves the picture of that state as it is.
    template <int index> void setCheckBoxPicture(Node& node, const Value& value)
    {
        // Only one of the five names is filled in per call, which is why the kind of that one name
        // can stand for the whole call.
        std::string_view names[5];
        names[index] = value.text;
        as<CheckBox>(node).loadTextures(names[0], names[1], names[2], names[3], names[4], kindOf(value.text));
    }

    // The numbers are positions among the arguments of loadTextures and must match their order.
    constexpr Attribute kCheckBoxAttributes[] = {
        { "image", &setCheckBoxPicture<0> },
        { "pressed", &setCheckBoxPicture<1> },
        { "tick", &setCheckBoxPicture<2> },
        { "disabled", &setCheckBoxPicture<3> },
        { "tickdisabled", &setCheckBoxPicture<4> },
        { "checked", [](Node& node, const Value& value) { as<CheckBox>(node).setSelected(value.isTrue()); } },
    };

    constexpr Attribute kBarAttributes[] = {
        { "image",
            [](Node& node, const Value& value) { as<LoadingBar>(node).loadTexture(value.text, kindOf(value.text)); } },
        { "slice",
            [](Node& node, const Value& value) {
                auto& bar = as<LoadingBar>(node);
                bar.setSliced(value.text != "false");
                bar.setStretchedPart(stretchedPartOf(value, bar.getContentSize()));
            } },
        { "from",
            [](Node& node, const Value& value) {
                as<LoadingBar>(node).setDirection(
                    value.text == "right" ? LoadingBar::Direction::Right : LoadingBar::Direction::Left);
            } },
        { "percent", [](Node& node, const Value& value) { as<LoadingBar>(node).setPercent(value.number()); } },
    };

    template <int index> void setBallPicture(Node& node, const Value& value)
    {
        std::string_view names[3];
        names[index] = value.text;
        as<Slider>(node).loadBallTextures(names[0], names[1], names[2], kindOf(value.text));
    }

    // max stands ahead of percent, so by number the limit is set before the value. slice only
    // switches here: numbers given with it are not used.
    constexpr Attribute kSliderAttributes[] = {
        { "image",
            [](Node& node, const Value& value) { as<Slider>(node).loadBarTexture(value.text, kindOf(value.text)); } },
        { "fill",
            [](Node& node, const Value& value) { as<Slider>(node).loadFillTexture(value.text, kindOf(value.text)); } },
        { "ball", &setBallPicture<0> },
        { "ballpressed", &setBallPicture<1> },
        { "balldisabled", &setBallPicture<2> },
        { "slice", [](Node& node, const Value& value) { as<Slider>(node).setSliced(value.text != "false"); } },
        { "max", [](Node& node, const Value& value) { as<Slider>(node).setMaxPercent(value.whole()); } },
        { "percent", [](Node& node, const Value& value) { as<Slider>(node).setPercent(value.whole()); } },
    };

    // Shared by scroll, list and pages. The first two entries are copied by index, so reordering
    // kLayoutAttributes would change them silently. size is repeated from the widget table, which
    // gives it a lower number than direction, inner and the rest.
    constexpr Attribute kScrollAttributes[] = {
        kLayoutAttributes[0], // fill
        kLayoutAttributes[1], // clip
        { "size", &setWidgetSize },
        { "direction",
            [](Node& node, const Value& value) {
                as<ScrollView>(node).setDirection(value.text == "horizontal" ? ScrollView::Direction::Horizontal
                        : value.text == "both"                               ? ScrollView::Direction::Both
                                                                             : ScrollView::Direction::Vertical);
            } },
        { "inner", [](Node& node, const Value& value) { as<ScrollView>(node).setInnerContainerSize(value.size()); } },
        { "bounce", [](Node& node, const Value& value) { as<ScrollView>(node).setBounceEnabled(value.isTrue()); } },
        { "scrollbar",
            [](Node& node, const Value& value) { as<ScrollView>(node).setScrollBarEnabled(value.isTrue()); } },
        { "gap", // of lists
            [](Node& node, const Value& value) {
                // The table also serves elements that are no ListView, and on those gap does
                // nothing.
                if (auto* list = dynamic_cast<ListView*>(&node))
                    list->setItemMargin(value.number());
            } },
    };

    /// "plain|#ffd97a:in colour|@common/icon.png": pieces of text and pictures.
    void setRichText(Node& node, const Value& value)
    {
        auto& rich = as<RichText>(node);
        for (size_t start = 0, end; start < value.text.size(); start = end + 1) {
            // After the last bar find returns npos, which min cuts down to the length; start then
            // lands one past it and the loop ends. Two bars in a row give an empty piece of text.
            end = std::min(value.text.find('|', start), value.text.size());
            const std::string piece = value.text.substr(start, end - start);
            // A colon separates a colour only when parseHexColor takes what stands before it. In
            // "#ffd97a:in colour" it does, and "in colour" gets that colour; otherwise the piece
            // is kept whole, colon included, so "Time: 5" needs no escaping.
            const size_t colon = piece.find(':');
            TextStyle style;
            if (piece.starts_with('@'))
                rich.appendElement(RichElement::makePicture(piece.substr(1), kindOf(piece.substr(1))));
            else if (colon != piece.npos && parseHexColor(piece.substr(0, colon), style.color))
                rich.appendElement(RichElement::makeText(piece.substr(colon + 1), style));
            else
                rich.appendElement(RichElement::makeText(piece, style));
        }
        // Done once for all the pieces. They are appended to what the element already held, so
        // setting the attribute twice keeps both texts.
        rich.formatText();
    }

    constexpr Attribute kRichTextAttributes[] = {
        { "size",
            [](Node& node, const Value& value) {
                // A height of 0 fixes only the width. text comes behind size in the table, so by
                // number the mode is chosen before the pieces are formatted.
                as<RichText>(node).setSizeMode(
                    value.size().height > 0 ? RichText::SizeMode::FixedSize : RichText::SizeMode::FixedWidth);
                node.setContentSize(value.size());
            } },
        { "text", &setRichText },
    };

    // Each entry fills fields that no other entry touches, so their order does not matter. The
    // functions only collect values: the node learns of them when setStyle gets the TextStyle.
    constexpr StyleAttribute kStyleAttributes[] = {
        { "font", [](TextStyle& style, const Value& value) { style.size = value.number(); } },
        { "face", [](TextStyle& style, const Value& value) { style.font = value.text; } },
        { "color", [](TextStyle& style, const Value& value) { style.color = value.color; }, kHasColor },
        { "align", [](TextStyle& style, const Value& value) { style.horizontal = alignOf(value); } },
        { "valign", [](TextStyle& style, const Value& value) { style.vertical = alignOf(value); } },
        { "outline",
            [](TextStyle& style, const Value& value) {
                style.outlineSize = value.number();
                style.outlineColor = value.color;
            },
            kHasColor },
        { "shadow",
            [](TextStyle& style, const Value& value) {
                // A shadow needs its offset: a value with a colour but no numbers turns it off.
                style.hasShadow = value.count > 0;
                style.shadowOffset = value.pair();
                style.shadowColor = value.color;
            },
            kHasColor },
        { "spacing", [](TextStyle& style, const Value& value) { style.lineSpacing = value.number(); } },
        { "width", [](TextStyle& style, const Value& value) { style.maxLineWidth = value.number(); } },
        { "shrink", [](TextStyle& style, const Value& value) { style.shrinkToArea = value.isTrue(); } },
        { "bold", [](TextStyle& style, const Value& value) { style.bold = value.isTrue(); } },
        { "italic", [](TextStyle& style, const Value& value) { style.italic = value.isTrue(); } },
        { "underline", [](TextStyle& style, const Value& value) { style.underline = value.isTrue(); } },
    };
    // Stands apart from kStyleAttributes because it holds for text elements only; buttons and
    // fields have size just for the widget.
    constexpr StyleAttribute kTextArea { "size",
        [](TextStyle& style, const Value& value) { style.area = value.size(); } };

    void setTitleStyle(Node& node, const TextStyle& style) { as<Button>(node).setTitleStyle(style); }
    // findStyleAttribute also compares with this address to recognise text elements, so another
    // element that shares the function would get size as a style attribute as well.
    void setTextStyle(Node& node, const TextStyle& style) { as<Text>(node).setStyle(style); }
    void setFieldStyle(Node& node, const TextStyle& style) { as<TextField>(node).setStyle(style); }

    // The base has to be kNodeAttributes or kWidgetAttributes itself, not a copy: isWidget
    // compares the address, and with any other base findAttribute would not go on to search
    // kNodeAttributes.
    constexpr ElementType kElementTypes[] = {
        { "node", &createElement<Node>, {}, kNodeAttributes },
        { "sprite", &createElement<Sprite>, kSpriteAttributes, kNodeAttributes },
        { "layout", &createElement<Layout>, kLayoutAttributes, kWidgetAttributes },
        { "image", &createElement<ImageView>, kImageAttributes, kWidgetAttributes },
        { "button", &createElement<Button>, kButtonAttributes, kWidgetAttributes, &setTitleStyle },
        { "text", &createElement<Text>, kTextAttributes, kWidgetAttributes, &setTextStyle },
        { "rich", &createElement<RichText>, kRichTextAttributes, kWidgetAttributes },
        { "fnt", &createElement<BitmapText>, kBitmapTextAttributes, kWidgetAttributes },
        { "digits", &createElement<DigitText>, kDigitAttributes, kWidgetAttributes },
        { "checkbox", &createElement<CheckBox>, kCheckBoxAttributes, kWidgetAttributes },
        { "bar", &createElement<LoadingBar>, kBarAttributes, kWidgetAttributes },
        { "slider", &createElement<Slider>, kSliderAttributes, kWidgetAttributes },
        { "field", &createElement<TextField>, kFieldAttributes, kWidgetAttributes, &setFieldStyle },
        { "scroll", &createElement<ScrollView>, kScrollAttributes, kWidgetAttributes },
        { "list", &createElement<ListView>, kScrollAttributes, kWidgetAttributes },
        { "pages", &createElement<PageView>, kScrollAttributes, kWidgetAttributes },
    };

    int findIn(std::span<const Attribute> table, std::string_view name)
    {
        const auto found = std::find_if(table.begin(), table.end(), [name](auto& one) { return one.name == name; });
        return found == table.end() ? -1 : static_cast<int>(found - table.begin());
    }
} // namespace

bool ElementType::isWidget() const { return base.data() == kWidgetAttributes; }

const ElementType* findElementType(std::string_view name)
{
    const auto found = std::find_if(
        std::begin(kElementTypes), std::end(kElementTypes), [name](const auto& type) { return type.name == name; });
    return found == std::end(kElementTypes) ? nullptr : found;
}

// Numbers run through the own table, then the base, then for widgets kNodeAttributes. For a button
// with 8 own and 10 base entries, text is 7, size is 8 and z is 8 + 10 + 3 = 21. An unknown name
// gives -1.
int findAttribute(const ElementType& type, std::string_view name)
{
    if (const int own = findIn(type.attributes, name); own >= 0)
        return own;
    const int size = static_cast<int>(type.attributes.size());
    if (const int base = findIn(type.base, name); base >= 0)
        return size + base;
    // For node and sprite the base already is kNodeAttributes, so a second search could find
    // nothing new.
    const int common = type.isWidget() ? findIn(kNodeAttributes, name) : -1;
    return common < 0 ? -1 : size + static_cast<int>(type.base.size()) + common;
}

// Undoes findAttribute and needs a number it gave for the same type; the caller has to sort out -1
// before. For the button, 21 is past 8 and 18, so it is entry 21 - 18 = 3 of kNodeAttributes,
// which is z.
const Attribute& getAttribute(const ElementType& type, int order)
{
    const int own = static_cast<int>(type.attributes.size());
    const int base = own + static_cast<int>(type.base.size());
    return order < own ? type.attributes[order] : order < base ? type.base[order - own] : kNodeAttributes[order - base];
}

const StyleAttribute* findStyleAttribute(const ElementType& type, std::string_view name)
{
    if (!type.setStyle)
        return nullptr;
    // findAttribute knows size for texts too, from the widget table, so the meaning depends on
    // which of the two is asked first.
    if (type.setStyle == &setTextStyle && name == kTextArea.name)
        return &kTextArea;
    const auto found = std::find_if(std::begin(kStyleAttributes), std::end(kStyleAttributes),
        [name](const auto& attribute) { return attribute.name == name; });
    return found == std::end(kStyleAttributes) ? nullptr : found;
}

// Goes by the class of the node rather than by its row in the table, so it suits nodes of any
// origin. A button gets its normal picture; what is none of the four classes stays unchanged.
void setPictureOf(Node& node, const std::string& name)
{
    const PictureKind kind = kindOf(name);
    if (auto* sprite = dynamic_cast<Sprite*>(&node))
        sprite->setPicture(name, kind);
    else if (auto* image = dynamic_cast<ImageView*>(&node))
        image->loadTexture(name, kind);
    else if (auto* button = dynamic_cast<Button*>(&node))
        button->loadNormalPicture(name, kind);
    else if (auto* bar = dynamic_cast<LoadingBar*>(&node))
        bar->loadTexture(name, kind);
}

} // namespace engine
