/*
 * Holds the pixels of a picture and blends paint, other pictures, texts and pictograms into them,
 * then packs them as a PNG in memory. Colours are kept as floats with alpha apart, not multiplied
 * in, and blend() is where paint is laid over what is there. It checks no bounds, so callers clip
 * first. Texts need setFontFiles() before a thread draws its first one, since each thread opens
 * its fonts once and keeps them. FreeType faces hold the current size and glyph, so measuring and
 * drawing depend on their order.
 */
#include "Canvas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <png.h>

// A way of 0 gives this paint and 1 the other, alpha included; values beyond that are not cut off.
Paint Paint::mixed(Paint other, float way) const
{
    return { r + (other.r - r) * way, g + (other.g - g) * way, b + (other.b - b) * way, a + (other.a - a) * way };
}

// The ratio of the two luminances, in either order: 1 for equal colours, about 20.7 for black and
// white. Alpha plays no part. The 0.05 keeps the divisor above zero.
float contrast(Paint one, Paint other)
{
    const auto light = [](Paint paint) {
        const auto linear = [](float part) { return std::pow((part + 0.055f) / 1.055f, 2.4f); };
        return 0.2126f * linear(paint.r) + 0.7152f * linear(paint.g) + 0.0722f * linear(paint.b) + 0.05f;
    };
    return std::max(light(one), light(other)) / std::min(light(one), light(other));
}

// Negative inside, positive outside. There must be at least one corner. For a square from 0 to 10
// and the point 5, 5, only the side at x = 10 lies to its right, one crossing, so it is inside,
// and the result is -5.
float polygonDistance(Point point, const std::vector<Point>& corners)
{
    float nearest = 1e9f; // squared
    bool inside = false;
    // Beginning at the last corner makes the closing side part of the loop.
    Point from = corners.back();
    for (const Point to : corners) {
        const Point way { to.x - from.x, to.y - from.y }, gone { point.x - from.x, point.y - from.y };
        const float length = way.x * way.x + way.y * way.y;
        // The clamp keeps the nearest point between the ends of the side. Two equal corners give a
        // length of 0; the lower limit then avoids a division by zero and the distance is that to
        // the corner.
        const float part = std::clamp((gone.x * way.x + gone.y * way.y) / std::max(length, 1e-9f), 0.0f, 1.0f);
        const float x = gone.x - way.x * part, y = gone.y - way.y * part;
        nearest = std::min(nearest, x * x + y * y);
        // Tells whether the point lies left of the side. The products compare without a division,
        // and the sense of the comparison flips with the direction of the side.
        const bool isLeft = (gone.x * way.y < gone.y * way.x) == (way.y > 0);
        // Each side crossed to the right of the point flips the answer. A corner at exactly the
        // point's height counts as below in both of its sides, so it is not counted twice.
        inside = inside != (isLeft && (from.y > point.y) != (to.y > point.y));
        from = to;
    }
    return inside ? -std::sqrt(nearest) : std::sqrt(nearest);
}

// Lays the paint over the pixel, with cover as the part of it that is hit. Half of an opaque red
// over opaque blue gives 0.5, 0, 0.5 and alpha 1; over a clear pixel it stays pure red with alpha
// 0.5. x and y must lie on the canvas.
void Canvas::blend(int x, int y, Paint paint, float cover)
{
    Paint& below = pixels[static_cast<size_t>(y) * width + x];
    const float alpha = paint.a * cover;
    if (alpha >= 1) {
        below = paint;
        return;
    }
    const float left = below.a * (1 - alpha);
    const float whole = alpha + left;
    // Both are clear, and the division below would be by zero.
    if (whole <= 0)
        return;
    below = { (paint.r * alpha + below.r * left) / whole, (paint.g * alpha + below.g * left) / whole,
        (paint.b * alpha + below.b * left) / whole, whole };
}

void Canvas::glow(Paint paint, float strength)
{
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // 0 in the middle and 1 at the middle of each edge, so a canvas that is not square
            // gets an oval glow. The corners lie beyond 1 and receive nothing.
            const float away = lengthOf({ (x + 0.5f) / width * 2 - 1, (y + 0.5f) / height * 2 - 1 });
            const float light = std::max(1 - away, 0.0f);
            blend(x, y, paint, light * light * strength);
        }
    }
}

void Canvas::turnGrey()
{
    for (Paint& pixel : pixels)
        pixel.r = pixel.g = pixel.b = 0.3f * pixel.r + 0.59f * pixel.g + 0.11f * pixel.b;
}

// Replaces pixels, clear ones included, instead of blending. Nothing is clipped, so the other
// canvas has to fit in completely.
void Canvas::put(const Canvas& other, int left, int top)
{
    for (int y = 0; y < other.height; ++y)
        std::copy_n(other.pixels.begin() + static_cast<size_t>(y) * other.width, other.width,
            pixels.begin() + static_cast<size_t>(y + top) * width + left);
}

