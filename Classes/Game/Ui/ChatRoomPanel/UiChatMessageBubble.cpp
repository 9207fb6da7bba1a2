/*
 * Shows incoming chat messages for a limited time and records speech while the talk area is held.
 * A message fills its node, and a delayed call hides it again. For speech, the touch starts the
 * recorder, onRecorded notes the length and marks the recording as finished, and sendRecordVoice
 * uses up that mark to send it once. The recorder is shared, so the callbacks are registered under
 * this object and removed with it.
 */
#include "Game/Ui/ChatRoomPanel/UiChatMessageBubble.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/ChatRoomPanel/ChatPictures.h"
#include "Game/Ui/ChatRoomPanel/ChatText.h"
#include "Game/Ui/Screen.h"

static constexpr int kNoMicrophoneText = 652;

static VoiceChat& recorder() { return *VoiceChat::getInstance(); }

UiChatMessageBubble::~UiChatMessageBubble()
{
    // The callbacks go first, so that finishing the recording cannot call into an object that is
    // being destroyed.
    recorder().removeCallBacks(this);
    recorder().finishRecord(); // the battle may end while the player speaks
}

void UiChatMessageBubble::onInit()
{
    bind(nodeMessage, "node_msg_player");
    bind(txtName, "txt_name");
    bind(txtMessage, "txt_message");
    bind(imgChannel, "img_channel");
    bind(imgCamp, "img_camp");
    bindPart(recordButton, "node_btn_record", "ui/chatRoom/chatRecordButton.csb");
    bindPart(voiceButton, "node_btn_voice", "ui/chatRoom/chatVoiceButton.csb");
    setAllVisible(std::array { recordButton, voiceButton }, false);
    setAllVisible({ getWidget("img_bg_message"), getWidget("img_bg_voice"), txtMessage, nodeMessage }, false);

    bind(layoutTalk, "layout_touch");
    layoutTalk->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { onTalkTouched(phase); });
    recorder().setCallBack(std::bind_front(&UiChatMessageBubble::onRecorded, this), this);
    recorder().setPlayCallBack(std::bind_front(&UiChatMessageBubble::onPlayEvent, this), this);
    observe(kChatToShow, &UiChatMessageBubble::onReceivePlayMessage);
}

// --- Hearing ---

void UiChatMessageBubble::onReceivePlayMessage(const ChatroomMessage& message)
{
    const bool isVoice = message.voiceSeconds > 0;
    nodeMessage->setVisible(true);
    showFrame(imgChannel, g_ChatChannelImg[message.channel]);
    showFrame(imgCamp, g_ChatCampImg[message.camp]);
    setText(txtName, message.senderName);
    txtMessage->setVisible(!isVoice);
    if (!isVoice)
        setText(txtMessage, readChatText(engine::fieldText(message.text)));
    else if (HelperUtils::getDefualtDataByPlayer("auto_voice_close", 0) == 0)
        voiceButton->show();
    // A voice message stays for its own length, a text for the time set in the options.
    const float seconds = isVoice ? static_cast<float>(message.voiceSeconds) : GameOptions::GetInst()->chatMessageTime;
    HelperUtils::performFuntionDelay(boundNode, [this] { nodeMessage->setVisible(false); }, seconds);
}

void UiChatMessageBubble::onPlayEvent(int event)
{
    if (event == VoiceChat::kPlayStarted) {
        voiceButton->show();
        voiceButton->playUiAnimation("animation0", true);
    } else if (event == VoiceChat::kPlayEnded) {
        // Back to the first frame, so that the button does not rest in the middle of its
        // animation.
        voiceButton->gotoFrameAndPause(0);
        voiceButton->hide();
    }
}

// --- Speaking ---

void UiChatMessageBubble::onTalkTouched(engine::TouchPhase phase)
{
    if (phase == engine::TouchPhase::Began)
        return startRecording();
    if (phase == engine::TouchPhase::Moved)
        return;
    recordButton->hide();
    // Finishing comes before sending, because sendRecordVoice does nothing until onRecorded has
    // set its mark.
    recorder().finishRecord();
    // A touch that was cancelled still sends if its last position lies on the talk area. Sliding
    // off before letting go discards the recording.
    if (phase == engine::TouchPhase::Ended || layoutTalk->hitTest(layoutTalk->getTouchEndPosition()))
        sendRecordVoice();
}

void UiChatMessageBubble::startRecording()
{
    recordButton->show();
    recordButton->playUiAnimation("animation0", true);
    if (!recorder().isRecordAllowed())
        return showMessageWarn(kNoMicrophoneText);
    recordedSeconds = 0;
    // Playback gives way to the recording. The end is announced first, so that onPlayEvent can put
    // the voice button away.
    if (recorder().isPlaying())
        recorder().sendPlayEvent(VoiceChat::kPlayEnded);
    VoiceChat::stopPlay();
    recorder().startRecord();
    isRecordFinished = false;
}

void UiChatMessageBubble::onRecorded(bool isLimit, float seconds)
{
    // Fractions are cut off, but at least one second remains: 3.9 gives 3 and 0.4 gives 1. A
    // length of 0 would mark the message as text.
    recordedSeconds = std::max(static_cast<int>(seconds), 1);
    isRecordFinished = true;
    if (!isLimit)
        return;
    // At the time limit the recording goes out while the finger is still down. The later release
    // finds the mark cleared and sends nothing more.
    recordButton->gotoFrameAndPause(0);
    recordButton->hide();
    sendRecordVoice();
}

void UiChatMessageBubble::sendRecordVoice()
{
    if (std::exchange(isRecordFinished, false))
        recorder().sendWhenReady(kChatFaction, -1, recordedSeconds);
}
