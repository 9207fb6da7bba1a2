/*
 * Draws a bar, a fill and one of up to three ball pictures, and turns a finger's place along the
 * bar into a whole number from 0 to maxPercent. Two values hold the state: percent is the whole
 * number, ballPosition the ratio from 0 to 1. The setters derive the ratio from the number, while
 * a drag derives both from the finger. updateLook() then redraws from the ratio. The listener
 * hears of touches, not of values set by code.
 */
#include "engine/widget/Controls.h"
#include "engine/widget/Picture.h"
#include "engine/widget/WidgetTouches.h"

#include <algorithm>
#include <cmath>

namespace engine {

Slider* Slider::create() { return make<Slider>(); }

bool Slider::init()
{
    if (!Widget::init())
        return false;
    // The pressed and disabled balls stay null until their pictures load; getBall() falls back on
    // the normal one made here.
    for (RefPtr<NineSlice>* part : { &bar, &fill, &balls[kNormal] }) {
        *part = NineSlice::create();
        (*part)->setSliced(false);
        addInner(*part, 0);
    }
    ignoreContentAdaptWithSize(true);
    setTouchEnabled(true);
    return true;
}

// --- pictures

void Slider::loadBarTexture(std::string_view name, PictureKind kind)
{
    if (changePicture(bar, name, kind))
        followNaturalSize();
}

void Slider::loadFillTexture(std::string_view name, PictureKind kind)
{
    SpriteFrame* frame = findPicture(name, kind);
    if (!frame)
        return;
    wholeFill = frame;
    updateLook();
}

void Slider::loadBallTextures(
    std::string_view normal, std::string_view pressedName, std::string_view disabled, PictureKind kind)
{
    loadBall(kNormal, normal, kind);
    loadBall(kPressed, pressedName, kind);
    loadBall(kDisabled, disabled, kind);
}

void Slider::loadBall(Ball ball, std::string_view name, PictureKind kind)
{
    if (name.empty())
        return;
    RefPtr<NineSlice> picture = balls[ball];
    if (!picture) {
        picture = NineSlice::create();
        picture->setSliced(false);
    }
    // A new picture joins the array only once it has loaded, so after a failed load getBall()
    // still finds null there and shows the normal ball.
    if (!changePicture(picture, name, kind))
        return;
    if (!balls[ball]) {
        balls[ball] = picture;
        addInner(picture, 0);
    }
    updateLook();
}

void Slider::setSliced(bool sliced)
{
    bar->setSliced(sliced);
    fill->setSliced(sliced);
    updateLook();
}

std::optional<Size> Slider::getNaturalSize() const
{
    return bar->getSpriteFrame() ? std::optional(getPictureSize(bar)) : std::nullopt;
}

void Slider::setContentSize(Size size)
{
    Widget::setContentSize(size);
    centerPicture(bar, getContentSize(), true);
    updateLook();
}

Node* Slider::getBall() const
{
    // Disabled wins over pressed.
    const Ball ball = !isEnabled() ? kDisabled : pressed ? kPressed : kNormal;
    return balls[ball] ? balls[ball] : balls[kNormal];
}

Node* Slider::getDrawnPart() const { return bar; }

void Slider::updateLook()
{
    const Size size = getContentSize();
    const Node* shown = getBall();
    for (const auto& ball : balls) {
        if (!ball)
            continue;
        ball->setVisible(ball == shown);
        // A disabled slider is dimmed only while it has no picture of its own for that state.
        ball->setColor(isEnabled() || balls[kDisabled] ? Color {} : kDimmed);
        ball->setPosition(ballPosition * size.width, size.height / 2);
    }
    showPart(fill, wholeFill, size, ballPosition, false);
}

void Slider::onPressStateChanged(bool value)
{
    pressed = value;
    updateLook();
}

// --- the value

void Slider::setPercent(int value)
{
    percent = std::clamp(value, 0, maxPercent);
    // With a maximum of 200 the value 30 puts the ball at 0.15; a maximum of 0 puts it at 0.
    setBallPosition(maxPercent > 0 ? static_cast<float>(percent) / static_cast<float>(maxPercent) : 0);
}

void Slider::setMaxPercent(int value)
{
    maxPercent = std::max(value, 0);
    // Clamps the old value again: 80 becomes 50 when the maximum drops to 50, and the ball goes to
    // 1.
    setPercent(percent);
}

void Slider::setBallPosition(float ratio)
{
    ratio = std::isnan(ratio) ? 0 : std::clamp(ratio, 0.0f, 1.0f);
    if (ballPosition == ratio)
        return;
    ballPosition = ratio;
    updateLook();
}

/// The ball follows the finger, the value is the nearest whole number.
void Slider::dragTo(const Touch* touch)
{
    const float width = getContentSize().width;
    if (maxPercent <= 0 || width <= 0)
        return;
    const float limit = std::isnan(dragLimit) ? 1 : std::clamp(dragLimit, 0.0f, 1.0f);
    const float ratio = std::clamp(toNodeSpace(touch->getLocation()).x / width, 0.0f, limit);
    const auto most = static_cast<float>(maxPercent);
    // Rounding must not pass the limit: with maxPercent 10 and dragLimit 0.55 the ratio 0.55
    // rounds to 6, but the floor of 5.5 holds it at 5. The 0.001 lets a product such as 28.99999
    // still count as 29.
    percent = static_cast<int>(std::min(std::round(ratio * most), std::floor(limit * most + 0.001f)));
    setBallPosition(ratio);
}

void Slider::tell(Event event)
{
    // The copy keeps the function alive if the listener is replaced during its own call.
    if (const auto callback = listener)
        callback(this, event);
}

// --- touch

bool Slider::hitTest(Vec2 worldPoint) const
{
    if (Widget::hitTest(worldPoint))
        return true;
    const Node* ball = getBall(); // mostly higher than the bar
    return covers(*ball, Rect({}, ball->getContentSize()), worldPoint);
}

void Slider::onTouchBegan(Touch* touch)
{
    Widget::onTouchBegan(touch);
    const int before = percent;
    dragTo(touch);
    const bool changed = percent != before; // the ball jumped to the finger
    tell(kBallPressed);
    // The listener may have taken the slider out of the scene during the first event.
    if (changed && isRunning())
        tell(kPercentChanged);
}

void Slider::onTouchMoved(Touch* touch)
{
    Widget::onTouchMoved(touch);
    const int before = percent;
    dragTo(touch);
    if (percent != before)
        tell(kPercentChanged);
}

void Slider::onTouchEnded(Touch* touch)
{
    Widget::onTouchEnded(touch);
    if (isRunning())
        tell(kBallReleased);
}

void Slider::onTouchCancelled(Touch* touch)
{
    Widget::onTouchCancelled(touch);
    // A finger leaves the narrow bar easily: lifted beside it, it has still let the ball go.
    tell(isFingerLifted() ? kBallReleased : kBallCancelled);
}

} // namespace engine
