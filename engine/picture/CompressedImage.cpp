/*
 * Reads PKM and PVR pictures, plain or packed with zlib behind a CCZ head, into four bytes a
 * pixel. Both public functions start with readHead(), which unpacks only the first bytes and
 * settles the size, the kind of pixel and where the pixels begin. Decoding then reads the file
 * again, just as far as those pixels reach, and copies, widens or decodes them by kind. A file
 * that fails a check is logged and yields no image.
 */
#include "engine/picture/CompressedImage.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <cstring>
#include <zlib.h>

namespace engine {

namespace {

    struct PixelKind {
        uint64_t number; // in a PVR file: mostly the letters of the channels, and behind them their bits
        uint64_t oldNumber; // in one of version 2
        int bytes; // of a pixel
        int bits[4]; // of red, green, blue and alpha
    };
    constexpr uint64_t kEtc1 = 6;
    // ETC1 leaves `bytes` at 0, which decodeCompressedImage() takes as the sign for blocks, and
    // its bits at 0, which means no alpha.
    constexpr PixelKind kKinds[] = {
        { kEtc1, 0x36 }, // in blocks of 4 x 4 pixels
        { 0x08080808'61626772, 0x12, 4, { 8, 8, 8, 8 } },
        { 0x00080808'00626772, 0x15, 3, { 8, 8, 8, 0 } },
        { 0x04040404'61626772, 0x10, 2, { 4, 4, 4, 4 } },
        { 0x00050605'00626772, 0x13, 2, { 5, 6, 5, 0 } },
        { 0x01050505'61626772, 0x11, 2, { 5, 5, 5, 1 } },
    };

    struct Head {
        int width = 0;
        int height = 0;
        size_t length = 0; // the pixels follow
        const PixelKind* kind = nullptr;
    };

} // namespace

/// The first bytes of a file that may be packed: fewer when it is shorter, none when it is damaged.
static std::vector<uint8_t> readStart(std::span<const uint8_t> file, size_t length)
{
    static constexpr size_t kPackedFrom = 16;
    if (file.size() <= kPackedFrom || std::memcmp(file.data(), "CCZ!", 4) != 0)
        return { file.begin(), file.begin() + static_cast<ptrdiff_t>(std::min(length, file.size())) };
    std::vector<uint8_t> start(length);
    uLongf unpacked = length;
    // With more content than was asked for, zlib fills the buffer and returns Z_BUF_ERROR. That is
    // the usual case here, and the bytes are good. Z_DATA_ERROR means corrupt or incomplete input.
    if (uncompress(start.data(), &unpacked, &file[kPackedFrom], file.size() - kPackedFrom) == Z_DATA_ERROR)
        return {};
    start.resize(unpacked);
    return start;
}

static std::optional<Head> readHead(std::span<const uint8_t> file, const std::string& what)
{
    static constexpr size_t kPvrHead = 52;
    static constexpr size_t kLongestHead = 1 << 20; // a PVR file may tell more of its picture
    std::vector<uint8_t> start = readStart(file, kPvrHead);
    // Zeros fill up a short file, so that the fixed places below, up to byte 51, can be read
    // without checks.
    start.resize(kPvrHead);
    const auto has = [&start](std::string_view sign, size_t place) {
        return std::memcmp(&start[place], sign.data(), sign.size()) == 0;
    };
    const auto word = [&start](size_t place) {
        uint32_t number = 0;
        std::memcpy(&number, &start[place], sizeof(number));
        return number;
    };

    Head head;
    uint64_t kind = kEtc1;
    // Chooses the column of kKinds to search: version 2 files count their kinds differently.
    auto number = &PixelKind::number;
    // PKM stores its numbers with the high byte first, hence the shifts: bytes 2 and 0 make 512.
    if (has("PKM 10", 0) && word(4) >> 16 == 0) {
        head = { start[12] << 8 | start[13], start[14] << 8 | start[15], 16 };
    } else if (has("PVR\3", 0)) {
        head = { int(word(28)), int(word(24)), kPvrHead + word(48) };
        kind = uint64_t(word(12)) << 32 | word(8);
    } else if (has("PVR!", 44)) {
        head = { int(word(8)), int(word(4)), kPvrHead };
        kind = word(16) & 0xff;
        number = &PixelKind::oldNumber;
    } else {
        log("Image: %s: %s", what.c_str(), file.empty() ? "missing" : "no picture that we can read");
        return {};
    }
    head.kind = std::ranges::find(kKinds, kind, number);
    const auto [least, most] = std::minmax(head.width, head.height);
    // Buffer sizes are computed from these numbers, so they are bounded first. A side too large
    // for an int has turned negative and fails `least < 1`.
    if (head.kind == std::end(kKinds) || least < 1 || most > kLargestSide || head.length > kLongestHead) {
        log("Image: %s: we cannot read %d x %d pixels of kind 0x%llx", what.c_str(), head.width, head.height,
            static_cast<unsigned long long>(kind));
        return {};
    }
    return head;
}

/// Where a channel is smaller than a byte, all share a word, with red on top.
static void readPixels(const uint8_t* from, const PixelKind& kind, std::vector<uint8_t>& pixels)
{
    for (size_t i = 0; i < pixels.size(); i += 4, from += kind.bytes) {
        if (kind.bytes > 2) {
            // With three bytes, the fourth keeps the 255 that the caller filled in.
            std::copy_n(from, kind.bytes, &pixels[i]);
            continue;
        }
        unsigned word = from[0] | from[1] << 8;
        // Starts with alpha in the lowest bits and shifts each channel away after use. A channel
        // without bits keeps its 255. The scaling rounds to the nearest: 16 of 31 becomes (16 *
        // 255 + 15) / 31 = 132.
        for (int channel = 3; channel >= 0; --channel) {
            if (const unsigned most = (1U << kind.bits[channel]) - 1)
                pixels[i + channel] = static_cast<uint8_t>(((word & most) * 255 + most / 2) / most);
            word >>= kind.bits[channel];
        }
    }
}

/// ETC1: each half of the block has a colour, from which its pixels are steps to darker or lighter.
static void readBlock(const uint8_t* block, Image& image, int left, int top)
{
    static constexpr int kSteps[8][2]
        = { { 2, 8 }, { 5, 17 }, { 9, 29 }, { 13, 42 }, { 18, 60 }, { 24, 80 }, { 33, 106 }, { 47, 183 } };
    const bool isSecondRelative = block[3] & 2; // its colour is told by the difference
    const bool isSecondBelow = block[3] & 1;
    int colors[2][3];
    for (int i = 0; i < 3; ++i) {
        const int first = block[i] >> 3;
        // The low three bits are a signed number: 7 becomes (7 ^ 4) - 4 = -1, so a first value of
        // 16 gives 15. The mask keeps the sum within five bits.
        const int second = (first + ((block[i] & 7) ^ 4) - 4) & 31; // -4 to 3 more
        // Repeating the top bits stretches five bits to the full byte, 16 to 132 and 31 to 255.
        // For four bits, times 17 does the same.
        colors[0][i] = isSecondRelative ? first << 3 | first >> 2 : (block[i] >> 4) * 17;
        colors[1][i] = isSecondRelative ? second << 3 | second >> 2 : (block[i] & 15) * 17;
    }
    const int* const steps[] = { kSteps[block[3] >> 5], kSteps[block[3] >> 2 & 7] };
    const int areDarker = block[4] << 8 | block[5];
    const int areFar = block[6] << 8 | block[7];
    for (int i = 0; i < 16; ++i) {
        // Pixels run down the columns: number 5 is at x 1, y 1.
        const int x = i / 4, y = i % 4;
        // A block at the right or lower edge may reach past the picture.
        if (left + x >= image.width || top + y >= image.height)
            continue;
        const int half = (isSecondBelow ? y : x) / 2;
        const int step = steps[half][areFar >> i & 1] * (areDarker >> i & 1 ? -1 : 1);
        uint8_t* pixel = &image.pixels[(size_t(top + y) * image.width + left + x) * 4];
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = static_cast<uint8_t>(std::clamp(colors[half][channel] + step, 0, 255));
    }
}

std::optional<Image> measureCompressedImage(std::span<const uint8_t> file, const std::string& what)
{
    const std::optional<Head> head = readHead(file, what);
    return head ? std::optional(Image { head->width, head->height }) : std::nullopt;
}

std::optional<Image> decodeCompressedImage(std::span<const uint8_t> file, const std::string& what)
{
    const std::optional<Head> head = readHead(file, what);
    if (!head)
        return {};
    const auto& [width, height, start, kind] = *head;
    const size_t pixels = size_t(width) * height;
    // Rounded up to whole blocks: 5 x 5 pixels take 2 x 2 blocks, or 32 bytes.
    const size_t blocks = size_t((width + 3) / 4) * ((height + 3) / 4);
    const size_t end = start + (kind->bytes ? pixels * kind->bytes : blocks * 8);
    std::vector<uint8_t> content = readStart(file, end);
    if (content.size() < end) {
        log("Image: %s: damaged", what.c_str());
        return {};
    }
    Image image { width, height, kind->bits[3] > 0 };
    if (kind->bytes == 4) { // as we want them: a sheet is too large to be there twice
        // No more than `end` bytes were read, so exactly width * height * 4 remain without the
        // head.
        content.erase(content.begin(), content.begin() + static_cast<ptrdiff_t>(start));
        image.pixels = std::move(content);
        return image;
    }
    // Makes every pixel opaque beforehand, as neither reader below writes an alpha that the file
    // lacks.
    image.pixels.assign(pixels * 4, 255);
    const uint8_t* from = &content[start];
    if (kind->bytes)
        readPixels(from, *kind, image.pixels);
    else
        for (int top = 0; top < height; top += 4)
            for (int left = 0; left < width; left += 4, from += 8)
                readBlock(from, image, left, top);
    return image;
}

} // namespace engine
