#include "Game/Runtime/TextRegexManager.h"

#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/SensetiveMsg.h"
#include "engine/file/Files.h"

#include <algorithm>

static constexpr std::string_view kWordList = "config/message_words.csv"; // one word a line
static constexpr std::string_view kHidingSigns = " =/\\(){}#$%^&*|;";
static constexpr char kMask = '*';

TextRegexManager* TextRegexManager::sharedTextRegexManager()
{
    static TextRegexManager manager;
    return &manager;
}

void TextRegexManager::load()
{
    const std::string list = engine::files::read(kWordList);
    for (size_t start = 0; start < list.size();) {
        const size_t end = std::min(list.find('\n', start), list.size());
        std::string word = list.substr(start, end - start);
        if (const size_t lineEnd = word.find('\r'); lineEnd != std::string::npos)
            word.erase(lineEnd, 2);
        SensetiveMsg::getInstance()->addWord(word);
        start = end + 1;
    }
}

std::string TextRegexManager::arrangeText(std::string text)
{
    std::erase_if(text, [](char c) { return kHidingSigns.find(c) != std::string_view::npos; });
    return text;
}

std::string TextRegexManager::trimText(const char* text)
{
    return text ? SensetiveMsg::getInstance()->filter(arrangeText(text), kMask) : "";
}

std::string TextRegexManager::trimName(const char* text)
{
    return text ? SensetiveMsg::getInstance()->filter(text, kMask) : "";
}

std::string TextRegexManager::replaceStrInText(std::string text, std::string_view search, std::string_view replacement)
{
    const bool wouldNeverEnd = replacement.find(search) != std::string_view::npos;
    for (size_t at = 0; !search.empty() && (at = text.find(search, at)) != std::string::npos;) {
        text.replace(at, search.size(), replacement);
        at = wouldNeverEnd ? at + replacement.size() : at - std::min(at, search.size() - 1);
    }
    return text;
}

bool isNameAllowed(const std::string& name, int widest)
{
    return !name.empty() && TextRegexManager::sharedTextRegexManager()->trimName(name.c_str()) == name
        && !HelperUtils::isTextInlimit(name, widest) && HelperUtils::isTextInCJK(name);
}
