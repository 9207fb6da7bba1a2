/*
 * Three controls drawn from pictures: a box that is ticked or not, a bar filled to a percentage,
 * and a bar with a ball that a finger drags. They build on Widget and override its hooks for size,
 * natural size and drawn part, and the two that react to fingers override its touch and press
 * hooks as well. The box and the slider keep one picture per look in an array indexed by a private
 * enum, and report what a finger did through a single listener. The bars keep the whole fill frame
 * apart from the picture on screen.
 */
#pragma once

#include "engine/picture/SpriteFrame.h"
#include "engine/widget/Widget.h"

namespace engine {

class NineSlice;
class SpriteFrame;

/// Setters called by code raise no event, here and in every other control.
class CheckBox : public Widget {
public:
    // The numbers are written out, so a new event needs a number of its own and must leave these
    // two as they are.
    enum Event { kSelected = 0, kUnselected = 1 };
    static CheckBox* create();
    bool init() override;
    void loadTextures(std::string_view box, std::string_view tick, PictureKind kind);
    // The order differs from that of Part: the pressed box comes before the tick here too, but all
    // five names have the same type, so swapped arguments still compile.
    void loadTextures(std::string_view box, std::string_view boxPressed, std::string_view tick,
        std::string_view boxDisabled, std::string_view tickDisabled, PictureKind kind);
    void setSelected(bool value);
    bool isSelected() const { return selected; }
    // There is one slot: a second call replaces the first listener, and an empty function removes
    // it.
    void addEventListener(std::function<void(CheckBox*, Event)> callback) { listener = std::move(callback); }
    void onTouchEnded(Touch* touch) override;
    void setContentSize(Size size) override;
    void setBright(bool value) override;
    Node* getDrawnPart() const override;

protected:
    void onPressStateChanged(bool value) override;
    void onEnabledChanged() override { updateLook(); }
    std::optional<Size> getNaturalSize() const override;

private:
    // The values index `pictures`, and kPartCount is the size of that array, so new parts go
    // before it.
    enum Part { kBox, kBoxPressed, kTick, kBoxDisabled, kTickDisabled, kPartCount };
    void loadPart(Part part, std::string_view name, PictureKind kind);
    void updateLook();

    std::function<void(CheckBox*, Event)> listener;
    RefPtr<NineSlice> pictures[kPartCount]; // the box always exists
    bool selected = false;
    bool pressed = false;
};

class LoadingBar : public Widget {
public:
    static LoadingBar* create();
    bool init() override;
    void loadTexture(std::string_view name, PictureKind kind);
    void setPercent(float value); // kept unrounded, clamped to 0..100
    float getPercent() const { return percent; }
    enum class Direction { Left, Right }; // where it begins
    void setDirection(Direction value);
    void setSliced(bool sliced);
    void setStretchedPart(const Rect& part);
    void setContentSize(Size size) override;
    Node* getDrawnPart() const override;

protected:
    std::optional<Size> getNaturalSize() const override;

private:
    void updateFill();

    RefPtr<NineSlice> picture; // shows a part of the whole one
    // Null until a texture is loaded; the bar has no natural size as long as that lasts.
    RefPtr<SpriteFrame> whole;
    // A new bar is full.
    float percent = 100;
    Direction direction = Direction::Left;
};

class Slider : public Widget {
public:
    enum Event { kPercentChanged = 0, kBallPressed = 1, kBallReleased = 2, kBallCancelled = 3 };
    static Slider* create();
    bool init() override;
    void loadBarTexture(std::string_view name, PictureKind kind);
    void loadFillTexture(std::string_view name, PictureKind kind);
    void loadBallTextures(
        std::string_view normal, std::string_view pressed, std::string_view disabled, PictureKind kind);
    void setPercent(int value); // from 0 to the maximum
    // A whole number between 0 and the maximum, so it is a true percentage only while the maximum
    // is 100: with a maximum of 200, the value 100 is half the range.
    int getPercent() const { return percent; }
    void setMaxPercent(int value); // 0 locks the ball
    /// How far a finger may drag the ball, 0..1 of the way.
    void setDragLimit(float ratio) { dragLimit = ratio; }
    /// Puts the ball somewhere apart from the value, 0..1.
    void setBallPosition(float ratio);
    void addEventListener(std::function<void(Slider*, Event)> callback) { listener = std::move(callback); }
    void onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;
    bool hitTest(Vec2 worldPoint) const override;
    void setContentSize(Size size) override;
    void setSliced(bool sliced);
    Node* getBall() const;
    Node* getDrawnPart() const override;

protected:
    void onPressStateChanged(bool value) override;
    void onEnabledChanged() override { updateLook(); }
    std::optional<Size> getNaturalSize() const override;
    bool holdsFinger() const override { return true; }

private:
    // The values index `balls`, and kBallCount is its size, so it has to stay last.
    enum Ball { kNormal, kPressed, kDisabled, kBallCount };
    void loadBall(Ball ball, std::string_view name, PictureKind kind);
    void updateLook();
    void dragTo(const Touch* touch);
    void tell(Event event);

    std::function<void(Slider*, Event)> listener;
    RefPtr<NineSlice> bar, fill;
    RefPtr<SpriteFrame> wholeFill;
    RefPtr<NineSlice> balls[kBallCount]; // the normal one always exists
    // Kept beside `percent` because setBallPosition may put the ball where the value does not.
    float ballPosition = 0; // 0..1 of the way
    bool pressed = false;
    int percent = 0;
    int maxPercent = 100;
    float dragLimit = 1;
};

} // namespace engine
