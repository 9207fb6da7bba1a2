/*
 * Fills one row of the chat list from a message and handles the taps on it. setMessage() keeps a
 * copy of the record, writes the sender line, and shows either the text label or the voice bar.
 * Taps read that copy, so they act on what the row shows at that moment. Playing goes through the
 * shared VoiceChat, where the row registers a callback under its own address; forgetClip() and the
 * destructor take it out again.
 */
#include "Game/Ui/ChatRoomPanel/UiChatRoomMessageListItem.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/NationTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ChatProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/ChatRoomPanel/ChatLine.h"
#include "Game/Ui/ChatRoomPanel/ChatPictures.h"
#include "Game/Ui/Screen.h"

#include <cmath>

// The play callback captures this row, so VoiceChat must lose it before the row is gone.
UiChatRoomMessageListItem::~UiChatRoomMessageListItem() { VoiceChat::getInstance()->removeCallBacks(this); }

void UiChatRoomMessageListItem::onInit()
{
    bind(imgHead, "img_head");
    bind(imgChannel, "img_channel");
    bind(imgCamp, "img_camp");
    bind(txtName, "txt_name");
    bind(txtOfficial, "txt_officier");
    bindRichText(txtPrivate, "txt_shiliao");
    bind(txtMessage, "txt_message");
    bind(txtSeconds, "txt_time");
    bind(nodeOperate, "node_operate");
    bindTouchArea("touch", [this] { onRowClicked(); });
    bindTouchArea(imgVoice, "img_voice", [this] { onVoiceClicked(); });
    imgVoice->setSwallowTouches(true); // or the menu would open too
    autoToRootSize();
    setTouchEnabled(false);

    txtPrivate->setDefaultColor(kChatPrefixColor);
    txtMessage->setVisible(false);
    label = keep(makeChatLabel(txtMessage->getContentSize(), 0));
    label->setAnchorPoint({ 0, 0 });
    messageArea = keep(engine::Layout::create());
    // updateRichMessage() makes this area a whole number of lines high for a long text, and the
    // clipping then hides the rest.
    messageArea->setClippingEnabled(true);
    messageArea->setAnchorPoint({ 0, 1 });
    messageArea->setPosition(txtMessage->getPosition());
    messageArea->addChild(label);
    if (engine::Node* parent = txtMessage->getParent())
        parent->addChild(messageArea);
}

// The row may serve another message later, so it leaves without the click handler and the play
// callback. The message itself stays until the next setMessage().
void UiChatRoomMessageListItem::onGivenBack()
{
    onClick = nullptr;
    forgetClip();
}

std::string UiChatRoomMessageListItem::getPlayerName() const
{
    return std::string(engine::fieldText(message.senderName));
}

engine::Vec2 UiChatRoomMessageListItem::getOperatePosition() const { return nodeOperate->toWorldSpace({}); }

// --- Showing

void UiChatRoomMessageListItem::setMessage(const ChatroomMessage& shown)
{
    // Compared before the copy below overwrites the old id. The same message set again keeps its
    // running animation, while another clip resets it.
    if (shown.voiceId != message.voiceId)
        forgetClip();
    message = shown;
    showSender();
    label->setVisible(!isVoice(message));
    imgVoice->setVisible(isVoice(message));
    if (isVoice(message))
        showVoiceBar();
    updateRichMessage(message);
}

void UiChatRoomMessageListItem::showSender()
{
    static constexpr int kSystemPortrait = 5, kFromOtherFormat = 158, kToOtherFormat = 160;
    static constexpr float kGapToPost = 8;
    const bool isSystem = message.channel == kChatSystem, isPrivate = message.channel == kChatPrivate;
    showFrame(imgChannel, g_ChatChannelImg[message.channel]);
    showFrame(imgCamp, g_ChatCampImg[message.camp]);
    showSquarePortrait(imgHead, isSystem || getPlayerName() == "GM" ? kSystemPortrait : message.portraitId);

    const auto* post = findConfig<OfficialTypeConfig>(message.officialType);
    setText(txtName, message.senderName);
    setText(txtOfficial, post ? post->name : "");
    // Needs the width of the name just set, so it comes after setText() for txtName.
    txtOfficial->setPositionX(txtName->getPositionX() + txtName->getContentSize().width + kGapToPost);
    txtName->setVisible(!isPrivate);
    txtOfficial->setVisible(!isPrivate && !isSystem);

    txtPrivate->setVisible(isPrivate);
    // A private message shows one rich text in place of name and post: "to" with the target for an
    // own message, "from" with the sender for others. Markup is taken out of the names, or a
    // player's name could format the line.
    if (isPrivate && isOwn(message))
        txtPrivate->setText(formatText(kToOtherFormat, withoutMarkup(engine::fieldText(message.targetName))));
    else if (isPrivate)
        txtPrivate->setText(formatText(kFromOtherFormat, withoutMarkup(getPlayerName())));
}

