/*
 * Shows a part of an inner container and moves it by drags, flings, timed scrolls and jumps.
 * Children added to the view go into the container, whose y runs from view height minus inner
 * height at the top of the content to 0 at its end. A finger comes in as beginDrag, drag and
 * endDrag; endDrag hands its speed to comeToRest, which may begin a scroll that update then plays
 * frame by frame. The container reports its moves back to the view, which brings up the scroll
 * bars and tells the listener.
 */
#include "engine/widget/ScrollView.h"

#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>

namespace engine {

// Caps the speed of a fling, in units a second, and also sets how much longer a faster fling
// lasts.
static constexpr float kMaxVelocity = 4000;
static constexpr float kSlowestFling = 60; // a finger that is slower leaves the content where it is
static constexpr float kBounceTime = 0.3f;
static constexpr float kShortestBar = 20;

/// Tells its view of every real change of position: by code, actions, drags and layout passes alike.
class ScrollView::Container : public Node {
public:
    static Container* create(ScrollView* owner)
    {
        auto* node = new Container;
        node->view = owner;
        node->autorelease();
        return node;
    }
    void setPosition(Vec2 position) override
    {
        // Without the comparison, setting the same position again would bring up the bars and
        // raise an event.
        const Vec2 before = getPosition();
        Node::setPosition(position);
        if (view && getPosition() != before)
            view->onContainerMoved();
    }
    void removeChild(Node* child, bool cleanup) override
    {
        // Keeps the child alive until onChildLeft has seen it, even if the container held the last
        // reference.
        const RefPtr<Node> alive(child);
        Node::removeChild(child, cleanup);
        if (view && child)
            view->onChildLeft(child);
    }
    void removeAllChildren(bool cleanup) override
    {
        Node::removeAllChildren(cleanup);
        // Null stands for all children at once.
        if (view)
            view->onChildLeft(nullptr);
    }
    void visit(Renderer& renderer, const Transform& parentToWorld) override
    {
        // The detour through the virtual visitContent lets a subclass decide how the content is
        // drawn.
        if (view && isVisible())
            view->visitContent(renderer, parentToWorld);
    }
    // The way back from visitContent: calling visit there instead would go round without end.
    void visitAll(Renderer& renderer, const Transform& parentToWorld) { Node::visit(renderer, parentToWorld); }

