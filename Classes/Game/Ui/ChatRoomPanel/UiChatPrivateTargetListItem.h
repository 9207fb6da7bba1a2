/*
 * Declares the list row for a private chat partner, which keeps the id and name it was loaded
 * with, and the pool that such rows come from.
 */
#pragma once

#include "Game/Ui/Common/Cells/RowPool.h"

/// Somebody whom the player may write to in private.
class UiChatPrivateTargetListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomPrivateTargetListItem.csb";
    using ClickEvent = std::function<void(int playerId, const std::string& name)>;

    void onInit() override;
    // Dropping the handler releases what it captured and keeps an unused row from calling its
    // former owner.
    void onGivenBack() { onClick = nullptr; }

    void loadData(int id, const std::string& name);
    void setSelected(bool isSelected);
    void setClickEvent(ClickEvent callback) { onClick = std::move(callback); }
    int getPlayerID() const { return playerId; }

private:
    engine::Node* imgSelected = nullptr;
    engine::Text* txtName = nullptr;
    int playerId = -1;
    std::string playerName;
    ClickEvent onClick;
};

class UiChatPrivateTargetListItemCache
    : public RowPool<UiChatPrivateTargetListItemCache, UiChatPrivateTargetListItem, 5> { };
