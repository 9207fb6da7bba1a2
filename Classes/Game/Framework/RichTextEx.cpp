/*
 * Turns a line of markup into the elements of a rich label. setText() converts it to UTF-16 and
 * hands it to a reader, which walks it once, gathers plain text into runs and closes a run at each
 * tag or line break. Every run is drawn in the style that the tags before it have built up from
 * the label's defaults, so the defaults must be set before the text. Helpers put such a label in
 * the place of a plain one and make foreign text harmless to the reader.
 */
#include "Game/Framework/RichTextEx.h"

#include "Game/Runtime/HelperUtils.h"
#include "engine/base/Utf8.h"
#include "engine/widget/Text.h"

#include <algorithm>
#include <cstdlib>

static constexpr std::u16string_view kTagStarts = u"/bcfiosu";

/// Turns markup into the elements of a label.
class RichTextReader {
public:
    RichTextReader(RichTextEx& target, std::u16string_view text, int characters)
        : label(target)
        , markup(text)
        , limit(characters)
    {
        resetStyle();
    }
    int read();

private:
    bool isTag(size_t at) const
    {
        // Only a bracket before one of the known letters opens a tag, so "<3" stays text. A
        // bracket at the very end counts as a tag too: it is taken for the start of one that was
        // cut off, and is not shown.
        return markup[at] == u'<' && (at + 1 == markup.size() || kTagStarts.find(markup[at + 1]) != kTagStarts.npos);
    }
    bool isShown() const { return limit < 1 || count < limit; }
    bool emitRun(size_t end);
    void addBreak();
    void apply(std::string_view attribute);
    engine::Color readColor(std::string_view values, engine::Color color) const;
    void resetStyle();

    RichTextEx& label;
    std::u16string_view markup;
    int limit;
    int count = 0; // characters seen so far
    size_t runStart = 0;
    engine::TextStyle style;
};

// Takes the label's defaults as they are now; later changes to them do not reach runs already
// made.
void RichTextReader::resetStyle()
{
    style = {};
    style.font = label.defaultFont;
    style.size = static_cast<float>(label.defaultFontSize);
    style.color = label.defaultColor;
    style.hasShadow = label.isShadowShown();
}

int RichTextReader::read()
{
    for (size_t at = 0; at < markup.size(); ++at) {
        if (markup[at] == u'\n' || markup[at] == u'\r') {
            // A line break ends the run but leaves the style as it is, so a colour goes on in the
            // next line.
            emitRun(at);
            addBreak();
            runStart = at + 1;
        } else if (isTag(at)) {
            // The style falls back only if text came before this tag. Tags in a row therefore add
            // up: "<color=1,2,3><bold>x" is coloured and bold, while in "<bold>x<size=20>y" the y
            // is no longer bold.
            if (emitRun(at))
                resetStyle();
            const size_t end = markup.find(u'>', at);
            if (end == markup.npos)
                return count; // a tag without end takes the rest with it
            std::string tag;
            engine::utf16ToUtf8(markup.substr(at + 1, end - at - 1), tag);
            // For "size=20|bold" the first turn applies "size=20" and goes on at 8; the second
            // finds no further bar, applies "bold" up to the end at 12, and 13 ends the loop.
            for (size_t from = 0; from <= tag.size();) {
                const size_t to = std::min(tag.find('|', from), tag.size());
                apply(std::string_view(tag).substr(from, to - from));
                from = to + 1;
            }
            at = end;
            runStart = end + 1;
        }
    }
    emitRun(markup.size());
    return count;
}

/// True when there was a text, whether the limit let it show or not.
bool RichTextReader::emitRun(size_t end)
{
    const std::u16string_view run = markup.substr(runStart, end - runStart);
    if (run.empty())
        return false;
    // With a limit of 5 and 3 characters seen, a run of 4 shows 2. Once the count has passed the
    // limit the difference is negative, and max() keeps it from becoming a huge unsigned number.
    size_t shown = limit < 1 ? run.size() : std::min(run.size(), static_cast<size_t>(std::max(0, limit - count)));
    // The first hidden unit is the second half of a surrogate pair, so one more unit is shown than
    // the limit allows.
    if (shown > 0 && shown < run.size() && (run[shown] & 0xFC00) == 0xDC00)
        ++shown; // never half a character
    if (shown > 0) {
        std::string text;
        engine::utf16ToUtf8(run.substr(0, shown), text);
        label.realText += text;
        label.appendElement(engine::RichElement::makeText(std::move(text), style));
    }
    // The hidden part counts as well, which gives the length of the whole text and keeps later
    // runs hidden. Breaks and pictures do not count.
    count += static_cast<int>(run.size());
    return true;
}

void RichTextReader::addBreak()
{
    if (isShown())
        label.appendElement(engine::RichElement::makeLineBreak());
}

