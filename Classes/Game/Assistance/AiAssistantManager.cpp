/*
 * Points the guide panel's hand at a node, widget or position, and passes the player's touches and
 * clicks on to the assistant script. focusUiNode leaves a text such as "focusType:1" on the node;
 * when a click on that widget is announced, onWidgetClicked reads the text back, calls the script
 * function that fits and removes it. While the guide panel is closed no hand moves, but the mark
 * is set all the same. The constructor registers for both kinds of message and the destructor
 * takes both back.
 */
#include "Game/Assistance/AiAssistantManager.h"

#include "Game/Assistance/LuaScriptEngine.h"
#include "Game/Assistance/SimulatedTouch.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

#include <cstdlib>

static void tellScript(const char* function)
{
    LuaScriptEngine::getInstance()->callLuaFunc(kAssistantScript, function);
}

AiAssistantManager::AiAssistantManager() { registerMessages(); }

AiAssistantManager::~AiAssistantManager()
{
    // The observer was registered with this object and one of its methods, so it must not outlive
    // the object.
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    engine::Director::getInstance()->getEventDispatcher()->removeListener(clicks);
}

// --- Pointing

UiTaskGuidePanel* AiAssistantManager::findHand() { return findOpenPanel<UiTaskGuidePanel>(kUiTaskGuidePanel); }

void AiAssistantManager::focusUiNode(engine::Node* node, int focusType)
{
    if (!node)
        return;
    node->setUserObject(engine::TextObject::create(formatted("focusType:%d", focusType)));
    // A widget only gets the hand, while any other node is also touched at its centre by
    // focusUiPosition.
    if (auto* widget = dynamic_cast<engine::Widget*>(node))
        focusUiWidget(widget);
    else
        focusUiPosition(centreOf(node));
}

void AiAssistantManager::focusUiWidget(engine::Widget* widget)
{
    if (UiTaskGuidePanel* hand = findHand(); hand && widget)
        hand->showHand(centreOf(widget), true);
}

void AiAssistantManager::focusUiPosition(engine::Vec2 position)
{
    // A widget follows one finger: if this one stayed, the click after it would be ignored.
    sendSimulatedTouch(engine::TouchPhase::Began, kFocusTouchId, position);
    sendSimulatedTouch(engine::TouchPhase::Cancelled, kFocusTouchId, position);
    if (UiTaskGuidePanel* hand = findHand())
        hand->showHand(position, true);
}

void AiAssistantManager::clearFocus()
{
    if (UiTaskGuidePanel* hand = findHand())
        hand->clearFocus();
}

// --- What the script hears

void AiAssistantManager::registerMessages()
{
    MessageCenter::sharedMessageCenter()->addObserver(this, &AiAssistantManager::onTopTouchEvent, kScreenTouched);
    // The handler is static, so the listener captures nothing. It is kept in a member because the
    // destructor needs it to unregister.
    clicks = engine::CustomListener::create(
        engine::kWidgetClickedEvent, [](void* widget) { onWidgetClicked(static_cast<engine::Widget*>(widget)); });
    engine::Director::getInstance()->getEventDispatcher()->addListener(clicks, 1);
}

void AiAssistantManager::onTopTouchEvent() { tellScript("onTopTouchEvent"); }

void AiAssistantManager::onWidgetClicked(engine::Widget* widget)
{
    if (!widget)
        return;
    const engine::RefPtr<engine::Widget> alive(widget); // the script may close its panel
    LuaScriptEngine::getInstance()->callLuaFuncWithOneStrParam(
        kAssistantScript, "onWidgetEvent", widget->getName().c_str());

    // Looked up only after onWidgetEvent, so a mark that the script sets during that call already
    // counts for this click.
    const auto* mark = dynamic_cast<engine::TextObject*>(widget->getUserObject());
    if (!mark)
        return;
    std::vector<std::string> parts;
    HelperUtils::utils_splitString(mark->value, ":", parts);
    // "focusType:1" gives "focusType" and "1". A text that doesn't split in two tells the script
    // nothing more, but is removed as well.
    if (parts.size() == 2) {
        const long focusType = std::strtol(parts[1].c_str(), nullptr, 10);
        if (focusType == kFocusFinishesGuide)
            tellScript("onFocusNodeGuideFinish");
        else if (focusType == kFocusTriggersNext)
            tellScript("onFocusNodeTriggerNext");
    }
    // A mark serves one click; without a new one, the next click sends only onWidgetEvent.
    widget->setUserObject(nullptr);
}
