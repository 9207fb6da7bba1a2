/*
 * Shows the newest message as one line, either on the strip or on a banner that slides in and out.
 * putLabelOn picks one of the two and gives it a fresh label, which refresh then fills. Each
 * stored message refreshes the line, and in banner mode it also brings the banner back.
 */
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompSmallPage.h"

#include "Game/Data/CampNames.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Ui/ChatRoomPanel/ChatLine.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/loop/Director.h"

// Indexed by the message's channel.
static constexpr int kPrefixFormats[ChatManager::kChannels] = { 123, 124, 126, 143 };
static constexpr int kOwnPrivateFormat = 161;
static constexpr int kVoiceText = 649;

void UiChatRoomCompSmallPage::onInit()
{
    bindClick(strip, "bg", [] { showChatPageOfStage(true); });
    bind(banner, "bg2");
    // Must precede refresh, which writes into the label made here.
    putLabelOn(strip);
    observe(kChatStored, &UiChatRoomCompSmallPage::onAddRefreshList);
    refresh();
}

// A call with any size switches to the banner, whose own size sets the label's.
void UiChatRoomCompSmallPage::setBgSize(engine::Size) { putLabelOn(banner); }

void UiChatRoomCompSmallPage::putLabelOn(engine::Node* background)
{
    static constexpr float kLineSpace = 4;
    strip->setVisible(background == strip);
    banner->setVisible(background == banner);
    if (label)
        label->removeFromParent();
    label = makeChatLabel(background->getContentSize(), kLineSpace);
    label->setAnchorPoint({ 0, 0 });
    background->addChild(label);
}

void UiChatRoomCompSmallPage::onAddRefreshList()
{
    // Tells the mode, not whether the banner is on the screen: after sliding out it still counts
    // as visible.
    if (banner->isVisible())
        slideBannerIn();
    refresh();
}

void UiChatRoomCompSmallPage::slideBannerIn()
{
    static constexpr float kBelowTop = 260, kOutside = -600, kSlideSeconds = 0.5f, kStaySeconds = 15;
    const float y = engine::Director::getInstance()->getWindowSize().height - kBelowTop;
    banner->setPositionY(y);
    // Ends the earlier run, so a new message gives the full stay again: 0.5 + 15 + 0.5 = 16
    // seconds. As x is left alone, a banner already in place does not jump out first.
    banner->stopAllActions();
    banner->runAction(engine::sequence(engine::moveTo(kSlideSeconds, { 0, y }), engine::delay(kStaySeconds),
        engine::moveTo(kSlideSeconds, { kOutside, y })));
}

/// The store keeps no message of an unknown channel.
static std::string prefixOf(const ChatroomMessage& message)
{
    // One's own private message names the receiver, since the sender is the reader himself.
    if (message.channel == kChatPrivate && isOwn(message))
        return formatText(kOwnPrivateFormat, message.targetName);
    return formatText(kPrefixFormats[message.channel], message.senderName, campName(message.camp));
}

void UiChatRoomCompSmallPage::refresh()
{
    ChatLine line(label);
    if (const ChatManager::Messages& all = ChatManager::getInstance()->getMessages(kChatWorld); !all.empty()) {
        // The store keeps the newest message first.
        const ChatroomMessage& newest = all.front();
        line.addChannelIcon(newest.channel);
        line.addSpace();
        line.addText(prefixOf(newest), kChatPrefixColor);
        if (isVoice(newest))
            line.addText(gameText(kVoiceText), chatBodyColor(newest.channel));
        else
            line.addBody(newest);
        line.addNewLine();
    }
    label->formatText();
}
