/*
 * Builds a chat line as a row of elements in a rich text label. A caller makes the label, hands it
 * to a ChatLine, which empties it, and then appends icon, texts and spacing in reading order. The
 * body of a message is first cleaned by readChatText and then split by analyseMessage into text
 * runs and face pictures.
 */
#include "Game/Ui/ChatRoomPanel/ChatLine.h"

#include "Game/Framework/UiWidgets.h"
#include "Game/Protocol/ChatRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/ChatRoomPanel/ChatPictures.h"
#include "Game/Ui/ChatRoomPanel/ChatText.h"
#include "engine/base/Utf8.h"
#include "engine/widget/RichText.h"

using engine::RichElement;

static constexpr engine::Color kBodyColor = kPaleGrey;
static constexpr engine::Color kSystemColor { 241, 212, 150, 255 };
static constexpr engine::Color kSpacerColor { 202, 109, 165, 255 };
static constexpr const char* kFont = "fonts/Microsoft Yahei.ttf";
static constexpr int kOpaque = 255;

engine::Color chatBodyColor(int channel) { return channel == kChatSystem ? kSystemColor : kBodyColor; }

bool isVoice(const ChatroomMessage& message) { return message.voiceSeconds >= 1; }

bool isOwn(const ChatroomMessage& message) { return message.senderId == player().role.playerId; }

engine::RichText* makeChatLabel(engine::Size area, float lineSpace)
{
    engine::RichText* label = engine::RichText::create();
    label->setName("rich_chat");
    // The label keeps the size given here instead of growing with its content, which is what makes
    // the text wrap.
    label->ignoreContentAdaptWithSize(false);
    label->setContentSize(area);
    // Breaking between any two characters also wraps text that has no blanks, such as Chinese.
    label->setWrapMode(engine::RichText::Wrap::PerCharacter);
    label->setVerticalSpace(lineSpace);
    return label;
}

ChatLine::ChatLine(engine::RichText* target, float size)
    : label(target)
    , fontSize(size)
{
    label->removeAllElements();
}

void ChatLine::addChannelIcon(int channel)
{
    static constexpr engine::Vec2 kOffset { 6, -5 };
    // A channel without a picture adds no element.
    if (const std::string_view icon = g_ChatChannelImg[channel]; !icon.empty())
        label->appendElement(
            RichElement::makePicture(std::string(icon), engine::PictureKind::Frame, kBodyColor, kOpaque, kOffset));
}

void ChatLine::addText(std::string text, engine::Color color)
{
    label->appendElement(
        RichElement::makeText(std::move(text), { .font = kFont, .size = fontSize, .color = color, .outlineSize = 1 }));
}

void ChatLine::addBody(const ChatroomMessage& message)
{
    const std::string text = readChatText(engine::fieldText(message.text));
    const engine::Color color = chatBodyColor(message.channel);
    // A convoy notice carries data for a sentence, so it is turned into that sentence as a whole
    // and not searched for faces.
    if (message.contentKind == kChatConvoyNotice)
        return addText(HelperUtils::getConvoyMessageContent(text.c_str()), color);
    // The loop keeps the returned list alive, so the strings can be moved out of its items.
    for (ChatRoomMessageItem& item : analyseMessage(text)) {
        if (item.type == ChatRoomMessageItem::kFace)
            label->appendElement(RichElement::makePicture(std::move(item.text), engine::PictureKind::Frame));
        else
            addText(std::move(item.text), color);
    }
}

void ChatLine::addSpace()
{
    // Spacers use the default size of 20, whatever size this line was given.
    label->appendElement(RichElement::makeText(" ", { .size = kFontSize, .color = kSpacerColor }));
}

void ChatLine::addReturn()
{
    label->appendElement(RichElement::makeText("\n", { .size = kFontSize, .color = kSpacerColor }));
}

void ChatLine::addNewLine() { label->appendElement(RichElement::makeLineBreak()); }
