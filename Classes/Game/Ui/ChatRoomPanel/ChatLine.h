#pragma once

#include "engine/Forward.h"
#include "engine/base/Types.h"

#include <string>

struct ChatroomMessage;
namespace engine {
class RichText;
}

inline constexpr engine::Color kChatPrefixColor { 146, 156, 203, 255 }; // who speaks, and to whom

engine::Color chatBodyColor(int channel);
bool isVoice(const ChatroomMessage& message);
bool isOwn(const ChatroomMessage& message);

/// A label that wraps within this area, for a ChatLine.
engine::RichText* makeChatLabel(engine::Size area, float lineSpace);

/// Writes a label anew, for the strip and for the rows. Nothing that a player wrote is read as markup.
class ChatLine {
public:
    static constexpr float kFontSize = 20;

    explicit ChatLine(engine::RichText* target, float size = kFontSize);

    void addChannelIcon(int channel);
    void addText(std::string text, engine::Color color);
    /// The text with its faces, or the sentence of a convoy notice.
    void addBody(const ChatroomMessage& message);
    void addSpace();
    void addReturn(); // as a character of the text, where addNewLine is an element of its own
    void addNewLine();

private:
    engine::RichText* label;
    float fontSize;
};
