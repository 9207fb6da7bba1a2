#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiPeerageTaskGuideItem;
class UiRecommanAndDailyTaskGuideItem;

/// Always shows something to do: a daily task and one for the peerage. After a while without a touch a hand points at
/// the more urgent one.
class UiTaskGuideComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/mainPanel/nodeTaskGuide.csb";

    void onInit() override;
    void showDailyTaskGuide(bool show);
    void refreshDailyTaskComponent();
    void refreshHands();

private:
    void onTouchAnywhere();
    void onSecond();
    void onDailyTasksChanged() { refreshDailyTaskComponent(); }
    void hideHand();
    engine::Node* findTarget() const;

    UiBindComponent* hand = nullptr;
    UiRecommanAndDailyTaskGuideItem* dailyItem = nullptr;
    UiPeerageTaskGuideItem* peerageItem = nullptr;
    int ticks = 0;
};
