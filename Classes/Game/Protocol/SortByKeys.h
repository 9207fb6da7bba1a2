#pragma once

#include <algorithm>
#include <utility>
#include <vector>

/// The key that puts the larger number first. Unlike the negative number it exists for all of them.
constexpr int descending(int value) { return ~value; }

/// Sorts list indexes by the keys that `keysOf(index)` returns as an array of numbers: the smaller key first, the next
/// one deciding between equals. What is equal in all of them keeps its order.
template <class KeysOf> void sortByKeys(std::vector<int>& indexes, KeysOf keysOf)
{
    std::vector<std::pair<decltype(keysOf(0)), int>> rows;
    rows.reserve(indexes.size());
    for (const int index : indexes)
        rows.emplace_back(keysOf(index), index);
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    for (size_t i = 0; i < rows.size(); ++i)
        indexes[i] = rows[i].second;
}
