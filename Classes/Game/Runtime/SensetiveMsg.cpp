/*
 * Masks listed words by means of a tree with one UTF-16 unit per level. addWord() converts a word
 * and word2Tree() lays it down from `roots`, so words with the same beginning share nodes.
 * filter() calls parse() at each position not yet covered and overwrites what it finds.
 */
#include "Game/Runtime/SensetiveMsg.h"

#include "engine/base/Utf8.h"

#include <algorithm>

SensetiveMsg* SensetiveMsg::getInstance()
{
    static SensetiveMsg _instance;
    return &_instance;
}

void SensetiveMsg::addWord(std::string_view word)
{
    if (std::u16string units; engine::utf8ToUtf16(word, units))
        word2Tree(units);
}

void SensetiveMsg::word2Tree(std::u16string_view word)
{
    SensetiveNode* node = &roots;
    for (size_t i = 0; i < word.size(); ++i)
        node = byte2tree(*node, word[i], i + 1 == word.size());
}

SensetiveNode* SensetiveMsg::byte2tree(SensetiveNode& node, char16_t unit, bool isLast)
{
    std::unique_ptr<SensetiveNode>& child = node.children[unit];
    if (!child)
        child = std::make_unique<SensetiveNode>();
    // Or-ed, so that adding "abc" after "ab" keeps the end mark of "ab".
    child->isEnd |= isLast;
    return child.get();
}

int SensetiveMsg::parse(std::u16string_view u16text, int offset) const
{
    int end = -1;
    const SensetiveNode* node = &roots;
    for (size_t i = 0; i < u16text.size(); ++i) {
        const auto child = node->children.find(u16text[i]);
        if (child == node->children.end())
            break;
        node = child->second.get();
        // The walk goes on after a hit: with "ab" and "abcd" listed, "abcx" gives `offset` + 1.
        if (node->isEnd)
            end = offset + static_cast<int>(i);
    }
    return end;
}

std::string SensetiveMsg::filter(const std::string& text, char maskChar) const
{
    std::u16string units;
    std::u16string masks;
    if (!engine::utf8ToUtf16({ &maskChar, 1 }, masks) || !engine::utf8ToUtf16(text, units))
        return text;
    std::u16string masked = units;
    for (size_t i = 0; i < units.size();) {
        const int end = parse(std::u16string_view(units).substr(i), static_cast<int>(i));
        if (end < 0) {
            ++i;
            continue;
        }
        const size_t next = static_cast<size_t>(end) + 1;
        std::fill(masked.begin() + i, masked.begin() + next, masks[0]);
        // Matches don't overlap: with "ab" and "bc" listed and '*' as the mask, "abc" becomes
        // "**c".
        i = next;
    }
    std::string result;
    return engine::utf16ToUtf8(masked, result) ? result : text;
}
