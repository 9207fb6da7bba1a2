/*
 * Checks what a player types: account names, ids, phone and card numbers by length and kind of
 * character, and free text by its UTF-16 units. The checks are independent and keep no state. A
 * null pointer is treated as an empty text, which fails the length checks; text that cannot be
 * converted gets its own answer in each function.
 */
#include "Game/Runtime/HelperUtils.h"

#include "engine/base/Utf8.h"

#include <algorithm>
#include <string_view>

static bool isDigit(char c) { return c >= '0' && c <= '9'; }
static bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

bool HelperUtils::isAccountValid(const char* text)
{
    const std::string_view account = text ? text : "";
    // The length is tested first, so account[0] is not read from an empty text.
    return account.size() >= 6 && account.size() <= 16 && isLetter(account[0])
        && std::ranges::all_of(
            account, [](char c) { return isLetter(c) || isDigit(c) || c == '_' || c == '.' || c == '@'; });
}

bool HelperUtils::isPlayerIdValid(const char* text)
{
    const std::string_view id = text ? text : "";
    return (id.size() == 8 || id.size() == 9) && std::ranges::all_of(id, isDigit);
}

bool HelperUtils::isValidPhoneNumber(const std::string& text)
{
    return text.size() == 11 && std::ranges::all_of(text, isDigit);
}

bool HelperUtils::IsValidCardID(const char* text)
{
    const std::string_view id = text ? text : "";
    // The last place may hold a letter as well as a digit. Only the form is checked, with no check
    // digit reckoned.
    return id.size() == 18 && std::ranges::all_of(id.substr(0, 17), isDigit) && (isDigit(id[17]) || isLetter(id[17]));
}

bool HelperUtils::isTextInCJK(const std::string& text)
{
    std::u16string units;
    // True for an empty text, and also for one that cannot be converted.
    return !engine::utf8ToUtf16(text, units) || std::ranges::all_of(units, [](char16_t unit) {
        // Larger units become zero, which is neither digit nor letter. A plain cast would keep the
        // low byte and let U+0141 pass as an A.
        const char ascii = unit < 0x80 ? static_cast<char>(unit) : '\0';
        return engine::isCjk(unit) || isDigit(ascii) || isLetter(ascii);
    });
}

bool HelperUtils::isTextInlimit(const std::string& text, int limit)
{
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units))
        units.clear();
    // True means the text is too long. A CJK character counts twice: two letters and one such
    // character make 4, which exceeds a limit of 3 but not of 4. Text that fails to convert counts
    // as 0.
    return static_cast<std::ptrdiff_t>(units.size()) + std::ranges::count_if(units, engine::isCjk) > limit;
}

bool HelperUtils::isHaveEmojFace(const std::string& text)
{
    static constexpr struct {
        char16_t first, last;
    } kEmoji[] = { { 0x00A9, 0x00A9 }, { 0x00AE, 0x00AE }, { 0x2000, 0x200F }, { 0x2028, 0x202F }, { 0x203C, 0x203C },
        { 0x2049, 0x2049 }, { 0x205F, 0x205F }, { 0x2065, 0x206F }, { 0x2100, 0x27FF }, { 0x2900, 0x297F },
        { 0x2B00, 0x2BFF }, { 0x3030, 0x3030 }, { 0x303D, 0x303D }, { 0x3200, 0x32FF },
        { 0xD800, 0xF8FF }, // everything beyond the basic characters, and those of private use
        { 0xFE00, 0xFE0F } };
    std::u16string units;
    return engine::utf8ToUtf16(text, units) && std::ranges::any_of(units, [](char16_t unit) {
        return std::ranges::any_of(kEmoji, [unit](auto range) { return unit >= range.first && unit <= range.last; });
    });
}
