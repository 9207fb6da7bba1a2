/*
 * Draws one player's row and carries out what its buttons ask for. setType() must come before
 * setPlayerIndex(), because the tab decides which list the index refers to. The row keeps a copy
 * of its entry, and the buttons act on the player id in it. Replies to applications go through the
 * open friend panel, which remembers acceptances, while gifts, applications and challenges go to
 * the friend handler.
 */
#include "Game/Ui/FriendPanel/UiFriendItem.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/FriendPanel/FriendLists.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/FriendPanel/UiFriendPanel.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kOfflineText = 545;
static constexpr int kTooManyText = 552;
static constexpr int kDeleteText = 554;
static constexpr int kGiveLimitFormat = 112, kReceiveLimitFormat = 186;
static constexpr int kGiftsOfDay = 10;
// Marks the delayed entrance on the row's root node, so that a redraw can cancel it.
static constexpr int kEnterTag = 1;

// --- What is done to a player. His place in the handler's lists is looked up at the moment of sending.

static bool checkRoomForFriend()
{
    const auto* panel = findOpenPanel<UiFriendPanel>();
    // Without an open friend panel there is no count to compare, and the check passes.
    const bool isFull = panel && panel->getMyFriendCount() >= FriendProcessor::kMaxFriends;
    if (isFull)
        showMessageWarn(kTooManyText);
    return !isFull;
}

static void reply(int playerId, bool isAccepted)
{
    // Only an acceptance needs room, so a refusal goes out even when the friend list is full.
    // Without an open panel nothing is sent.
    if (auto* panel = findOpenPanel<UiFriendPanel>(); panel && (!isAccepted || checkRoomForFriend()))
        panel->replyToApplication(playerId, isAccepted);
}

static void apply(int playerId)
{
    if (checkRoomForFriend())
        friends().requestApplyAdd(playerId);
}

static void askToDelete(int playerId)
{
    // The id is captured by value, because the row may be showing another player by the time the
    // question is answered.
    confirm(kDeleteText, [playerId] { friends().requestDeleteFriend(findFriendPosition(kFriendsTab, playerId)); });
}

static void challenge(int playerId)
{
    const auto send = [playerId] {
        // post() gets the address of the mode, and static storage keeps it valid after this
        // function returns.
        static constexpr DuelMode kMode = kDuelOutgoing;
        const int position = findFriendPosition(kFriendsTab, playerId);
        // He may have left the list while the question was open; then no panel opens and nothing
        // is sent.
        if (position < 0)
            return;
        // The panel subscribes to kDuelRequested in its onInit(), so it has to be open before the
        // message is posted, or its countdown would not start.
        openPanel(kUiFriendChallengePanel);
        friends().requestChallenge(position);
        post(kDuelRequested, &kMode);
    };
    if (contest().isWaittingContend())
        confirm(kLeaveContestText, send);
    else
        send();
}

// --- The row

/// Such a button lets the finger through to the row.
static bool isDisabledAt(const engine::Widget* button, engine::Vec2 point)
{
    return !button->isEnabled() && button->isVisibleInTree() && button->hitTest(point);
}

void UiFriendItem::onInit()
{
    // The order is that of FriendTab, because a tab number is used to choose among these nodes.
    bindAll(controls, { "node_friends_mine", "node_friends_applys", "node_friends_add" });
    bind(normalLook, "img_bg");
    bind(selectedLook, "img_bg_select");
    bind(imgHead, "img_head");
    bind(imgCamp, "img_camp");
    bind(txtName, "txt_name");
    bind(txtFighting, "txt_fighting");
    bind(fntPeerage, "fnt_peerage");
    bind(onlineMark, "txt_time_friends_mine_online");
    bind(txtOffline, "txt_time_friends_mine_offline");
    bind(ownApplicationMark, "txt_friend_apply_wait_reply_0");
    bind(askedMark, "txt_friend_add_wait_reply");
    bindButtons();
    setTapAction([this] {
        // A gift button is disabled once its request is sent. A tap there then falls through to
        // the row, and must not be taken for a tap on the player.
        if (!isDisabledAt(btnGive, getTouchEndPosition()) && !isDisabledAt(btnReceive, getTouchEndPosition()))
            UiTargetPlayerCroupPanel::ask(entry.playerId, imgHead);
    });
    setSelected(false);
}

void UiFriendItem::bindButtons()
{
    bindClick(btnApprove, "btn_approve", [this] { reply(entry.playerId, true); });
    bindClick(btnRefuse, "btn_refused", [this] { reply(entry.playerId, false); });
    bindClick(btnAdd, "btn_add", [this] { apply(entry.playerId); });
    bindClick("btn_del", [this] { askToDelete(entry.playerId); });
    bindClick("btn_challenge", [this] { challenge(entry.playerId); });
    bindClick("btn_chat", [this] { openChat(); });
    bindClick(btnGive, "btn_gift_send", [this] { giveGift(); });
    bindClick(btnReceive, "btn_gift_receive", [this] { receiveGift(); });
    bindClick(btnGiven, "btn_gift_done", [] { });
}

