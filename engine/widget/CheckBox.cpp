/*
 * Shows a check box built from separate box and tick pictures, and flips its selection when a
 * touch ends on it. Loading, pressing, selecting and dimming all end in updateLook, which shows
 * one box and, if selected, one tick. The usual box is made in init and used without a check
 * afterwards, so init must have succeeded first.
 */
#include "engine/widget/Controls.h"
#include "engine/widget/Picture.h"

namespace engine {

CheckBox* CheckBox::create() { return make<CheckBox>(); }

bool CheckBox::init()
{
    if (!Widget::init())
        return false;
    pictures[kBox] = NineSlice::create();
    pictures[kBox]->setSliced(false);
    addInner(pictures[kBox], 0);
    ignoreContentAdaptWithSize(true);
    setTouchEnabled(true);
    return true;
}

void CheckBox::loadTextures(std::string_view box, std::string_view tick, PictureKind kind)
{
    loadPart(kBox, box, kind);
    loadPart(kTick, tick, kind);
}

void CheckBox::loadTextures(std::string_view box, std::string_view boxPressed, std::string_view tick,
    std::string_view boxDisabled, std::string_view tickDisabled, PictureKind kind)
{
    loadTextures(box, tick, kind);
    loadPart(kBoxPressed, boxPressed, kind);
    loadPart(kBoxDisabled, boxDisabled, kind);
    loadPart(kTickDisabled, tickDisabled, kind);
}

// An empty or failing name leaves the part as it was. A new picture is stored only after it has
// loaded, because updateLook takes a stored part as ready to show.
void CheckBox::loadPart(Part part, std::string_view name, PictureKind kind)
{
    if (name.empty())
        return;
    RefPtr<NineSlice> picture = pictures[part];
    if (!picture) {
        picture = NineSlice::create();
        picture->setSliced(false);
    }
    if (!changePicture(picture, name, kind))
        return;
    if (!pictures[part]) {
        pictures[part] = picture;
        // Ticks lie above the boxes, in whatever order they are loaded.
        addInner(picture, part == kTick || part == kTickDisabled ? 1 : 0);
    }
    followNaturalSize();
    updateLook();
}

std::optional<Size> CheckBox::getNaturalSize() const
{
    // The usual box alone decides the size; a larger tick does not widen it.
    return pictures[kBox]->getSpriteFrame() ? std::optional(getPictureSize(pictures[kBox])) : std::nullopt;
}

void CheckBox::setContentSize(Size size)
{
    Widget::setContentSize(size);
    for (const auto& picture : pictures)
        centerPicture(picture, getContentSize(), !followsContent());
}

// Does not call the listener: only a touch reports a change.
void CheckBox::setSelected(bool value)
{
    if (selected == value)
        return;
    selected = value;
    updateLook();
}

void CheckBox::updateLook()
{
    // Falls back to the usual part when the special one isn't loaded. The result is null while no
    // tick exists, which matches nothing below, as empty parts are skipped.
    const auto choose = [this](Part wanted, bool wants, Part usual) {
        return wants && pictures[wanted] ? pictures[wanted].get() : pictures[usual].get();
    };
    const Node* box = isEnabled() ? choose(kBoxPressed, pressed, kBox) : choose(kBoxDisabled, true, kBox);
    const Node* tick = choose(kTickDisabled, !isEnabled(), kTick);
    // Only a disabled box picture spares a disabled check box the dimming; a disabled tick alone
    // does not.
    const bool dimmed = !isBright() || (!isEnabled() && !pictures[kBoxDisabled]);
    for (const auto& picture : pictures) {
        if (!picture)
            continue;
        picture->setVisible(picture == box || (selected && picture == tick));
        picture->setColor(dimmed ? kDimmed : Color {});
    }
}

void CheckBox::setBright(bool value)
{
    Widget::setBright(value);
    updateLook();
}

void CheckBox::onPressStateChanged(bool value)
{
    pressed = value;
    updateLook();
}

Node* CheckBox::getDrawnPart() const { return pictures[kBox]; }

void CheckBox::onTouchEnded(Touch* touch)
{
    // Read before the base class runs, since the click may enable or disable the box.
    const bool changes = isEnabled();
    Widget::onTouchEnded(touch);
    if (!changes || !isRunning()) // its click may have closed the panel
        return;
    setSelected(!selected);
    // Called through a copy, so that the callback may replace the listener while it runs. The new
    // selection is already set by then.
    if (const auto callback = listener)
        callback(this, selected ? kSelected : kUnselected);
}

} // namespace engine
