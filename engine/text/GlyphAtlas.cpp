/*
 * Draws glyphs with FreeType, packs them onto shared texture pages and remembers by key where each
 * one lies. A key that get doesn't know goes through make: rasterize, blur if asked for,
 * findPlace, then the upload to the page. Pages fill row by row, and only the last one takes new
 * glyphs. Nothing is freed singly: clear drops all pages at once and raises the generation, by
 * which holders of a glyph notice that it is void.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/draw/Drawn.h"
#include "engine/picture/Texture.h"
#include "engine/text/Font.h"

#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine::glyphs {

static constexpr int kPageSize = 1024;
static constexpr size_t kMostPages = 12; // 4 MB each
static constexpr size_t kFewPages = 3;
static constexpr int kWhite = 4; // side of the white spot in the corner of each page

// The first row begins to the right of the white spot and counts as at least as high, so the
// second row starts at y = 1 + 4 = 5 or lower, clear of the spot.
struct Page {
    RefPtr<Texture> texture;
    int x = kWhite + 1, y = 1, rowHeight = kWhite;
};
struct KeyHash {
    size_t operator()(const GlyphKey& key) const
    {
        const uint64_t numbers = uint64_t(key.index) << 40 ^ uint64_t(key.size) << 24 ^ uint64_t(key.outline) << 12
            ^ uint64_t(key.blur) << 4 ^ uint64_t(key.bold) << 1 ^ uint64_t(key.italic);
        return std::hash<uint64_t> {}((numbers ^ reinterpret_cast<uintptr_t>(key.font)) * 0x9E3779B97F4A7C15u);
    }
};
static std::vector<Page> pages;
static std::unordered_map<GlyphKey, AtlasGlyph, KeyHash> known;
static unsigned generation = 1;

unsigned getGeneration() { return generation; }
// The middle of the spot, 2 / 1024 on both axes, so that filtering takes in no transparent
// neighbours. It fits every page, as addPage paints the spot on each.
Vec2 getWhite() { return { kWhite / 2.f / kPageSize, kWhite / 2.f / kPageSize }; }

void clear()
{
    // Glyphs hold plain pointers to textures that `pages` keeps alive, so the two are emptied
    // together.
    known.clear();
    pages.clear();
    ++generation;
    Drawn::forgetAll();
}

void clearIfMany()
{
    if (pages.size() > kFewPages)
        clear();
}

static Page& addPage()
{
    Image image { kPageSize, kPageSize };
    image.pixels.assign(size_t(kPageSize) * kPageSize * 4, 255);
    for (size_t i = 3; i < image.pixels.size(); i += 4)
        image.pixels[i] = 0; // only the alpha differs: no dark edges
    for (int y = 0; y < kWhite; ++y)
        for (int x = 0; x < kWhite; ++x)
            image.pixels[(size_t(y) * kPageSize + x) * 4 + 3] = 255;
    Page& page = pages.emplace_back();
    page.texture = Texture::create(image);
    return page;
}

/// A free place of this size, with a free pixel on each side.
static Page* findPlace(int width, int height, int& x, int& y)
{
    // The limit of 1018 makes the loop end: on a new page x = 5, and 5 + 1018 + 1 = 1024 just
    // fits. A larger glyph would add pages forever.
    if (std::max(width, height) > kPageSize - kWhite - 2)
        return nullptr;
    while (true) {
        Page& page = pages.empty() ? addPage() : pages.back();
        if (page.x + width + 1 > kPageSize) {
            page.x = 1;
            page.y += page.rowHeight;
            page.rowHeight = 0;
        }
        if (page.y + height + 1 <= kPageSize) {
            x = page.x;
            y = page.y;
            page.x += width + 1;
            page.rowHeight = std::max(page.rowHeight, height + 1);
            return &page;
        }
        addPage();
    }
}

/// Coverage, upper row first.
struct Bitmap {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

static Bitmap rasterize(const GlyphKey& key)
{
    FT_Face face = key.font->getFace();
    Bitmap result;
    // Key sizes are in 1/16 pixel and FreeType counts in 1/64, hence the factor 4: 20 pixels are
    // 320 in the key and 1280 here. At 72 dpi a point is a pixel. Sizes below one pixel are drawn
    // as one.
    if (!face || FT_Set_Char_Size(face, 0, std::max<int>(16, key.size) * 4, 72, 72) != 0
        || FT_Load_Glyph(face, key.index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0
        || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return result;
    if (key.bold)
        FT_Outline_Embolden(&face->glyph->outline, key.size * 4 / 24);
    if (key.italic) {
        // In 16.16 fixed point 0x3800 is about 0.22: a point 10 pixels above the baseline moves
        // 2.2 to the right.
        FT_Matrix slant { 0x10000, 0x3800, 0, 0x10000 };
        FT_Outline_Transform(&face->glyph->outline, &slant);
    }
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph) != 0)
        return result;
    if (key.outline > 0) {
        static FT_Stroker stroker = nullptr;
        if (stroker || FT_Stroker_New(face->glyph->library, &stroker) == 0) {
            // The radius goes from 1/16 to 1/64 pixel. StrokeBorder replaces the glyph by its
            // outer border, which is a filled, wider shape and not a ring.
            FT_Stroker_Set(stroker, key.outline * 4, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
        }
    }
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        result.left = drawn->left;
        result.top = drawn->top;
        result.width = static_cast<int>(drawn->bitmap.width);
        result.height = static_cast<int>(drawn->bitmap.rows);
        for (int y = 0; y < result.height; ++y) {
            const uint8_t* row = drawn->bitmap.buffer + ptrdiff_t(y) * drawn->bitmap.pitch;
            result.pixels.insert(result.pixels.end(), row, row + result.width);
        }
    }
    // Each conversion above destroys its source when it succeeds and leaves it when it fails, so
    // exactly one glyph is left to free here.
    FT_Done_Glyph(glyph);
    return result;
}

/// Three passes of a running mean come close to a round blur.
static void blur(Bitmap& bitmap, int radius)
{
    // The margin gives the blur room to spread. With radius 8 each pass reaches 4 pixels, three
    // passes reach 12, and the margin is 16.
    const int margin = radius * 2;
    Bitmap wide { bitmap.left - margin, bitmap.top + margin, bitmap.width + 2 * margin, bitmap.height + 2 * margin,
        {} };
    wide.pixels.resize(size_t(wide.width) * wide.height);
    for (int y = 0; y < bitmap.height; ++y)
        std::copy_n(&bitmap.pixels[size_t(y) * bitmap.width], bitmap.width,
            &wide.pixels[size_t(y + margin) * wide.width + margin]);
    const int reach = std::max(1, radius / 2);
    auto smooth = [&](int lines, int length, int lineStep, int step) {
        std::vector<uint8_t> line(length);
        for (int i = 0; i < lines; ++i) {
            uint8_t* start = &wide.pixels[size_t(i) * lineStep];
            for (int at = 0; at < length; ++at) {
                int sum = 0;
                for (int near = std::max(0, at - reach); near <= std::min(length - 1, at + reach); ++near)
                    sum += start[size_t(near) * step];
                // The divisor stays the full window at the ends too, so what lies outside counts
                // as transparent. The result goes to `line` first, because later means still need
                // the old values.
                line[at] = static_cast<uint8_t>(sum / (2 * reach + 1));
            }
            for (int at = 0; at < length; ++at)
                start[size_t(at) * step] = line[at];
        }
    };
    for (int pass = 0; pass < 3; ++pass) {
        smooth(wide.height, wide.width, wide.width, 1);
        smooth(wide.width, wide.height, 1, wide.width);
    }
    bitmap = std::move(wide);
}

// A glyph without pixels, such as a space, or one too large for a page comes back with a null
// page. get remembers that too and doesn't try again before the next clear.
static AtlasGlyph make(const GlyphKey& key)
{
    AtlasGlyph glyph;
    Bitmap bitmap = rasterize(key);
    if (bitmap.width == 0 || bitmap.height == 0)
        return glyph;
    // Rounds 1/16 pixels up to whole ones, 20 to 2, and stops at 32.
    if (key.blur > 0)
        blur(bitmap, std::min((key.blur + 15) / 16, 32));
    int x = 0;
    int y = 0;
    const Page* page = findPlace(bitmap.width, bitmap.height, x, y);
    if (!page)
        return glyph;
    std::vector<uint8_t> pixels(bitmap.pixels.size() * 4, 255);
    for (size_t i = 0; i < bitmap.pixels.size(); ++i)
        pixels[i * 4 + 3] = bitmap.pixels[i];
    page->texture->setPixels(x, y, bitmap.width, bitmap.height, pixels.data());
    const auto left = static_cast<float>(bitmap.left);
    const auto top = static_cast<float>(bitmap.top);
    const auto width = static_cast<float>(bitmap.width);
    const auto height = static_cast<float>(bitmap.height);
    glyph.page = page->texture;
    // Bitmap rows run down while y runs up: with top 9 and height 12 the rectangle starts at -3,
    // below the baseline.
    glyph.place = { left, top - height, width, height };
    glyph.texCoords = { static_cast<float>(x) / kPageSize, static_cast<float>(y) / kPageSize, width / kPageSize,
        height / kPageSize };
    return glyph;
}

const AtlasGlyph& get(const GlyphKey& key)
{
    if (const auto found = known.find(key); found != known.end())
        return found->second;
    // Tested before a glyph is made, so a 13th page can arise and the next unknown glyph clears
    // them all. That can happen in the middle of a text: glyphs fetched before it are void, and so
    // are references to them, which otherwise stay valid as the map grows.
    if (pages.size() > kMostPages)
        clear();
    return known.emplace(key, make(key)).first->second;
}

} // namespace engine::glyphs
