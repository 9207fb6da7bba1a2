#pragma once

#include "Game/Protocol/ChatRecords.h"
#include "Game/Runtime/Message.h"
#include "engine/base/Ref.h"

#include <array>
#include <deque>
#include <map>
#include <string>

inline constexpr Message<> kChatStored { 231 }; // s
inline constexpr Message<ChatroomMessage> kChatToShow { 583 };

/// Keeps the chat messages that arrived, and hands those of others to the screen one at a time.
class ChatManager : public engine::Ref {
public:
    static constexpr int kChannels = 4; // 0 holds what all of them hold
    using Messages = std::deque<ChatroomMessage>; // the newest first

    static ChatManager* getInstance();
    static void purgeInstance();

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
    ChatManager();
    static ChatManager* m_pInstance;

    float displaySeconds; // pause after a text that was shown in a battle
    float untilNext = 0;
    ChatroomMessage current {}; // last handed to the screen
    std::map<int, std::string> voiceFiles;
    Messages unread;
    std::array<Messages, kChannels> channels;
};
