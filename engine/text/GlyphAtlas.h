#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <cstdint>

namespace engine {

class Font;
class Texture;

/// How one glyph is drawn into the atlas.
struct GlyphKey {
    const Font* font;
    uint32_t index;
    uint16_t size; // all lengths in 1/16 pixel
    uint16_t outline = 0; // how much wider than the glyph itself
    uint16_t blur = 0;
    bool bold = false;
    bool italic = false;

    friend bool operator==(const GlyphKey&, const GlyphKey&) = default;
};

/// White on transparent; texts colour it by their vertices.
struct AtlasGlyph {
    Texture* page = nullptr; // null: nothing to draw
    Rect place; // in pixels, relative to the pen on the baseline, y up
    Rect texCoords; // from the upper left corner
};

/// The glyphs of all texts, on pages that they share.
namespace glyphs {
    const AtlasGlyph& get(const GlyphKey& key);
    /// A spot of full white on the page, for lines under and through texts.
    Vec2 getWhite();
    /// Grows when the pages were thrown away: whoever kept a glyph asks for it again.
    unsigned getGeneration();
    void clear();
    /// When nobody waits for a frame: clears the pages unless they are few.
    void clearIfMany();
}

} // namespace engine
