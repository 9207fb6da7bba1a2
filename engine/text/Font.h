#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct FT_FaceRec_;

namespace engine {

/// A font file, opened once and kept. A missing or broken file answers the default font.
class Font {
public:
    static const Font* get(std::string_view file);
    static void reload(); // after an update, for texts that are set from now on
    static size_t countReloads(); // that brought new files
    static std::unique_ptr<Font> open(const std::string& path); // null when missing or broken
    Font() = default; // without any glyph
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// What a character looks like: a glyph of this font, or of the default font when this one lacks it.
    struct Glyph {
        const Font* font = nullptr; // null: not asked for yet
        uint32_t index = 0;
        float advance = 0; // for a font size of 1
    };
    const Glyph& getGlyph(char32_t character) const;

    // In whole design units, so that lines stand sharp.
    float getAscent(float size) const;
    float getLineHeight(float size) const;

    FT_FaceRec_* getFace() const { return face; }

private:
    std::string data; // the face reads from it
    FT_FaceRec_* face = nullptr;
    using Block = std::array<Glyph, 256>;
    mutable std::array<std::unique_ptr<Block>, 0x110000 / 256> blocks;
};

} // namespace engine
