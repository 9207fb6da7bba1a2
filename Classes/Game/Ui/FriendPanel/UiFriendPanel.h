/*
 * Declares a tabbed panel whose tabs share one list, one note for an empty list and one search
 * box. The panel is itself the delegate of that box, so typed text comes back to it through
 * editBoxTextChanged. The private handlers below take the server's records, and refreshList works
 * on the tab it is given.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/FriendRecords.h"
#include "engine/widget/TextInputs.h"

// A forward declaration is enough here, because the list is held by pointer.
class UiFriendItem;

/// The player's friends, who asks to be one, and whom he could ask.
class UiFriendPanel : public UiTemplate, public engine::EditBox::Delegate {
public:
    void selectTab(int tab); // a FriendTab
    // Returns the stored number without counting, so it is 0 until the panel has set it.
    int getMyFriendCount() const { return friendCount; }
    void replyToApplication(int playerId, bool isAccepted);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onHide() override;
    void onClose() override;

private:
    void bindSearch();
    void clearSearch();
    void editBoxTextChanged(engine::EditBox* box, const std::string& text) override;
    void search() const;

    int getFriendCount(int tab);
    void refreshList(int tab);
    void redrawRows() const;
    void playRowsEntering();
    void fitListTo(std::string_view area);
    void showFriendCount();
    void refreshTips();

    void refreshFriendList();
    void refreshFriendFindList();
    void friendAddSuccess();
    void doRefreshFriend();
    void recvGiftResult(const S2CFriendGift& gift);
    void friendDeleteSuccess(const S2CFriendOperation& operation);
    void replyFriendAdd(const S2CFriendOperation& operation);
    void requestChallengeResponse(const S2CDuelAnswer& answer);

    UiTabs* tabs = nullptr;
    std::array<engine::Node*, 3> captions {};
    UiList<UiFriendItem>* rows = nullptr;
    engine::Node* emptyNote = nullptr;
    engine::Node* searchBar = nullptr;
    engine::EditBox* editSearch = nullptr;
    engine::Widget* btnClear = nullptr;

    // -1 is no index of the captions: no tab is current until one is selected.
    int currentTab = -1;
    int friendCount = 0;
    bool jumpsToTop = true;
    std::string lastSearch;
    std::vector<int> acceptedIds; // whose answers travel: these don't tell an acceptance from a refusal
};
