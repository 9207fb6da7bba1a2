/*
 * Keeps a player's private chat partners in the device's settings and builds the list of people
 * offered as partners. Each one fills a slot as a single string, the oldest in slot 0, and the
 * first empty slot ends the list. A new partner is added by reading all slots, changing the list
 * in memory and writing it back.
 */
#include "Game/Ui/ChatRoomPanel/ChatTargets.h"

#include "Game/Framework/ChatManager.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/ChatRoomPanel/ChatLine.h"
#include "engine/base/Utf8.h"
#include "engine/store/Settings.h"

#include <algorithm>
#include <charconv>

static constexpr size_t kSlots = 5;
static constexpr size_t kNameBytes = 31;

// The player's own id is part of the key, so several roles on one device keep separate lists.
static std::string keyOf(size_t slot) { return formatted("%d_ChatTarget_%d", player().role.playerId, slot); }

/// "id|name"; the name may hold blanks and further bars.
static ChatPrivateTarget readTarget(std::string_view value)
{
    ChatPrivateTarget target;
    // Parsing stops at the first bar: "12|a|b" gives id 12 and the name "a|b". Without a leading
    // number the id stays -1.
    std::from_chars(value.data(), value.data() + value.size(), target.playerId);
    if (const size_t bar = value.find('|'); bar != std::string_view::npos)
        target.name = engine::cutText(value.substr(bar + 1), kNameBytes);
    return target;
}

std::vector<ChatPrivateTarget> getPrivateChatList()
{
    std::vector<ChatPrivateTarget> targets;
    for (size_t slot = 0; slot < kSlots; ++slot) {
        const std::string value = engine::settings::getText(keyOf(slot));
        if (value.empty())
            break;
        targets.push_back(readTarget(value));
    }
    return targets;
}

void cachePrivateChatTarget(const ChatPrivateTarget& target)
{
    // The name is cut as readTarget cuts it, so that a long name compares equal to its stored
    // form.
    ChatPrivateTarget asRead { target.playerId, std::string(engine::cutText(target.name, kNameBytes)) };
    std::vector<ChatPrivateTarget> targets = getPrivateChatList();
    if (std::ranges::count(targets, asRead) > 0)
        return;
    // Dropping the oldest moves the others down one slot, which is why every slot is written again
    // below.
    if (targets.size() == kSlots)
        targets.erase(targets.begin());
    targets.push_back(std::move(asRead));
    engine::settings::writeTogether([&targets] {
        for (size_t slot = 0; slot < targets.size(); ++slot)
            engine::settings::setText(keyOf(slot), formatted("%d|%s", targets[slot].playerId, targets[slot].name));
    });
}

std::vector<OfferedTarget> offeredChatTargets()
{
    std::vector<OfferedTarget> offered;
    const std::vector<ChatPrivateTarget> kept = getPrivateChatList();
    for (auto target = kept.rbegin(); target != kept.rend(); ++target)
        offered.push_back({ *target, true });

    const ChatManager::Messages& messages = ChatManager::getInstance()->getMessages(kChatWorld);
    // Kept targets count towards the five: with three kept, at most two speakers join them. The
    // check against offered also lets each speaker in only once.
    for (auto message = messages.rbegin(); message != messages.rend() && offered.size() < kSlots; ++message) {
        const auto isSender = [&](const OfferedTarget& other) { return other.target.playerId == message->senderId; };
        if (message->senderId != 0 && !isOwn(*message) && std::ranges::none_of(offered, isSender))
            offered.push_back({ { message->senderId, std::string(engine::fieldText(message->senderName)) } });
    }
    return offered;
}
