/*
 * Runs a button that shows one of up to three pictures, with an optional title over them. Changes
 * of brightness, highlight, press or enabling all end in updateLook, which picks the picture and
 * sets dimming and growth; changes of size end in updateSizes. A touch moves the texts among the
 * children down, and its end, its cancelling or leaving the scene puts them back. The normal
 * picture is made in init and used without a check afterwards, so init must have succeeded first.
 */
#include "engine/widget/Button.h"

#include "engine/picture/Texture.h"
#include "engine/store/Settings.h"
#include "engine/widget/Picture.h"
#include "engine/widget/Text.h"

#include <algorithm>

namespace engine {

static constexpr int kPictureZ = -1; // below the title, whenever a picture is loaded
static constexpr int kLastShiftingTag = 100000; // buttons with a larger tag leave their texts where they are

Button* Button::create() { return make<Button>(); }

Button* Button::create(std::string_view normal, std::string_view pressed, std::string_view disabled, PictureKind kind)
{
    Button* button = create();
    if (button)
        button->loadTextures(normal, pressed, disabled, kind);
    return button;
}

bool Button::init()
{
    if (!Widget::init())
        return false;
    pictures[kNormal] = NineSlice::create();
    pictures[kNormal]->setSliced(false);
    addInner(pictures[kNormal], kPictureZ);
    ignoreContentAdaptWithSize(true);
    setTouchEnabled(true);
    return true;
}

// --- pictures

void Button::loadTextures(
    std::string_view normal, std::string_view pressedName, std::string_view disabled, PictureKind kind)
{
    loadPicture(kNormal, normal, kind);
    loadPicture(kPressed, pressedName, kind);
    loadPicture(kDisabled, disabled, kind);
}

void Button::loadNormalPicture(std::string_view name, PictureKind kind) { loadPicture(kNormal, name, kind); }
void Button::loadPressedPicture(std::string_view name, PictureKind kind) { loadPicture(kPressed, name, kind); }
void Button::loadDisabledPicture(std::string_view name, PictureKind kind) { loadPicture(kDisabled, name, kind); }

// An empty name leaves the state as it was and does not remove its picture. A new picture is
// stored only once it has loaded, so that after a failure getDrawnPart still falls back to the
// normal one.
void Button::loadPicture(State state, std::string_view name, PictureKind kind)
{
    if (name.empty())
        return;
    RefPtr<NineSlice> picture = pictures[state];
    if (!picture) {
        picture = NineSlice::create();
        // setSliced and setStretchedPart reach only pictures that exist, so a later one takes the
        // remembered values here. Loading and setting may thus come in either order.
        picture->setSliced(sliced);
        picture->setStretchedPart(stretchedPart);
    }
    if (!changePicture(picture, name, kind))
        return;
    if (!pictures[state]) {
        pictures[state] = picture;
        addInner(picture, kPictureZ);
        // Hides the newcomer unless its state is the present one.
        updateLook();
    }
    // Only the normal picture decides the natural size; the other two are fitted to the size the
    // button has.
    if (state == kNormal)
        followNaturalSize();
    else
        updateSizes();
}

void Button::setSliced(bool value)
{
    sliced = value;
    for (const auto& picture : pictures)
        if (picture)
            picture->setSliced(value);
}

void Button::setStretchedPart(const Rect& part)
{
    stretchedPart = part;
    for (const auto& picture : pictures)
        if (picture)
            picture->setStretchedPart(part);
}

// A loaded normal picture comes first, then the title. With neither there is no natural size.
std::optional<Size> Button::getNaturalSize() const
{
    if (pictures[kNormal] && pictures[kNormal]->getSpriteFrame())
        return getNormalPictureSize();
    return title ? std::optional(title->getContentSize()) : std::nullopt;
}

Size Button::getNormalPictureSize() const { return getPictureSize(pictures[kNormal]); }

void Button::setContentSize(Size size)
{
    Widget::setContentSize(size);
    updateSizes();
}

void Button::updateSizes()
{
    for (const auto& picture : pictures)
        centerPicture(picture, getContentSize(), !followsContent());
    if (title)
        title->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

// --- the title

void Button::makeTitle()
{
    if (title)
        return;
    title = Label::create();
    // Anchored in its middle, the title stays centred when its string changes or when it grows
    // during a press.
    title->setAnchorPoint({ 0.5f, 0.5f });
    addInner(title, 0);
    updateSizes();
    updateLook();
}

void Button::setTitleText(std::string_view text)
{
    // Clearing a title that was never set makes no label.
    if (!title && text.empty())
        return;
    makeTitle();
    title->setString(text);
    // Without a normal picture the button's natural size is that of the title, which has just
    // changed.
    followNaturalSize();
}

std::string Button::getTitleText() const { return title ? title->getString() : std::string(); }

void Button::setTitleStyle(const TextStyle& style)
{
    makeTitle();
    title->setStyle(style);
}

// --- states

void Button::setBright(bool value)
{
    Widget::setBright(value);
    updateLook();
}

void Button::setHighlighted(bool value)
{
    Widget::setHighlighted(value);
    updateLook();
}

// The results are indexes in the order of State. Disabled wins over pressed.
static int chooseState(bool enabled, bool pressed) { return !enabled ? 2 : pressed ? 1 : 0; }

Node* Button::getDrawnPart() const
{
    const int state = chooseState(isEnabled(), pressed || isHighlighted());
    return pictures[state] ? pictures[state] : pictures[kNormal];
}

void Button::updateLook()
{
    const Node* shown = getDrawnPart();
    // A disabled button with a picture for that state is not dimmed on top of it; one that isn't
    // bright is dimmed in any case.
    const bool dimmed = !isBright() || (!isEnabled() && !pictures[kDisabled]);
    // With a zoomScale of 0.1 a pressed button draws at 1.1. A highlight alone shows the pressed
    // picture but does not grow it.
    const float scale = pressed && growsWhenPressed ? 1 + zoomScale : 1;
    // Finds the picture shown until now, so it must run before the loop changes what is visible.
    // Its program passes to all pictures, and an effect survives the change of state.
    const auto before
        = std::ranges::find_if(pictures, [](const auto& picture) { return picture && picture->isVisible(); });
    ProgramState* program = before == std::end(pictures) ? nullptr : (*before)->getProgramState();
    for (const auto& picture : pictures) {
        if (!picture)
            continue;
        picture->setProgramState(program);
        picture->setVisible(picture == shown);
        picture->setColor(dimmed ? kDimmed : Color {});
        picture->setScale(scale);
    }
    if (title) {
        title->setColor(dimmed ? kDimmed : Color {});
        title->setScale(scale);
    }
}

/// An effect that code gives to the shown picture holds for the whole button.
void Button::visit(Renderer& renderer, const Transform& parentToWorld)
{
    // Done at each drawing because code can set a program on the picture directly, without the
    // button hearing of it.
    ProgramState* program = static_cast<Drawable*>(getDrawnPart())->getProgramState();
    if (title && title->getProgramState() != program)
        title->setProgramState(program);
    Widget::visit(renderer, parentToWorld);
}

void Button::onPressStateChanged(bool value)
{
    pressed = value;
    updateLook();
}

bool Button::hitTest(Vec2 worldPoint) const
{
    if (!Widget::hitTest(worldPoint))
        return false;
    const SpriteFrame* frame = pictures[kNormal]->getSpriteFrame();
    // With no pixels to look at, the whole rectangle takes the touch.
    if (!alphaTest || !frame || !frame->getTexture())
        return true;
    const Texture* texture = frame->getTexture();
    const Vec2 point = toNodeSpace(worldPoint);
    const Rect& rect = frame->getRect();
    // Maps the point as if the picture were stretched evenly over the button. Node y grows upward
    // and picture rows go down, hence the flip: y 75 of 100, in a rect that starts at 10 and is 40
    // high, gives 20.
    const float x = rect.minX() + point.x / getContentSize().width * rect.size.width;
    const float y = rect.minY() + (1 - point.y / getContentSize().height) * rect.size.height;
    const auto toPixel = [](float place, int pixels, float length) {
        // From the texture's units to its pixels: place 20 in a texture of 256 units and 512
        // pixels is pixel 40. The clamp keeps a point on the far edge inside the last pixel.
        return std::clamp(static_cast<int>(place * static_cast<float>(pixels) / length), 0, pixels - 1);
    };
    return !texture->isTransparentAt(toPixel(x, texture->getPixelWidth(), texture->getContentSize().width),
        toPixel(y, texture->getPixelHeight(), texture->getContentSize().height));
}

// --- texts on the button, which go down with it

void Button::onTouchBegan(Touch* touch)
{
    shiftTexts();
    Widget::onTouchBegan(touch);
}

void Button::onTouchEnded(Touch* touch)
{
    // Comes before the base class, which may run the click: that code finds the texts in their own
    // places, and what it moves stays moved.
    putTextsBack();
    Widget::onTouchEnded(touch);
}

void Button::onTouchCancelled(Touch* touch)
{
    putTextsBack();
    Widget::onTouchCancelled(touch);
}

void Button::onExit()
{
    // Leaving the scene in the middle of a press would otherwise keep the texts low.
    putTextsBack();
    Widget::onExit();
}

void Button::shiftTexts()
{
    // If an earlier press is still open, its lowered positions would be saved as the proper ones
    // and the texts would sink further each time.
    putTextsBack();
    if (getTag() > kLastShiftingTag)
        return;
    // The setting is a share of the button's height: 0.05 on a button 80 high lowers the texts by
    // 4.
    const float offset = settings::getFloat("KEY_BUTTON_TEXT_OFFSET") * getContentSize().height;
    if (offset == 0)
        return;
    for (const auto& child : getChildren()) {
        if (!dynamic_cast<Text*>(child.get()) && !dynamic_cast<BitmapText*>(child.get())
            && !dynamic_cast<Label*>(child.get()) && !dynamic_cast<BitmapLabel*>(child.get()))
            continue;
        // The reference keeps the text alive if it is removed during the press. The saved position
        // is set again afterwards, whatever was set in between.
        shiftedTexts.push_back({ child, child->getPosition() });
        child->setPositionY(child->getPositionY() - offset);
    }
}

void Button::putTextsBack()
{
    // The list is emptied before the loop, so further calls do nothing until texts are shifted
    // again.
    for (const ShiftedText& text : std::exchange(shiftedTexts, {}))
        text.node->setPosition(text.position);
}

} // namespace engine
