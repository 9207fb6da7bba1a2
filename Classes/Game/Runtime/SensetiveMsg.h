#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

/// One character of the listed words, with what may follow it.
struct SensetiveNode {
    bool isEnd = false; // a word ends here
    std::map<char16_t, std::unique_ptr<SensetiveNode>> children;
};

/// The words that other players shall not read. It works on UTF-16: a character beyond the basic ones counts twice.
class SensetiveMsg {
public:
    static SensetiveMsg* getInstance();
    SensetiveMsg* init() { return this; }

    /// An empty or broken word is ignored.
    void addWord(std::string_view word);
    void word2Tree(std::u16string_view word);
    void clear() { roots.children.clear(); }

    /// Where the longest word ends that starts with the text, counted from `offset`; -1 when none does.
    int parse(std::u16string_view u16text, int offset) const;
    /// The text with each character of a listed word replaced. The leftmost word wins, then the longest.
    std::string filter(const std::string& text, char maskChar) const;

private:
    static SensetiveNode* byte2tree(SensetiveNode& node, char16_t unit, bool isLast);

    SensetiveNode roots; // its children are the first characters of the words
};
