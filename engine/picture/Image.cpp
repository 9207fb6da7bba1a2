/*
 * Reads pictures from memory into RGBA pixels and writes them back as PNG. Data that starts like a
 * PNG goes to libpng, the rest to the reader of compressed formats, and both ways end with colours
 * not multiplied by alpha. Transparent pixels beside visible ones are then recoloured for the sake
 * of linear filtering. Measuring takes the same two ways but stops before the pixels.
 */
#include "engine/picture/Image.h"

#include "engine/base/Log.h"
#include "engine/picture/CompressedImage.h"

#include <algorithm>
#include <cstring>
#include <png.h>

namespace engine {

// Averages the visible pixels among the up to eight around (x, y); sum[3] counts them. Reds of 200
// and 100 give 150. The alpha stays 0, so a recoloured pixel is never a source for the next one
// and the order of calls doesn't matter.
static void takeColorOfNeighbours(Image& image, int x, int y)
{
    const auto pixel = [&image](int u, int v) { return &image.pixels[(size_t(v) * image.width + u) * 4]; };
    int sum[4] = {};
    for (int v = std::max(0, y - 1); v <= std::min(image.height - 1, y + 1); ++v)
        for (int u = std::max(0, x - 1); u <= std::min(image.width - 1, x + 1); ++u)
            if (const uint8_t* near = pixel(u, v); near[3] != 0) {
                for (int i = 0; i < 3; ++i)
                    sum[i] += near[i];
                ++sum[3];
            }
    for (int i = 0; i < 3 && sum[3] > 0; ++i)
        pixel(x, y)[i] = static_cast<uint8_t>(sum[i] / sum[3]);
}

/// Linear filtering mixes a visible pixel with its transparent neighbours, whose colour is often black: an outline of
/// wrong colour appears. So they take over the colour of what they touch. They are few: the loops that look for them
/// have no branches, so that the compiler takes many pixels at once.
static void spreadColors(Image& image)
{
    const auto width = static_cast<size_t>(image.width);
    std::vector<uint8_t> above(width + 2), own(width + 2), below(width + 2); // alphas, between two of 0
    std::vector<uint8_t> edges(width);
    const auto readAlphas = [&image, width](int y, uint8_t* alphas) {
        // Below the last row that row is read again. This marks no false edges, since it repeats
        // alphas that are looked at anyway.
        const uint8_t* row = &image.pixels[size_t(std::min(y, image.height - 1)) * width * 4];
        for (size_t x = 0; x < width; ++x)
            alphas[x + 1] = row[x * 4 + 3];
    };
    readAlphas(0, below.data());
    for (int y = 0; y < image.height; ++y) {
        // The three buffers move up by one row, so each row's alphas are gathered once. For the
        // first row `above` still holds the zeros it was made with.
        above.swap(own);
        own.swap(below);
        readAlphas(y + 1, below.data());
        const uint8_t *a = above.data(), *b = own.data(), *c = below.data();
        // A row without transparent pixels has nothing to recolour.
        if (!std::memchr(b + 1, 0, width))
            continue;
        uint8_t* const isEdge = edges.data();
        for (size_t x = 0; x < width; ++x) {
            const uint8_t around = a[x] | a[x + 1] | a[x + 2] | b[x] | b[x + 2] | c[x] | c[x + 1] | c[x + 2];
            isEdge[x] = static_cast<uint8_t>((b[x + 1] == 0 ? 1 : 0) & (around != 0 ? 1 : 0));
        }
        // Each search jumps to the next marked pixel, and ++x steps past it. At the end of the row
        // the length is 0 and memchr() finds nothing.
        for (size_t x = 0; const void* next = std::memchr(isEdge + x, 1, width - x); ++x) {
            x = static_cast<size_t>(static_cast<const uint8_t*>(next) - isEdge);
            takeColorOfNeighbours(image, static_cast<int>(x), y);
        }
    }
}

/// The colours as they were before the alpha was multiplied in.
static void divideByAlpha(std::vector<uint8_t>& pixels)
{
    // Rounds to the nearest: a colour of 64 at alpha 128 gives (64 * 255 + 64) / 128 = 128. A
    // colour above its alpha would pass 255, hence the limit. Alpha 0 has nothing to divide by,
    // and 255 changes nothing.
    for (size_t i = 0; i < pixels.size(); i += 4)
        if (const int alpha = pixels[i + 3]; alpha > 0 && alpha < 255)
            for (size_t channel = i; channel < i + 3; ++channel)
                pixels[channel] = static_cast<uint8_t>(std::min(255, (pixels[channel] * 255 + alpha / 2) / alpha));
}

static bool isPng(std::span<const uint8_t> data)
{
    static constexpr uint8_t kPngStart[] = { 0x89, 'P', 'N', 'G' };
    return data.size() > sizeof(kPngStart) && std::ranges::equal(kPngStart, data.first(sizeof(kPngStart)));
}

/// Reads up to the pixels. Only after a success `png` has to be finished or freed.
static bool beginReading(png_image& png, std::span<const uint8_t> data, const std::string& what)
{
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, data.data(), data.size())) {
        log("Image: %s: %s", what.c_str(), png.message);
        return false;
    }
    // Checked before memory for pixels is taken: the largest picture needs 8192 * 8192 * 4 bytes,
    // which is 256 MB.
    if (png.width > kLargestSide || png.height > kLargestSide) {
        log("Image: %s: %u x %u pixels are too many", what.c_str(), png.width, png.height);
        png_image_free(&png);
        return false;
    }
    return true;
}

