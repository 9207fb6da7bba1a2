#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

#include <bit>

/// The client's copy of a list that the server keeps, in the server's order.
/// The first word of an entry is its id. Only ids above 0 are found; the first of two entries with one id wins.
template <class Entry, int Capacity> class EntryList {
public:
    int getCount() const { return count; }
    bool isFull() const { return count >= Capacity; }
    Entry* begin() { return entries; }
    Entry* end() { return entries + count; }
    const Entry* begin() const { return entries; }
    const Entry* end() const { return entries + count; }

    Entry* getByIndex(int index) { return index >= 0 && index < count ? &entries[index] : nullptr; }
    Entry* getById(int id) { return getByIndex(getIndex(id)); }
    const Entry* getByIndex(int index) const { return index >= 0 && index < count ? &entries[index] : nullptr; }
    const Entry* getById(int id) const { return getByIndex(getIndex(id)); }
    /// -1 when there is none.
    int getIndex(int id) const
    {
        if (id <= 0)
            return -1;
        if (!isIndexed)
            buildIndex();
        for (unsigned slot = firstSlot(id); places[slot] != 0; slot = (slot + 1) % kSlots)
            if (idOf(entries[places[slot] - 1]) == id)
                return places[slot] - 1;
        return -1;
    }

    void clear()
    {
        std::fill(begin(), end(), Entry {});
        count = 0;
        isIndexed = false;
    }
    /// Takes the list of a counted record, as much of it as fits; false (and no change) when its length is wrong.
    bool replace(const void* record, unsigned length, CountedRecord layout = {})
    {
        const std::optional<int> kept = copyEntries<Entry>(record, length, std::span<Entry>(entries), layout);
        if (!kept)
            return false;
        count = *kept;
        isIndexed = false;
        return true;
    }
    /// False when the list is full.
    bool append(const Entry& entry)
    {
        if (isFull())
            return false;
        entries[count++] = entry;
        limitHeroes(entries[count - 1]);
        if (isIndexed)
            addToIndex(count - 1);
        return true;
    }
    /// Takes the place of every entry with its id, and returns how many there were.
    int update(const Entry& entry)
    {
        int updated = 0;
        for (int i = getIndex(idOf(entry)); i >= 0 && i < count; ++i)
            if (idOf(entries[i]) == idOf(entry)) {
                entries[i] = entry;
                limitHeroes(entries[i]);
                ++updated;
            }
        return updated;
    }
    /// The entry at an index, whose id may be another one now.
    void set(int index, const Entry& entry)
    {
        isIndexed = isIndexed && idOf(entries[index]) == idOf(entry);
        entries[index] = entry;
    }
    template <class Compare> void sort(Compare isBefore)
    {
        std::stable_sort(begin(), end(), isBefore);
        isIndexed = false;
    }
    template <class Predicate> void removeIf(Predicate isRemoved)
    {
        Entry* const kept = std::remove_if(begin(), end(), isRemoved);
        std::fill(kept, end(), Entry {});
        count = static_cast<int>(kept - entries);
        isIndexed = false;
    }
    /// Every entry with that id.
    void removeAll(int id)
    {
        if (getIndex(id) >= 0)
            removeIf([id](const Entry& entry) { return idOf(entry) == id; });
    }
    /// Closes the gap; false when the id is not held.
    bool remove(int id)
    {
        const int index = getIndex(id);
        if (index < 0)
            return false;
        std::copy(begin() + index + 1, end(), begin() + index);
        entries[--count] = {};
        isIndexed = false;
        return true;
    }

private:
    static constexpr unsigned kSlots = std::bit_ceil(2u * Capacity);

    static int32_t idOf(const Entry& entry)
    {
        int32_t id;
        std::memcpy(&id, &entry, sizeof(id));
        return id;
    }
    static unsigned firstSlot(int id) { return static_cast<uint32_t>(id) * 2'654'435'761u >> 7 & (kSlots - 1); }
    void buildIndex() const
    {
        std::fill(std::begin(places), std::end(places), uint16_t { 0 });
        isIndexed = true;
        for (int i = 0; i < count; ++i)
            addToIndex(i);
    }
    void addToIndex(int index) const
    {
        const int id = idOf(entries[index]);
        unsigned slot = firstSlot(id);
        for (; places[slot] != 0; slot = (slot + 1) % kSlots)
            if (idOf(entries[places[slot] - 1]) == id)
                return;
        places[slot] = static_cast<uint16_t>(index + 1);
    }

    alignas(8) Entry entries[Capacity] {};
    int count = 0;
    mutable bool isIndexed = false;
    mutable uint16_t places[kSlots] {}; // position + 1 by hash of the id
};
