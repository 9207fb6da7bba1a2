#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// The texts that many features show.
inline constexpr int kNoCoinsText = 18, kNoGoldText = 19, kHeroesFullText = 97, kItemsFullText = 98;
inline constexpr int kFreeText = 45; // in the place of a price

/// A number or a text on its way into a format or a label. It borrows the text.
struct TextValue {
    template <class T>
        requires std::integral<T> || std::is_enum_v<T>
    explicit(false) TextValue(T number)
        : value(static_cast<long long>(number))
    {
    }
    template <std::floating_point T>
    explicit(false) TextValue(T number)
        : value(static_cast<double>(number))
    {
    }
    /// An array is a record's field: it ends at the first NUL, or at its width when it is full.
    template <std::convertible_to<std::string_view> T> explicit(false) TextValue(const T& text)
    {
        if constexpr (std::is_bounded_array_v<T>) {
            const std::string_view whole(text, std::extent_v<T>);
            value = whole.substr(0, whole.find('\0'));
        } else if constexpr (std::is_pointer_v<T>) {
            value = std::string_view(text ? text : "");
        } else {
            value = std::string_view(text);
        }
    }
    std::string toString() const;

    std::variant<long long, double, std::string_view> value;
};

/// The plain text of this id. One without a row is empty, and logged.
std::string gameText(int textId);
/// The printf-style text of this id, unfilled; likewise.
std::string gameFormat(int formatId);

/// Like printf, for a format that a table gave: each conversion is held against its value. One that doesn't fit is
/// logged, and the value shown as it is. At most 1,023 bytes.
std::string fillFormat(std::string_view format, std::initializer_list<TextValue> values);

/// formatted("%d/%d", count, limit)
template <class... Values> std::string formatted(std::string_view format, const Values&... values)
{
    return fillFormat(format, { TextValue(values)... });
}
/// The same with the format of this id: formatText(kGreetingFormat, mail.sender, level)
template <class... Values> std::string formatText(int formatId, const Values&... values)
{
    return fillFormat(gameFormat(formatId), { TextValue(values)... });
}
