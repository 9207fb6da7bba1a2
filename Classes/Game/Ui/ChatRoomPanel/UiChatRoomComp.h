#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiChatRoomCompBigPage;
class UiChatRoomCompSmallPage;

/// The chat of a main screen: a strip with the newest message, which opens the page.
class UiChatRoomComp : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomPanel.csb";

    void onInit() override;
    /// Nothing while the page slides in or out.
    void showBig(bool show);
    /// Opens the page for a private talk with this player.
    void setPrivateChat(int playerId, int camp, const std::string& name);
    void refresh();
    void setSmallPageSize(engine::Size size);

private:
    UiChatRoomCompSmallPage* strip = nullptr;
    UiChatRoomCompBigPage* page = nullptr;
};

/// Asks the main screen of the city or of the map; nothing in other stages.
void showChatPageOfStage(bool show);
/// Ends the rows that the pages share, with the game.
void purgeChatRows();
