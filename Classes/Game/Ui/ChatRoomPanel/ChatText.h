#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A run of a chat text, or one of its faces.
struct ChatRoomMessageItem {
    enum Type { kText = 0, kFace = 1 };

    Type type = kText;
    std::string text; // of a face: the frame of its small picture

    friend bool operator==(const ChatRoomMessageItem&, const ChatRoomMessageItem&) = default;
};

/// A text as it arrived, on one line: without control characters, and without the half character at which a server may
/// have cut it.
std::string readChatText(std::string_view written);
/// Splits a text at its faces, which are written as four characters that begin with "[". Nothing for a text that is
/// not UTF-8. Characters beyond the Basic Multilingual Plane are dropped.
std::vector<ChatRoomMessageItem> analyseMessage(std::string_view text);
/// Makes the item the face of this code, if the table has one.
bool isChatFaceMsg(std::string_view code, ChatRoomMessageItem& item);
