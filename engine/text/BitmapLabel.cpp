/*
 * Draws two kinds of text: labels whose look comes from a small property file, and digits cut from
 * a strip picture. A BitmapLabel gets its TextStyle through lookOf, which keeps what it read in
 * the shared `looks`; layOutText builds the layout, and draw passes it on with the same look. The
 * labels list themselves in `living`, so that reload can drop a look and lay out those that use
 * it. A DigitLabel needs no layout: its draw computes one cell for each byte.
 */
#include "engine/base/Log.h"
#include "engine/base/Words.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/picture/Texture.h"
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <set>

namespace engine {

// --- The look files

static std::map<std::string, TextStyle, std::less<>> looks;
static std::set<BitmapLabel*> living;

/// One property a line: its name, then its value.
static bool readProperty(const std::string& name, const std::string& value, TextStyle& look)
{
    // The 15 in %15s leaves one of these 16 bytes for the closing zero.
    char color[16] = "";
    if (name == "font")
        look.font = value;
    else if (name == "size")
        return std::sscanf(value.c_str(), "%f", &look.size) == 1;
    else if (name == "color")
        return std::sscanf(value.c_str(), "%15s", color) == 1 && parseHexColor(color, look.color);
    else if (name == "spacing")
        return std::sscanf(value.c_str(), "%f", &look.lineSpacing) == 1;
    else if (name == "outline")
        return std::sscanf(value.c_str(), "%f %15s", &look.outlineSize, color) == 2
            && parseHexColor(color, look.outlineColor);
    else if (name == "shadow") {
        look.hasShadow = true;
        return std::sscanf(value.c_str(), "%f %f %15s", &look.shadowOffset.x, &look.shadowOffset.y, color) == 3
            && parseHexColor(color, look.shadowColor);
    } else if (name == "bold")
        look.bold = true;
    else
        return false;
    return true;
}

// Lines apply in file order, so a later one overrides an earlier one. The first unreadable line
// ends the reading, and what was set before it stays. A missing file gives the defaults with
// centred lines.
static TextStyle readLook(const std::string& file)
{
    TextStyle look;
    look.horizontal = Align::Center;
    const std::string content = files::read(file);
    if (content.empty())
        log("BitmapLabel: %s is missing", file.c_str());
    for (size_t start = 0; start < content.size();) {
        // The last line may lack its newline: find then answers npos, and min turns that into the
        // end of the content. With the lines `size 26` and `bold`, the ends are 7 and 12, and
        // start becomes 13, which ends the loop.
        const size_t end = std::min(content.find('\n', start), content.size());
        std::string line = content.substr(start, end - start);
        start = end + 1;
        if (!line.empty() && line.back() == '\r')
            line.pop_back();
        if (line.empty() || line[0] == '#')
            continue;
        const size_t space = std::min(line.find(' '), line.size());
        if (!readProperty(line.substr(0, space), line.substr(std::min(space + 1, line.size())), look)) {
            log("BitmapLabel: %s: unreadable: %.40s", file.c_str(), line.c_str());
            break;
        }
    }
    return look;
}

// The look of a missing file is kept as well, so it is logged once and not at each draw. Map
// entries stay in place when others are added: the reference holds until reload or the end of the
// last label erases the look.
static const TextStyle& lookOf(const std::string& file)
{
    static const TextStyle plain;
    if (file.empty())
        return plain;
    const auto found = looks.find(file);
    return found != looks.end() ? found->second : looks.emplace(file, readLook(file)).first->second;
}

// --- BitmapLabel

BitmapLabel* BitmapLabel::create(std::string_view text, std::string_view fntFile)
{
    BitmapLabel* label = make<BitmapLabel>();
    label->text = text;
    label->fntFile = fntFile;
    label->layOutText();
    return label;
}

BitmapLabel::BitmapLabel() { living.insert(this); }

BitmapLabel::~BitmapLabel()
{
    living.erase(this);
    if (living.empty())
        looks.clear(); // they are read anew, maybe from newer files
}

bool BitmapLabel::init()
{
    setAnchorPoint({ 0.5f, 0.5f });
    return Drawable::init();
}

void BitmapLabel::layOutText()
{
    layout = engine::layOutText(text, lookOf(fntFile));
    markChanged();
    setContentSize(layout->size);
}

void BitmapLabel::setString(std::string_view utf8)
{
    text = utf8;
    layOutText();
}

void BitmapLabel::setFntFile(std::string_view file)
{
    if (file.empty() || fntFile == file)
        return;
    fntFile = file;
    layOutText();
}

int BitmapLabel::getLineCount() const { return static_cast<int>(layout->lines.size()); }

void BitmapLabel::draw(Renderer& renderer, const Transform& toWorld)
{
    drawText(renderer, toWorld, *layout, lookOf(fntFile),
        { getShownColor(), getProgramState(), getBlendFunc(), isDimmedByOpacity() });
}

void BitmapLabel::reload(std::string_view fntFile)
{
    // The look has to go first, or layOutText would find the old one. The first label then reads
    // the file anew and the others share the result.
    if (const auto look = looks.find(fntFile); look != looks.end())
        looks.erase(look);
    for (BitmapLabel* label : living)
        if (label->fntFile == fntFile)
            label->layOutText();
}

// --- DigitLabel

DigitLabel* DigitLabel::create(
    std::string_view text, std::string_view file, int cellWidth, int cellHeight, char firstCharacter)
{
    DigitLabel* label = make<DigitLabel>();
    label->texture = textures::load(file);
    label->cellWidth = cellWidth;
    label->cellHeight = cellHeight;
    label->firstCharacter = firstCharacter;
    // Comes last, since setString computes the content size from the cell size.
    label->setString(text);
    return label;
}

DigitLabel::~DigitLabel() = default;

bool DigitLabel::init()
{
    setAnchorPoint({ 0.5f, 0.5f });
    return Drawable::init();
}

void DigitLabel::setString(std::string_view utf8)
{
    text = utf8;
    markChanged();
    setContentSize({ static_cast<float>(text.size()) * static_cast<float>(cellWidth), static_cast<float>(cellHeight) });
}

void DigitLabel::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!texture || cellWidth <= 0 || cellHeight <= 0)
        return;
    const Size whole = texture->getContentSize();
    const auto width = static_cast<float>(cellWidth);
    const auto height = static_cast<float>(cellHeight);
    const int columns = std::max(1, static_cast<int>(whole.width) / cellWidth);
    const int rows = std::max(1, static_cast<int>(whole.height) / cellHeight);
    float x = 0;
    for (const char character : text) {
        // Both sides are unsigned, so bytes from 128 up don't turn negative where char is signed.
        // In a strip of 100 x 20 with cells of 10 x 20 from '0', '7' is 55 - 48 = cell 7 of 10
        // columns: left is 0.7 and top is 0.
        const int cell = static_cast<unsigned char>(character) - static_cast<unsigned char>(firstCharacter);
        if (cell >= 0 && cell < columns * rows) {
            const float left = static_cast<float>(cell % columns) * width / whole.width;
            const float top = static_cast<float>(cell / columns) * height / whole.height;
            renderer.addQuad(toWorld, texture, getProgramState(), getBlendFunc(),
                { { x, 0, width, height }, getVertexColor(),
                    { left, top, width / whole.width, height / whole.height } });
        }
        // A character without a cell still takes its width, so the pen ends at the content width
        // that setString computed.
        x += width;
    }
}

} // namespace engine
