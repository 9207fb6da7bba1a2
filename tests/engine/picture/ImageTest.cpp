/*
 * Checks that decodeImage and measureImage read PKM, PVR, zlib-packed CCZ and PNG data into rows
 * of RGBA bytes, and that damaged data does no harm. The helpers build files in memory from a head
 * and pixel bytes, so that one set of pixels can be read in several wrappings. The last test cuts
 * and alters such files and accepts a refusal or an image whose size fits its pixels.
 */
#include "engine/picture/Image.h"

#include <array>
#include <cstring>
#include <gtest/gtest.h>
#include <random>
#include <zlib.h>

using namespace engine;
using Bytes = std::vector<uint8_t>;

static constexpr uint32_t kRgb = 0x626772, kRgba = 0x61626772;

/// The first word of the head tells the version.
static Bytes makePvr(const std::array<uint32_t, 13>& head, const Bytes& rest)
{
    // 13 words make a head of 52 bytes, copied in the byte order of the machine.
    Bytes file(sizeof(head));
    std::memcpy(file.data(), head.data(), sizeof(head));
    file.insert(file.end(), rest.begin(), rest.end());
    return file;
}

static Bytes makeCcz(const Bytes& content)
{
    // compressBound gives the most that zlib may need; compress then puts the true length here,
    // and the resize cuts off the rest.
    uLongf length = compressBound(content.size());
    Bytes file(16 + length);
    std::memcpy(file.data(), "CCZ!", 4);
    compress(&file[16], &length, content.data(), content.size());
    file.resize(16 + length);
    return file;
}

// The halves of the first block are side by side, those of the second one above the other.
static const Bytes kPkm { 'P', 'K', 'M', ' ', '1', '0', 0, 0, 0, 8, 0, 4, 0, 6, 0, 3, //
    0xf0, 0x0f, 0x88, 0x1c, 0x40, 0x00, 0x40, 0x01, //
    0xfc, 0x03, 0x80, 0x2b, 0x00, 0x00, 0x00, 0x00 };

TEST(ImageTest, ReadsBlocksOfPixels)
{
    const std::optional<Image> image = decodeImage(kPkm, "a.pkm");
    ASSERT_TRUE(image);
    ASSERT_EQ(image->width, 6);
    ASSERT_EQ(image->height, 3);
    const struct {
        int x, y;
        Bytes color;
    } pixels[] = {
        { 0, 0, { 255, 8, 144, 255 } },
        { 1, 1, { 255, 2, 138, 255 } },
        { 2, 0, { 47, 255, 183, 255 } },
        { 3, 2, { 0, 72, 0, 255 } },
        { 4, 1, { 255, 5, 137, 255 } },
        { 5, 2, { 231, 33, 141, 255 } },
    };
    for (const auto& [x, y, color] : pixels) {
        // Rows follow each other without padding: pixel (5, 2) starts at byte (2 * 6 + 5) * 4 =
        // 68.
        const auto pixel = image->pixels.begin() + (y * 6 + x) * 4;
        EXPECT_EQ(Bytes(pixel, pixel + 4), color) << x << ", " << y;
    }
}

TEST(ImageTest, ReadsEachKindOfPvr)
{
    const struct {
        uint32_t channels, bits, oldKind;
        Bytes pixels;
        Bytes colors;
    } kinds[] = {
        { kRgba, 0x08080808, 0x12, { 50, 100, 0, 128, 1, 2, 3, 255 }, { 100, 199, 0, 128, 1, 2, 3, 255 } },
        { kRgb, 0x00080808, 0x15, { 1, 2, 3, 4, 5, 6 }, { 1, 2, 3, 255, 4, 5, 6, 255 } },
        { kRgba, 0x04040404, 0x10, { 0x08, 0x42, 0x3f, 0x12 }, { 128, 64, 0, 136, 17, 34, 51, 255 } },
        { kRgb, 0x00050605, 0x13, { 0x01, 0xfc, 0xe0, 0x07 }, { 255, 130, 8, 255, 0, 255, 0, 255 } },
        { kRgba, 0x01050505, 0x11, { 0x61, 0xf8, 0x3f, 0x00 }, { 255, 8, 132, 255, 0, 0, 255, 255 } },
        { 6, 0, 0x36, Bytes(kPkm.end() - 8, kPkm.end()), { 255, 5, 137, 255, 255, 5, 137, 255 } },
    };
    for (const auto& [channels, bits, oldKind, pixels, colors] : kinds) {
        Bytes rest { 'm', 'o', 'r', 'e' };
        rest.insert(rest.end(), pixels.begin(), pixels.end());
        // The head holds the height before the width. Its last word counts the bytes in front of
        // the pixels, here the four letters, which the reader must skip.
        const Bytes file = makePvr({ 0x03525650, 0, channels, bits, 0, 0, 1, 2, 1, 1, 1, 1, 4 }, rest);
        const Bytes old = makePvr({ 52, 1, 2, 0, oldKind, 0, 0, 0, 0, 0, 0, 0x21525650, 1 }, pixels);
        for (const Bytes& form : { file, makeCcz(file), old }) {
            const std::optional<Image> size = measureImage(form, "measured");
            const std::optional<Image> image = decodeImage(form, "decoded");
            ASSERT_TRUE(size && image) << oldKind;
            EXPECT_EQ(size->width, 2);
            EXPECT_EQ(size->height, 1);
            EXPECT_EQ(image->pixels, colors) << oldKind;
        }
    }
    // A kind that is not in the table above is refused instead of being read as something else.
    EXPECT_FALSE(
        decodeImage(makePvr({ 0x03525650, 0, 2, 0, 0, 0, 8, 8, 1, 1, 1, 1, 0 }, Bytes(99)), "of another phone"));
}

TEST(ImageTest, SurvivesBrokenPictures)
{
    Image image { 64, 48 };
    // The fixed seed makes the same damage in every run, so a failure can be repeated.
    std::mt19937 random(7);
    // Full alpha leaves the colours unchanged on the way through PVR, so the pixels can be
    // compared byte for byte.
    for (int i = 0; i < 64 * 48 * 4; ++i)
        image.pixels.push_back(static_cast<uint8_t>(i % 4 == 3 ? 255 : random() % 16));
    const Bytes pvr = makePvr({ 0x03525650, 0, kRgba, 0x08080808, 0, 0, 48, 64, 1, 1, 1, 1, 0 }, image.pixels);
    for (const Bytes& whole : { encodePng(image), makeCcz(pvr), pvr, kPkm }) {
        const std::optional<Image> same = decodeImage(whole, "whole");
        ASSERT_TRUE(same);
        EXPECT_TRUE(same->pixels == image.pixels || whole == kPkm);
        // The shortest file has 32 bytes, which gives a step of 1; anything shorter would give 0
        // and loop forever. For the plain PVR of 12340 bytes the step is 385, and the last cut
        // lacks just 20.
        for (size_t length = 0; length < whole.size(); length += whole.size() / 32)
            EXPECT_FALSE(decodeImage(std::span(whole).first(length), "cut"));
        for (int i = 0; i < 300; ++i) {
            Bytes broken = whole;
            for (int change = 0; change < 3; ++change)
                broken[random() % broken.size()] = static_cast<uint8_t>(random());
            const std::optional<Image> read = decodeImage(broken, "changed");
            // Changed colour bytes may pass unnoticed, so both outcomes are fine. The product
            // starts as size_t because a damaged head can claim a size that overflows int.
            EXPECT_TRUE(!read || read->pixels.size() == size_t(read->width) * read->height * 4);
        }
    }
}
