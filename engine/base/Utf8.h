#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

/// False on text that is not valid; `out` then holds what came before.
bool utf8ToUtf16(std::string_view text, std::u16string& out);
bool utf16ToUtf8(std::u16string_view text, std::string& out);

/// Characters, not bytes; a broken byte counts as one.
size_t countCharacters(std::string_view text);

/// Reads the character at `position` and moves on; U+FFFD for a broken one.
char32_t nextCharacter(std::string_view text, size_t& position);
void appendCharacter(std::string& text, char32_t character);

/// At most `bytes` long, never ending inside a character.
std::string_view cutText(std::string_view text, size_t bytes);

/// A fixed-width field of a record: it ends at the first NUL, or at its width when it is full.
template <size_t N> std::string_view fieldText(const char (&field)[N])
{
    const std::string_view whole(field, N);
    return whole.substr(0, whole.find('\0'));
}

bool isCjk(char16_t unit);

} // namespace engine
