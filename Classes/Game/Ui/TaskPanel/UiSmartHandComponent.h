#pragma once

#include "Game/Assistance/SmartHandManager.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/Message.h"

struct TaskGuideStep;

inline constexpr Message<> kSmartHandTapped { 567 }; // on an action that has no help

/// Suggests what to do next on the world map: the open peerage tasks take turns in one line, and a tap explains.
class UiSmartHandComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/newGuidePanel/smartHandItem.csb";

    void onInit() override;
    void powerOnGuide();
    void powerOffGuide();
    void buildActionList();
    void tryGuideNextItem();
    void buildUi();
    void triggerGuide();

private:
    void refreshTimer();
    void onGuideStepped(const TaskGuideStep& done);
    void onClickedClose();
    const SmartHandAction* getCurrent() const;

    engine::Node* nodeInfo = nullptr;
    RichTextEx* txtDetail = nullptr;
    engine::Node* imgCloseTips = nullptr;
    engine::Widget* layoutClose = nullptr;

    std::vector<SmartHandAction> actions;
    int currentIndex = -1;
    int lastBuildTime = -1;
    bool isPowered = false;
};
