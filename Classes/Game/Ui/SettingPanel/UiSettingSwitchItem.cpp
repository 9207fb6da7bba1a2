/*
 * Keeps an on or off state and shows it on one timeline: setStatus jumps to a still frame, while a
 * touch plays the change and tells the listener.
 */
#include "Game/Ui/SettingPanel/UiSettingSwitchItem.h"

static constexpr int kOffFrame = 40;
static constexpr int kOnFrame = 90;

void UiSettingSwitchItem::onInit()
{
    gotoFrameAndPause(kOffFrame);
    bindTouchArea("layout_item_touch", [this] { onClick(); });
}

void UiSettingSwitchItem::setStatus(bool on)
{
    isOn = on;
    gotoFrameAndPause(on ? kOnFrame : kOffFrame);
}

void UiSettingSwitchItem::onClick()
{
    isOn = !isOn;
    playUiAnimation(isOn ? "animation_on" : "animation_off", false);
    // The state has already turned, so the listener reads the new one from IsOn.
    if (clicked)
        clicked(this);
}
