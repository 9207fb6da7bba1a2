#pragma once

#include "engine/input/Touch.h"
#include "engine/loop/View.h"
#include "engine/scene/Node.h"

#include <functional>
#include <optional>

namespace engine {

class TouchListener;
class Widget;

using ClickCallback = std::function<void(Widget* sender)>;
using TouchCallback = std::function<void(Widget* sender, TouchPhase phase)>;

/// How a widget follows its parent's size. All rules are off at first; layOut() applies them.
struct EdgeRules {
    std::optional<float> left, right, bottom, top; // fixed distance to that edge; both of an axis = stretch
    std::optional<float> percentX, percentY; // position in percent of the parent, 0..1
    std::optional<float> percentWidth, percentHeight; // size in percent of the parent, 0..1

    bool any() const;
};

/// Base of everything that can be touched. Its anchor is the middle.
class Widget : public Node {
public:
    static Widget* create();
    Widget();
    ~Widget() override;
    bool init() override;

    void setEnabled(bool value);
    bool isEnabled() const { return enabled; }
    /// The pressed, disabled and dimmed look, apart from being enabled.
    virtual void setBright(bool value) { bright = value; }
    bool isBright() const { return bright; }
    virtual void setHighlighted(bool value) { highlighted = value; }
    bool isHighlighted() const { return highlighted; }

    virtual void setTouchEnabled(bool value);
    bool isTouchEnabled() const { return touchEnabled; }
    void setSwallowTouches(bool value);
    bool swallowsTouches() const { return swallowTouches; }

    /// Each replaces the one before and switches touch on.
    void setClickCallback(ClickCallback callback);
    void setTouchCallback(TouchCallback callback);
    /// Farther from its start than this (in inches, 160 design units each) a finger makes no click.
    void setClickedEventMoveThreshold(float inches) { moveThreshold = inches; }
    /// Runs the click callback only.
    void dispatchWigetClickEvent();
    bool responseWidgetClickEvent() const { return static_cast<bool>(clickCallback); }
    bool hasTouchCallback() const { return static_cast<bool>(touchCallback); }

    Vec2 getTouchBeganPosition() const { return touchBegan; }
    Vec2 getTouchMovePosition() const { return touchMoved; }
    Vec2 getTouchEndPosition() const { return touchEnded; }

    /// Whether a touch at this point of the window is meant for this widget. Asked once, at its beginning.
    virtual bool hitTest(Vec2 worldPoint) const;
    /// The same for the rectangle scaled about its centre.
    bool hitTestWithScale(Vec2 worldPoint, float scale) const;
    /// Inside every ancestor that clips.
    bool isInsideClipping(Vec2 worldPoint) const;

    /// On: the widget is as large as its picture or text. Off: these stretch to the size that was set last.
    virtual void ignoreContentAdaptWithSize(bool sizeFollowsContent);
    bool followsContent() const { return followContent; }
    void setContentSize(Size size) override;
    EdgeRules& getEdgeRules() { return edgeRules; }
    void setPositionPercent(Vec2 ratio);

    /// The node that draws this widget's own picture; follows the widget's opacity and colour. May be null.
    virtual Node* getDrawnPart() const { return nullptr; }

    /// A finger's way, called by the touch routing. Scrolling views and sliders look at it too.
    virtual void onTouchBegan(Touch* touch);
    virtual void onTouchMoved(Touch* touch);
    virtual void onTouchEnded(Touch* touch);
    virtual void onTouchCancelled(Touch* touch);
    /// True when this widget clips its children to its rectangle.
    virtual bool isClipping() const { return false; }

    void onEnter() override;
    void onExit() override;

protected:
    /// Pressed or not: buttons change their picture.
    virtual void onPressStateChanged(bool /*pressed*/) { }
    /// Enabled or not: buttons change their picture.
    virtual void onEnabledChanged() { }
    /// The size of the own picture or text; nothing without one.
    virtual std::optional<Size> getNaturalSize() const { return std::nullopt; }
    /// The own picture or text changed.
    void followNaturalSize();
    /// Whether the finger was lifted, while a touch ends or is cancelled: also outside of the widget.
    bool isFingerLifted() const { return fingerLifted; }
    /// True when no view around this widget may scroll with a finger that presses it.
    virtual bool holdsFinger() const { return false; }

private:
    friend class WidgetTouches; // routes the fingers
    bool isUnder(Vec2 worldPoint) const;
    void setPressedLook(bool pressed);
    void tell(TouchPhase phase);

    ClickCallback clickCallback;
    TouchCallback touchCallback;
    EdgeRules edgeRules;
    Size chosenSize; // what was set, also while the size follows the content
    RefPtr<TouchListener> touchListener; // while touch is on and the widget is in the scene
    RefPtr<Touch> finger; // the one that presses this widget
    Vec2 touchBegan, touchMoved, touchEnded;
    float moveThreshold = -1; // no limit
    bool enabled = true;
    bool bright = true;
    bool highlighted = false;
    bool touchEnabled = false;
    bool swallowTouches = true;
    bool followContent = false;
    bool pressedInside = false; // the finger is over the widget
    bool clickLost = false; // the finger went too far
    bool moveHeard = false; // this move was told before its turn
    bool fingerLifted = false;
};

/// Told of every click before its callback runs; one for the whole program, null at first.
class WidgetObserver {
public:
    virtual ~WidgetObserver() = default;
    virtual void onWidgetClicked(Widget* widget) = 0;
};
void setWidgetObserver(WidgetObserver* observer);
WidgetObserver* getWidgetObserver();

/// Applies the edge rules of a whole subtree at once, after its root changed its size.
void layOut(Node* root);

} // namespace engine
