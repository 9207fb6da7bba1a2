/*
 * Draws a finished layout as textured quads taken from the glyph pages. Text out of view is
 * skipped; otherwise the quads for the present pixel scale are fetched, and shadow, outline and
 * fill are sent in that order, so that each covers the one before. The quads are kept in the
 * layout, in pixels, and are made again when the scale, outline, blur or atlas generation has
 * changed. Neighbouring quads on the same page travel to the renderer together.
 */
#include "engine/draw/Renderer.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>

namespace engine {

// Outline and blur are arguments of their own, not read from the style, so that the same code
// makes the plain fill, the border and the blurred shadow.
static std::vector<TextLayout::Quad> makeQuads(
    const TextLayout& layout, const TextStyle& style, float scale, float outline, float blur)
{
    // The atlas is asked in whole sixteenths of a pixel: size 20 at scale 1.5 is 480. The clamp
    // keeps the cast within 16 bits.
    auto sixteenths
        = [scale](float length) { return static_cast<uint16_t>(std::clamp(length * scale * 16, 0.f, 65535.f)); };
    std::vector<TextLayout::Quad> quads;
    quads.reserve(layout.glyphs.size());
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        const AtlasGlyph& made = glyphs::get({ glyph.font, glyph.index, sixteenths(layout.fontSize),
            sixteenths(outline), sixteenths(blur), style.bold, style.italic });
        // A glyph without a page has nothing to draw, so there can be fewer quads than glyphs.
        if (!made.page)
            continue;
        // Rounded after scaling, so that each glyph starts on a whole pixel of the scaled text.
        const Vec2 pen { std::round(glyph.pen.x * scale), std::round(glyph.pen.y * scale) };
        quads.push_back({ made.page, { pen + made.place.origin, made.place.size }, made.texCoords });
    }
    return quads;
}

static const TextLayout::Quads& quadsFor(const TextLayout& layout, const TextStyle& style, float scale)
{
    TextLayout::Quads& quads = layout.quads;
    const float blur = style.hasShadow ? style.shadowBlur : 0;
    // A new layout has scale 0, which drawText never passes, so its first drawing makes the quads.
    // Texts sharing a layout may differ in hasShadow, which is why the blur in effect is compared
    // and not the style's own.
    if (quads.scale == scale && quads.generation == glyphs::getGeneration() && quads.outline == style.outlineSize
        && quads.blur == blur)
        return quads;
    // When the pages are full on the way, what was made before is gone: begin again.
    for (int tries = 0; tries < 2; ++tries) {
        // Noted before any glyph is requested, so that a change during the work shows at the end
        // of the pass. If the second try is overtaken too, the older number stays here and the
        // next drawing starts again.
        quads.generation = glyphs::getGeneration();
        quads.fill = makeQuads(layout, style, scale, 0, 0);
        quads.border.clear();
        if (style.outlineSize > 0)
            quads.border = makeQuads(layout, style, scale, style.outlineSize, 0);
        quads.shadow.clear();
        // A shadow without blur needs no quads of its own: drawText uses the border or the fill
        // for it.
        if (blur > 0)
            quads.shadow = makeQuads(layout, style, scale, style.outlineSize, blur);
        if (quads.generation == glyphs::getGeneration())
            break;
    }
    quads.scale = scale;
    quads.outline = style.outlineSize;
    quads.blur = blur;
    return quads;
}

static Color multiply(Color color, const TextPaint& paint)
{
    // Integer arithmetic on 0 to 255, where 255 stands for one. An own channel of 200 under a tint
    // of 128 gives 100; with premultiplied colours and an alpha of 128 it becomes 50.
    const int alpha = color.a * paint.tint.a / 255;
    auto channel = [&](int own, int tint) {
        return static_cast<uint8_t>(own * tint / 255 * (paint.premultiplied ? alpha : 255) / 255);
    };
    return { channel(color.r, paint.tint.r), channel(color.g, paint.tint.g), channel(color.b, paint.tint.b),
        static_cast<uint8_t>(alpha) };
}

namespace {

    /// Hands the glyphs of a text to the renderer some dozens at a time, which costs it far less than one by one.
    class GlyphRun {
    public:
        // The transform and the paint are kept by reference and must outlive the run.
        GlyphRun(Renderer& renderer, const Transform& toWorld, const TextPaint& paint)
            : renderer(renderer)
            , toWorld(toWorld)
            , paint(paint)
        {
        }

        void add(Texture* texture, const Quad& quad)
        {
            // Sends what is waiting before page changes, since flush draws with the old one. Only
            // neighbours are joined, so the painting order stays as it was added.
            if (texture != page || count == quads.size())
                flush();
            page = texture;
            quads[count++] = quad;
        }

