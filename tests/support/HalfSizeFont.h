#pragma once

#include <string>

/// The same font file with glyphs of half the size.
inline std::string halfSizeFont(std::string font)
{
    const auto byte = [&font](size_t at) { return size_t(static_cast<unsigned char>(font.at(at))); };
    const size_t entry = font.find("head") + 8; // behind the table's name and its sum stands its place
    const size_t head = byte(entry) << 24 | byte(entry + 1) << 16 | byte(entry + 2) << 8 | byte(entry + 3);
    const size_t units = 2 * (byte(head + 18) << 8 | byte(head + 19)); // of an em
    font.at(head + 18) = static_cast<char>(units >> 8);
    font.at(head + 19) = static_cast<char>(units);
    return font;
}