    ScrollView* view = nullptr; // null once it is gone
};

void ScrollView::visitContent(Renderer& renderer, const Transform& viewToWorld)
{
    static_cast<Container*>(container.get())->visitAll(renderer, viewToWorld);
}

ScrollView* ScrollView::create() { return make<ScrollView>(); }

ScrollView::ScrollView() = default;

ScrollView::~ScrollView()
{
    // Others may hold a reference to the container and move it later, when there is no view left
    // to tell.
    if (container)
        static_cast<Container*>(container.get())->view = nullptr;
}

bool ScrollView::init()
{
    // There is no container until this has returned; getChildren and setContentSize fall back on
    // Layout for so long.
    if (!Layout::init())
        return false;
    container = Container::create(this);
    addInner(container, 1); // above the background
    setClippingEnabled(true);
    setTouchEnabled(true);
    return true;
}

// --- what hangs inside

const std::vector<RefPtr<Node>>& ScrollView::getChildren() const
{
    return container ? container->getChildren() : Layout::getChildren();
}

// These three have no fallback for a missing container, so init must have run.
void ScrollView::insertChild(Node* child, int z) { container->addChild(child, z); }
void ScrollView::removeChild(Node* child, bool cleanup) { container->removeChild(child, cleanup); }
void ScrollView::removeAllChildren(bool cleanup) { container->removeAllChildren(cleanup); }

void ScrollView::setCascadeOpacityEnabled(bool cascade)
{
    // The children hang one level deeper than the view, so the container has to cascade as well.
    Layout::setCascadeOpacityEnabled(cascade);
    container->setCascadeOpacityEnabled(cascade);
}

void ScrollView::setCascadeColorEnabled(bool cascade)
{
    Layout::setCascadeColorEnabled(cascade);
    container->setCascadeColorEnabled(cascade);
}

// --- sizes and places

void ScrollView::setDirection(Direction value)
{
    if (direction == value)
        return;
    direction = value;
    onDirectionChanged();
}

void ScrollView::setContentSize(Size size)
{
    if (!container) {
        Layout::setContentSize(size);
        return;
    }
    const Size before = getContentSize();
    // Asked before the size changes, because clampPosition measures with the current one.
    const bool inRange = clampPosition(container->getPosition()) == container->getPosition();
    Layout::setContentSize(size);
    if (getContentSize() != before)
        resizeContent(inRange, getContentSize().height - before.height);
}

void ScrollView::setInnerContainerSize(Size size)
{
    // Kept as asked, although the container may become larger: when a view that has grown shrinks
    // again, the container can return to this size.
    wantedInnerSize = size;
    resizeContent(clampPosition(container->getPosition()) == container->getPosition(), 0);
}

/// The content hangs from the upper edge of the view. Where it was in range it stays so: shorter content leaves no gap
/// at its end.
void ScrollView::resizeContent(bool inRange, float topMoved)
{
    const Size view = getContentSize();
    const Size before = container->getContentSize();
    const Size after { std::max(wantedInnerSize.width, view.width), std::max(wantedInnerSize.height, view.height) };
    if (after == before && topMoved == 0)
        return;
    const Vec2 position = container->getPosition();
    // Keeps the distance between the upper edges of view and content. In a view 100 high, content
    // that grows from 300 to 500 while its top shows goes from y -200 to -200 + 300 - 500 = -400,
    // which is the top again.
    Vec2 moved { position.x, position.y + before.height - after.height + topMoved };
    container->setContentSize(after);
    // Content that was out of range, pulled by a finger or placed there, is not snapped back.
    if (inRange)
        moved = clampPosition(moved);
    // A scroll under way is shifted along with the content, so it goes on without a jump, and its
    // target is kept inside the new range.
    autoFrom = autoFrom + moved - position;
    autoTo = clampPosition(autoTo + moved - position);
    container->setPosition(moved);
    // Needed even if the position stayed the same, since the length of the bars depends on both
    // sizes.
    placeScrollBars();
}

Size ScrollView::getInnerContainerSize() const
{
    settle();
    return container->getContentSize();
}

void ScrollView::setInnerContainerPosition(Vec2 position)
{
    settle();
    // A running scroll would overwrite the position at the next update.
    stopAutoScroll();
    container->setPosition(position);
}

Vec2 ScrollView::getInnerContainerPosition() const { return container->getPosition(); }

Vec2 ScrollView::clampPosition(Vec2 position) const
{
    const Size view = getContentSize();
    const Size inner = container->getContentSize();
    // In a view of 100, content of 300 may stand from -200 to 0. The min with 0 keeps the lower
    // bound from passing the upper one, which std::clamp does not allow.
    return { std::clamp(position.x, std::min(view.width - inner.width, 0.0f), 0.0f),
        std::clamp(position.y, std::min(view.height - inner.height, 0.0f), 0.0f) };
}

Vec2 ScrollView::positionOfPercent(Vec2 percent, bool horizontal, bool vertical) const
{
    // NaN would pass through std::clamp unchanged, so it is turned into 0 first.
    const auto ratio = [](float value) { return std::isnan(value) ? 0 : std::clamp(value, 0.0f, 100.0f) / 100; };
    const Size view = getContentSize();
    const Size inner = container->getContentSize();
    Vec2 position = container->getPosition();
    if (horizontal)
        position.x = (view.width - inner.width) * ratio(percent.x);
    // The top is the lowest y, hence the reversed ratio: a view of 100 with content of 300 gives
    // -200 at 0 percent, -150 at 25 and 0 at 100.
    if (vertical)
        position.y = (view.height - inner.height) * (1 - ratio(percent.y));
    return position;
}

void ScrollView::onContainerMoved()
{
    showScrollBars();
    dispatchEvent(kContainerMoved);
}

void ScrollView::addEventListener(std::function<void(ScrollView*, Event)> callback)
{
    listener = callback ? std::make_shared<decltype(callback)>(std::move(callback)) : nullptr;
}

void ScrollView::dispatchEvent(Event event)
{
    if (!listener)
        return;
    // Who is told may throw the view away, while its callers go on with it: it stays for the rest of the frame.
    retain();
    autorelease();
    const auto callback = listener;
    (*callback)(this, event);
}

// --- jumps and scrolls by code

void ScrollView::jumpTo(Vec2 position)
{
    // Comes before the comparison: a jump ends a scroll even if the content already stands at the
    // target.
    stopAutoScroll();
    if (position == container->getPosition())
        return;
    container->setPosition(position);
    onJumped();
}

void ScrollView::jumpToPercent(Vec2 percent, bool horizontal, bool vertical)
{
    settle();
    jumpTo(positionOfPercent(percent, horizontal, vertical));
}

void ScrollView::scrollToPercent(Vec2 percent, bool horizontal, bool vertical, float seconds)
{
    settle();
    scrollTo(positionOfPercent(percent, horizontal, vertical), seconds);
}

void ScrollView::scrollTo(Vec2 position, float seconds)
{
    autoFrom = container->getPosition();
    autoTo = position;
    autoElapsed = 0;
    // Times that are negative, infinite or NaN count as 0, and then the next update goes straight
    // to the target.
    autoDuration = std::isfinite(seconds) ? std::max(seconds, 0.0f) : 0;
    autoScrolling = true;
    scheduleUpdate();
}

void ScrollView::stopAutoScroll()
{
    if (!autoScrolling)
        return;
    autoScrolling = false;
    // During a drag update still has to measure the finger's speed, so it stays scheduled.
    if (!dragging)
        unscheduleUpdate();
}

void ScrollView::onEnter()
{
    Layout::onEnter();
    if (autoScrolling || dragging) // leaving the tree has dropped it
        scheduleUpdate();
}

void ScrollView::update(float dt)
{
    if (dragging && dt > 0) {
        // A smoothed speed, so that one uneven frame does not decide the throw. From rest, 10
        // units in 0.02 seconds give 300, and the same again gives 0.4 * 300 + 300 = 420.
        velocity = velocity * 0.4f + frameWay * (0.6f / dt);
        frameWay = {};
    }
    if (!autoScrolling)
        return;
    autoElapsed += dt;
    const float ratio = autoDuration > 0 ? std::min(autoElapsed / autoDuration, 1.0f) : 1;
    // The part of the way that is left, as a cube: after half the time it is 1/8.
    const float rest = (1 - ratio) * (1 - ratio) * (1 - ratio);
    const Vec2 before = container->getPosition();
    const Vec2 position = ratio < 1 ? autoTo + (autoFrom - autoTo) * rest : autoTo;
    // Stopped before anyone is told, so a scroll that a listener begins during the calls below is
    // not ended by this one.
    if (ratio >= 1)
        stopAutoScroll();
    container->setPosition(position);
    if (position != before)
        dispatchEvent(kScrolling);
    if (ratio >= 1 && !autoScrolling) // a listener may have begun the next one
        dispatchEvent(kAutoscrollEnded);
}

// --- fingers

float ScrollView::getDragDistance(const Touch* touch) const
{
    if (!scrollEnabled || !isEnabled())
        return 0;
    settle();
    const Size view = getContentSize();
    const Size inner = container->getContentSize();
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    const float x = scrollsHorizontally() && inner.width > view.width ? std::abs(way.x) : 0;
    const float y = scrollsVertically() && inner.height > view.height ? std::abs(way.y) : 0;
    // The larger of the two ways, not the diagonal: 30 across and 40 up count as 40.
    return std::max(x, y);
}

void ScrollView::beginDrag()
{
    stopAutoScroll();
    dragging = true;
    // Speed left from an earlier drag would otherwise go into this throw.
    velocity = frameWay = {};
    scheduleUpdate();
}

void ScrollView::drag(const Touch* touch)
{
    if (!scrollEnabled)
        return;
    stopAutoScroll(); // the game may have begun one meanwhile
    // The finger's way in the view's own units, whatever scale the window has.
    const Vec2 way = toNodeSpace(touch->getLocation()) - toNodeSpace(touch->getPreviousLocation());
    const Vec2 before = container->getPosition();
    // Doubling the visible overshoot undoes the halving below. With bounce, content that shows 10
    // beyond the limit 0 counts as 20; 6 more from the finger make 26, and 13 show.
    Vec2 position = before + (before - clampPosition(before)); // where the finger has pulled it: half of that shows
    if (scrollsHorizontally())
        position.x += way.x;
    if (scrollsVertically())
        position.y += way.y;
    const Vec2 inside = clampPosition(position);
    position = bounce ? inside + (position - inside) * 0.5f : inside;

    // Summed up, because several moves may come within one frame; update turns the sum into a
    // speed and clears it.
    frameWay = frameWay + position - before;
    container->setPosition(position);
    if (position != before)
        dispatchEvent(kScrolling);
}

void ScrollView::endDrag()
{
    dragging = false;
    if (autoScrolling) // by the game, since the finger last moved
        return;
    // Has to come before comeToRest, which schedules the update again if it begins a scroll.
    unscheduleUpdate();
    // Keeps the direction and caps the length: at 8000 the factor is 4000 / 8000 = 0.5. The max
    // with 1 avoids a division by zero for a finger at rest.
    comeToRest(velocity * std::min(1.0f, kMaxVelocity / std::max(velocity.length(), 1.0f)));
    // No scroll has begun, so the end is reported here; otherwise update reports it.
    if (!autoScrolling)
        dispatchEvent(kAutoscrollEnded);
}

void ScrollView::letGo()
{
    // A speed of zero is below kSlowestFling, so in this class the call can only bring back
    // content that stands out of range.
    if (!dragging && !autoScrolling)
        comeToRest({});
}

void ScrollView::comeToRest(Vec2 speed)
{
    const Vec2 position = container->getPosition();
    // Out of range the speed is ignored: with bounce the content returns to the edge, without it
    // the content stays.
    if (const Vec2 inside = clampPosition(position); inside != position) {
        if (bounce)
            scrollTo(inside, kBounceTime);
        return;
    }
    if (speed.length() < kSlowestFling)
        return;
    // The scroll slows down along a cube, so it starts at the finger's speed.
    const float seconds = 0.6f + speed.length() / kMaxVelocity;
    // A cubic slowdown starts at three times its average speed, hence the third. 2000 units a
    // second last 0.6 + 0.5 = 1.1 seconds and go about 733 units. An edge shortens the way, but
    // not the time.
    const Vec2 target = clampPosition(position + speed * (seconds / 3));
    if (target != position)
        scrollTo(target, seconds);
}

// --- scroll bars

void ScrollView::setScrollBarEnabled(bool value)
{
    // Both bars exist or neither does, so here and below the vertical one answers for the two.
    if (value == (scrollBar.vertical != nullptr))
        return;
    for (RefPtr<ColorLayer>* bar : { &scrollBar.vertical, &scrollBar.horizontal }) {
        if (value) {
            *bar = ColorLayer::create(scrollBar.color, {});
            // Above the container, which is at 1.
            addInner(*bar, 2);
        } else {
            removeInner(*bar);
            *bar = nullptr;
        }
    }
    placeScrollBars();
    showScrollBars();
}

void ScrollView::setScrollBarAutoHideEnabled(bool value)
{
    scrollBar.autoHide = value;
    showScrollBars();
}

void ScrollView::setScrollBarAutoHideTime(float seconds)
{
    scrollBar.hideTime = seconds;
    showScrollBars();
}

void ScrollView::setScrollBarWidth(float width)
{
    scrollBar.width = width;
    placeScrollBars();
}

void ScrollView::setScrollBarColor(Color color)
{
    // Kept without bars too, since setScrollBarEnabled creates them in this color.
    scrollBar.color = color;
    if (!scrollBar.vertical)
        return;
    scrollBar.vertical->setColor(color);
    scrollBar.horizontal->setColor(color);
}

void ScrollView::setScrollBarMargin(Vec2 margin)
{
    scrollBar.margin = margin;
    placeScrollBars();
}

/// They show while the content moves, and some time after it.
void ScrollView::showScrollBars()
{
    if (!scrollBar.vertical)
        return;
    placeScrollBars();
    // Checks for the bars again, because it also runs later from the timer, when they may have
    // been switched off.
    const auto show = [this](int opacity) {
        if (!scrollBar.vertical)
            return;
        scrollBar.vertical->setOpacity(opacity);
        scrollBar.horizontal->setOpacity(opacity);
    };
    show(255);
    // The timer hangs on the vertical bar but hides both. Without auto-hide one that is still
    // waiting is dropped, or it would hide bars that are to stay.
    if (scrollBar.autoHide)
        scrollBar.vertical->scheduleOnce([show](float) { show(0); }, scrollBar.hideTime, "hide");
    else
        scrollBar.vertical->unschedule("hide");
}

/// Their length tells how much of the content is in view, their place where it stands.
void ScrollView::placeScrollBars()
{
    if (!scrollBar.vertical)
        return;
    const Size view = getContentSize();
    const Size inner = container->getContentSize();
    // While the content is pulled past an edge the bars stay at their end and don't leave the
    // view.
    const Vec2 position = clampPosition(container->getPosition());
    const auto place = [](float view, float inner, float hidden) {
        // A view of 100 on content of 400 gives a bar of 25; with 150 of the 300 hidden units
        // below, it starts at 75 * 150 / 300 = 37.5. Callers make sure that inner is larger than
        // view, so the divisor is not 0.
        const float length = std::max(view * view / inner, std::min(kShortestBar, view));
        return std::pair(length, (view - length) * hidden / (inner - view));
    };
    const bool vertical = scrollsVertically() && inner.height > view.height;
    scrollBar.vertical->setVisible(vertical);
    if (vertical) {
        // -position.y is what is hidden below the view, so the bar stands at the bottom when that
        // is 0 and rises as the view nears the top of the content.
        const auto [length, start] = place(view.height, inner.height, -position.y);
        scrollBar.vertical->setContentSize({ scrollBar.width, length });
        scrollBar.vertical->setPosition(view.width - scrollBar.width - scrollBar.margin.x, start);
    }
    const bool horizontal = scrollsHorizontally() && inner.width > view.width;
    scrollBar.horizontal->setVisible(horizontal);
    if (horizontal) {
        const auto [length, start] = place(view.width, inner.width, -position.x);
        scrollBar.horizontal->setContentSize({ length, scrollBar.width });
        scrollBar.horizontal->setPosition(start, scrollBar.margin.y);
    }
}

} // namespace engine