        // Must also be called after the last add, as nothing else sends the remaining quads.
        void flush()
        {
            if (count > 0)
                renderer.addQuads(toWorld, page, paint.state, paint.blend, std::span(quads).first(count));
            count = 0;
        }

    private:
        // Of a long text in a list, what is out of view is still dropped. One text is drawn at a time.
        static inline std::array<Quad, 64> quads;

        Renderer& renderer;
        const Transform& toWorld;
        const TextPaint& paint;
        Texture* page = nullptr;
        size_t count = 0;
    };

} // namespace

/// All that the text can paint, generously: a glyph may reach beyond its line, and a line beyond the text's area.
static Rect reachOf(const TextLayout& layout, const TextStyle& style)
{
    float left = 0, bottom = 0, right = layout.size.width, top = layout.size.height;
    for (const TextLayout::Line& line : layout.lines) {
        left = std::min(left, line.left);
        right = std::max(right, line.left + line.width);
        bottom = std::min(bottom, line.baseline);
        top = std::max(top, line.baseline);
    }
    // The lines give only baselines, so the margin has to cover the height of the letters above
    // and below them.
    float margin = layout.fontSize * 1.5f + style.outlineSize;
    if (style.hasShadow)
        margin += std::abs(style.shadowOffset.x) + std::abs(style.shadowOffset.y) + 2 * style.shadowBlur;
    return { left - margin, bottom - margin, right - left + 2 * margin, top - bottom + 2 * margin };
}

void drawText(Renderer& renderer, const Transform& toWorld, const TextLayout& layout, const TextStyle& style,
    const TextPaint& paint)
{
    if (layout.glyphs.empty() || !renderer.isInView(toWorld, reachOf(layout, style)))
        return;
    // Beyond these bounds glyphs are not made any larger or smaller; the transform stretches them
    // instead.
    const float scale = std::clamp(renderer.getPixelScale(), 0.25f, 4.f);
    const TextLayout::Quads& quads = quadsFor(layout, style, scale);

    // A text that is neither scaled nor turned stands on whole pixels: anything else would blur it.
    Transform origin = toWorld;
    if (toWorld.a == 1 && toWorld.d == 1 && toWorld.b == 0 && toWorld.c == 0) {
        renderer.bindToPlace();
        // Rounds in pixels and goes back to units: 10.3 at scale 2 is 20.6 pixels, becomes 21, and
        // gives 10.5.
        origin.tx = std::round(toWorld.tx * scale) / scale;
        origin.ty = std::round(toWorld.ty * scale) / scale;
    }
    // The quads are in pixels, so this takes the scale out again before the node's own transform
    // applies.
    const Transform pixels = origin * Transform { 1 / scale, 0, 0, 1 / scale, 0, 0 };

    GlyphRun run(renderer, pixels, paint);
    auto addQuads = [&](const std::vector<TextLayout::Quad>& all, Vec2 offset, Color color) {
        const Color painted = multiply(color, paint);
        for (const TextLayout::Quad& quad : all)
            run.add(quad.page, { { quad.place.origin + offset * scale, quad.place.size }, painted, quad.texCoords });
    };
    auto addLines = [&](float height, Vec2 offset, Color color) {
        // At least one unit thick; a font size of 28 gives 2. The height is a share of the font
        // size above the baseline, so the underline's is negative.
        const float thickness = std::max(1.f, std::round(layout.fontSize / 14));
        for (const TextLayout::Line& line : layout.lines) {
            const Vec2 start = Vec2 { line.left, line.baseline + std::round(layout.fontSize * height) } + offset;
            // Borrowing the page of the first fill glyph lets the lines join the run of the
            // glyphs. The texture rect has no size, so the whole line takes its colour from the
            // single point that getWhite names.
            run.add(quads.fill.empty() ? nullptr : quads.fill.front().page,
                { { start * scale, { line.width * scale, thickness * scale } }, multiply(color, paint),
                    { glyphs::getWhite(), {} } });
        }
    };
    auto addAll = [&](const std::vector<TextLayout::Quad>& all, Vec2 offset, Color color) {
        addQuads(all, offset, color);
        if (style.underline)
            addLines(-0.12f, offset, color);
        if (style.strike)
            addLines(0.3f, offset, color);
    };
    // Underline and strike cast a shadow along with the letters, while the outline below goes
    // round the letters alone.
    if (style.hasShadow)
        addAll(style.shadowBlur > 0     ? quads.shadow
                : style.outlineSize > 0 ? quads.border
                                        : quads.fill,
            style.shadowOffset, style.shadowColor);
    if (style.outlineSize > 0)
        addQuads(quads.border, {}, style.outlineColor);
    addAll(quads.fill, {}, style.color);
    run.flush();
}

} // namespace engine
