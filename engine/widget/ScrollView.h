#pragma once

#include "engine/widget/Layout.h"

namespace engine {

/// A window onto a larger inner container. Children that are added go into that container.
class ScrollView : public Layout {
public:
    enum class Direction { None, Vertical, Horizontal, Both };
    enum Event { kScrolling = 4, kContainerMoved = 9, kAutoscrollEnded = 10 };
    static ScrollView* create();
    bool init() override;

    void setDirection(Direction value) { direction = value; }
    Direction getDirection() const { return direction; }
    void setInnerContainerSize(Size size); // never smaller than the view; the top edge stays in place
    Size getInnerContainerSize() const;
    Node* getInnerContainer() const { return container; }
    /// As given, also outside the range that drags and jumps keep to.
    void setInnerContainerPosition(Vec2 position);
    Vec2 getInnerContainerPosition() const;

    // Percents: 0 = left or top, 100 = right or bottom.
    void jumpToTop() { jumpToPercent({ 0, 0 }, false, true); }
    void jumpToBottom() { jumpToPercent({ 0, 100 }, false, true); }
    void jumpToLeft() { jumpToPercent({ 0, 0 }, true, false); }
    void jumpToRight() { jumpToPercent({ 100, 0 }, true, false); }
    void jumpToPercentVertical(float percent) { jumpToPercent({ 0, percent }, false, true); }
    void jumpToPercentHorizontal(float percent) { jumpToPercent({ percent, 0 }, true, false); }
    void jumpToPercentBothDirection(Vec2 percent) { jumpToPercent(percent, true, true); }
    void scrollToTop(float seconds) { scrollToPercent({ 0, 0 }, false, true, seconds); }
    void scrollToBottom(float seconds) { scrollToPercent({ 0, 100 }, false, true, seconds); }
    void scrollToLeft(float seconds) { scrollToPercent({ 0, 0 }, true, false, seconds); }
    void scrollToRight(float seconds) { scrollToPercent({ 100, 0 }, true, false, seconds); }
    void scrollToPercentVertical(float percent, float seconds)
    {
        scrollToPercent({ 0, percent }, false, true, seconds);
    }
    void scrollToPercentHorizontal(float percent, float seconds)
    {
        scrollToPercent({ percent, 0 }, true, false, seconds);
    }
    void scrollToPercentBothDirection(Vec2 percent, float seconds) { scrollToPercent(percent, true, true, seconds); }
    void stopAutoScroll();
    bool isAutoScrolling() const { return autoScrolling; }

    void setInertiaScrollEnabled(bool value) { inertia = value; }
    void setBounceEnabled(bool value) { bounce = value; }
    /// Frozen: drags do nothing and take nothing over. Read at every move.
    void setScrollEnabled(bool value) { scrollEnabled = value; }
    bool isScrollEnabled() const { return scrollEnabled; }

    void setScrollBarEnabled(bool value);
    void setScrollBarAutoHideEnabled(bool value);
    void setScrollBarAutoHideTime(float seconds);
    void setScrollBarWidth(float width);
    void setScrollBarColor(Color color);
    void setScrollBarPositionFromCorner(Vec2 offset);

    void addEventListener(std::function<void(ScrollView*, Event)> callback) { listener = std::move(callback); }

    void setContentSize(Size size) override;
    const std::vector<RefPtr<Node>>& getChildren() const override; // the container's
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;
    void update(float dt) override;
    void onEnter() override;
    void onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

protected:
    ScrollView() = default;
    template <class T, class... Arguments> friend T* make(Arguments&&...);
    Node* createEmpty() const override;
    void copyProperties(const Node& source) override;
    void insertChild(Node* child, int z) override;

    friend class WidgetTouches; // hands over drags that began on a widget inside
    /// A drag that began on a widget inside. True: the view takes it over.
    bool wantsDrag(const Touch* touch) const;
    virtual void beginDrag(Touch* touch);
    virtual void drag(Touch* touch);
    virtual void endDrag(Touch* touch);

    void jumpToPercent(Vec2 percent, bool horizontal, bool vertical);
    void scrollToPercent(Vec2 percent, bool horizontal, bool vertical, float seconds);
    void scrollTo(Vec2 position, float seconds);
    Vec2 clampPosition(Vec2 position) const;
    Vec2 positionOfPercent(Vec2 percent, bool horizontal, bool vertical) const;
    /// After the content was moved at once.
    virtual void onJumped() { }
    virtual void dispatchEvent(Event event);

    std::function<void(ScrollView*, Event)> listener;
    RefPtr<Node> container;

private:
    RefPtr<Node> scrollBar;
    Direction direction = Direction::Vertical;
    Vec2 velocity, autoFrom, autoTo;
    float autoElapsed = 0;
    float autoDuration = 0;
    bool autoScrolling = false;
    bool inertia = true;
    bool bounce = false;
    bool scrollEnabled = true;
    bool dragging = false;
};

} // namespace engine
