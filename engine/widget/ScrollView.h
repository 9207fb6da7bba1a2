#pragma once

#include "engine/widget/Layout.h"

#include <memory>

namespace engine {

/// A window onto a larger inner container. Children that are added go into that container.
class ScrollView : public Layout {
public:
    enum class Direction { None, Vertical, Horizontal, Both };
    enum Event { kScrolling, kContainerMoved = 9, kAutoscrollEnded };
    static ScrollView* create();
    ScrollView();
    ~ScrollView() override;
    bool init() override;

    void setDirection(Direction value);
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
    void jumpToRight() { jumpToPercent({ 100, 0 }, true, false); }
    void jumpToVerticalPercent(float percent) { jumpToPercent({ 0, percent }, false, true); }
    void jumpToHorizontalPercent(float percent) { jumpToPercent({ percent, 0 }, true, false); }
    void jumpToPercent(Vec2 percent) { jumpToPercent(percent, true, true); }
    void scrollToBottom(float seconds) { scrollToPercent({ 0, 100 }, false, true, seconds); }
    void scrollToLeft(float seconds) { scrollToPercent({ 0, 0 }, true, false, seconds); }
    void scrollToRight(float seconds) { scrollToPercent({ 100, 0 }, true, false, seconds); }
    void scrollToVerticalPercent(float percent, float seconds)
    {
        scrollToPercent({ 0, percent }, false, true, seconds);
    }
    void scrollToHorizontalPercent(float percent, float seconds)
    {
        scrollToPercent({ percent, 0 }, true, false, seconds);
    }
    void scrollToPercent(Vec2 percent, float seconds) { scrollToPercent(percent, true, true, seconds); }
    void stopAutoScroll();
    bool isAutoScrolling() const { return autoScrolling; }

    void setBounceEnabled(bool value) { bounce = value; }
    /// Frozen: drags do nothing and take nothing over. Read at every move.
    void setScrollEnabled(bool value) { scrollEnabled = value; }
    bool isScrollEnabled() const { return scrollEnabled; }

    void setScrollBarEnabled(bool value);
    void setScrollBarAutoHideEnabled(bool value);
    void setScrollBarAutoHideTime(float seconds);
    void setScrollBarWidth(float width);
    void setScrollBarColor(Color color);
    void setScrollBarMargin(Vec2 margin); // from the right and the lower edge

    void addEventListener(std::function<void(ScrollView*, Event)> callback);

    void setContentSize(Size size) override;
    const std::vector<RefPtr<Node>>& getChildren() const override; // the container's
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;
    void setCascadeOpacityEnabled(bool cascade) override;
    void setCascadeColorEnabled(bool cascade) override;
    void update(float dt) override;
    void onEnter() override;

protected:
    void insertChild(Node* child, int z) override;

    friend class WidgetTouches; // brings the fingers
    /// How far a finger went in a direction in which this view can scroll; 0 when it can't or is frozen.
    float getDragDistance(const Touch* touch) const;
    bool isDragging() const { return dragging; }
    void beginDrag();
    void drag(const Touch* touch);
    void endDrag();
    /// A finger that pressed something inside without scrolling was lifted.
    void letGo();
    /// The content is free again, thrown at this speed in units a second.
    virtual void comeToRest(Vec2 speed);

    void jumpToPercent(Vec2 percent, bool horizontal, bool vertical);
    void scrollToPercent(Vec2 percent, bool horizontal, bool vertical, float seconds);
    void jumpTo(Vec2 position);
    void scrollTo(Vec2 position, float seconds);
    Vec2 clampPosition(Vec2 position) const;
    Vec2 positionOfPercent(Vec2 percent, bool horizontal, bool vertical) const;
    bool scrollsHorizontally() const { return direction == Direction::Horizontal || direction == Direction::Both; }
    bool scrollsVertically() const { return direction == Direction::Vertical || direction == Direction::Both; }
    /// Sizes that wait for a layout pass take effect: every question about places comes after it.
    virtual void settle() const { }
    virtual void onDirectionChanged() { }
    /// After the content was moved at once.
    virtual void onJumped() { }
    void dispatchEvent(Event event);

    /// The inner container calls these: what hangs in it belongs to the view.
    class Container;
    virtual void visitContent(Renderer& renderer, const Transform& viewToWorld);
    virtual void onChildLeft(Node*) { }

    std::shared_ptr<const std::function<void(ScrollView*, Event)>> listener; // a call under way holds it too
    RefPtr<Node> container;

private:
    void onContainerMoved();
    void resizeContent(bool inRange, float topMoved);
    void showScrollBars();
    void placeScrollBars();

    struct ScrollBar {
        RefPtr<ColorLayer> vertical, horizontal; // exist while it is on
        Color color { 91, 117, 152, 255 };
        Vec2 margin;
        float width = 4;
        float hideTime = 0.2f;
        bool autoHide = true;
    };
    ScrollBar scrollBar;
    Size wantedInnerSize; // what was asked for; the container is never smaller than the view
    Vec2 velocity; // of the content that a finger drags, in units a second
    Vec2 frameWay; // dragged since the last frame
    Vec2 autoFrom, autoTo;
    Direction direction = Direction::Vertical;
    float autoElapsed = 0;
    float autoDuration = 0;
    bool autoScrolling = false;
    bool bounce = false;
    bool scrollEnabled = true;
    bool dragging = false;
};

} // namespace engine
