/*
 * Takes what the player writes by keyboard, face picker or mention, and sends it to the chosen
 * channel. sendInput tests the raw text, trims it, checks its length and receiver, then sends it,
 * clears the input and starts a pause that onTimerSec counts down. The edit box calls back to this
 * page, which keeps the preview line and the time of the last edit. A recorded clip is remembered
 * by its length and a flag until sendRecordVoice passes it on.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/TextTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ChatProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompBigPage.h"
#include "Game/Ui/Screen.h"

// What the player writes on the chat page.

static constexpr int kTooFastText = 783;
static constexpr int kEmptyText = 784;
static constexpr int kLevelTooLowText = 789;
static constexpr int kOnlyTextsText = 1352;
// Refusals are numbers of texts to show, so a negative number can stand for none.
static constexpr int kNoRefusal = -1;

static constexpr int kTypedCharacters = 32; // faces and mentions come on top
// Serves as the limit in sendInput and also as the length from which addFace takes no more.
static constexpr int kWidestText = 100;

void UiChatRoomCompBigPage::bindInput()
{
    input = bindEditBox("txt_input");
    input->setMaxLength(kTypedCharacters);
    input->setDelegate(this);
    bind(imgPreview, "img_preview");
    bind(txtPreview, "txt_preview");
    bindClick("btn_send", [this] { sendInput(); });
    bindClick("btn_keyborad", [this] { onlyMessageMode(); }, kNoSound);
    bindClick("btn_voice", [this] { channel == kChatSystem ? showMessageWarn(kOnlyTextsText) : onlyMessageMode(); });

    bind(facePicker, "img_bg_emoji");
    bind(faces, "scroll_emoji");
    const auto togglePicker = [this] {
        faces->jumpToTop();
        facePicker->setVisible(!facePicker->isVisible());
    };
    bindClick(btnFaces, "btn_emoji", togglePicker, kNoSound);
    buildEmojiList();

    setAllVisible({ facePicker, imgPreview, getWidget("layout_touch_input") }, false);
    hideVoicePictures();
    onlyMessageMode();
    // Registered under this page's pointer, by which the destructor removes it again.
    VoiceChat::getInstance()->setCallBack([this](bool isLimit, float seconds) { onRecorded(isLimit, seconds); }, this);
}

// --- Sending

int UiChatRoomCompBigPage::sendChannel() const { return std::max<int>(channel, kChatWorld); }

// The first reason that applies is the one shown. The pause is not asked about in a private talk.
int UiChatRoomCompBigPage::refusalOfInput() const
{
    if (input->getString().empty())
        return kEmptyText;
    if (player().attributes.level < GameOptions::GetInst()->chatMinLevel)
        return kLevelTooLowText;
    return channel != kChatPrivate && coolDown > 0 ? kTooFastText : kNoRefusal;
}

void UiChatRoomCompBigPage::sendInput()
{
    if (const int refusal = refusalOfInput(); refusal != kNoRefusal)
        return showMessageWarn(refusal);
    // A text of blanks passes the test for emptiness above; if trimming leaves nothing, the input
    // is cleared without a warning.
    const std::string text = TextRegexManager::sharedTextRegexManager()->trimText(input->getString().c_str());
    if (text.empty())
        return input->setString("");
    // The helper answers true for a text that is too wide. The second test counts bytes: a field
    // of N bytes takes at most N - 1, which leaves one for the closing zero.
    if (HelperUtils::isTextInlimit(text, kWidestText) || text.size() >= sizeof(RequestSendMessage::text))
        return showMessageWarn(kTooLongText);
    const bool isPrivate = channel == kChatPrivate;
    if (isPrivate && partner.playerId < 1)
        return showMessageWarn(kNoChatTargetText);

    // Outside a private talk the receiver is -1, even if a partner is still chosen.
    ChatProcessor::sharedTalkProcessor()->requestSendMessage(sendChannel(), isPrivate ? partner.playerId : -1, text);
    input->setString("");
    setText(txtPreview, "");
    // A private text starts the pause too, and it then holds back the next text in the other
    // channels.
    coolDown = GameOptions::GetInst()->talkInterval;
}

// A pause of 2.5 goes to 1.5, 0.5 and 0, so the third tick ends it.
void UiChatRoomCompBigPage::onTimerSec() { coolDown = std::max(0.0f, coolDown - 1); }

// --- Faces and mentions

void UiChatRoomCompBigPage::buildEmojiList()
{
    static constexpr int kColumns = 9, kCell = 60;
    const allConfigs<EmojiConfig> table;
    // Rounds up to whole lines: 20 faces give 28 / 9 = 3 lines, 180 high.
    const int height = (table.size() + kColumns - 1) / kColumns * kCell;
    faces->removeAllChildren();
    faces->setScrollBarEnabled(false);
    faces->setInnerContainerSize({ faces->getInnerContainerSize().width, static_cast<float>(height) });
    for (int place = 0; const EmojiConfig* face : table) {
        const int x = place % kColumns * kCell + kCell / 2, y = height - place / kColumns * kCell - kCell / 2;
        engine::ImageView* image = engine::ImageView::create();
        showFrame(image, face->picture);
        // The name carries the code that a click adds to the input.
        image->setName(face->key);
        image->setPosition(static_cast<float>(x), static_cast<float>(y));
        bindClick(image, [this, image] { addFace(image->getName()); }, kNoSound);
        faces->addChild(image);
        ++place;
    }
    faces->jumpToTop();
}

void UiChatRoomCompBigPage::addFace(const std::string& code)
{
    // Only the length before the face counts, so the last one may pass the limit; sendInput checks
    // the whole text again.
    if (std::ssize(input->getString()) < kWidestText)
        input->setString(input->getString() + code);
    else
        showMessageWarn(kTooLongText);
}

void UiChatRoomCompBigPage::addInputTestAt(const std::string& name)
{
    // showPartner hides the input just when a private talk lacks its partner.
    if (!input->isVisible())
        return showMessageWarn(kNoChatTargetText);
    const std::string& written = input->getString();
    // For Ann, an empty input becomes "@Ann " and "hi" becomes "hi @Ann ". The closing space keeps
    // the name apart from what is typed next.
    input->setString(written.empty() ? formatted("@%s ", name) : formatted("%s @%s ", written, name));
}

// --- While the keyboard covers the input, a line above shows what is typed

void UiChatRoomCompBigPage::editBoxEditingDidBegin(engine::EditBox*)
{
    lastEditTime = static_cast<int>(serverNow());
    imgPreview->setVisible(true);
    setText(txtPreview, input->getString());
}

void UiChatRoomCompBigPage::editBoxTextChanged(engine::EditBox*, const std::string& text)
{
    if (imgPreview->isVisible())
        setText(txtPreview, text);
}

void UiChatRoomCompBigPage::editBoxEditingDidEnd(engine::EditBox*)
{
    // onOutsideClicked compares with this time, so the tap that ended the edit does not close the
    // page as well.
    lastEditTime = static_cast<int>(serverNow());
    imgPreview->setVisible(false);
    setText(txtPreview, "");
}

// --- The recorder

void UiChatRoomCompBigPage::onlyMessageMode()
{
    setAllVisible({ getWidget("img_input"), getWidget("btn_keyborad"), getWidget("btn_send") }, true);
    setAllVisible({ getWidget("btn_voice"), getWidget("btn_record") }, false);
}

void UiChatRoomCompBigPage::hideVoicePictures()
{
    setAllVisible({ getWidget("img_voice_begin"), getWidget("img_voice_cancel"), getWidget("img_voice_short") }, false);
}

void UiChatRoomCompBigPage::onRecorded(bool isLimit, float seconds)
{
    // Whole seconds, at least one: 0.4 becomes 1 and 3.9 becomes 3.
    recordedSeconds = std::max(1, static_cast<int>(seconds));
    isRecorded = true;
    // At the time limit the clip goes out at once; otherwise it waits for a call of
    // sendRecordVoice.
    if (isLimit)
        sendRecordVoice();
}

void UiChatRoomCompBigPage::sendRecordVoice()
{
    // Clears the flag while reading it, so that one recording is sent once at most.
    if (std::exchange(isRecorded, false))
        VoiceChat::getInstance()->sendWhenReady(sendChannel(), partner.playerId, recordedSeconds);
}

void UiChatRoomCompBigPage::onVoiceTooShort()
{
    // The picture is taken away again by hideVoicePictures, at the latest when the page hides.
    getWidget("img_voice_short")->setVisible(true);
    playUiAnimation("animation0", false);
}
