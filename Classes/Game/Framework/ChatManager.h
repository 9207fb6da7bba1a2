#pragma once

#include "Game/Protocol/ChatRecords.h"
#include "Game/Runtime/Message.h"
#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <array>
#include <deque>
#include <map>
#include <string>

inline constexpr Message<> kChatStored { 231 };
inline constexpr Message<ChatroomMessage> kChatToShow { 583 };

/// Keeps the chat messages that arrived, and hands those of others to the screen one at a time.
class ChatManager : public engine::Ref, public Singleton<ChatManager> {
public:
    static constexpr int kChannels = 4; // 0 holds what all of them hold
    using Messages = std::deque<ChatroomMessage>; // the newest first

    void addPlayerMessage(const ChatroomMessage* message, bool notify);
    void addUnReadMessage(const ChatroomMessage* message);
    const Messages& getMessages(int channel) const { return channels.at(static_cast<size_t>(channel)); }

    void breathe(float dt);
    void nextMessage();
    bool isAutoPlayVoice() const;

    void addVoiceFilePath(int voiceId, const std::string& path);
    std::string getVoiceFilePath(int voiceId) const;
    void removeVoiceFilePath(int voiceId);

private:
    friend Singleton;
    ChatManager();

    float displaySeconds; // pause after a text that was shown in a battle
    float untilNext = 0;
    ChatroomMessage current {}; // last handed to the screen
    std::map<int, std::string> voiceFiles;
    Messages unread;
    std::array<Messages, kChannels> channels;
};
