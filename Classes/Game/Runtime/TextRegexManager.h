#pragma once

#include <string>
#include <string_view>

/// Cleans what a player writes for other players.
class TextRegexManager {
public:
    static TextRegexManager* sharedTextRegexManager();

    /// Reads the listed words; once, before the first text is cleaned.
    void load();
    /// For chat lines, mails, announcements and message boards: without blanks and signs that hide a word, then masked.
    std::string trimText(const char* text);
    /// For names: masked only.
    std::string trimName(const char* text);
    std::string arrangeText(std::string text);
    /// Also replaces what a replacement has formed.
    std::string replaceStrInText(std::string text, std::string_view search, std::string_view replacement);
};

/// A name is of Asian characters, ASCII letters and digits, and holds no listed word. An Asian character counts 2.
bool isNameAllowed(const std::string& name, int widest);