engine::Color RichTextReader::readColor(std::string_view values, engine::Color color) const
{
    // A part left empty or missing keeps the value of the given colour: ",198" changes green
    // alone. Alpha is never read from the markup.
    uint8_t* parts[] = { &color.r, &color.g, &color.b };
    for (uint8_t* part : parts) {
        const size_t comma = values.find(',');
        if (const std::string number(values.substr(0, comma)); !number.empty())
            *part = static_cast<uint8_t>(std::strtol(number.c_str(), nullptr, 10));
        if (comma == values.npos)
            break;
        values.remove_prefix(comma + 1);
    }
    return color;
}

void RichTextReader::apply(std::string_view attribute)
{
    // Attributes are told by their first letters. The "/" of a closing "</>" ends here: such a tag
    // works only through the reset that read() does before it.
    if (attribute.size() < 2)
        return;
    const auto startsWith = [attribute](std::string_view start) { return attribute.starts_with(start); };
    const auto value = [attribute](size_t offset) { return attribute.substr(std::min(offset, attribute.size())); };
    // The value begins at a fixed place behind the equals sign, here after the 8 characters of
    // "outline=". A bare "outline" is too short and matches nothing further down.
    if (startsWith("o") && attribute.size() >= 8) {
        style.outlineColor = readColor(value(8), { 0, 0, 0, 255 });
        style.outlineSize = 1;
    } else if (startsWith("c") && attribute.size() >= 6) {
        style.color = readColor(value(6), label.defaultColor);
    } else if (startsWith("si") && attribute.size() >= 5) {
        const int size = static_cast<int>(std::strtol(std::string(value(5)).c_str(), nullptr, 10));
        // Text that is no number reads as 0 and so gives the default size.
        style.size = static_cast<float>(size < 1 ? label.defaultFontSize : size);
    } else if (startsWith("f") && attribute.size() > 5) {
        style.font = value(5);
    } else if (startsWith("bo")) {
        style.bold = true;
    } else if (startsWith("sh")) {
        style.hasShadow = true;
    } else if (startsWith("u")) {
        style.underline = true;
    } else if (startsWith("it")) {
        style.italic = true;
    } else if (startsWith("st")) {
        style.strike = true;
    } else if (startsWith("im")) {
        if (isShown() && attribute.size() > 6)
            label.appendElement(engine::RichElement::makePicture(std::string(value(6)), engine::PictureKind::File));
    } else if (startsWith("br")) {
        addBreak();
    }
}

RichTextEx* RichTextEx::create() { return engine::make<RichTextEx>(); }

bool RichTextEx::init() { return engine::RichText::init(); }

void RichTextEx::setText(const std::string& markup, int limit, int* visibleCount)
{
    realText.clear();
    removeAllElements();
    if (visibleCount)
        *visibleCount = 0;
    if (markup.empty())
        return;
    std::u16string units;
    engine::utf8ToUtf16(markup, units); // of a text that was cut: the valid part
    const int count = RichTextReader(*this, units, limit).read();
    formatText();
    if (visibleCount)
        *visibleCount = count;
}

void RichTextEx::setMultiLineMode(bool on) { ignoreContentAdaptWithSize(!on); }

RichTextEx* replaceTextWithRich(engine::Text* text, bool multiLine)
{
    if (!text || !text->getParent())
        return nullptr;
    RichTextEx* rich = RichTextEx::create();
    text->getParent()->addChild(rich, text->getLocalZOrder());
    rich->setScale(text->getScaleX(), text->getScaleY());
    rich->setTag(text->getTag());
    rich->setName(text->getName());
    rich->setContentSize(text->getContentSize());
    rich->ignoreContentAdaptWithSize(text->followsContent());
    rich->setAnchorPoint(text->getAnchorPoint());
    rich->setPosition(text->getPosition());
    rich->getEdgeRules() = text->getEdgeRules();
    rich->setDefaultFont(text->getFontName());
    rich->setDefaultFontSize(static_cast<int>(text->getFontSize()));
    rich->setDefaultColor(text->getTextColor());
    if (multiLine) {
        rich->setWrapMode(engine::RichText::Wrap::PerCharacter);
        rich->setVerticalSpace(4);
    }
    // Comes last, since the parent may hold the only reference to the old text. The caller must go
    // on with the returned label, which has the same name and tag.
    text->removeFromParent();
    return rich;
}

std::string withoutMarkup(std::string_view text)
{
    // There is no escape: a full-width bracket looks the same and begins no tag.
    std::string plain;
    // Going byte by byte is enough for UTF-8: the bytes of a longer character are all above 127,
    // so none of them can equal the bracket.
    for (const char character : text) {
        if (character == '<')
            plain += "＜";
        else
            plain += character;
    }
    return plain;
}
