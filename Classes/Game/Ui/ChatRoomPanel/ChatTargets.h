#pragma once

#include <string>
#include <vector>

inline constexpr int kNoChatTargetText = 791;

struct ChatPrivateTarget {
    int playerId = -1; // below 1: nobody
    std::string name;

    friend bool operator==(const ChatPrivateTarget&, const ChatPrivateTarget&) = default;
};

/// The last five to whom this player has written in private, the oldest first. They are kept on the device.
std::vector<ChatPrivateTarget> getPrivateChatList();
/// One who is kept already keeps his place.
void cachePrivateChatTarget(const ChatPrivateTarget& target);

/// Those who are kept, the newest first; then, up to five in all, others who have spoken, the earliest first.
struct OfferedTarget {
    ChatPrivateTarget target;
    bool isKept = false;
};
std::vector<OfferedTarget> offeredChatTargets();
