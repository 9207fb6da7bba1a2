/*
 * Runs the message half of the chat page: the tabs, the rows, the menu of a row and the touches
 * that fall elsewhere. A stored message reaches an open page through onAddRefreshList; refresh
 * then drops the rows whose messages are gone, adds and fills rows, and restores the reading
 * position. Messages are kept newest first and rows oldest first, so the two are walked in
 * opposite directions. The rows are borrowed from a shared pool and go back to it in the
 * destructor.
 */
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompBigPage.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomCompOperatePanel.h"
#include "Game/Ui/Common/Boxes/CommunityGroup.h"
#include "Game/Ui/Screen.h"

UiChatRoomCompBigPage::~UiChatRoomCompBigPage()
{
    // The recorder's callback holds a bare pointer to this page, so it has to go before the page
    // does.
    VoiceChat::getInstance()->removeCallBacks(this);
    // The box is held weakly and may be gone already; if it is not, it must stop calling this
    // delegate.
    if (input)
        input->setDelegate(nullptr);
    rowPool->giveBackFrom(rows, 0);
    targetPool->giveBackFrom(targetRows, 0);
}

void UiChatRoomCompBigPage::onInit()
{
    bindMessages();
    bindInput();
    bindPartner();
    bindClick("btn_qq", joinCommunityGroup)->setVisible(GameOptions::GetInst()->groupEntryEnabled);
    bindClick("touch", [this] { onOutsideClicked(); }, kNoSound);

    observe(kChatStored, &UiChatRoomCompBigPage::onAddRefreshList);
    observe(kSecondTick, &UiChatRoomCompBigPage::onTimerSec);
    observe(kChatMenuDone, &UiChatRoomCompBigPage::onHideOperatePanel);
    observe(kClipTooShort, &UiChatRoomCompBigPage::onVoiceTooShort);
    observe(kScreenTouched, &UiChatRoomCompBigPage::onTopTouchEvent);
}

void UiChatRoomCompBigPage::bindMessages()
{
    for (int i = 0; Tab & tab : tabs) {
        bindClick(tab.area, formatted("%s_%d", "layout_channel", i), [this, i] { setChannel(i); });
        tab.normal = tab.area->findByName("img_channel_normal");
        tab.selected = tab.area->findByName("img_channel_selected");
        ++i;
    }
    bindClick(background, "bg", [this] { onHideOperatePanel(); }, kNoSound);
    bindClick(menuShade, "bgHide", [this] { onHideOperatePanel(); }, kNoSound);
    bindPart(menu, "operatePanel");
    menu->setOwner(this);
    // Needs the shade and the menu, which are bound just above.
    onHideOperatePanel();

    bind(messageList, "list_talk");
    messageList->removeAllItems();
    HelperUtils::enableListViewScrollBar(messageList);
    rowPool = UiChatRoomMessageListItemCache::getInstance();
}

void UiChatRoomCompBigPage::onShow()
{
    UiBindComponent::onShow();
    input->setString("");
    onHideOperatePanel();
    // Zero lets the first tap outside close the page, whatever was typed the last time.
    lastEditTime = 0;
}

void UiChatRoomCompBigPage::onHide()
{
    UiBindComponent::onHide();
    hideVoicePictures();
    onHideOperatePanel();
}

// --- The messages

void UiChatRoomCompBigPage::setChannel(int chosen)
{
    channel = chosen >= 0 && chosen < ChatManager::kChannels ? chosen : kChatWorld;
    // Saved so that showBig can reopen the page on this tab.
    user().setChatChannel(channel);
    for (int i = 0; const Tab& tab : tabs) {
        const bool isChosen = i++ == channel;
        tab.area->setEnabled(!isChosen);
        if (tab.normal && tab.selected)
            showOneOf(std::array { tab.normal, tab.selected }, isChosen);
    }
    refresh();
    scrollToNewest();
    onHideOperatePanel();
}

/// A closed page catches up when it opens.
void UiChatRoomCompBigPage::onAddRefreshList()
{
    if (isInView())
        refresh();
}

void UiChatRoomCompBigPage::refresh()
{
    static constexpr float kNearTheEnd = -216; // who reads further up is left in peace
    // Measured before the rows change, since the distance from the top is what has to hold for a
    // reader.
    float fromTop = rows.empty() ? 0 : HelperUtils::getListViewPositionToTop(messageList).y;
    // While that scroll runs the list is not yet near the end, so the position alone would leave
    // it stuck halfway.
    const bool isOnItsWay = isFollowing && messageList->isAutoScrolling(); // several messages came at once
    fromTop -= removeForgottenRows();
    showMessages();
    messageList->doLayout();
    // The position that puts the first row at the top of the view; 0 shows the last row. With a
    // view of 500 and rows of 800 it is -300. A reader 120 from the top gets -180, which is above
    // -216, so the list scrolls to the newest; one at 50 gets -250 and stays.
    const float top = std::trunc(messageList->getContentSize().height - messageList->getInnerContainerSize().height);
    const float y = std::min(std::max(top + fromTop, top), 0.0f);
    messageList->setInnerContainerPosition({ 0, y });
    if (y > kNearTheEnd || isOnItsWay)
        scrollToNewest();

    showPartner();
    buildChatList();
}

