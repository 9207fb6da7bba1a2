#pragma once

struct ChatroomMessage;

/// Keeps the chat messages that arrived.
class ChatManager {
public:
    static ChatManager* getInstance()
    {
        static ChatManager manager;
        return &manager;
    }
    void addPlayerMessage(const ChatroomMessage*, bool) { }
    void addUnReadMessage(const ChatroomMessage*) { }
};
