/*
 * Checks the masking of listed words and the text helpers built on it. The first test fills a
 * filter of its own for each case. The others go through the shared objects, whose words outlast a
 * test, so the list is cleared before and after use.
 */
#include "Game/Runtime/SensetiveMsg.h"
#include "Game/Runtime/TextRegexManager.h"
#include "tests/support/GameTest.h"

namespace {

// A fresh filter for each call keeps the words of one case out of the next.
std::string filter(std::initializer_list<const char*> words, const std::string& text)
{
    SensetiveMsg filter;
    for (const char* word : words)
        filter.addWord(word);
    return filter.filter(text, '*');
}

TEST(SensetiveMsg, MasksTheLeftmostAndLongestWord)
{
    EXPECT_EQ(filter({ "ab", "abc" }, "xabcd"), "x***d");
    EXPECT_EQ(filter({ "abc", "ab" }, "xabd"), "x**d");
    EXPECT_EQ(filter({ "bc", "abc" }, "abcd"), "***d");
    EXPECT_EQ(filter({ "ab", "bcd" }, "abcd"), "**cd"); // the second begins inside the first
    EXPECT_EQ(filter({ "abcd" }, "abcabcd"), "abc****");
    // One star stands for each UTF-16 unit, not for each byte.
    EXPECT_EQ(filter({ "坏话" }, "说坏话!"), "说**!");
    EXPECT_EQ(filter({ "😀" }, "a😀"), "a**"); // two UTF-16 units
    EXPECT_EQ(filter({ "a", "" }, "Aba"), "Ab*");
    EXPECT_EQ(filter({ "a" }, "a\xFF"), "a\xFF"); // broken texts pass
    EXPECT_EQ(filter({}, "abc"), "abc");
}

using TextRegexManagerTest = GameTest;

TEST_F(TextRegexManagerTest, ReadsOneWordALine)
{
    SensetiveMsg::getInstance()->clear();
    TextRegexManager* rules = TextRegexManager::sharedTextRegexManager();
    rules->load(); // no list yet
    EXPECT_EQ(rules->trimText("a b/c"), "abc");

    // Blank lines add no word, and a comma belongs to its word: "ugly" alone passes below.
    table("message_words.csv", "bad\r\n\r\n\nugly,word\nlast");
    rules->load();
    // Spaces, slashes and stars go first, which joins the text to "badlast": 3 + 4 = 7 stars.
    EXPECT_EQ(rules->trimText("b a/d *last*"), "*******");
    // A name keeps its spaces and stars, so the spaced letters do not match and just the inner
    // "bad" is masked.
    EXPECT_EQ(rules->trimName("b a d *bad*"), "b a d *****");
    EXPECT_EQ(rules->trimName("ugly,word ugly"), "********* ugly");
    EXPECT_EQ(rules->trimText(nullptr), "");
    SensetiveMsg::getInstance()->clear();
}

TEST(TextRegexManager, ReplacesWhatAReplacementForms)
{
    TextRegexManager* rules = TextRegexManager::sharedTextRegexManager();
    // Taking "ab" out of "aabb" leaves a new "ab", which goes too.
    EXPECT_EQ(rules->replaceStrInText("aabb", "ab", ""), "");
    EXPECT_EQ(rules->replaceStrInText("xaab", "ab", "b"), "xb");
    EXPECT_EQ(rules->replaceStrInText("abc", "", "x"), "abc");
    EXPECT_EQ(rules->replaceStrInText("aba", "a", "aa"), "aabaa"); // and comes to an end
}

} // namespace
