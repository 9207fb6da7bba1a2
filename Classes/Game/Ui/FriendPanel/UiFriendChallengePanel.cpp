/*
 * Counts down the time for a duel request, whichever side sent it. The kDuelRequested message
 * picks the half of the layout to show and the tick handler to run. Each tick lowers secondsLeft,
 * and endTime corrects it after a pause. An incoming request ends in accept() or refuse() and an
 * outgoing one in withdraw(); each of these sends its request and then closes the panel.
 */
#include "Game/Ui/FriendPanel/UiFriendChallengePanel.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Runtime/SteadyClock.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiFriendChallengePanel> kRegistration(kUiFriendChallengePanel);

static constexpr int kChallengeFormat = 134;
static constexpr int kSecondsToAgree = 30;
static constexpr int kAccept = 0, kRefuse = 1;

void UiFriendChallengePanel::loadUiTypeConfiguration()
{
    setStyle({ .stack = false, .sheets = { "ui/friendPanel/friendPanel.plist" } });
}

void UiFriendChallengePanel::onInit()
{
    friends().duelRivalId = -1;
    observe(kDuelRequested, &UiFriendChallengePanel::handleOperate); // which follows the opening at once
}

void UiFriendChallengePanel::bindMembers()
{
    bindClose();
    bindClick("btn_accept", [this] { accept(); });
    bindClick("btn_refuse", [this] { refuse(); });
    bindClick("btn_cancel", [this] { withdraw(); });
    bindRichText(txtChallenger, "txt_challenger_info");
    txtChallenger->setMultiLineMode(true);
    txtChallenger->setWrapMode(RichTextEx::Wrap::PerWord);
    bind(timerPlate, "bg");
    timerPlate->setVisible(false);
}

/// A second message restarts the countdown, but the first one's kind of tick stays.
void UiFriendChallengePanel::handleOperate(const DuelMode& mode)
{
    if (mode != kDuelIncoming && mode != kDuelOutgoing)
        return;
    getWidget("node_receive")->setVisible(mode == kDuelIncoming);
    getWidget("node_from")->setVisible(mode == kDuelOutgoing);
    secondsLeft = kSecondsToAgree;
    endTime = steadyTime() + kSecondsToAgree + 1; // the first tick may come a second later
    // An outgoing request leaves here, since only an incoming one has a challenger to name.
    if (mode == kDuelOutgoing)
        return observe(kSecondTick, &UiFriendChallengePanel::waitTimeDown);
    // The text is rich text, so markup inside a player's name would otherwise be interpreted.
    txtChallenger->setText(formatText(kChallengeFormat, withoutMarkup(engine::fieldText(friends().challengerName))));
    observe(kSecondTick, &UiFriendChallengePanel::timeDown);
}

/// In another app no second ticks, but the friend's half minute goes on.
void UiFriendChallengePanel::countTimeAway() { secondsLeft = std::min(secondsLeft, endTime - steadyTime()); }

void UiFriendChallengePanel::timeDown()
{
    // Started at 100, endTime is 131. If the count stood at 27 and the next tick comes at 121, 10
    // seconds are left, so 27 drops to 10 before the usual step.
    countTimeAway();
    timerPlate->setVisible(true);
    setText(getWidget<engine::Text>("txt_timer_receive"), TimeUtils::formatTime(--secondsLeft));
    // The count is lowered before it is drawn: the first tick shows 29, and the thirtieth shows 0
    // and refuses.
    if (secondsLeft <= 0)
        refuse();
}

void UiFriendChallengePanel::waitTimeDown()
{
    countTimeAway();
    // The count drops half a second after the tick, so the label below still shows the earlier
    // value. The first tick shows 30, and the withdrawal comes with the thirty-first.
    performDelay(0.5f, [this] {
        --secondsLeft;
        timerPlate->setVisible(true);
    });
    setText(getWidget<engine::Text>("txt_timer_from"), TimeUtils::formatTime(secondsLeft));
    if (secondsLeft <= 0)
        withdraw();
}

void UiFriendChallengePanel::accept()
{
    user().setCurrentBattleType(kFriendBattle);
    friends().requestReplyChallenge(kAccept);
    close();
}

void UiFriendChallengePanel::refuse()
{
    friends().requestReplyChallenge(kRefuse);
    close();
}

void UiFriendChallengePanel::withdraw()
{
    friends().requestCancelChallenge();
    close();
}
