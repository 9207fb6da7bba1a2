/*
 * Shows as much of a picture as the percentage says, from the left or the right end. The whole
 * frame is kept aside, and updateFill derives the visible part from it, the content size, the
 * percentage and the direction. Setters that change one of these must therefore end there,
 * directly or through a new size.
 */
#include "engine/widget/Controls.h"
#include "engine/widget/Picture.h"

#include <algorithm>
#include <cmath>

namespace engine {

LoadingBar* LoadingBar::create() { return make<LoadingBar>(); }

bool LoadingBar::init()
{
    if (!Widget::init())
        return false;
    picture = NineSlice::create();
    picture->setSliced(false);
    addInner(picture, 0);
    ignoreContentAdaptWithSize(true);
    return true;
}

void LoadingBar::loadTexture(std::string_view name, PictureKind kind)
{
    SpriteFrame* frame = findPicture(name, kind);
    // An unknown name keeps the old fill, and the same frame again costs nothing.
    if (!frame || frame == whole)
        return;
    whole = frame;
    followNaturalSize();
}

void LoadingBar::setPercent(float value)
{
    // NaN is caught first because clamp would hand it through: all its comparisons are false.
    value = std::isnan(value) ? 0 : std::clamp(value, 0.0f, 100.0f);
    if (percent == value)
        return;
    percent = value;
    updateFill();
}

void LoadingBar::setDirection(Direction value)
{
    direction = value;
    updateFill();
}

void LoadingBar::setSliced(bool sliced)
{
    picture->setSliced(sliced);
    updateFill();
}

void LoadingBar::setStretchedPart(const Rect& part) { picture->setStretchedPart(part); }

std::optional<Size> LoadingBar::getNaturalSize() const
{
    // The natural size is that of the whole frame, so the widget does not shrink with the
    // percentage.
    return whole ? std::optional(whole->getSize()) : std::nullopt;
}

void LoadingBar::setContentSize(Size size)
{
    Widget::setContentSize(size);
    updateFill();
}

void LoadingBar::updateFill()
{
    // The share is passed as 0..1: 25 percent becomes 0.25.
    showPart(picture, whole, getContentSize(), percent / 100, direction == Direction::Right);
}

Node* LoadingBar::getDrawnPart() const { return picture; }

} // namespace engine
