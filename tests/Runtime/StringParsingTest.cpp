/*
 * Pins down how loosely written numbers, lists and lines are read. The first test follows a cursor
 * that each read moves on, the others give a whole text and compare the whole result. Null
 * pointers and empty fields are among the inputs, because both have a defined answer here.
 */
#include "Game/Runtime/StringParsing.h"

#include <gtest/gtest.h>
#include <sstream>

namespace {

TEST(StringGetInt, StopsBehindTheNumber)
{
    struct Case {
        const char* text;
        int value;
        const char* rest;
    };
    // The fraction is consumed but never counted: "7.9" gives 7 with nothing left. ".7," has no
    // whole part, so the default 5 comes back, yet the cursor still moves to the comma. 4294967297
    // is 2^32 + 1 and wraps to 1.
    static constexpr Case kCases[]
        = { { "  -  42abc", -42, "abc" }, { "7.9", 7, "" }, { ".5", 5, "" }, { ".7,", 5, "," }, { "x", 5, "x" },
              { "  ", 5, "" }, { " -", 5, "" }, { "4294967297", 1, "" }, { "3 ", 3, " " } };
    for (const auto& [text, value, rest] : kCases) {
        const char* cursor = text;
        EXPECT_EQ(stringGetInt(&cursor, 5), value) << text;
        EXPECT_STREQ(cursor, rest) << text;
    }
    const char* nothing = nullptr;
    EXPECT_EQ(stringGetInt(&nothing, 5), 5);
}

TEST(StringParsing, ReadsColoursVectorsAndLists)
{
    // Channels keep their low eight bits and are not clamped: 300 - 256 = 44, and -1 becomes 255.
    EXPECT_EQ(stringGetColor("300,-1,0"), (engine::Color { 44, 255, 0 }));
    EXPECT_EQ(stringGetColor("255, 128"), (engine::Color { 255, 128, 0 }));
    EXPECT_EQ(stringGetColor(nullptr), engine::Color());
    EXPECT_EQ(stringGetVec2("1.5,2.7"), (engine::Vec2 { 1, 2 }));
    EXPECT_EQ(stringGetVec3("1 2 3"), (std::array<float, 3> { 1, 2, 3 }));
    EXPECT_EQ(stringGetVec4(nullptr), (std::array<float, 4> {}));
    // An empty field between commas counts as 0, while a comma at the very start adds no element.
    EXPECT_EQ(stringGetIntList("1,,3"), (std::vector { 1, 0, 3 }));
    EXPECT_EQ(stringGetIntList(",5"), (std::vector { 5 }));
    EXPECT_EQ(stringGetFloatList("1.5,x"), (std::vector { 1.5F, 0.F }));
}

TEST(SplitString, SkipsADelimiterAtTheStart)
{
    struct Case {
        const char *text, *delimiters;
        std::vector<std::string> pieces;
    };
    // One leading delimiter is skipped, so ",,a" still has an empty first piece. Nothing follows a
    // delimiter at the end.
    const Case cases[] = { { "a,,b", ",", { "a", "", "b" } }, { ",,a", ",", { "", "a" } }, { "a,", ",", { "a" } },
        { "a|b,c", "|,", { "a", "b", "c" } }, { "", ",", {} }, { "a,b", "", { "a,b" } }, { ",", ",", {} } };
    for (const auto& [text, delimiters, expected] : cases) {
        std::vector<std::string> pieces;
        EXPECT_EQ(splitString(text, delimiters, pieces), static_cast<int>(expected.size()));
        EXPECT_EQ(pieces, expected) << text;
    }
}

TEST(Getline, CutsAtTheCarriageReturn)
{
    std::istringstream stream("ab\rcd\nplain\n");
    std::string line;
    // The rest of the line after the carriage return is read and dropped, so the next call starts
    // at "plain".
    getline(stream, line);
    EXPECT_EQ(line, "ab");
    getline(stream, line);
    EXPECT_EQ(line, "plain");
    EXPECT_FALSE(getline(stream, line));
}

} // namespace
