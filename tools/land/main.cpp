// Paints the land of the sample's world map and versus map from their tables: the tiles for the close view and, from
// the same picture, the backgrounds for the far one.

#include "Land.h"

#include <cstdio>
#include <png.h>
#include <stdexcept>
#include <string>

namespace fs = std::filesystem;

namespace {

constexpr int kTileSize = Band::kHeight;
constexpr int kShrink = 4; // world units in a pixel of a background
constexpr int kFarWidth = kWorldWidth / kShrink;
constexpr int kFarHeight = kWorldHeight / kShrink;
constexpr int kRgb = 3;

void writePng(const fs::path& path, int width, int height, unsigned format, const uint8_t* pixels, int rowBytes)
{
    png_image image { .version = PNG_IMAGE_VERSION,
        .width = static_cast<unsigned>(width),
        .height = static_cast<unsigned>(height),
        .format = format,
        .flags = PNG_IMAGE_FLAG_FAST,
        .colormap_entries = static_cast<unsigned>(kPalette.size()) };
    std::vector<uint8_t> palette;
    for (const uint32_t colour : kPalette)
        for (const int shift : { 16, 8, 0 })
            palette.push_back(static_cast<uint8_t>(colour >> shift));
    if (!png_image_write_to_file(&image, path.c_str(), 0, pixels, rowBytes, palette.data()))
        throw std::runtime_error(path.string() + ": " + image.message);
}

/// Appends the band, each square of pixels as its mean.
void shrink(const Band& band, std::vector<uint8_t>& far)
{
    for (size_t top = 0; top < Band::kHeight; top += kShrink)
        for (size_t left = 0; left < kWorldWidth; left += kShrink) {
            uint32_t redAndBlue = 0, green = 0;
            for (size_t y = top; y < top + kShrink; ++y)
                for (size_t x = left; x < left + kShrink; ++x) {
                    const uint32_t colour = kPalette[band.pixels[y * kWorldWidth + x]];
                    redAndBlue += colour & 0xFF00FF;
                    green += colour & 0xFF00;
                }
            for (const uint32_t sum : { redAndBlue >> 16, green >> 8, redAndBlue & 0xFFFF })
                far.push_back(static_cast<uint8_t>(sum / (kShrink * kShrink)));
        }
}

/// NAME_Bg_1 to NAME_Bg_4 and NAME_Map_1 onwards, each from the upper left in the order of reading.
void paintMap(const Land& land, const std::string& name, bool withTiles)
{
    std::vector<uint8_t> far;
    Band band;
    int tile = 0;
    for (band.bottom = kWorldHeight - Band::kHeight; band.bottom >= 0; band.bottom -= Band::kHeight) {
        land.paint(band);
        shrink(band, far);
        for (int x = 0; withTiles && x < kWorldWidth; x += kTileSize)
            writePng(name + "_Map_" + std::to_string(++tile) + ".png", kTileSize, kTileSize, PNG_FORMAT_RGB_COLORMAP,
                &band.pixels[x], kWorldWidth);
    }
    for (size_t quarter = 0; quarter < 4; ++quarter) {
        const size_t corner = quarter / 2 * (kFarHeight / 2) * kFarWidth + quarter % 2 * (kFarWidth / 2);
        writePng(name + "_Bg_" + std::to_string(quarter + 1) + ".png", kFarWidth / 2, kFarHeight / 2, PNG_FORMAT_RGB,
            &far[corner * kRgb], kFarWidth * kRgb);
    }
}

} // namespace

int main(int count, char** arguments)
try {
    if (count != 3) {
        std::fprintf(stderr, "usage: %s TABLES OUTPUT\n", arguments[0]);
        return 2;
    }
    const fs::path output = fs::path(arguments[2]) / "image/countryWar";
    fs::create_directories(output);
    paintMap(Land(readWorld(arguments[1])), output / "Countrywar", true);
    paintMap(Land(readVersusIsland(arguments[1])), output / "Versus", false);
    // What a tile without its picture shows: nothing, so that the background stays in view.
    const uint8_t clear[4] = {};
    writePng(output / "Countrywar_Mask.png", 1, 1, PNG_FORMAT_RGBA, clear, sizeof(clear));
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
