/*
 * Routes each finger to the widgets and scrolling views beneath it. A tracker keeps one record per
 * finger, while each watched widget has a listener of its own that presses, moves and ends it. As
 * a finger moves, the tracker asks the views around the pressed widgets how far they would scroll
 * and may hand the finger to one, which cancels the widgets inside it. Both paths share the
 * record, and it outlives the lift until a later touch begins, because the widgets hear of the end
 * after the tracker.
 */
#include "engine/widget/WidgetTouches.h"

#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/widget/ListView.h"

#include <algorithm>
#include <cmath>

namespace engine {

static constexpr float kTapDistance = 7; // farther than this, a finger scrolls

WidgetTouches& WidgetTouches::getInstance()
{
    static WidgetTouches instance;
    return instance;
}

/// The marks that a guide left on widgets go when a touch has ended.
static void dropFocusMarks(Node* node)
{
    if (const auto* text = dynamic_cast<TextObject*>(node->getUserObject());
        text && text->value.find("focusType") != std::string::npos)
        node->setUserObject(nullptr);
    for (const auto& child : node->getChildren())
        dropFocusMarks(child);
}

void WidgetTouches::listen()
{
    // A dispatcher holds its listeners; one that ended let them go.
    if (tracker && tracker->getReferenceCount() > 1)
        return;
    // A tracker that nobody else holds hears nothing more, so its records are stale.
    fingers.clear();
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    tracker = TouchListener::create();
    tracker->onBegan = [this](Touch* touch) {
        // Lifted fingers are cleared away here and not in endFinger. A touch object that is used
        // again also starts with a fresh record, without the old far and held marks.
        std::erase_if(fingers, [touch](const Finger& finger) { return finger.up || finger.touch == touch; });
        return true;
    };
    tracker->onMoved = [this](Touch* touch) { moveFinger(touch); };
    tracker->onEnded = tracker->onCancelled = [this](Touch* touch) { endFinger(touch); };
    dispatcher->addListener(tracker, -1);

    focusListener = CustomListener::create(kTopTouchEndEvent, [](void*) {
        if (Scene* scene = Director::getInstance()->getRunningScene())
            dropFocusMarks(scene);
    });
    dispatcher->addListener(focusListener, 1);
}

void WidgetTouches::watch(Widget* widget)
{
    // The listener may still be there when touch was switched off during a press; switching it on
    // again then keeps that one.
    if (widget->touchListener)
        return;
    listen();
    auto* listener = TouchListener::create();
    listener->swallowTouches = widget->swallowTouches;
    listener->onBegan = [this, widget](Touch* touch) { return begin(widget, touch); };
    listener->onMoved = [this, widget](Touch* touch) { move(widget, touch); };
    listener->onEnded = [this, widget](Touch* touch) { end(widget, touch, true); };
    listener->onCancelled = [this, widget](Touch* touch) { end(widget, touch, false); };
    // Such a layout follows its fingers itself: begin, move and end are bypassed, so it is never
    // entered in a finger's record as pressed.
    if (auto* layout = dynamic_cast<Layout*>(widget); layout && layout->multiTouchCallback) {
        listener->swallowTouches = false;
        listener->onBegan = [layout](Touch* touch) { return layout->followsFinger(touch); };
        listener->onMoved = [layout](Touch* touch) { layout->tellTouches(touch, TouchPhase::Moved); };
        listener->onEnded = [layout](Touch* touch) { layout->tellTouches(touch, TouchPhase::Ended); };
        listener->onCancelled = [layout](Touch* touch) { layout->tellTouches(touch, TouchPhase::Cancelled); };
    }
    widget->touchListener = listener;
    Director::getInstance()->getEventDispatcher()->addListener(listener, widget);
}

void WidgetTouches::stopWatching(Widget* widget)
{
    // A pressed widget keeps its listener so that the end of the touch still reaches it. Until
    // then begin turns new fingers away by touchEnabled.
    if (!widget->touchListener || widget->finger)
        return;
    Director::getInstance()->getEventDispatcher()->removeListener(widget->touchListener);
    widget->touchListener = nullptr;
}

void WidgetTouches::forget(Widget* widget)
{
    // Clearing the finger first lets stopWatching below go through, and makes a later move or end
    // of this touch do nothing.
    if (const RefPtr<Touch> touch = std::exchange(widget->finger, nullptr)) {
        std::erase(getFinger(touch).pressed, widget);
        widget->setPressedLook(false);
    }
    stopWatching(widget);
}

// Adds a record when there is none. That may move the others in memory, so a reference from here
// must not be used after a call that could reach the game; fetch it again instead.
WidgetTouches::Finger& WidgetTouches::getFinger(Touch* touch)
{
    const auto found = std::ranges::find(fingers, touch, [](const Finger& finger) { return finger.touch.get(); });
    if (found != fingers.end())
        return *found;
    return fingers.emplace_back(Finger { .touch = touch });
}

/// A finger that rests stays on what it has pressed: the widget may shrink, or its window open and its list move.
bool WidgetTouches::isOn(const Widget* widget, Touch* touch)
{
    const Vec2 point = touch->getLocation();
    // 5 units from its start a finger still counts as on the widget, wherever that is now. Once it
    // has been 10 away, far stays set, and coming back to 3 leaves the decision to the rectangle.
    const bool rests = !getFinger(touch).far && point.distance(touch->getStartLocation()) <= kTapDistance;
    return rests || widget->isUnder(point);
}

// --- one widget

bool WidgetTouches::begin(Widget* widget, Touch* touch)
{
    const Vec2 point = touch->getLocation();
    if (!widget->enabled || !widget->touchEnabled || !widget->isInsideClipping(point) || !widget->hitTest(point))
        return false;
    const RefPtr<Widget> alive(widget);
    if (widget->finger) {
        // The second finger is not followed, but a swallowing widget still claims it, which keeps
        // it from what lies below. Only a real finger displaces a simulated one.
        if (touch->isSimulated() || !widget->finger->isSimulated())
            return widget->swallowTouches; // a widget follows one finger
        cancel(widget);
        if (!widget->touchListener) // who heard of it has thrown it out, or switched its touch off
            return false;
    }
    widget->finger = touch;
    widget->clickLost = false;
    widget->moveHeard = false;
    Finger& finger = getFinger(touch);
    finger.pressed.push_back(widget);
    finger.held |= widget->holdsFinger();
    enterViews(finger, widget);
    widget->setPressedLook(true);
    pressRow(finger, widget); // may call the game, so the reference to the finger ends here
    // A game call in pressRow may have taken the widget out of the scene, which clears its finger;
    // then the beginning is not told.
    if (widget->finger == touch)
        widget->onTouchBegan(touch);
    return true;
}

void WidgetTouches::move(Widget* widget, Touch* touch)
{
    if (widget->finger != touch)
        return;
    // moveFinger has already told this widget of the same move, so the mark is used up and the
    // move is not told twice.
    if (std::exchange(widget->moveHeard, false))
        return;
    const RefPtr<Widget> alive(widget);
    const Vec2 point = touch->getLocation();
    // A threshold of 0.1 allows 16 units. The loss is final for this press, even if the finger
    // returns.
    if (widget->moveThreshold >= 0 && point.distance(touch->getStartLocation()) > widget->moveThreshold * 160)
        widget->clickLost = true;
    widget->setPressedLook(isOn(widget, touch));
    widget->onTouchMoved(touch);
}

void WidgetTouches::end(Widget* widget, Touch* touch, bool lifted)
{
    if (widget->finger != touch)
        return;
    const RefPtr<Widget> alive(widget);
    const Vec2 point = touch->getLocation();
    const bool inside = lifted && widget->isVisibleInTree() && isOn(widget, touch);
    if (widget->moveThreshold >= 0 && point.distance(touch->getStartLocation()) > widget->moveThreshold * 160)
        widget->clickLost = true;
    // A widget disabled during the press still hears Ended, but makes no click.
    widget->clickLost |= !widget->enabled;

    Finger& finger = getFinger(touch);
    std::erase(finger.pressed, widget);
    const WeakPtr<ListView> list = finger.list;
    // Only the row itself selects, not a button inside it, and only while the finger never went
    // beyond a tap. This is read before the callbacks, which may change the records.
    const bool selects = inside && widget->enabled && !finger.far && finger.row == widget;
    widget->finger = nullptr;
    widget->setPressedLook(false);
    // Tells a lift outside the widget from a real cancel, as both arrive through onTouchCancelled.
    widget->fingerLifted = lifted;
    if (inside)
        widget->onTouchEnded(touch);
    else
        widget->onTouchCancelled(touch);
    if (selects && list)
        list->onItemSelected(widget, ListView::kSelectionEnded);
}

void WidgetTouches::cancel(Widget* widget)
{
    if (widget->finger)
        end(widget, RefPtr<Touch>(widget->finger), false);
}

// --- scrolling views and lists around it

void WidgetTouches::enterViews(Finger& finger, Widget* widget)
{
    // Starts at the widget itself, so a pressed scrolling view is among its own views. Views
    // already noted through another pressed widget are skipped.
    for (Node* node = widget; node; node = node->getParent()) {
        auto* view = dynamic_cast<ScrollView*>(node);
        if (!view || std::ranges::find(finger.views, view, &WeakPtr<ScrollView>::get) != finger.views.end())
            continue;
        finger.views.emplace_back(view);
        if (!view->isScrollEnabled())
            continue;
        view->stopAutoScroll();
        for (Finger& other : fingers) { // a real finger ends what the game's own began
            if (other.taker != view || !other.touch->isSimulated() || finger.touch->isSimulated())
                continue;
            other.taker = nullptr;
            // Held, the simulated finger can take over no view again.
            other.held = true;
            view->endDrag();
        }
    }
}

void WidgetTouches::pressRow(Finger& finger, Widget* widget)
{
    // A row is a direct child of a list's inner container. A button in a row usually gets the
    // finger first and finds the row; if the row is pressed by it too, the search is skipped and
    // the test at the end starts the selection.
    for (Node* node = widget; node && node->getParent() && !finger.row; node = node->getParent()) {
        auto* list = dynamic_cast<ListView*>(node->getParent()->getParent());
        if (!list || list->getInnerContainer() != node->getParent())
            continue;
        finger.list = list;
        finger.row = dynamic_cast<Widget*>(node);
        list->onItemPressed(finger.row);
    }
    if (finger.row == widget && finger.list)
        finger.list->onItemSelected(widget, ListView::kSelectionBegan);
}

void WidgetTouches::releaseRow(Finger& finger)
{
    if (finger.list)
        finger.list->onItemReleased();
}

/// The view that scrolls farthest with this finger; the innermost of equals.
RefPtr<ScrollView> WidgetTouches::findTaker(const Finger& finger) const
{
    if (finger.held)
        return nullptr;
    RefPtr<ScrollView> best; // a view that lays itself out tells of it, and the others may go
    // Views must beat the tap distance, and a later one must beat the best so far: 12 against 12
    // stays with the inner view, 3 against 20 goes to the outer.
    float farthest = kTapDistance;
    for (const WeakPtr<ScrollView>& view : finger.views) {
        if (!view || !view->isRunning() || view->isDragging())
            continue;
        const float distance = view->getDragDistance(finger.touch);
        if (distance <= farthest)
            continue;
        best = view.get();
        farthest = distance;
    }
    return best;
}

/// A finger that scrolls along with another one taps nothing.
void WidgetTouches::cancelInDraggedViews(Touch* touch)
{
    const Finger& finger = getFinger(touch);
    // Copied, because each cancel removes its widget from the record and runs callbacks.
    const std::vector<RefPtr<Widget>> pressed(finger.pressed.begin(), finger.pressed.end());
    const std::vector<WeakPtr<ScrollView>> views = finger.views;
    for (const RefPtr<Widget>& widget : pressed)
        if (std::ranges::any_of(views, [&widget](const WeakPtr<ScrollView>& view) {
                return view && view->isDragging() && widget != view.get() && widget->isInside(view);
            }))
            cancel(widget);
}

void WidgetTouches::moveFinger(Touch* touch)
{
    Finger& finger = getFinger(touch);
    finger.far |= touch->getLocation().distance(touch->getStartLocation()) > kTapDistance;
    if (ScrollView* view = finger.taker) {
        const RefPtr<ScrollView> alive(view);
        view->drag(touch);
        return;
    }
    if (finger.far && !finger.held)
        cancelInDraggedViews(touch);
    // The record is fetched anew, since the cancels above may have reached the game.
    if (!findTaker(getFinger(touch)))
        return;
    // The widgets hear of this move before they lose the finger; one of them may freeze the view.
    const std::vector<Widget*>& pressed = getFinger(touch).pressed;
    for (const RefPtr<Widget>& widget : std::vector<RefPtr<Widget>>(pressed.begin(), pressed.end())) {
        move(widget, touch);
        widget->moveHeard = widget->finger == touch;
    }
    // Asked a second time, as a widget that just heard of the move may have held or stopped the
    // view.
    if (const RefPtr<ScrollView> view = findTaker(getFinger(touch)))
        takeOver(touch, view);
}

void WidgetTouches::takeOver(Touch* touch, ScrollView* view)
{
    const RefPtr<ScrollView> alive(view);
    Finger& finger = getFinger(touch);
    finger.taker = view;
    // The copy is taken before any call out of here, after which the finger reference may be
    // stale.
    const std::vector<RefPtr<Widget>> pressed(finger.pressed.begin(), finger.pressed.end());
    releaseRow(finger);
    view->beginDrag();
    for (const RefPtr<Widget>& widget : pressed) {
        // The view may be pressed as a widget itself. It goes on hearing the finger and loses only
        // its click; widgets outside the view stay pressed.
        if (widget == view)
            widget->clickLost = true;
        else if (widget->isInside(view))
            cancel(widget);
    }
    // The move that caused the takeover scrolls too, otherwise its distance would wait for the
    // next one.
    view->drag(touch);
}

void WidgetTouches::endFinger(Touch* touch)
{
    Finger& finger = getFinger(touch);
    releaseRow(finger);
    const RefPtr<ScrollView> taker(finger.taker.get());
    // The record is finished before the views are called. It is only marked as up, not erased,
    // because the widgets' own end still reads its far, list and row.
    const auto views = std::exchange(finger.views, {});
    finger.taker = nullptr;
    finger.up = true;
    if (taker)
        taker->endDrag();
    for (const WeakPtr<ScrollView>& view : views)
        if (view && view != taker)
            view->letGo();
}

} // namespace engine
