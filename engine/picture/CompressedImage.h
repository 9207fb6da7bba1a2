#pragma once

#include "engine/picture/Image.h"

namespace engine {

/// The phones' own formats: PKM, and PVR, which may be packed as CCZ. For measureImage() and decodeImage(), with the
/// same answers; where a format has alpha, it is multiplied in.
std::optional<Image> measureCompressedImage(std::span<const uint8_t> file, const std::string& what);
std::optional<Image> decodeCompressedImage(std::span<const uint8_t> file, const std::string& what);

} // namespace engine
