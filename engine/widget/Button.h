#pragma once

#include "engine/picture/SpriteFrame.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"

namespace engine {

class NineSlice;

/// Three pictures and a title. A disabled button takes no touch; one that isn't bright looks dim but can be clicked.
class Button : public Widget {
public:
    static Button* create();
    static Button* create(
        std::string_view normal, std::string_view pressed, std::string_view disabled, PictureKind kind);
    bool init() override;

    void loadTextures(std::string_view normal, std::string_view pressed, std::string_view disabled, PictureKind kind);
    void loadNormalPicture(std::string_view name, PictureKind kind);
    void loadPressedPicture(std::string_view name, PictureKind kind);
    void loadDisabledPicture(std::string_view name, PictureKind kind);
    void setSliced(bool sliced);
    void setStretchedPart(const Rect& part);

    /// How much the own pictures grow while pressed; 0 = off. The node's scale stays.
    void setZoomScale(float amount) { zoomScale = amount; }
    void setGrowsWhenPressed(bool value) { growsWhenPressed = value; }
    /// Transparent pixels of the normal picture take no touch.
    void setAlphaTestEnabled(bool value) { alphaTest = value; }

    void setTitleText(std::string_view text);
    std::string getTitleText() const;
    void setTitleStyle(const TextStyle& style);
    Label* getTitleLabel() const { return title; } // null without title

    void onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;
    void onExit() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;
    void setBright(bool value) override;
    void setHighlighted(bool value) override;
    bool hitTest(Vec2 worldPoint) const override;
    void setContentSize(Size size) override;
    Node* getDrawnPart() const override; // the picture of the present state
    Size getNormalPictureSize() const;

protected:
    void onPressStateChanged(bool pressed) override;
    void onEnabledChanged() override { updateLook(); }
    std::optional<Size> getNaturalSize() const override;

private:
    enum State { kNormal, kPressed, kDisabled, kStateCount };
    void loadPicture(State state, std::string_view name, PictureKind kind);
    void makeTitle();
    void updateSizes();
    void updateLook();
    void shiftTexts();
    void putTextsBack();

    struct ShiftedText {
        RefPtr<Node> node;
        Vec2 position;
    };
    RefPtr<NineSlice> pictures[kStateCount]; // the normal one always exists
    RefPtr<Label> title;
    std::vector<ShiftedText> shiftedTexts; // while pressed
    Rect stretchedPart;
    float zoomScale = 0.1f;
    bool sliced = false;
    bool growsWhenPressed = true;
    bool alphaTest = false;
    bool pressed = false;
};

} // namespace engine
