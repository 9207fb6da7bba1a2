#pragma once

#include "Game/Protocol/FriendRecords.h"

#include <vector>

enum FriendTab { kFriendsTab, kApplicationsTab, kAddFriendsTab };

/// The rows of a tab, out of the handler's list for it. They hold until that list changes.
std::vector<const FriendEntry*> listFriends(int tab);
/// The place of a player in the handler's list for a tab, which requests name him by; -1 when he isn't there.
int findFriendPosition(int tab, int playerId);
