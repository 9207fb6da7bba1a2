/*
 * Resets a list choice on binding and plays its animation only when the selection changes, so
 * repeated calls don't restart it.
 */
#include "Game/Ui/CreatePlayerPanel/UiCreatePlayerItem.h"

void UiCreatePlayerItem::onInit()
{
    bind(selectedSprite, "spr_selected");
    bind(mask, "spr_mask");
    playerIndex = -1;
    isSelected = false;
    autoToRootSize();
}

void UiCreatePlayerItem::setSelected(bool selected)
{
    if (selected != isSelected)
        playUiAnimation(selected ? "animation0" : "animation1", false);
    isSelected = selected;
}
