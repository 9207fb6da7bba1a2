/*
 * Drives a two-state switch: setStatus() jumps straight to a resting frame, while a tap asks the
 * owner's callback and animates only if it returns true.
 */
#include "Game/Ui/NationPanel/UiNationRecommendSwitchItem.h"

#include "Game/Framework/UiWidgets.h"

void UiNationRecommendSwitchItem::onInit()
{
    bindTouchArea("layout_item_touch", [this] { onClicked(); });
    setStatus(false);
}

void UiNationRecommendSwitchItem::setStatus(bool on)
{
    static constexpr int kOffFrame = 40, kOnFrame = 90;
    isOn = on;
    gotoFrameAndPause(on ? kOnFrame : kOffFrame);
}

void UiNationRecommendSwitchItem::onClicked()
{
    const ClickCallback ask = mayFlip; // the owner may replace it meanwhile
    // Without a callback a tap neither flips nor sounds.
    if (!ask)
        return;
    playSound(kClickSound);
    if (!ask(this))
        return;
    isOn = !isOn;
    playUiAnimation(isOn ? "animation_on" : "animation_off", false);
}
