#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <vector>

namespace engine {

class CustomListener;
class ListView;
class Node;
class ScrollView;
class Touch;
class TouchListener;
class Widget;

/// Whether this rectangle of the node lies under a point of the window; never while it is scaled to nothing.
bool covers(const Node& node, const Rect& rect, Vec2 worldPoint);

/// The way of every finger over the widgets: which of them it presses, whether that makes a click, and when a
/// scrolling view takes it over.
class WidgetTouches {
public:
    static WidgetTouches& getInstance();

    /// The widget can be touched from now on: touch is on, and it is in the scene.
    void watch(Widget* widget);
    /// No new finger reaches it; one that presses it goes its way to the end.
    void stopWatching(Widget* widget);
    /// It left the scene: no further call.
    void forget(Widget* widget);

private:
    /// One finger that is down.
    struct Finger {
        RefPtr<Touch> touch;
        std::vector<Widget*> pressed; // topmost first
        std::vector<WeakPtr<ScrollView>> views; // around the pressed widgets, innermost first
        WeakPtr<ScrollView> taker; // scrolls with this finger
        WeakPtr<ListView> list;
        WeakPtr<Widget> row; // of that list, under the finger
        bool far = false; // went beyond the distance of a tap
        bool held = false; // a slider's ball keeps it from every view
        bool up = false; // lifted; the widgets may still hear of it
    };

    void listen();
    Finger& getFinger(Touch* touch);
    bool isOn(const Widget* widget, Touch* touch);
    bool begin(Widget* widget, Touch* touch);
    void move(Widget* widget, Touch* touch);
    void end(Widget* widget, Touch* touch, bool lifted);
    void cancel(Widget* widget);

    void enterViews(Finger& finger, Widget* widget);
    void pressRow(Finger& finger, Widget* widget);
    void releaseRow(Finger& finger);
    RefPtr<ScrollView> findTaker(const Finger& finger) const;
    void cancelInDraggedViews(Touch* touch);
    void moveFinger(Touch* touch);
    void takeOver(Touch* touch, ScrollView* view);
    void endFinger(Touch* touch);

    std::vector<Finger> fingers;
    RefPtr<TouchListener> tracker; // sees each finger before the widgets do
    RefPtr<CustomListener> focusListener;
};

} // namespace engine
