/*
 * Shows friends, applications and suggested or found players in one list of reused rows.
 * selectTab() only sends a request; the rows change when the answer arrives, through
 * doRefreshFriend() or refreshFriendFindList(). Both draw for currentTab as it stands at that
 * moment, not as it stood when the request was sent. Three things are carried between calls:
 * jumpsToTop from a change of tab to the next redraw, friendCount for the heading, and acceptedIds
 * from an acceptance to its answer.
 */
#include "Game/Ui/FriendPanel/UiFriendPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Ui/FriendPanel/FriendLists.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/FriendPanel/UiFriendItem.h"
#include "Game/Ui/Screen.h"

#include <bit>

static const RegisterUi<UiFriendPanel> kRegistration(kUiFriendPanel);

static constexpr int kRepliedText = 540, kReplyFailedText = 541;
static constexpr int kGiftReceivedText = 548, kGiftFailedText = 549;
static constexpr int kNoNameText = 553;
static constexpr uint8_t kIdleCaption = 158; // opacity
static constexpr int kRowsInView = 5;

void UiFriendPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiFriendPanel::bindMembers()
{
    bindClose();
    bindTabs(tabs, { "btn_friends", "btn_apply_friends", "btn_add_friends" }, [this](int tab) {
        selectTab(tab);
        beginWait();
    });
    bindAll(captions, { "txt_btn_friend", "txt_btn_apply", "txt_btn_add" });
    bindList(rows, "list_items", [this](UiFriendItem* row, int index) {
        // The type must be set first, because setPlayerIndex() looks the index up in the list of
        // that tab.
        row->setType(currentTab);
        row->setPlayerIndex(index);
    });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bind(emptyNote, "img_no_friends");
    emptyNote->setVisible(false);
    bindSearch();
    refreshTips();
    // Freshly bound widgets start on the first tab, and acceptances still waiting for an answer
    // are forgotten.
    currentTab = kFriendsTab;
    jumpsToTop = true;
    acceptedIds.clear();
}

void UiFriendPanel::onShow()
{
    selectTab(currentTab);
    // Requested whatever the tab, because the mark on the applications button is worked out from
    // this list.
    friends().requestFriendApplyList();
    observe(kFriendsArrived, &UiFriendPanel::refreshFriendList);
    observeAnswer(kFoundFriendsArrived, &UiFriendPanel::refreshFriendFindList);
    observeAnswer(kFriendApplied, &UiFriendPanel::friendAddSuccess);
    observe(kFriendGiftGiven, &UiFriendPanel::doRefreshFriend);
    observe(kFriendGiftReceived, &UiFriendPanel::recvGiftResult);
    observe(kFriendDeleted, &UiFriendPanel::friendDeleteSuccess);
    observe(kFriendReplied, &UiFriendPanel::replyFriendAdd);
    observe(kDuelAnswered, &UiFriendPanel::requestChallengeResponse);
    beginWait();
}

void UiFriendPanel::onHide() { currentTab = kFriendsTab; } // each showing begins with it

void UiFriendPanel::onClose() { editSearch->closeKeyboard(); }

void UiFriendPanel::selectTab(int tab)
{
    if (!getRootNode())
        return;
    tabs->select(tab);
    for (int i = 0; i < std::ssize(captions); ++i)
        captions[i]->setOpacity(i == tab ? 255 : kIdleCaption);
    if (tab == kAddFriendsTab) {
        friends().requestRecommendFriends();
    } else if (tab == kFriendsTab || tab == kApplicationsTab) {
        tab == kFriendsTab ? friends().requestFriendList() : friends().requestFriendApplyList();
        clearSearch();
        editSearch->closeKeyboard();
    }
    // The |= keeps a jump that is still pending. Going from tab 0 to 1 sets it, and choosing 1
    // again before the answer does not cancel it.
    jumpsToTop |= std::exchange(currentTab, tab) != tab;
}

// --- The search

void UiFriendPanel::bindSearch()
{
    bind(searchBar, "img_input_frame");
    bindEditBox(editSearch, "edit_search");
    // Changes to the text come back through editBoxTextChanged().
    editSearch->setDelegate(this);
    bindClick("btn_search", [this] { search(); });
    bindClick("btn_refresh", [] { friends().requestRecommendFriends(); });
    bindClick(btnClear, "btn_clear", [this] { clearSearch(); });
    clearSearch();
}

