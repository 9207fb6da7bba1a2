/*
 * Maps a tab to one of the friend handler's lists, then tells which entries the tab shows and
 * where a player stands in the whole list.
 */
#include "Game/Ui/FriendPanel/FriendLists.h"

#include "Game/Protocol/FriendProcessor.h"

static std::span<const FriendEntry> entriesOf(int tab)
{
    const FriendProcessor::FriendList* const lists[] = { &friends().friends, &friends().applicants, &friends().found };
    // An unknown tab gives an empty span, hence no rows and a position of -1.
    if (tab < 0 || tab >= std::ssize(lists))
        return {};
    return { lists[tab]->entries, static_cast<size_t>(lists[tab]->count) };
}

std::vector<const FriendEntry*> listFriends(int tab)
{
    std::vector<const FriendEntry*> listed;
    for (const FriendEntry& entry : entriesOf(tab)) {
        const bool isPending = entry.relation == kHasApplied || entry.relation == kWasAsked;
        if (tab == kAddFriendsTab || (tab == kFriendsTab ? entry.relation == kIsFriend : isPending))
            listed.push_back(&entry);
    }
    return listed;
}

// Entries that listFriends() leaves out count here too: if the first is left out, row 0 has
// position 1.
int findFriendPosition(int tab, int playerId)
{
    const std::span<const FriendEntry> entries = entriesOf(tab);
    const auto found = std::ranges::find(entries, playerId, &FriendEntry::playerId);
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}
