#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/input/Touch.h"
#include "engine/loop/View.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Node;
struct Finger;
struct Registration;

/// Base of everything that can be added to the dispatcher; the subclass says what it hears.
class EventListener : public Ref {
public:
    bool init() { return true; }
    void setEnabled(bool value) { enabled = value; }
    bool isEnabled() const { return enabled; }

private:
    bool enabled = true;
};

/// Follows the touches that its onBegan accepts, one by one.
class TouchListener : public EventListener {
public:
    static TouchListener* create() { return make<TouchListener>(); }
    std::function<bool(Touch*)> onBegan; // true: the other three follow for this touch
    std::function<void(Touch*)> onMoved, onEnded, onCancelled;
    bool swallowTouches = false; // an accepted touch reaches nothing below
};

class KeyListener : public EventListener {
public:
    static KeyListener* create() { return make<KeyListener>(); }
    std::function<void(int code)> onPressed, onReleased;
};

class MouseListener : public EventListener {
public:
    static MouseListener* create() { return make<MouseListener>(); }
    std::function<void(int button, Vec2 point)> onButtonDown;
    std::function<void(float amount)> onScroll;
};

class CustomListener : public EventListener {
public:
    static CustomListener* create(std::string_view name, std::function<void(void* userData)> callback);
    std::string eventName;
    std::function<void(void* userData)> onEvent;
};

class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();

    /// Heard in reverse draw order, topmost first, while the node is visible and in the running scene. Custom events
    /// reach hidden nodes too. A finger that went down keeps its listeners until it lifts, or until they are removed.
    void addListener(EventListener* listener, Node* node);
    /// Below 0: before the scene; above 0: after it.
    void addListener(EventListener* listener, int priority);
    void removeListener(EventListener* listener);
    void removeListeners(Node* node);

    void dispatchCustom(std::string_view name, void* userData = nullptr);
    /// The fingers that are down now; a real finger's view of them leaves out the simulated ones.
    std::vector<Touch*> getTouches(bool withSimulated) const;

    // The view's road into the tree, taken at the start of a frame.
    void dispatchTouch(TouchPhase phase, int id, Vec2 point, bool simulated);
    void dispatchKey(int code, bool pressed);
    void dispatchMouseButton(int button, Vec2 point);
    void dispatchMouseScroll(float amount);
    void clear();

private:
    struct Order;
    std::vector<RefPtr<Registration>> inOrder(const std::vector<RefPtr<Registration>>& list, bool visibleOnly) const;
    void settleOthers(const Touch* changed);
    void begin(Finger& finger);
    void follow(Finger& finger, TouchPhase phase, Vec2 point);

    struct Data;
    std::unique_ptr<Data> data;
};

inline constexpr const char* kWidgetClickedEvent = "CUSTOM_EVENT_WIDGET_EVENT"; // user data = the widget
inline constexpr const char* kTopTouchEndEvent = "CUSTOM_EVENT_TOP_TOUCH_END";
inline constexpr const char* kRendererRecreatedEvent = "event_renderer_recreated"; // for a new GL context

} // namespace engine