void UiFriendPanel::clearSearch()
{
    btnClear->setVisible(false);
    setText(editSearch, "");
    // This has to match the emptied field; otherwise typing the same name again would be taken for
    // no change.
    lastSearch.clear();
}

void UiFriendPanel::editBoxTextChanged(engine::EditBox*, const std::string& text)
{
    // A repeated report of the same text is dropped, so that it does not send another request.
    if (!getRootNode() || text == lastSearch)
        return;
    btnClear->setVisible(!text.empty());
    // Typing brings fresh recommendations, not matches. A name is looked up only when search() is
    // called.
    friends().requestRecommendFriends();
    lastSearch = text;
}

void UiFriendPanel::search() const
{
    if (editSearch->getString().empty())
        showMessageWarn(kNoNameText);
    else
        friends().requestFriendFind(editSearch->getString().c_str());
}

// --- The list

int UiFriendPanel::getFriendCount(int tab)
{
    const auto count = static_cast<int>(listFriends(tab).size());
    // Only the friends tab may set this number, or the heading would show the size of another
    // list.
    if (tab == kFriendsTab)
        friendCount = count;
    return count;
}

void UiFriendPanel::refreshList(int tab)
{
    // One redraw uses up the jump; those after it take the plain setCount() until the tab or the
    // search results change.
    if (std::exchange(jumpsToTop, false))
        rows->setCountFromTop(getFriendCount(tab));
    else
        rows->setCount(getFriendCount(tab));
}

void UiFriendPanel::redrawRows() const
{
    // Rows hold copies of their entries, and setting the same index again makes them read the
    // handler's list afresh.
    for (UiFriendItem* row : rows->getVisibleRows())
        row->setPlayerIndex(row->getPlayerIndex());
}

/// Nothing can be tapped until the last has come.
void UiFriendPanel::playRowsEntering()
{
    const std::vector<UiFriendItem*> entering = rows->getVisibleRows();
    // Without rows there is no entrance to wait for, so a wait begun with the request ends here.
    if (entering.empty())
        return endWait();
    beginWait();
    // From the top of the list, four rows block input for 4 * 0.2 = 0.8 seconds. The last of them
    // starts at 0.6, which leaves it 0.2 to come in.
    performDelay(static_cast<float>(entering.size()) * UiFriendItem::kEnterInterval, [] { endWait(); });
    for (UiFriendItem* row : entering)
        row->playEnterAnimation();
}

void UiFriendPanel::fitListTo(std::string_view area)
{
    rows->getListView()->setContentSize(getWidget(area)->getContentSize());
}

void UiFriendPanel::showFriendCount()
{
    setText(getWidget<engine::Text>("txt_frends_count"), formatted("%d/%d", friendCount, FriendProcessor::kMaxFriends));
}

void UiFriendPanel::refreshTips()
{
    // Entries with kWasAsked stand on the same tab, but they do not light the mark.
    getWidget("img_apply_tip")
        ->setVisible(std::ranges::any_of(
            listFriends(kApplicationsTab), [](const FriendEntry* entry) { return entry->relation == kHasApplied; }));
    getWidget("img_mine_tip")->setVisible(RedDotManager::getInstance()->isFriendStrenthTipsActived());
}

// --- Answers

void UiFriendPanel::refreshFriendList()
{
    // Only the arrival of a list plays the entrance. The answer to a given gift calls
    // doRefreshFriend() directly and redraws without it.
    doRefreshFriend();
    playRowsEntering();
}

void UiFriendPanel::doRefreshFriend()
{
    endWait();
    const bool isFriends = currentTab == kFriendsTab;
    if (isFriends || currentTab == kApplicationsTab) {
        fitListTo(isFriends ? "layout_list_size_friend" : "layout_list_size_normal");
        searchBar->setVisible(false);
        emptyNote->setVisible((isFriends ? friends().friends : friends().applicants).count == 0);
        getWidget("txt_no_friends")->setVisible(isFriends);
        getWidget("txt_no_friends_apply")->setVisible(!isFriends);
    } else {
        // The size of the list and the search bar on the add tab are left to
        // refreshFriendFindList().
        emptyNote->setVisible(false);
    }
    refreshList(currentTab);
    if (isFriends)
        showFriendCount();
    refreshTips();
}