void UiChatRoomCompBigPage::scrollToNewest()
{
    static constexpr float kSeconds = 1;
    messageList->scrollToBottom(kSeconds);
    isFollowing = true;
}

/// All tabs but the system's show everything; they only choose where a text goes.
static const ChatManager::Messages& messagesOf(int channel)
{
    return ChatManager::getInstance()->getMessages(channel == kChatSystem ? kChatSystem : kChatWorld);
}

/// The first rows go whose messages are no longer kept: the others stay with theirs. Returns the height that went above
/// them.
float UiChatRoomCompBigPage::removeForgottenRows()
{
    const ChatManager::Messages& messages = messagesOf(channel);
    const auto isShown = [](const UiChatRoomMessageListItem* row, const ChatroomMessage& message) {
        return row->getMessage() == message;
    };
    float height = 0;
    // Moves on until all rows from here match the oldest kept messages in order. Rows A, B, C
    // against messages B, C, D stop at B: A's height is returned, and D gets its row in
    // showMessages. If nothing matches, the walk ends at rows.end(), where the empty range
    // matches.
    auto first = rows.begin(); // that stays
    for (; std::mismatch(first, rows.end(), messages.rbegin(), messages.rend(), isShown).first != rows.end(); ++first)
        height += (*first)->getContentSize().height;
    // Keeps the index on the same message; it turns negative if that row itself goes.
    menuRow -= static_cast<int>(first - rows.begin());
    const auto kept = static_cast<size_t>(rows.end() - first);
    // giveBackFrom takes the tail, so the rows to drop are turned to the end while the kept ones
    // stay in order.
    std::rotate(rows.begin(), first, rows.end());
    rowPool->giveBackFrom(rows, kept);
    return kept > 0 ? height : 0;
}

void UiChatRoomCompBigPage::showMessages()
{
    const ChatManager::Messages& messages = messagesOf(channel);
    // After removeForgottenRows there are no more rows than messages, so the filling loop below
    // cannot run past the last message.
    while (rows.size() < messages.size()) {
        UiChatRoomMessageListItem* row = rows.emplace_back(rowPool->fetchItem());
        // Binds the row and not its index, which shifts when older rows go.
        row->setClickedEvent([this, row] { onRowClicked(row); });
        messageList->appendItem(row);
    }
    for (auto message = messages.rbegin(); UiChatRoomMessageListItem * row : rows)
        row->setMessage(*message++);
}

// --- The menu of a row

void UiChatRoomCompBigPage::onRowClicked(const UiChatRoomMessageListItem* row)
{
    playSound(kClickSound);
    // The index in the list also serves for rows, as both are filled in the same order.
    const int index = messageList->getIndex(row), sender = row->getPlayerID();
    if (menu->getBoundNode()->isVisible() && index == menuRow)
        onHideOperatePanel();
    else if (sender > 0 && sender != player().role.playerId)
        showOperatePanel(index, true);
}

void UiChatRoomCompBigPage::showOperatePanel(int row, bool show)
{
    using Menu = UiChatRoomCompOperatePanel;
    if (show && (row < 0 || row >= std::ssize(rows)))
        return;
    menuShade->setVisible(show);
    // Shown before it is filled, because the menu's onShow empties its list.
    menu->setVisible(show);
    if (!show)
        return;
    // Stays set after hiding, which is why onRowClicked also asks whether the menu is visible.
    menuRow = row;
    for (const Menu::Option option : { Menu::kViewHeroes, Menu::kAddFriend, Menu::kTalkInPrivate, Menu::kMention })
        menu->pushBackListItem(option);
    menu->setPlayer(rows[row]->getPlayerID(), rows[row]->getPlayerCamp(), rows[row]->getPlayerName());

    engine::Vec2 place = background->toNodeSpace(rows[row]->getOperatePosition());
    const float half = menu->getHeight() / 2; // a row at the edge would take some options off the screen
    // With a menu 200 high on a background of 800, y is held between 100 and 700. The height is
    // final only after all options are pushed.
    place.y = std::min(std::max(place.y, half), background->getContentSize().height - half);
    menu->getBoundNode()->setPosition(place);
}

// --- Touches elsewhere

/// The tap that puts the keyboard away leaves the page open. It may end in the next second.
void UiChatRoomCompBigPage::onOutsideClicked() const
{
    // If the last edit was at second 100, a tap at 101 is ignored and one at 102 closes the page.
    if (serverNow() > lastEditTime + 1)
        showChatPageOfStage(false);
}

void UiChatRoomCompBigPage::onTopTouchEvent(const engine::Vec2& place)
{
    const auto isOn = [place](engine::Node* node) { return HelperUtils::getNodeWorldRect(node).containsPoint(place); };
    // From now on a moving list was thrown by the player, and refresh must not take it for its own
    // scroll.
    if (isOn(messageList))
        isFollowing = false;
    if (targetBox->isVisible())
        foldTargetsSoon();
    // The picker's own button closes it by its click, which would otherwise open it again.
    if (facePicker->isVisible() && !isOn(facePicker) && !isOn(btnFaces))
        facePicker->setVisible(false);
}