// The foot is the middle of the other picture's lower edge, and what hangs over the canvas is cut
// off. The alpha of air tells how far colours are drawn towards it; each pixel keeps its own
// alpha.
void Canvas::stand(const Canvas& other, Point foot, Paint air)
{
    const int left = static_cast<int>(foot.x) - other.width / 2, top = static_cast<int>(foot.y) - other.height;
    for (int y = std::max(-top, 0); y < std::min(other.height, height - top); ++y)
        for (int x = std::max(-left, 0); x < std::min(other.width, width - left); ++x)
            if (const Paint& pixel = other.pixels[static_cast<size_t>(y) * other.width + x]; pixel.a > 0)
                blend(left + x, top + y, pixel.mixed({ air.r, air.g, air.b, pixel.a }, air.a), 1);
}

// --- Texts

static std::string letterFile, pictogramFile;

// Has no effect on a thread that has already opened its fonts. The names are read without a lock,
// so set them before other threads draw.
void setFontFiles(std::string letters, std::string pictograms)
{
    letterFile = std::move(letters);
    pictogramFile = std::move(pictograms);
}

static FT_Face openFace(const std::string& file)
{
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    return FT_Init_FreeType(&library) == 0 && FT_New_Face(library, file.c_str(), 0, &face) == 0 ? face : nullptr;
}

static FT_Face getFace()
{
    // Each thread has a face of its own, because loading a glyph changes the face. A failed
    // opening is remembered as null too.
    thread_local const FT_Face face = openFace(letterFile);
    return face;
}

// The first byte of a sequence gives the upper bits and each following byte adds six: E2 9C 94
// becomes 2, then 9C, then 2714. It expects well-formed text; a following byte at the very start
// is dropped.
static std::vector<uint32_t> toCharacters(std::string_view utf8)
{
    std::vector<uint32_t> characters;
    for (const unsigned char byte : utf8) {
        if (byte < 0x80)
            characters.push_back(byte);
        else if (byte >= 0xC0)
            characters.push_back(byte & (byte < 0xE0 ? 0x1F : byte < 0xF0 ? 0x0F : 0x07));
        else if (!characters.empty())
            characters.back() = characters.back() << 6 | (byte & 0x3F);
    }
    return characters;
}

/// Leaves the font at this size.
static float measure(const std::vector<uint32_t>& characters, float size)
{
    const FT_Face face = getFace();
    FT_Set_Pixel_Sizes(face, 0, static_cast<unsigned>(size));
    float length = 0;
    for (const uint32_t character : characters)
        if (FT_Load_Char(face, character, FT_LOAD_DEFAULT) == 0)
            length += face->glyph->advance.x / 64.0f;
    return length;
}

// The height of the room is the wanted size, and only a text that is too long is made smaller: one
// of 200 at size 40 in a room 100 wide is drawn at 20.
void Canvas::fitText(std::string_view utf8, Point center, Point room, Paint paint)
{
    const float length = measure(toCharacters(utf8), room.y);
    text(utf8, center, length > room.x ? room.y * room.x / length : room.y, paint);
}

static Paint nearest(std::span<const Paint> tones, Paint paint)
{
    return *std::ranges::min_element(tones, {}, [paint](Paint tone) {
        const float r = tone.r - paint.r, g = tone.g - paint.g, b = tone.b - paint.b;
        return 3 * r * r + 4 * g * g + 2 * b * b; // as eyes see it
    });
}

// Averages a square around the point. Colours are weighted by alpha, so clear pixels do not darken
// the result, while samples beyond the canvas count as clear: a square half over the edge of an
// opaque area has alpha 0.5.
Paint Canvas::mean(Point middle, float side) const
{
    // More samples than the side has pixels, so none is stepped over.
    const int steps = static_cast<int>(side) + 2;
    Paint sum { 0, 0, 0, 0 };
    for (int row = 0; row < steps; ++row)
        for (int column = 0; column < steps; ++column) {
            const float x = middle.x + side * ((column + 0.5f) / steps - 0.5f);
            const float y = middle.y + side * ((row + 0.5f) / steps - 0.5f);
            if (x < 0 || y < 0 || x >= width || y >= height)
                continue;
            const Paint& pixel = pixels[static_cast<size_t>(y) * width + static_cast<size_t>(x)];
            sum = { sum.r + pixel.r * pixel.a, sum.g + pixel.g * pixel.a, sum.b + pixel.b * pixel.a, sum.a + pixel.a };
        }
    const float weight = std::max(sum.a, 1.0f);
    return { sum.r / weight, sum.g / weight, sum.b / weight, sum.a / static_cast<float>(steps * steps) };
}

