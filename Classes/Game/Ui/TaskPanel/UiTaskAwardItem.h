#pragma once

#include "Game/Ui/Common/Cells/UiAwardItem.h"

/// The award cell of the task pages. It explains its award for as long as a finger rests on it, and never calls its
/// click callback: one that is set only keeps the tips away, unless touch-click is on.
class UiTaskAwardItem : public UiAwardItem {
public:
    void onInit() override;
    void refresh() { redraw(); }
    void setMaskImgColor(engine::Color color); // of a piece's picture

private:
    bool hasMoneyPicture(int kind) const override;
    void onTouch(engine::TouchPhase phase);
};
