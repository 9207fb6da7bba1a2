/*
 * Swaps, measures, centres and partly shows the pictures that widgets are made of. A name is
 * looked up as a sprite frame, and the node gets the new frame only when it differs from the one
 * shown.
 */
#include "engine/widget/Picture.h"

#include "engine/picture/Texture.h"

namespace engine {

// Two frame objects count as the same when they cut one rectangle from one texture; two nulls do
// too.
static bool isSame(const SpriteFrame* left, const SpriteFrame* right)
{
    return left == right
        || (left && right && left->getTexture() == right->getTexture() && left->getRect() == right->getRect());
}

bool changePicture(NineSlice* picture, std::string_view name, PictureKind kind)
{
    SpriteFrame* frame = findPicture(name, kind);
    if (!frame || isSame(frame, picture->getSpriteFrame()))
        return false;
    picture->setSpriteFrame(frame);
    return true;
}

Size getPictureSize(const Sprite* picture)
{
    return picture && picture->getSpriteFrame() ? picture->getSpriteFrame()->getSize() : Size {};
}

void centerPicture(NineSlice* picture, Size widget, bool stretched)
{
    if (!picture)
        return;
    picture->setContentSize(stretched ? widget : getPictureSize(picture));
    picture->setPosition(widget.width / 2, widget.height / 2);
}

void showPart(NineSlice* picture, SpriteFrame* whole, Size size, float ratio, bool fromRight)
{
    picture->setVisible(ratio > 0 && whole);
    if (!picture->isVisible())
        return;
    if (picture->isSliced() || ratio >= 1) {
        if (picture->getSpriteFrame() != whole)
            picture->setSpriteFrame(whole);
    } else {
        // Cut anew from the whole frame at each call, so cuts don't add up. At ratio 0.25 a frame
        // 100 wide that begins at x 10 gives 25; from the right the part begins at 10 + 100 - 25 =
        // 85.
        Rect part = whole->getRect();
        part.size.width *= ratio;
        if (fromRight)
            part.origin.x += whole->getRect().size.width - part.size.width;
        picture->setSpriteFrame(SpriteFrame::create(whole->getTexture(), part));
    }
    picture->setContentSize({ size.width * ratio, size.height });
    picture->setAnchorPoint({ fromRight ? 1.0f : 0.0f, 0.5f });
    picture->setPosition(fromRight ? size.width : 0, size.height / 2);
}

} // namespace engine
