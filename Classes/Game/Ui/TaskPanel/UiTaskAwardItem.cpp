/*
 * Turns touches on an award cell into tips that open on touch down and close when the touch ends
 * or is cancelled.
 */
#include "Game/Ui/TaskPanel/UiTaskAwardItem.h"

#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"

void UiTaskAwardItem::onInit()
{
    UiAwardItem::onInit();
    layoutTouch->setClickCallback([](engine::Widget*) { });
    layoutTouch->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { onTouch(phase); });
}

bool UiTaskAwardItem::hasMoneyPicture(int kind) const { return kind <= kJade; }

void UiTaskAwardItem::setMaskImgColor(engine::Color color) { imgPiece->setColor(color); }

void UiTaskAwardItem::onTouch(engine::TouchPhase phase)
{
    if (!enableTips || (onClick && !getEnableTouchClick()) || phase == engine::TouchPhase::Moved)
        return;
    if (phase == engine::TouchPhase::Began)
        return showAwardTips();
    // Which kind of tips was opened is not remembered, so all three are tried and those not open
    // are skipped.
    for (const int kind : { kUiItemTipsPanel, kUiHeroTipsPanel, kUiPropTipsPanel })
        if (isPanelOpen(kind))
            closePanel(kind);
}
