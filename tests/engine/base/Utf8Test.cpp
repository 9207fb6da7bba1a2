/*
 * Converts text between UTF-8 and UTF-16, cuts it to a number of bytes and sorts characters by
 * script, mostly at the borders where a mistake would show.
 */
#include "engine/base/Utf8.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

TEST(Utf8, ConvertsBothWaysOrSaysThatItCannot)
{
    // U+FFFD is also a valid character of its own and must not be taken for a failure. The emoji
    // needs two UTF-16 units but counts as one character.
    const std::string text = "a三😀\uFFFD";
    std::u16string units;
    EXPECT_TRUE(utf8ToUtf16(text, units));
    EXPECT_EQ(units, u"a三😀\uFFFD");
    std::string back;
    EXPECT_TRUE(utf16ToUtf8(units, back));
    EXPECT_EQ(back, text);
    EXPECT_EQ(countCharacters(text), 4u);

    // In order: a character cut off, a stray following byte, zero in two bytes, half a surrogate
    // pair, and a value above U+10FFFF. What came before the fault is kept.
    for (const char* broken : { "a\xE4\xB8", "a\x80", "a\xC0\x80", "a\xED\xA0\x80", "a\xF5\x80\x80\x80" }) {
        EXPECT_FALSE(utf8ToUtf16(broken, units)) << broken;
        EXPECT_EQ(units, u"a");
    }
    EXPECT_FALSE(utf16ToUtf8(units.assign(1, char16_t(0xD83D)), back)); // half a character
}

TEST(Utf8, EndsAtACharacterOrAtTheEndOfAField)
{
    EXPECT_EQ(cutText("山水", 6), "山水");
    // Each character has three bytes, so five have room for one.
    EXPECT_EQ(cutText("山水", 5), "山");
    EXPECT_EQ(cutText("山水", 2), "");
    // Fills the array without a closing zero, so the reading must stop at its size.
    const char full[4] = { 'a', 'b', 'c', 'd' };
    EXPECT_EQ(fieldText(full), "abcd");
    EXPECT_EQ(fieldText("ab\0cd"), "ab");
}

TEST(Utf8, KnowsTheCharactersOfChineseJapaneseAndKorean)
{
    for (const int unit : { 0x2E80, 0x2FDF, 0x2FF0, 0x30FF, 0x31C0, 0x4E00, 0x9FBF, 0xAC00, 0xD7AF, 0xFAFF, 0xFE4F })
        EXPECT_TRUE(isCjk(char16_t(unit))) << std::hex << unit;
    for (const int unit : { 0x61, 0x2E7F, 0x2FE0, 0x9FC0, 0xABFF, 0xD7B0, 0xFB00, 0xFE2F, 0xFF0C })
        EXPECT_FALSE(isCjk(char16_t(unit))) << std::hex << unit;
}

} // namespace
