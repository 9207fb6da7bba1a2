#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The chat of a main screen: a strip with the newest message, which opens the page.
// Not built yet.
class UiChatRoomComp : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomPanel.csb";

    void showBig(bool /*show*/) { }
    void setPrivateChat(int /*playerId*/, int /*camp*/, const std::string& /*name*/) { }
};
