#pragma once

#include "Game/Protocol/ChatRecords.h"
#include "Game/Ui/Common/Cells/RowPool.h"

namespace engine {
class RichText;
}

/// One message of the chat page: its sender, and its text or the bar that plays its clip.
class UiChatRoomMessageListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomListItem.csb";

    ~UiChatRoomMessageListItem() override;
    void onInit() override;
    void onGivenBack();

    void setMessage(const ChatroomMessage& shown);
    const ChatroomMessage& getMessage() const { return message; }
    void updateRichMessage(const ChatroomMessage& shown);
    /// Not called for a convoy notice, which leads to its battle.
    void setClickedEvent(std::function<void()> callback) { onClick = std::move(callback); }
    engine::Vec2 getOperatePosition() const; // in the world

    int getPlayerID() const { return message.senderId; }
    int getPlayerCamp() const { return message.camp; }
    int getVoiceID() const { return message.voiceId; }
    std::string getPlayerName() const;

private:
    void showSender();
    void showVoiceBar();
    void onRowClicked();
    void watchConvoy() const;
    void onVoiceClicked();
    void showPlaying(bool plays);
    void forgetClip();

    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgChannel = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtOfficial = nullptr;
    RichTextEx* txtPrivate = nullptr;
    engine::Text* txtMessage = nullptr; // hidden: it lends its place and its font size to the label
    engine::Layout* messageArea = nullptr;
    engine::RichText* label = nullptr;
    engine::Widget* imgVoice = nullptr;
    engine::Text* txtSeconds = nullptr;
    engine::Node* nodeOperate = nullptr;

    ChatroomMessage message { .senderId = -1, .voiceId = -1 };
    bool isPlaying = false;
    std::function<void()> onClick;
};

class UiChatRoomMessageListItemCache : public RowPool<UiChatRoomMessageListItemCache, UiChatRoomMessageListItem, 25> {
};
