#pragma once

#include "Game/Framework/UiComponent.h"

class ConfigData;
class UiAwardItem;
struct NewActivityConfig;

/// One step of an activity: its awards, how far the player is, and the one thing that he can do about it.
class UiActivityCommonItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityCommonItem.csb";
    enum activityState { kReceive, kExchange, kReceiveInvite, kForward, kNotReceivable, kReceived, kControls };

    void onInit() override;
    /// The activity's type.
    void setItemType(int type) { itemType = type; }
    /// The gifts for time online are counted by their place among the steps, from 0.
    void setActivityIndex(int index) { activityIndex = index; }
    /// Rows of recycled lists are given their step; for the others it is the one whose id follows the item index.
    void refreshUi(const ConfigData* record = nullptr);

    void updateItemState(activityState state);
    void updateAward(int cell, int type, int id, int count);
    void setTitle(const char* text);
    bool isReceived() const { return controls[kReceived]->isVisible(); }
    bool isExchanged() const;
    bool isBeInvited() const { return beInvited; }

private:
    activityState stateOf(const NewActivityConfig& step) const;
    void showProgress(const NewActivityConfig& step);
    void receive();
    void forward() const;

    int itemType = -1;
    int activityIndex = 0;
    int activityId = -1;
    bool beInvited = false;
    std::array<engine::Node*, kControls> controls {};
    std::array<UiAwardItem*, 6> awards {};
    engine::Text* txtTitle = nullptr;
    RichTextEx* txtProgress = nullptr;
};