void UiFriendItem::setType(int tab)
{
    type = tab;
    showOneOf(controls, tab);
}

void UiFriendItem::setSelected(bool selected)
{
    selectedLook->setVisible(selected);
    normalLook->setVisible(!selected);
}

// This counts through the handler's whole list, whereas playerIndex counts only the rows its tab
// shows.
int UiFriendItem::getFriendIndex() const { return findFriendPosition(type, entry.playerId); }

void UiFriendItem::setPlayerIndex(int index)
{
    const std::vector<const FriendEntry*> listed = listFriends(type);
    const bool isListed = index >= 0 && index < std::ssize(listed);
    playerIndex = index;
    // The row is reused. An entrance still pending from an earlier drawing would make it visible
    // later, even if it has no entry now.
    getRootNode()->stopActionByTag(kEnterTag);
    getRootNode()->setVisible(isListed);
    if (!isListed)
        return;
    // Copied, because the listed pointers hold only until the list changes, while the buttons need
    // the entry long after that.
    entry = *listed[index];
    showPortrait(imgHead, entry.portrait);
    showFrame(imgCamp, g_CommonCampFlagsSmall[entry.camp]);
    setText(txtName, entry.name);
    setText(fntPeerage, entry.peerage);
    setText(txtFighting, HelperUtils::strFromInt(entry.fighting, 0));
    showGift();
    showPresence();
    showRelation();
    player().contentTips.friendRequests = 0;
}

void UiFriendItem::showGift()
{
    // A gift waiting to be received comes before one already given: with both flags at 1 the
    // receive button shows. The give button needs neither flag to be 1.
    engine::Widget* due = entry.isGiftWaiting == 1 ? btnReceive : entry.isGiftGiven == 1 ? btnGiven : btnGive;
    for (engine::Widget* button : { btnGive, btnReceive, btnGiven })
        button->setVisible(button == due);
    // An earlier request may have disabled this button, perhaps for another player, so each
    // drawing enables it again.
    due->setEnabled(true);
}

void UiFriendItem::showPresence()
{
    onlineMark->setVisible(entry.isOnline == 1);
    txtOffline->setVisible(entry.isOnline == 0);
    setText(txtOffline, HelperUtils::daysEplased(serverNow(), entry.lastOnline, true));
}

void UiFriendItem::showRelation()
{
    const bool isAsked = entry.relation == kWasAsked;
    // A stranger who has applied to the player gets the applications' buttons, so he can be
    // answered from the add tab: there kHasApplied shows controls[1], and other relations show
    // controls[2].
    showOneOf(controls, type == kAddFriendsTab && entry.relation == kHasApplied ? kApplicationsTab : type);
    // Marks and buttons of both nodes are set alike, since only the node chosen above is on show.
    setAllVisible({ ownApplicationMark, askedMark }, isAsked);
    setAllVisible({ btnApprove, btnRefuse, btnAdd }, !isAsked);
}

void UiFriendItem::playEnterAnimation()
{
    const auto enter = [this] {
        getRootNode()->setVisible(true);
        playUiAnimation("animation0", false);
    };
    // Row 0 enters at once. Row 3 stays hidden for 3 * 0.2 = 0.6 seconds and then enters.
    if (playerIndex <= 0)
        return enter();
    getRootNode()->setVisible(false);
    HelperUtils::performFuntionDelay(getRootNode(), enter, static_cast<float>(playerIndex) * kEnterInterval, kEnterTag);
}

void UiFriendItem::openChat() const
{
    if (entry.isOnline == 0)
        return showMessageWarn(kOfflineText);
    // The chat belongs to the main panel, so the friend panel closes after handing it over. Either
    // step is skipped when its panel is not open.
    if (auto* main = findOpenPanel<UiMainPanel>())
        main->setPrivateChat(entry.playerId, entry.playerId, std::string(engine::fieldText(entry.name)));
    if (auto* panel = findOpenPanel<UiFriendPanel>())
        panel->closeWithAniamtionIfPosssible();
}

void UiFriendItem::giveGift()
{
    // At a count of 9 the tenth gift still goes out; at 10 the player only gets the warning.
    if (player().getCounter(kCounterFriendGiftsGiven) >= kGiftsOfDay)
        return showMessageWarnFormat(kGiveLimitFormat, kGiftsOfDay);
    friends().requestFriendGiftGive(entry.playerId);
    // Stays disabled until the row is drawn again, so that a second tap cannot send the request
    // twice.
    btnGive->setEnabled(false);
}

void UiFriendItem::receiveGift()
{
    // Receiving has a counter of its own, so gifts given do not use up those that may be received.
    if (player().getCounter(kCounterFriendGiftsReceived) >= kGiftsOfDay)
        return showMessageWarnFormat(kReceiveLimitFormat, kGiftsOfDay);
    friends().requestFriendGiftReceive(entry.playerId);
    // The panel redraws its rows after the answer, even a failed one, and showGift() then enables
    // the button again.
    btnReceive->setEnabled(false);
}
