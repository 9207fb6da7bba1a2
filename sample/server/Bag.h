#pragma once

#include "sample/server/Player.h"

namespace sample {

/// What the player owns of one kind. The first word of an entry is its id. Every change is told at once.
template <class Entry> class Bag {
public:
    struct Messages {
        int list;
        int add;
        int change;
        int remove;
    };
    Bag(Player& owner, const Messages& messageIds)
        : player(owner)
        , messages(messageIds)
    {
    }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    size_t size() const { return entries.size(); }

    void sendAll() const { player.sendList(messages.list, entries); }

    /// Gives it an id. The reference holds until the next change.
    Entry& add(Entry entry)
    {
        setId(entry, ++lastId);
        player.sendEntry(messages.add, entry);
        entries.push_back(entry);
        return entries.back();
    }
    Entry* find(int id)
    {
        return findIf([id](const Entry& entry) { return idOf(entry) == id; });
    }
    template <class Predicate> Entry* findIf(Predicate isWanted)
    {
        const auto found = std::find_if(entries.begin(), entries.end(), isWanted);
        return found == entries.end() ? nullptr : &*found;
    }
    void tell(const Entry& entry) const { player.sendEntry(messages.change, entry); }
    bool remove(int id)
    {
        const Entry* gone = find(id);
        if (!gone)
            return false;
        player.sendEntry(messages.remove, *gone);
        forget(id);
        return true;
    }
    /// Untold.
    void forget(int id)
    {
        std::erase_if(entries, [id](const Entry& entry) { return idOf(entry) == id; });
    }

private:
    static int idOf(const Entry& entry)
    {
        int32_t id;
        std::memcpy(&id, &entry, sizeof(id));
        return id;
    }
    static void setId(Entry& entry, int32_t id) { std::memcpy(static_cast<void*>(&entry), &id, sizeof(id)); }

    Player& player;
    Messages messages;
    std::vector<Entry> entries;
    int lastId = 0;
};

} // namespace sample
