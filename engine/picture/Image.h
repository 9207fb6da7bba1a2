#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// Pixels in memory: RGBA, 8 bits each, upper row first, alpha not multiplied in unless it says so.
struct Image {
    int width = 0;
    int height = 0;
    bool premultiplied = false;
    std::vector<uint8_t> pixels;
};

inline constexpr int kLargestSide = 8192; // of a picture that we read

/// The format is recognised by content. Nothing for broken data, with one log line that names `what`.
std::optional<Image> decodeImage(std::span<const uint8_t> data, const std::string& what);
/// The same without the pixels, which takes no time.
std::optional<Image> measureImage(std::span<const uint8_t> data, const std::string& what);
std::vector<uint8_t> encodePng(const Image& image);

} // namespace engine
