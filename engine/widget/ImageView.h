/*
 * Declares a widget that shows a single picture, loaded by name, and that can take its size from
 * it.
 */
#pragma once

#include "engine/picture/SpriteFrame.h"
#include "engine/widget/Widget.h"

namespace engine {

class NineSlice;

/// A picture as a widget. An unknown name leaves the old picture.
class ImageView : public Widget {
public:
    static ImageView* create();
    static ImageView* create(std::string_view name, PictureKind kind = PictureKind::File);
    bool init() override;

    void loadTexture(std::string_view name, PictureKind kind = PictureKind::File);
    // The last name that loaded, empty before the first one. The reference points into the widget
    // and changes with the next successful load.
    const std::string& getPictureName() const { return pictureName; }
    void setSliced(bool sliced);
    void setStretchedPart(const Rect& part);
    void setFlippedX(bool flipped);
    void setFlippedY(bool flipped);
    bool isFlippedX() const;
    bool isFlippedY() const;
    Node* getDrawnPart() const override;

    void setContentSize(Size size) override;

protected:
    std::optional<Size> getNaturalSize() const override;

private:
    RefPtr<NineSlice> picture;
    // Written only after the picture was really changed.
    std::string pictureName;
};

} // namespace engine