void UiFriendPanel::refreshFriendFindList()
{
    emptyNote->setVisible(false);
    fitListTo("layout_list_size_invite");
    searchBar->setVisible(true);
    // Each answer brings another set of players, so the old scroll position means nothing even if
    // the tab is the same.
    jumpsToTop = true;
    refreshList(currentTab);
    refreshTips();
    // The player may have turned to another tab while the answer travelled, and then no entrance
    // is played.
    if (currentTab == kAddFriendsTab)
        playRowsEntering();
}

void UiFriendPanel::friendAddSuccess()
{
    redrawRows();
    refreshTips();
}

void UiFriendPanel::recvGiftResult(const S2CFriendGift& gift)
{
    if (gift.result == 0) {
        // Reads the bytes of the gift answer as a common award record. This compiles only while
        // both types have the same size and are trivially copyable.
        const auto awards = std::bit_cast<S2CCommonAwardResult>(gift);
        showAwardTips(&awards);
        showMessageWarn(kGiftReceivedText);
    } else if (gift.result == 1) {
        showMessageWarn(kGiftFailedText);
    }
    redrawRows(); // a refused gift can be asked for again
    refreshTips();
}

/// The rows above the gap stay where they are when it opens near the top; else those below it do.
void UiFriendPanel::friendDeleteSuccess(const S2CFriendOperation& operation)
{
    engine::ListView* list = rows->getListView();
    // Position, row height and scroll offset must be read before the entry and its row are gone.
    const int position = friends().getFriendItemIndexById(operation.playerId);
    const float rowHeight = list->getItem(0) ? list->getItem(0)->getContentSize().height : 0;
    const engine::Vec2 before = list->getInnerContainerPosition();
    friends().updateDelFriendData(operation.playerId);
    // Counted before the tab is checked, so that friendCount and the heading are right even when
    // the rows are not redrawn.
    getFriendCount(kFriendsTab);
    showFriendCount();
    if (currentTab != kFriendsTab) // he has turned to another while the answer travelled
        return;
    rows->setCount(friendCount);
    emptyNote->setVisible(friendCount == 0);
    if (friendCount < kRowsInView)
        return;
    // The container's y is lowest at the top of the list and 0 at its end: 800 of rows in a view
    // of 500 gives -300. When all rows fit, the limit is 0.
    const float atTop = std::min(0.0f, list->getContentSize().height - list->getInnerContainerSize().height);
    // Take nine rows of 100 in a view of 500, scrolled to y = -200, which is 200 from the top at
    // -400. When row 2 goes, the top becomes -300 and y becomes -100, still 200 from it. For
    // position 5 or later, y stays at -200, which keeps the distance from the end.
    const float y = before.y + (position < kRowsInView ? rowHeight : 0);
    list->setInnerContainerPosition({ before.x, std::clamp(y, atTop, 0.0f) });
}

void UiFriendPanel::replyToApplication(int playerId, bool isAccepted)
{
    enum { kAccept, kRefuse };
    const int position = findFriendPosition(kApplicationsTab, playerId);
    if (position < 0) // he applied after that list had come
        return friends().requestFriendApplyList();
    // Kept until the answer comes, when replyFriendAdd() has to know whether the player has gained
    // a friend.
    if (isAccepted)
        acceptedIds.push_back(playerId);
    friends().requestReplyAdd(position, isAccepted ? kAccept : kRefuse);
}

void UiFriendPanel::replyFriendAdd(const S2CFriendOperation& operation)
{
    // The id is erased after a failure too, so that a later refusal of the same player is not
    // counted as an acceptance.
    const bool wasAccepted = std::erase(acceptedIds, operation.playerId) > 0;
    if (operation.result == 0) {
        friends().requestFriendApplyList();
        if (currentTab == kAddFriendsTab) {
            friends().requestRecommendFriends();
        } else if (currentTab == kApplicationsTab) {
            // The friend list is not requested here, so the heading is adjusted by hand: 12
            // becomes 13 after an acceptance and stays 12 after a refusal.
            friendCount += wasAccepted ? 1 : 0;
            showFriendCount();
            friends().requestFriendApplyList();
        }
        showMessageWarn(kRepliedText);
    } else if (operation.result == 1) {
        showMessageWarn(kReplyFailedText);
    }
    refreshTips();
}

void UiFriendPanel::requestChallengeResponse(const S2CDuelAnswer& answer)
{
    enum { kOffline = 1, kBusy };
    // Either answer ends the wait for the friend, so the countdown panel is closed. Other answers
    // leave it open here.
    if (answer.answer == kOffline || answer.answer == kBusy)
        closePanel(kUiFriendChallengePanel);
    refreshTips();
}
