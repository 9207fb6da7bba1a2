/*
 * Implements the touchable base node: its size, touch state, callbacks, hit tests and the rules
 * that tie it to its parent's size. WidgetTouches decides which finger reaches a widget and calls
 * the onTouch methods here, which record positions and run the game's callbacks. Listeners belong
 * to running widgets, so the touch setters act at once in a scene and otherwise leave the work to
 * onEnter. layOut walks from parent to child, so each child is measured against a parent that
 * already has its new size.
 */
#include "engine/widget/Widget.h"

#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/widget/ListView.h"
#include "engine/widget/WidgetTouches.h"

namespace engine {

static WidgetObserver* widgetObserver = nullptr;

void setWidgetObserver(WidgetObserver* observer) { widgetObserver = observer; }
WidgetObserver* getWidgetObserver() { return widgetObserver; }

Widget* Widget::create() { return make<Widget>(); }

Widget::Widget() = default;

Widget::~Widget()
{
    // The listener's lambdas and the finger records hold this widget as a raw pointer, so both
    // must let go before it dies.
    if (touchListener)
        WidgetTouches::getInstance().forget(this);
}

bool Widget::init()
{
    setAnchorPoint({ 0.5f, 0.5f });
    return Node::init();
}

void Widget::setEnabled(bool value)
{
    if (enabled == value)
        return;
    enabled = value;
    onEnabledChanged();
}

// --- size

void Widget::setContentSize(Size size)
{
    // Kept even while the content decides. Set 100 x 40 with a natural size of 80 x 30 and the
    // widget measures 80 x 30; once following ends, 100 x 40 comes back.
    chosenSize = size;
    Node::setContentSize(followContent ? getNaturalSize().value_or(size) : size);
}

void Widget::ignoreContentAdaptWithSize(bool sizeFollowsContent)
{
    if (followContent == sizeFollowsContent)
        return;
    followContent = sizeFollowsContent;
    // Without a size of its own the widget adopts its present one, or the call below would shrink
    // it to nothing.
    if (chosenSize == Size {})
        chosenSize = getContentSize();
    setContentSize(chosenSize);
}

void Widget::followNaturalSize() { setContentSize(chosenSize); }

// --- touch

void Widget::onEnter()
{
    Node::onEnter();
    if (touchEnabled)
        WidgetTouches::getInstance().watch(this);
}

void Widget::onExit()
{
    // A finger still on the widget is dropped here without an Ended or Cancelled callback.
    if (touchListener)
        WidgetTouches::getInstance().forget(this);
    Node::onExit();
}

void Widget::setTouchEnabled(bool value)
{
    if (touchEnabled == value)
        return;
    touchEnabled = value;
    if (!isRunning())
        return;
    if (touchEnabled)
        WidgetTouches::getInstance().watch(this);
    else
        WidgetTouches::getInstance().stopWatching(this);
}

void Widget::setSwallowTouches(bool value)
{
    swallowTouches = value;
    if (touchListener)
        touchListener->swallowTouches = value;
}

void Widget::setClickCallback(ClickCallback callback)
{
    clickCallback = std::move(callback);
    if (clickCallback)
        setTouchEnabled(true);
}

void Widget::setTouchCallback(TouchCallback callback)
{
    touchCallback = std::move(callback);
    if (touchCallback)
        setTouchEnabled(true);
}

void Widget::dispatchWigetClickEvent()
{
    if (!clickCallback)
        return;
    // The callback may remove the widget from its parent; this reference keeps it alive until the
    // call returns.
    const RefPtr<Widget> alive(this);
    const ClickCallback callback = clickCallback; // it may replace itself
    callback(this);
}

void Widget::tell(TouchPhase phase)
{
    if (!touchCallback)
        return;
    // The copy lets the callback replace itself while it runs. The widget itself is held by
    // WidgetTouches during the call.
    const TouchCallback callback = touchCallback;
    callback(this, phase);
}

void Widget::setPressedLook(bool pressed)
{
    if (pressedInside == pressed)
        return;
    pressedInside = pressed;
    onPressStateChanged(pressed);
}

void Widget::onTouchBegan(Touch* touch)
{
    touchBegan = touchMoved = touch->getLocation();
    tell(TouchPhase::Began);
}

void Widget::onTouchMoved(Touch* touch)
{
    touchMoved = touch->getLocation();
    tell(TouchPhase::Moved);
}

void Widget::onTouchEnded(Touch* touch)
{
    touchEnded = touch->getLocation();
    // Decided before Ended is told: a click callback first set during that call does not run for
    // this touch. A widget that the call took out of the scene gets no click either.
    const bool clicks = clickCallback && !clickLost;
    tell(TouchPhase::Ended);
    if (!clicks || !isRunning())
        return;
    Director::getInstance()->getEventDispatcher()->dispatchCustom(kWidgetClickedEvent, this);
    if (widgetObserver)
        widgetObserver->onWidgetClicked(this);
    dispatchWigetClickEvent();
}

void Widget::onTouchCancelled(Touch* touch)
{
    touchEnded = touch->getLocation();
    tell(TouchPhase::Cancelled);
}

bool covers(const Node& node, const Rect& rect, Vec2 worldPoint)
{
    const Transform toWorld = node.getTransformToWorld();
    // A scale of 0 on one axis makes both products 0, and such a transform has no inverse.
    const bool isFlat = toWorld.a * toWorld.d == toWorld.b * toWorld.c;
    return !isFlat && rect.containsPoint(toWorld.inverted().apply(worldPoint));
}

bool Widget::hitTest(Vec2 worldPoint) const { return covers(*this, Rect({}, getContentSize()), worldPoint); }

bool Widget::hitTestWithScale(Vec2 worldPoint, float scale) const
{
    const Size size { getContentSize().width * scale, getContentSize().height * scale };
    // Offset that centres the scaled rectangle, cut to a whole number towards zero: width 101 at
    // scale 0.5 gives 25.25 and so 25, at scale 1.5 it gives -25.
    const auto corner
        = [](float whole, float part) { return static_cast<float>(static_cast<int>((whole - part) / 2)); };
    const Vec2 origin { corner(getContentSize().width, size.width), corner(getContentSize().height, size.height) };
    return covers(*this, Rect(origin, size), worldPoint);
}

bool Widget::isInsideClipping(Vec2 worldPoint) const
{
    for (const Node* node = getParent(); node; node = node->getParent()) {
        const auto* widget = dynamic_cast<const Widget*>(node);
        // The qualified call tests the plain rectangle, whatever an override of hitTest accepts.
        if (widget && widget->isClipping() && !widget->Widget::hitTest(worldPoint))
            return false;
    }
    return true;
}

bool Widget::isUnder(Vec2 worldPoint) const { return Widget::hitTest(worldPoint) && isInsideClipping(worldPoint); }

// --- edge rules

bool EdgeRules::any() const
{
    return left || right || bottom || top || percentX || percentY || percentWidth || percentHeight;
}

void Widget::setPositionPercent(Vec2 ratio)
{
    edgeRules.percentX = ratio.x;
    edgeRules.percentY = ratio.y;
    if (getParent())
        setPosition(getParent()->getContentSize().width * ratio.x, getParent()->getContentSize().height * ratio.y);
}

/// One axis of a widget in its parent; both lengths in the parent's units.
struct Span {
    // Where the anchor point lies, not the lower edge.
    float position;
    float length;
};
// Two edges outrank a percent length, and for the position low outranks high, which outranks
// percent. With parent 400, anchor 0.5, low 20 and high 30 the length is 350 and the position 195;
// with high 30 alone and length 100 the position is 320.
static Span applyRules(Span span, float anchor, float parent, const std::optional<float>& low,
    const std::optional<float>& high, const std::optional<float>& percent, const std::optional<float>& percentLength)
{
    if (low && high)
        span.length = std::max(parent - *low - *high, 0.0f);
    else if (percentLength)
        span.length = parent * *percentLength;
    if (low)
        span.position = *low + anchor * span.length;
    else if (high)
        span.position = parent - *high - (1 - anchor) * span.length;
    else if (percent)
        span.position = parent * *percent;
    return span;
}

static void applyRules(Widget* widget, const EdgeRules& rules, Size parent)
{
    const float scaleX = std::abs(widget->getScaleX()), scaleY = std::abs(widget->getScaleY());
    const Size size = widget->getContentSize();
    const Span x = applyRules({ widget->getPositionX(), size.width * scaleX }, widget->getAnchorPoint().x, parent.width,
        rules.left, rules.right, rules.percentX, rules.percentWidth);
    const Span y = applyRules({ widget->getPositionY(), size.height * scaleY }, widget->getAnchorPoint().y,
        parent.height, rules.bottom, rules.top, rules.percentY, rules.percentHeight);
    // Back from the parent's units to the widget's own: 350 at scale 0.5 needs a content width of
    // 700. An axis scaled to 0 keeps its size.
    const Size wanted { scaleX > 0 ? x.length / scaleX : size.width, scaleY > 0 ? y.length / scaleY : size.height };
    const bool stretches
        = (rules.left && rules.right) || (rules.bottom && rules.top) || rules.percentWidth || rules.percentHeight;
    if (stretches && wanted != size) {
        // Following the content must end first, or setContentSize would put the natural size back.
        widget->ignoreContentAdaptWithSize(false);
        widget->setContentSize(wanted);
    }
    widget->setPosition({ x.position, y.position });
}

// The root's own rules are not applied, only those of its descendants.
void layOut(Node* root)
{
    if (!root)
        return;
    // A list that moves its content tells the game, which may change the tree.
    for (size_t i = 0; i < root->getChildren().size(); ++i) {
        const RefPtr<Node> child = root->getChildren()[i];
        if (auto* widget = dynamic_cast<Widget*>(child.get()); widget && widget->getEdgeRules().any())
            applyRules(widget, widget->getEdgeRules(), child->getParent()->getContentSize());
        layOut(child);
    }
    // Comes after the loop, so the list finds its children already laid out.
    if (auto* list = dynamic_cast<ListView*>(root))
        list->doLayout();
}

} // namespace engine
