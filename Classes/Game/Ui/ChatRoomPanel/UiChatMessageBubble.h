#pragma once

#include "Game/Framework/UiBindComponent.h"

struct ChatroomMessage;

/// The chat during a battle: each message of another player shows for a moment, and a held button speaks to the
/// player's country.
class UiChatMessageBubble : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatMessageBubble.csb";

    ~UiChatMessageBubble() override;
    void onInit() override;
    void onReceivePlayMessage(const ChatroomMessage& message);
    /// The finished recording, if there is one, goes out when the recorder has packed it.
    void sendRecordVoice();

private:
    void onTalkTouched(engine::TouchPhase phase);
    void startRecording();
    void onRecorded(bool isLimit, float seconds);
    void onPlayEvent(int event);

    engine::Node* nodeMessage = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtMessage = nullptr;
    engine::ImageView* imgChannel = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Widget* layoutTalk = nullptr;
    UiBindComponent* recordButton = nullptr;
    UiBindComponent* voiceButton = nullptr;
    int recordedSeconds = 0;
    bool isRecordFinished = false;
};
