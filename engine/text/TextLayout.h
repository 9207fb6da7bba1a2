#pragma once

#include "engine/draw/Program.h"
#include "engine/text/Label.h"

#include <memory>
#include <vector>

namespace engine {

class Font;
class Renderer;

/// Where every glyph of a text stands. Texts that are equal mostly share one.
struct TextLayout {
    struct Glyph {
        const Font* font;
        uint32_t index;
        Vec2 pen; // on the baseline, from the lower left corner of the text
    };
    struct Line {
        float left, baseline, width;
    };
    std::vector<Glyph> glyphs;
    std::vector<Line> lines;
    Size size;
    float fontSize = 0; // smaller than asked for when it was shrunk

    /// Quads in pixels for the scale they were last drawn at.
    struct Quad {
        Texture* page;
        Rect place, texCoords;
    };
    struct Quads {
        float scale = 0;
        float outline = 0;
        float blur = 0;
        unsigned generation = 0;
        std::vector<Quad> fill, border, shadow;
    };
    mutable Quads quads;
};

/// Whether a line may end there: not before "，" or behind "（", and inside a word only when it is Chinese, or when all
/// may be torn.
bool mayBreakBetween(char32_t before, char32_t after, bool tearsWords = false);

std::shared_ptr<const TextLayout> layOutText(std::string_view utf8, const TextStyle& style);

/// Who draws it: a label of either kind.
struct TextPaint {
    Color tint; // of the node, multiplied in
    ProgramState* state;
    BlendFunc blend;
    bool premultiplied;
};
void drawText(Renderer& renderer, const Transform& toWorld, const TextLayout& layout, const TextStyle& style,
    const TextPaint& paint);

} // namespace engine
