#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/Message.h"

class UiChatRoomCompBigPage;

/// The menu beside another player's message.
class UiChatRoomCompOperatePanel : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomListPanel.csb";
    enum Option { kViewHeroes = 0, kAddFriend = 1, kTalkInPrivate = 2, kFreeze = 3, kMention = 4 };

    void onInit() override;
    /// It never counts as shown, so that each show() begins with an empty list.
    void onShow() override;

    void setOwner(UiChatRoomCompBigPage* owner) { page = owner; }
    void setPlayer(int id, int camp, std::string name);
    void pushBackListItem(Option option);
    float getHeight() const;

private:
    void choose(Option option, const engine::Node* button);
    void viewHeroes(const engine::Node* button) const;
    void addFriend() const;

    UiChatRoomCompBigPage* page = nullptr;
    engine::ListView* list = nullptr;
    engine::Widget* background = nullptr;
    float optionHeight = 0;

    int playerId = -1;
    int playerCamp = 0;
    std::string playerName;
};

inline constexpr Message<> kChatMenuDone { 234 }; // the page hides the menu
