#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

class UiTaskGuidePanel;

namespace engine {
class EventListener;
}

/// What the script hears when the player clicks a focused widget.
enum FocusType { kFocusTriggersNext = 0, kFocusFinishesGuide = 1 };

/// Points the hand for auto-play and the script, and tells the script what the player touches.
class AiAssistantManager : public engine::Ref, public Singleton<AiAssistantManager> {
public:
    /// The panel of the pointing hand; null while it is closed.
    static UiTaskGuidePanel* findHand();

    /// Marks the node until the player clicks it, and points at it. Null is ignored.
    void focusUiNode(engine::Node* node, int focusType);
    void focusUiWidget(engine::Widget* widget);
    void focusUiPosition(engine::Vec2 position);
    void clearFocus();

private:
    friend Singleton;
    AiAssistantManager();
    ~AiAssistantManager() override;
    void registerMessages();
    void onTopTouchEvent();
    static void onWidgetClicked(engine::Widget* widget);

    engine::RefPtr<engine::EventListener> clicks;
};
