#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/FriendRecords.h"

/// A friend, an applicant or a stranger, with the buttons of the tab on which he stands.
class UiFriendItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/friendPanel/friendItem.csb";
    static constexpr float kEnterInterval = 0.2f; // seconds from row to row

    void onInit() override;
    void setType(int tab);
    /// Draws the row of its tab that stands at this index.
    void setPlayerIndex(int index);
    int getPlayerIndex() const { return playerIndex; }
    int getFriendIndex() const; // in the handler's list
    void setSelected(bool selected);
    bool isSelected() const { return selectedLook->isVisible(); }
    void playEnterAnimation();

private:
    void bindButtons();
    void showGift();
    void showPresence();
    void showRelation();

    void openChat() const;
    void giveGift();
    void receiveGift();

    std::array<engine::Node*, 3> controls {}; // by tab
    engine::Node* normalLook = nullptr;
    engine::Node* selectedLook = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtFighting = nullptr;
    engine::BitmapText* fntPeerage = nullptr;
    engine::Node* onlineMark = nullptr;
    engine::Text* txtOffline = nullptr;
    engine::Node* ownApplicationMark = nullptr; // among the applications
    engine::Node* askedMark = nullptr; // among the strangers
    engine::Widget* btnApprove = nullptr;
    engine::Widget* btnRefuse = nullptr;
    engine::Widget* btnAdd = nullptr;
    engine::Widget* btnGive = nullptr;
    engine::Widget* btnReceive = nullptr;
    engine::Widget* btnGiven = nullptr;

    int type = -1;
    int playerIndex = -1;
    FriendEntry entry { .playerId = -1 };
};
