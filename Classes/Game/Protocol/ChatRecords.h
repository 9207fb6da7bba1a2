#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

inline constexpr Message<> kAnnouncementArrived { 181 };

enum ChatChannel : int32_t { kChatWorld = 0, kChatFaction = 1, kChatPrivate = 2, kChatSystem = 3 };
enum ChatContent : int32_t { kChatText = 0, kChatConvoyNotice = 1 };

#pragma pack(push, 4)

struct ChatroomMessage {
    int32_t channel; // ChatChannel
    char senderName[32];
    int32_t senderId;
    int32_t portraitId;
    int32_t officialType;
    int32_t camp;
    int32_t voiceId;
    int32_t voiceSeconds; // below 1: a text message
    char targetName[32]; // of private messages
    char text[128];
    int32_t contentKind; // ChatContent

    friend bool operator==(const ChatroomMessage&, const ChatroomMessage&) = default;
};
static_assert(sizeof(ChatroomMessage) == 224 && offsetof(ChatroomMessage, text) == 92);

struct S2CChatMessage {
    int32_t id = 100;
    ChatroomMessage message;
};
static_assert(sizeof(S2CChatMessage) == 228);

/// Followed by the bytes of the clip.
struct S2CVoice {
    int32_t id = 101;
    int32_t voiceId;
    int32_t size;
};
static_assert(sizeof(S2CVoice) == 12);

struct S2CMessagePublish {
    int32_t id = 69;
    int32_t kind; // 0 scrolling announcement, 1 system tip
    int32_t channel; // 0 to 3; of a system tip its look
    char text[256];
};
static_assert(sizeof(S2CMessagePublish) == 268);

struct RequestSendMessage {
    int32_t id = 103;
    int32_t channel;
    int32_t targetId; // -1 but for private messages
    char text[128];
};
static_assert(sizeof(RequestSendMessage) == 140);

/// Sent with the bytes of the clip only.
struct RequestSendVoice {
    int32_t id = 104;
    int32_t channel;
    int32_t targetId;
    int32_t seconds;
    int32_t size;
    char data[61'439];
};
static_assert(offsetof(RequestSendVoice, data) == 20);

#pragma pack(pop)
