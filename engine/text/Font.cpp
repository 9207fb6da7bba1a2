/*
 * Opens font files through FreeType and answers which font has a character, with its glyph index
 * and advance. Font::get keeps the files in `fonts` and falls back in steps: the file asked for,
 * the default font, a system font, at last a Font without a face. getGlyph fills its table on
 * first use and borrows from the default font what its own lacks. reload moves the whole set to
 * `outdated` instead of freeing it, so pointers handed out earlier stay valid.
 */
#include "engine/text/Font.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include <map>
#include <utility>
#include <vector>
#include FT_FREETYPE_H

namespace engine {

static constexpr const char* kDefaultFont = "fonts/Microsoft Yahei.ttf";
/// Where a system keeps a font with Chinese characters: for texts before any package is open.
static constexpr const char* kSystemFonts[] = {
    "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
    "/system/fonts/NotoSansCJK-Regular.ttc",
    "/system/fonts/DroidSansFallback.ttf",
};

static FT_Library library()
{
    static FT_Library instance = [] {
        FT_Library created = nullptr;
        FT_Init_FreeType(&created);
        return created;
    }();
    return instance;
}

// This body runs before the members are destroyed, so the face is closed while `data`, which it
// reads from, still exists.
Font::~Font()
{
    if (face)
        FT_Done_Face(face);
}

std::unique_ptr<Font> Font::open(const std::string& path)
{
    std::unique_ptr<Font> font(new Font);
    font->data = files::read(path);
    if (font->data.empty())
        return nullptr;
    const auto* bytes = reinterpret_cast<const FT_Byte*>(font->data.data());
    const bool isFont
        = FT_New_Memory_Face(library(), bytes, static_cast<FT_Long>(font->data.size()), 0, &font->face) == 0;
    // Advances and line heights are divided by units_per_EM, so fonts that can't be scaled or have
    // a zero there are refused.
    return isFont && FT_IS_SCALABLE(font->face) && font->face->units_per_EM > 0 ? std::move(font) : nullptr;
}

static const Font* getSystemFont()
{
    static const Font* const font = [] {
        for (const char* path : kSystemFonts)
            if (std::unique_ptr<Font> found = Font::open(path))
                return found.release(); // as long as the program
        log("Font: no font with Chinese characters on this system");
        return std::make_unique<Font>().release(); // every text is empty then
    }();
    return font;
}

namespace {
    struct Entry {
        std::unique_ptr<Font> font;
        unsigned lookup = 0; // when it was missing
    };
    using Fonts = std::map<std::string, Entry, std::less<>>;
}
static Fonts fonts;
static std::vector<Fonts> outdated; // texts on the screen still need them

const Font* Font::get(std::string_view file)
{
    if (file.empty())
        file = kDefaultFont;
    auto entry = fonts.find(file);
    // A missing one may come with a package that opens later.
    if (entry == fonts.end() || (!entry->second.font && entry->second.lookup != files::lookupGeneration())) {
        const bool isNew = entry == fonts.end();
        if (isNew)
            entry = fonts.emplace(file, Entry {}).first;
        // The generation is stored with the result: a missing file is tried again only once that
        // number has changed, not at each call.
        entry->second = { open(entry->first), files::lookupGeneration() };
        if (!entry->second.font && isNew && file != kDefaultFont)
            log("Font: %s is missing or broken", entry->first.c_str());
    }
    if (entry->second.font)
        return entry->second.font.get();
    return file == kDefaultFont ? getSystemFont() : get(kDefaultFont);
}

void Font::reload()
{
    const auto isOutdated = [](const auto& known) {
        const auto& [file, entry] = known;
        return entry.font ? entry.font->data != files::read(file) : open(file) != nullptr; // it was missing or broken
    };
    if (std::ranges::any_of(fonts, isOutdated))
        outdated.push_back(std::exchange(fonts, {})); // all: one takes what it lacks from another
}

size_t Font::countReloads() { return outdated.size(); }

const Font::Glyph& Font::getGlyph(char32_t character) const
{
    static const Glyph none;
    if (!face || character >= 0x110000)
        return none;
    // Blocks are made when first touched, out of 0x110000 / 256 = 4352. U+4E2D lies in block 0x4E
    // = 78 at place 0x2D = 45.
    std::unique_ptr<Block>& block = blocks[character / 256];
    if (!block)
        block = std::make_unique<Block>();
    Glyph& glyph = (*block)[character % 256];
    if (glyph.font)
        return glyph;
    glyph.font = this;
    glyph.index = FT_Get_Char_Index(face, character);
    // A borrowed glyph is copied with the font it came from, so the next call finds it at once.
    // When the default font lacks it too, index 0 of this font stays, the glyph for missing
    // characters. In the default font itself `other` is `this`, which ends the recursion.
    if (glyph.index == 0)
        if (const Font* other = get({}); other != this)
            if (const Glyph& found = other->getGlyph(character); found.index != 0)
                return glyph = found;
    // Unscaled metrics are in design units: 1024 of 2048 give 0.5, which is 10 pixels at size 20.
    // If loading fails, the advance stays 0.
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_SCALE) == 0)
        glyph.advance = static_cast<float>(face->glyph->metrics.horiAdvance) / face->units_per_EM;
    return glyph;
}

float Font::getAscent(float size) const
{
    return face ? std::round(static_cast<float>(face->ascender) / face->units_per_EM * size) : 0;
}

float Font::getLineHeight(float size) const
{
    // The descender is negative below the baseline, so subtracting adds its depth: 880 and -120 of
    // 1000 units give 20 at size 20.
    return face ? std::round(static_cast<float>(face->ascender - face->descender) / face->units_per_EM * size) : 0;
}

} // namespace engine