std::optional<Image> measureImage(std::span<const uint8_t> data, const std::string& what)
{
    if (!isPng(data))
        return measureCompressedImage(data, what);
    png_image png {};
    if (!beginReading(png, data, what))
        return {};
    // This frees only what libpng holds for reading; width and height stay in the struct.
    png_image_free(&png);
    return Image { static_cast<int>(png.width), static_cast<int>(png.height) };
}

std::optional<Image> decodeImage(std::span<const uint8_t> data, const std::string& what)
{
    if (!isPng(data)) {
        std::optional<Image> image = decodeCompressedImage(data, what);
        if (image && image->premultiplied) { // whoever draws a file counts on what a PNG would hold
            divideByAlpha(image->pixels);
            image->premultiplied = false;
            spreadColors(*image);
        }
        return image;
    }
    png_image png {};
    if (!beginReading(png, data, what))
        return {};
    // Has to be read before the next line replaces the format. Without alpha in the file libpng
    // fills in 255, and there is nothing to spread.
    const bool hasAlpha = png.format & PNG_FORMAT_FLAG_ALPHA;
    png.format = PNG_FORMAT_RGBA;
    Image image { static_cast<int>(png.width), static_cast<int>(png.height) };
    image.pixels.resize(PNG_IMAGE_SIZE(png));
    // A row stride of 0 means rows without gaps. libpng frees its reading state here, on failure
    // too.
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) {
        log("Image: %s: %s", what.c_str(), png.message);
        return {};
    }
    if (hasAlpha)
        spreadColors(image);
    return image;
}

std::vector<uint8_t> encodePng(const Image& image)
{
    const size_t size = size_t(image.width) * image.height * 4;
    if (size == 0 || image.pixels.size() < size)
        return {};
    // A copy, because dividing by alpha must not change the caller's image. Bytes beyond width *
    // height * 4 are left out.
    std::vector<uint8_t> pixels(image.pixels.begin(), image.pixels.begin() + static_cast<ptrdiff_t>(size));
    if (image.premultiplied)
        divideByAlpha(pixels);

    png_image png {};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<unsigned>(image.width);
    png.height = static_cast<unsigned>(image.height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t length = 0;
    // The first pass only finds the length and the second writes. Both need the same pixels and
    // flags, or the buffer may not fit.
    if (!png_image_write_get_memory_size(png, length, 0, pixels.data(), 0, nullptr))
        return {};
    std::vector<uint8_t> file(length);
    if (!png_image_write_to_memory(&png, file.data(), &length, 0, pixels.data(), 0, nullptr))
        return {};
    file.resize(length);
    return file;
}

} // namespace engine
