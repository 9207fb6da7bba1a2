#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/widget/RichText.h"

/// The strip with the newest message.
class UiChatRoomCompSmallPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/chatRoom/chatRoomSmallPage.csb";

    void onInit() override;
    void refresh();
    void onAddRefreshList();
    /// From now on the strip is a banner that slides in with each message. It keeps the size of its layout.
    void setBgSize(engine::Size);

private:
    void putLabelOn(engine::Node* background);
    void slideBannerIn();

    engine::Widget* strip = nullptr;
    engine::Widget* banner = nullptr;
    engine::RefPtr<engine::RichText> label;
};
