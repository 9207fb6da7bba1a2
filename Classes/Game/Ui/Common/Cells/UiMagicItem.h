/*
 * Declares a cell that draws a bag prop from its id. It works from the bag at the moment the id is
 * set, so a changed count shows only after setPropID or setTotalNum is called again.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

/// A prop of the player's bag.
class UiMagicItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/magicItem.csb";
    using ClickCallback = std::function<void(UiMagicItem* cell)>;
    using TouchCallback = std::function<void(UiMagicItem* cell, engine::TouchPhase phase)>;

    void onInit() override;
    virtual int getPropID() const { return propId; }
    virtual void setPropID(int id);
    // Goes through the virtual setPropID, so an override sees the clearing as id -1.
    void clear() { setPropID(-1); }
    void reset(); // hides the icon

    void setTotalNum(int count); // a single one shows no number
    void setSelected(bool on);
    void setGray(bool gray);
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }
    // To be called after onInit, which puts its own handler here.
    void setTouchEvent(const TouchCallback& callback) { onTouch = callback; }

private:
    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtCount = nullptr;
    CellEffect selectEffect;

    int propId = -1;
    ClickCallback onClick;
    TouchCallback onTouch;
};
