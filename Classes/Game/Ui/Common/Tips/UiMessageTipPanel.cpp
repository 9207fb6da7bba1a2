/*
 * Shows one text at a time over the screen, then lets it fade and close. addMessage stores the
 * message in info, fits text, background and flag to each other, and hands over to play, which
 * runs the opening animation, waits and runs the closing one. info.kind serves as rank, picture
 * and extra time at once. The peerage panel reuses the text, flag and timing steps but leaves the
 * background as it is.
 */
#include "Game/Ui/Common/Tips/UiMessageTipPanel.h"

#include "Game/Data/GameOptions.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

#include <cmath>

static const RegisterUi<UiMessageTipPanel> kRegistration(kUiMessageTipPanel);
// The same class under a second number.
static const RegisterUi<UiMessageTipPanel> kDeployRegistration(kUiMessageTipDeployPanel);
static const RegisterUi<UiMessageTipPeeragePanel> kPeerageRegistration(kUiMessageTipPeeragePanel);

static constexpr int kPeerageSound = 1167;
// Added for each step of kind: a tip of kind 2 stays one second longer than one of kind 0.
static constexpr float kSecondsPerKind = 0.5f;
static constexpr float kTextMargin = 4;
static constexpr float kFlagGap = 20;

static constexpr const char* kBackgrounds[]
    = { "common/TY_Bg_tip2.png", "common/TY_Bg_tip2.png", "common/TY_Bg_tip3.png" };
static constexpr float kBackgroundWidth = 452;
static constexpr float kTextWidth = 420; // fits into it

// The argument counts only when the options hold no value of their own.
static float getShowSeconds(double otherwise)
{
    return static_cast<float>(GameOptions::GetInst()->GetReal("Ui", "MessageTipShowTime", otherwise));
}

void UiMessageTipPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false });
    destroyOnClose = false;
    swallowTouches = false;
}

void UiMessageTipPanel::bindMembers()
{
    bind(imgBackground, "img_bg");
    bind(txtMessage, "txt_msg");
    // Kept because showShrunkText may narrow the style's area for one text and has to start the
    // next from the layout's.
    textArea = txtMessage->getStyle().area;
    bind(nodeFlag, "node_flag");
    flag = UiBindComponent::create(nodeFlag, "ui/messageTip/messageTipFlag.csb");
}

void UiMessageTipPanel::addMessage(const MesssageInfo& message)
{
    // Only a lower kind is turned away, and only while an animation plays: during kind 2 a kind 1
    // is dropped, while another kind 2 replaces it.
    if (getTimeline()->isPlaying() && info.kind > message.kind)
        return;
    info = message;
    showFrame(imgBackground, PictureTable(kBackgrounds)[info.kind]);
    if (!info.keepsText) {
        showShrunkText();
        fitBackground();
        placeFlag();
    }
    play(getShowSeconds(1.8));
}

// Has no check of rank and leaves background and flag alone; the caller gives the seconds, to
// which play still adds the time for the kind.
void UiMessageTipPanel::addMessageWithDealy(const MesssageInfo& message, float seconds)
{
    info = message;
    if (!info.keepsText)
        txtMessage->setString(info.text);
    play(seconds);
}

/// A text that is higher than the background gets its height as an area to shrink into.
void UiMessageTipPanel::showShrunkText()
{
    engine::TextStyle style = txtMessage->getStyle();
    style.shrinkToArea = true;
    // Undoes the area that a higher text before may have left, so that this one is measured
    // afresh.
    style.area = textArea;
    txtMessage->setStyle(style);
    txtMessage->setString(info.text);
    const float room = imgBackground->getContentSize().height - 2 * kTextMargin;
    if (txtMessage->getContentSize().height <= room)
        return;
    // Keeps the measured width and limits only the height: a background 40 high leaves 32.
    style.area = { txtMessage->getContentSize().width, room };
    txtMessage->setStyle(style);
}

void UiMessageTipPanel::fitBackground()
{
    // Only a text wider than 420 widens the background: 450.5 gives 30.5 too much, rounded down to
    // 30, so 482. Shorter ones bring it back to 452.
    const float excess = std::max(0.0f, txtMessage->getContentSize().width - kTextWidth);
    imgBackground->setContentSize({ kBackgroundWidth + std::floor(excess), imgBackground->getContentSize().height });
    engine::layOut(getRootNode());
}

void UiMessageTipPanel::placeFlag()
{
    // Half the width is taken off because the text's position is its middle: a text 200 wide at
    // 300 puts the flag at 180.
    nodeFlag->setPositionX(txtMessage->getPositionX() - txtMessage->getContentSize().width / 2 - kFlagGap);
    getTimeline()->setFrameEventCallback([this](const std::string& event) {
        if (event == "flagAnim")
            flag->playUiAnimation("animation0", false);
    });
}

void UiMessageTipPanel::play(float seconds)
{
    // Drops the delay of the tip before, which would otherwise close this one too early.
    stopAllActions();
    playUiAnimation("animation0", false);
    performDelay(
        seconds + kSecondsPerKind * static_cast<float>(info.kind), [this] { playUiAnimationThenClose("animation1"); });
}

// Hides the base method, which is not virtual: the type of the pointer decides which one runs.
// There is no check of rank here, so the newest message shows at once.
void UiMessageTipPeeragePanel::addMessage(const MesssageInfo& message)
{
    info = message;
    showShrunkText();
    placeFlag();
    playSound(kPeerageSound);
    play(getShowSeconds(1.2));
}