void UiChatRoomMessageListItem::showVoiceBar()
{
    static constexpr int kShortest = 80, kGrowth = 180, kGapToSeconds = 5;
    const int limit = GameOptions::GetInst()->maxVoiceRecordTime;
    // The bar grows with the share of the longest allowed clip. With a limit of 60, a clip of 15
    // seconds gives 180 * 15 / 60 = 45, so the bar is 125 wide and the seconds stand at 130. A
    // limit of 0 would divide by zero and gives the shortest bar instead.
    const long long growth = limit > 0 ? 1LL * kGrowth * message.voiceSeconds / limit : 0;
    const auto width = static_cast<float>(kShortest + growth);
    imgVoice->setContentSize({ width, imgVoice->getContentSize().height });
    setText(txtSeconds, formatted("%ds", message.voiceSeconds));
    txtSeconds->setPositionX(width + kGapToSeconds);
}

// Lays out the given text without storing it: taps and getters still go by `message`.
void UiChatRoomMessageListItem::updateRichMessage(const ChatroomMessage& shown)
{
    ChatLine(label, txtMessage->getStyle().size).addBody(shown);
    label->formatText();
    const engine::Size room = txtMessage->getContentSize(), needed = label->getTextArea().size;
    const float line = needed.height / static_cast<float>(std::max(1, label->getLineCount()));
    // Only whole lines may show. In a room 50 high, four lines of 20 need 80, so floor(50 / 20) *
    // 20 = 40 is used and no line is cut in half.
    const float height = needed.height <= room.height ? room.height : std::floor(room.height / line) * line;
    messageArea->setContentSize({ room.width, height }); // of a longer text the lines that fit show
    // Moves the label down by the height that was taken away, so that the first lines stay in
    // view: 40 - 50 puts it at -10.
    label->setPosition(0, height - room.height);
}

// --- Touches

void UiChatRoomMessageListItem::onRowClicked()
{
    if (message.contentKind == kChatConvoyNotice)
        watchConvoy();
    else
        callCopy(onClick);
}

void UiChatRoomMessageListItem::watchConvoy() const
{
    const ConvoyMessage convoy = HelperUtils::readConvoyMessage(std::string(engine::fieldText(message.text)).c_str());
    // A tap on the player's own convoy does nothing.
    if (convoy.playerId == player().role.playerId)
        return;
    user().setConvoyIDParam(convoy.convoyId);
    countryWar().requestWatcherEnterConvoyBattle(convoy.convoyId);
    beginWait();
}

void UiChatRoomMessageListItem::onVoiceClicked()
{
    VoiceChat* voice = VoiceChat::getInstance();
    // VoiceChat names one clip as cached; any other has to be requested first. Ids of 0 and below
    // stand for no clip.
    const bool isAtHand = message.voiceId > 0 && message.voiceId == voice->getCacheVoiceID();
    if (voice->isPlaying()) {
        // Read before the stop, because the end event makes the playing row clear its isPlaying.
        const bool isSecondTap = isAtHand && isPlaying;
        VoiceChat::stopPlay();
        // Sent while the old callback is still set, so that the row that was playing, perhaps
        // another one, gets its still picture back.
        voice->sendPlayEvent(VoiceChat::kPlayEnded);
        voice->setPlayCallBack(nullptr);
        // A second tap on the playing clip only stops it. A tap on another clip stops the first
        // and goes on to play its own.
        if (isSecondTap)
            return;
    }
    // Set before playing or requesting, so that the start event finds it. The second argument is
    // the owner by which removeCallBacks() finds it.
    voice->setPlayCallBack([this](int event) { showPlaying(event == VoiceChat::kPlayStarted); }, this);
    if (isAtHand)
        voice->playRecord(message.voiceId);
    else
        ChatProcessor::sharedTalkProcessor()->requestVoiceDataById(message.voiceId); // it plays when it arrives
}

void UiChatRoomMessageListItem::showPlaying(bool plays)
{
    isPlaying = plays;
    if (plays)
        playUiAnimation("animation0", true);
    else
        gotoFrameAndPause(0);
}

void UiChatRoomMessageListItem::forgetClip()
{
    // After this no end event reaches the row, so it has to reset its animation itself.
    VoiceChat::getInstance()->removeCallBacks(this);
    if (isPlaying)
        showPlaying(false);
}
