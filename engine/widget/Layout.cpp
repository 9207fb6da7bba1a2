/*
 * An area with an optional plain background, optional clipping of what it holds, and a callback
 * that hears of all fingers at once. The background settings live in fields and are copied to a
 * colour layer that is made on first need. Fingers enter through followsFinger, which checks and
 * lists them, and tellTouches reports the list and drops a finger once it is lifted or cancelled.
 */
#include "engine/widget/Layout.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"

#include <algorithm>

namespace engine {

// Both are defined here, where ColorLayer is a complete type; the header only declares it, and the
// RefPtr member needs more than that to be destroyed.
Layout::Layout() = default;
Layout::~Layout() = default;

Layout* Layout::create() { return make<Layout>(); }

bool Layout::init()
{
    if (!Widget::init())
        return false;
    setAnchorPoint({ 0, 0 });
    return true;
}

void Layout::setBackgroundKind(Background value)
{
    background = value;
    updateBackground();
}

void Layout::setBackgroundColor(Color color)
{
    backgroundColor = color;
    updateBackground();
}

void Layout::setBackgroundOpacity(int opacity)
{
    backgroundOpacity = std::clamp(opacity, 0, 255);
    updateBackground();
}

void Layout::updateBackground()
{
    if (!backgroundLayer) {
        // A layout that never had a background pays for no layer. Once made, the layer is only
        // hidden, and colours set before that wait in the fields.
        if (background == Background::None)
            return;
        backgroundLayer = ColorLayer::create({}, getContentSize());
        addInner(backgroundLayer, 0);
    }
    backgroundLayer->setVisible(background == Background::Solid);
    backgroundLayer->setColor(backgroundColor);
    backgroundLayer->setOpacity(backgroundOpacity);
    backgroundLayer->setContentSize(getContentSize());
}

void Layout::setContentSize(Size size)
{
    Widget::setContentSize(size);
    if (backgroundLayer)
        backgroundLayer->setContentSize(getContentSize());
}

void Layout::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!clipping) {
        Widget::visit(renderer, parentToWorld);
        return;
    }
    // This comes before pushClip so that each push has its pop.
    if (!isVisible())
        return;
    // The clip is the layout's own rectangle from its origin, carried to the world by the same
    // transform the children get.
    renderer.pushClip(parentToWorld * getTransformToParent(), Rect({}, getContentSize()));
    Widget::visit(renderer, parentToWorld);
    renderer.popClip();
}

// --- all fingers together

void Layout::setMultiTouchCallback(MultiTouchCallback callback)
{
    multiTouchCallback = std::move(callback);
    setSwallowTouches(false); // it follows the fingers that nobody took
    setTouchEnabled(false); // the fingers come another way from now on
    setTouchEnabled(true);
}

bool Layout::followsFinger(Touch* touch)
{
    const Vec2 point = touch->getLocation();
    if (!isEnabled() || !isTouchEnabled() || !isInsideClipping(point) || !hitTest(point))
        return false;
    // Those that lifted while touch was off.
    const std::vector<Touch*> down = Director::getInstance()->getEventDispatcher()->getTouches(true);
    std::erase_if(
        fingers, [&down](const RefPtr<Touch>& finger) { return std::ranges::find(down, finger.get()) == down.end(); });
    // The game's own touches give way to a real finger.
    const auto isSimulated = [](const RefPtr<Touch>& finger) { return finger->isSimulated(); };
    if (!touch->isSimulated()) {
        // tellTouches erases the touch from `fingers`, so a RefPtr of its own keeps it alive
        // through the call.
        if (const auto found = std::ranges::find_if(fingers, isSimulated); found != fingers.end())
            tellTouches(RefPtr<Touch>(*found), TouchPhase::Cancelled);
        if (!isRunning()) // who heard of it has thrown it out
            return false;
        std::erase_if(fingers, isSimulated);
    }
    // It must be listed before the call, as tellTouches stays silent about a touch that is not in
    // `fingers`.
    fingers.emplace_back(touch);
    tellTouches(touch, TouchPhase::Began);
    return true;
}

void Layout::tellTouches(Touch* touch, TouchPhase phase)
{
    // A simulated touch is told along with all fingers, a real one only with real ones. With A
    // real and S simulated in the list, news of A names A alone, news of S names both.
    std::vector<Touch*> touches;
    for (const auto& finger : fingers)
        if (touch->isSimulated() || !finger->isSimulated())
            touches.push_back(finger);
    if (std::ranges::find(touches, touch) == touches.end())
        return;
    // The callback may drop the last other reference to the layout, and `fingers` is still used
    // afterwards.
    const RefPtr<Layout> alive(this);
    // A copy is called, so the callback may set another one while it runs.
    if (const MultiTouchCallback callback = multiTouchCallback)
        callback(this, touches, phase);
    // Erased only after the call, so the callback still finds the lifted finger in its list.
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled)
        std::erase(fingers, touch);
}

} // namespace engine
