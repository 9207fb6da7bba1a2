#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiConvoyGroupPlayerPortrait;
struct GroupMemberMain;

/// One of the five places of the player's convoy group.
class UiConvoyGroupPlayerItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyGroupPlayerItem.csb";

    void onInit() override;
    void bindInfo(const GroupMemberMain& member);
    /// Whether the member is on the road, and for how long.
    void refreshTimer();
    void setClickEvent(std::function<void(UiConvoyGroupPlayerItem*)> callback) { onClick = std::move(callback); }

private:
    void askToKickOut() const;

    int memberId = -1;
    std::function<void(UiConvoyGroupPlayerItem*)> onClick;
    UiConvoyGroupPlayerPortrait* portrait = nullptr;
    std::array<engine::Text*, 3> txtMeans {};
    engine::Color meansColor; // the layout's
    engine::Node* txtIdle = nullptr;
    engine::Node* txtConvoying = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Node* imgSelf = nullptr;
    engine::Node* imgLeader = nullptr;
    engine::Widget* btnKickOut = nullptr;
};
