/*
 * Shows one picture through an inner NineSlice that init creates and the widget keeps for life.
 * Loading swaps the picture in that node, remembers its name and lets the widget take the natural
 * size. Each size change then fits the picture to the widget again. The slicing and flipping calls
 * go straight to the inner node, so they need a successful init first.
 */
#include "engine/widget/ImageView.h"

#include "engine/widget/Picture.h"

namespace engine {

ImageView* ImageView::create() { return make<ImageView>(); }

ImageView* ImageView::create(std::string_view name, PictureKind kind)
{
    ImageView* image = create();
    if (image)
        image->loadTexture(name, kind);
    return image;
}

bool ImageView::init()
{
    if (!Widget::init())
        return false;
    picture = NineSlice::create();
    picture->setSliced(false);
    addInner(picture, 0);
    ignoreContentAdaptWithSize(true);
    return true;
}

void ImageView::loadTexture(std::string_view name, PictureKind kind)
{
    // On failure the name and the size stay as they were too, so the name still matches what is
    // shown.
    if (!changePicture(picture, name, kind))
        return;
    pictureName = name;
    followNaturalSize();
}

std::optional<Size> ImageView::getNaturalSize() const
{
    // Without a picture there is no size to follow, which is not the same as a size of zero.
    if (!picture || !picture->getSpriteFrame())
        return std::nullopt;
    return getPictureSize(picture);
}

void ImageView::setContentSize(Size size)
{
    Widget::setContentSize(size);
    // The size is read back from the base class, so the picture fits what was stored and not
    // merely what was asked for.
    centerPicture(picture, getContentSize(), true);
}

void ImageView::setSliced(bool sliced) { picture->setSliced(sliced); }
void ImageView::setStretchedPart(const Rect& part) { picture->setStretchedPart(part); }
void ImageView::setFlippedX(bool flipped) { picture->setFlippedX(flipped); }
void ImageView::setFlippedY(bool flipped) { picture->setFlippedY(flipped); }
bool ImageView::isFlippedX() const { return picture->isFlippedX(); }
bool ImageView::isFlippedY() const { return picture->isFlippedY(); }
Node* ImageView::getDrawnPart() const { return picture; }

} // namespace engine