// Draws the first character only, in the given tones, with a border in the first of them, so there
// must be one. Returns false before touching the canvas if the font has no colour picture for it.
// The size must be more than twice the border.
bool Canvas::pictogram(std::string_view utf8, Point center, float size, std::span<const Paint> tones, float border)
{
    constexpr uint32_t kFirstPictogram = 0x2300; // the font has digits too
    thread_local const FT_Face face = openFace(pictogramFile);
    const std::vector<uint32_t> characters = toCharacters(utf8);
    if (!face || characters.empty() || characters[0] < kFirstPictogram || FT_Select_Size(face, 0) != 0
        || FT_Load_Char(face, characters[0], FT_LOAD_COLOR) != 0
        || face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
        return false;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Canvas glyph(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
    // Pixels no more than half opaque are left out and the others take the nearest tone. The bytes
    // come as blue, green, red and alpha.
    for (size_t i = 0; i < glyph.pixels.size(); ++i)
        if (const uint8_t* part = bitmap.buffer + i * 4; part[3] > 127)
            glyph.pixels[i] = nearest(tones, { part[2] / 255.0f, part[1] / 255.0f, part[0] / 255.0f });
    // Pixels of the glyph per pixel of the canvas. With a size of 40 and a border of 2, a glyph 72
    // high fills 36 pixels, so the step is 2.
    const float step = static_cast<float>(glyph.height) / (size - 2 * border);
    const int reach = static_cast<int>(size * 0.55f) + 1;
    const int middleX = static_cast<int>(center.x), middleY = static_cast<int>(center.y);
    for (int y = std::max(middleY - reach, 0); y < std::min(middleY + reach, height); ++y) {
        for (int x = std::max(middleX - reach, 0); x < std::min(middleX + reach, width); ++x) {
            const Point at { (x + 0.5f - center.x) * step + glyph.width / 2.0f,
                (y + 0.5f - center.y) * step + glyph.height / 2.0f };
            // Looks at a square wider by the border on each side, so it also finds the glyph from
            // just outside it.
            const float cover = glyph.mean(at, step * (1 + 2 * border)).a;
            if (cover > 0) {
                // A quarter of cover is enough for a solid border; the glyph itself is then laid
                // on top.
                blend(x, y, tones[0], std::min(cover * 4, 1.0f));
                blend(x, y, glyph.mean(at, step), 1);
            }
        }
    }
    return true;
}

void Canvas::text(std::string_view utf8, Point center, float size, Paint paint)
{
    const FT_Face face = getFace();
    if (!face || size < 5)
        return;
    const std::vector<uint32_t> characters = toCharacters(utf8);
    // Also sets the size of the face, which draw relies on.
    const float length = measure(characters, size);

    const auto draw = [&](Point shift, Paint color) {
        float pen = center.x - length / 2 + shift.x;
        for (const uint32_t character : characters) {
            if (FT_Load_Char(face, character, FT_LOAD_RENDER) != 0)
                continue;
            const FT_Bitmap& bitmap = face->glyph->bitmap;
            const int left = static_cast<int>(std::lround(pen)) + face->glyph->bitmap_left;
            // The baseline lies 0.36 of the size below the center, 18 pixels at size 50, which
            // puts capitals about in the middle.
            const int top = static_cast<int>(std::lround(center.y + size * 0.36f + shift.y)) - face->glyph->bitmap_top;
            for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
                for (int x = 0; x < static_cast<int>(bitmap.width); ++x)
                    if (left + x >= 0 && left + x < width && top + y >= 0 && top + y < height)
                        blend(left + x, top + y, color, bitmap.buffer[y * bitmap.pitch + x] / 255.0f);
            pen += face->glyph->advance.x / 64.0f;
        }
    };
    // The outline is eight copies in ink, shifted all round by 1/18 of the size: 2 pixels at size
    // 36. The text itself has to come last to cover their insides.
    const float border = std::max(size / 18, 1.0f);
    constexpr float kSlant = 0.7071f; // by hand, since the last digit of a sine would decide how halves are rounded
    for (const Point way : { Point { 1, 0 }, { -1, 0 }, { 0, 1 }, { 0, -1 }, { kSlant, kSlant }, { -kSlant, kSlant },
             { kSlant, -kSlant }, { -kSlant, -kSlant } })
        draw(way * border, kInk);
    draw({}, paint);
}

// --- The file

std::vector<uint8_t> Canvas::toPng()
{
    std::vector<uint8_t> file;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    const auto append = [](png_structp writer, png_bytep data, size_t size) {
        auto* bytes = static_cast<std::vector<uint8_t>*>(png_get_io_ptr(writer));
        bytes->insert(bytes->end(), data, data + size);
    };
    png_set_write_fn(png, &file, append, nullptr);
    png_set_compression_level(png, 2);
    png_set_filter(png, 0, PNG_FILTER_NONE); // smaller for flat pictures, and decoded in two thirds of the time
    png_set_IHDR(png, info, width, height, 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
        PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    std::vector<uint8_t> row(static_cast<size_t>(width) * 4);
    Paint neighbour; // lends its colour to clear pixels, so that no dark rim shows when the picture is scaled
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            Paint& pixel = pixels[static_cast<size_t>(y) * width + x];
            if (pixel.a > 0)
                neighbour = pixel;
            else
                pixel = neighbour.faded(0);
            const float parts[] = { pixel.r, pixel.g, pixel.b, pixel.a };
            // The cast cuts off, so 255.99 gives the 256 values almost equal shares and still
            // keeps 1 at 255. The clamp matters because a float out of range has no defined result
            // here.
            for (int part = 0; part < 4; ++part)
                row[x * 4 + part] = static_cast<uint8_t>(std::clamp(parts[part], 0.0f, 1.0f) * 255.99f);
        }
        png_write_row(png, row.data());
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return file;
}
