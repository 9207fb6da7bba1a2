#pragma once

#include <algorithm>
#include <tuple>

/// A key by which the greater comes first; of a flag, the true one.
template <class T> struct Descending {
    T key;
    friend bool operator==(const Descending&, const Descending&) = default;
    friend bool operator<(const Descending& a, const Descending& b) { return b.key < a.key; }
};
template <class T> Descending<T> descending(T key) { return { key }; }

/// Orders by the first key that differs; equals stay as they stood.
///     sortBy(mails, [](const MailBase& mail) { return std::tuple(mail.mailState, descending(mail.sendTime)); });
template <class Range, class Keys> void sortBy(Range&& range, Keys keys)
{
    const auto isBefore = [&](const auto& a, const auto& b) { return keys(a) < keys(b); };
    if constexpr (requires { range.sort(isBefore); })
        range.sort(isBefore); // an EntryList has to renew its index
    else
        std::stable_sort(std::begin(range), std::end(range), isBefore);
}
